#pragma once

#include "Support/List.h"

#include <string_view>

namespace Client {

/// Finds places in the texts that tests look at. Positions are bytes from 0; -1 is none.
class TestStringUtils {
public:
    /// The last result of n searches, each of which begins after the result before. After a failed one, the next begins
    /// at the start.
    static int NIndexOf(std::string_view value, char character, int n);
    /// How many lines lie before that of the position.
    static int LineOfIndex(std::string_view value, int index);
    /// The beginnings of all occurrences that don't overlap.
    static Support::List<int> AllIndexesOf(std::string_view text, std::string_view value);
    static std::string_view SubstringBetween(std::string_view text, int start, int end)
    {
        return text.substr(size_t(start), size_t(end - start));
    }
};

} // namespace Client
