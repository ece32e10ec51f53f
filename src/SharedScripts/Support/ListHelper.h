#pragma once

#include "Support/List.h"
#include "Support/ToText.h"

namespace Support {

class ListHelper {
public:
    /// Nothing is copied for an amount of 0, wherever it begins.
    template <typename T> static List<T> SubListCopy(const List<T>& list, int from, int amount)
    {
        if (amount == 0)
            return {};
        if (from < 0 || amount < 0 || from > list.Count() - amount)
            throw ArgumentException(
                "The list has no " + std::to_string(amount) + " items from " + std::to_string(from));
        return List<T>(list.begin() + from, list.begin() + from + amount);
    }

    /// "[a,b,c]"; a comma stands before an item only when there is text before it.
    template <typename Items> static std::string ToString(const Items& items)
    {
        std::string text = "[";
        for (const auto& item : items)
            text += (text.size() > 1 ? "," : "") + ToText(item);
        return text + "]";
    }
};

} // namespace Support
