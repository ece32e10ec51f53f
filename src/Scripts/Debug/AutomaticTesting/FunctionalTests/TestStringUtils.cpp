/*
 * Searches texts by plain scans from the front, without keeping any state.
 */
#include "TestStringUtils.h"

#include <algorithm>

namespace Client {

int TestStringUtils::NIndexOf(std::string_view value, char character, int n)
{
    int found = -1;
    for (int i = 0; i < n; ++i) {
        // Starting from -1 makes the first search begin at 0. The second '.' of "a.b.c" is found
        // by way of 1 at 3.
        const size_t place = value.find(character, size_t(found + 1));
        found = place == std::string_view::npos ? -1 : int(place);
    }
    return found;
}

int TestStringUtils::LineOfIndex(std::string_view value, int index)
{
    if (index < 0 || index > int(value.size()))
        return -1;
    return int(std::count(value.begin(), value.begin() + index, '\n'));
}

Support::List<int> TestStringUtils::AllIndexesOf(std::string_view text, std::string_view value)
{
    Support::List<int> places;
    // An empty value would match without moving the search forward, so the loop would never end.
    if (value.empty())
        return places;
    for (size_t place = text.find(value); place != std::string_view::npos;
         place = text.find(value, place + value.size()))
        places.Add(int(place));
    return places;
}

} // namespace Client
