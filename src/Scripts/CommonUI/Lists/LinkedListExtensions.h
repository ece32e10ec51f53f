#pragma once

#include "Support/Exception.h"

#include <list>

namespace Client {

/// Uses a linked list as a queue, sorted if need be.
class LinkedListExtensions {
public:
    template <typename T> static void Enqueue(std::list<T>& list, T item) { list.push_back(std::move(item)); }

    template <typename T> static T Dequeue(std::list<T>& list)
    {
        if (list.empty())
            throw Support::InvalidOperationException("The list is empty");
        T item = std::move(list.front());
        list.pop_front();
        return item;
    }

    /// Inserts the value before the first one for which belongsAfter(value, other) is false.
    template <typename T, typename Predicate>
    static void InsertSorted(std::list<T>& list, T value, Predicate belongsAfter)
    {
        auto place = list.begin();
        while (place != list.end() && belongsAfter(value, *place))
            ++place;
        list.insert(place, std::move(value));
    }

    /// Removes and returns the first one that the predicate accepts, or a default value.
    template <typename T, typename Predicate> static T PopFirstThat(std::list<T>& list, Predicate isWanted)
    {
        for (auto place = list.begin(); place != list.end(); ++place) {
            if (!isWanted(*place))
                continue;
            T found = std::move(*place);
            list.erase(place);
            return found;
        }
        return T();
    }
};

} // namespace Client
