#pragma once

#include "Support/IndexedDictionary.h"

namespace Support {

/// A set that is walked in the order in which its items were first added.
template <typename T> class IndexedSet {
    struct Nothing { };

public:
    IndexedSet() = default;
    IndexedSet(std::initializer_list<T> items)
    {
        for (const T& item : items)
            Add(item);
    }

    int Count() const { return _items.Count(); }
    bool IsEmpty() const { return _items.IsEmpty(); }
    bool Contains(const T& item) const { return _items.ContainsKey(item); }

    /// False when the item was there already.
    bool Add(T item)
    {
        if (Contains(item))
            return false;
        _items.Add(std::move(item), {});
        return true;
    }
    bool Remove(const T& item) { return _items.Remove(item); }
    void Clear() { _items.Clear(); }

    auto begin() const { return _items.Keys().begin(); }
    std::default_sentinel_t end() const { return {}; }

    /// The items as they lie in memory, for the serializer.
    const auto& Entries() const { return _items.Entries(); }

private:
    IndexedDictionary<T, Nothing> _items;
};

} // namespace Support
