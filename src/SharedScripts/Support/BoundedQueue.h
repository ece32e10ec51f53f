#pragma once

#include "Support/List.h"

namespace Support {

/// Keeps the newest items up to a limit. Once it is full, a new item takes the place of the oldest, so the stored order
/// is that of a ring. The ring is saved and hashed as it is; the limit is not: the owner sets it again after reading.
template <typename T> class BoundedQueue {
public:
    /// 0 in a new queue, which takes no item yet.
    int Limit() const { return _limit; }
    int Count() const { return _items.Count() < _limit ? _items.Count() : _limit; }

    /// The items from the oldest to the newest. After the limit was lowered these are the oldest ones, until an item is
    /// added.
    List<T> VisibleItems() const
    {
        List<T> visible;
        const int oldest = OldestPosition();
        for (int i = 0; i < _items.Count(); ++i) {
            visible.Add(_items[(int64_t(oldest) + i) % _items.Count()]);
            if (visible.Count() >= _limit)
                break;
        }
        return visible;
    }

    /// Stored items stay until the next one is added.
    void UpdateLimit(int limit) { _limit = limit; }

    void Add(T item)
    {
        if (_limit < 1)
            ThrowIndexOutOfRange(0, _limit);
        int oldest = OldestPosition();
        const int count = _items.Count();
        if (count < _limit) {
            if (oldest != 0)
                PutInOrder();
            _oldestIndex = 0;
            _items.Add(std::move(item));
            return;
        }
        if (count > _limit) {
            _oldestIndex = int((int64_t(oldest) + count - _limit) % count);
            PutInOrder();
            oldest = 0;
        }
        _items[oldest] = std::move(item);
        _oldestIndex = oldest + 1 == _limit ? 0 : oldest + 1;
    }

    /// Removes the first stored item that is equal, if there is one.
    void Remove(const T& item)
    {
        const int position = _items.IndexOf(item);
        if (position < 0)
            return;
        _items.RemoveAt(position);
        if (position < _oldestIndex)
            --_oldestIndex;
    }

    // The ring as it is stored, for the serializer.
    List<T>& StoredItems() { return _items; }
    const List<T>& StoredItems() const { return _items; }
    int& StoredOldestIndex() { return _oldestIndex; }
    int StoredOldestIndex() const { return _oldestIndex; }

private:
    /// The stored index may come from outside, and a removal can leave it just behind the last item, which means the
    /// first.
    int OldestPosition() const
    {
        if (_oldestIndex < 0 || _oldestIndex > _items.Count())
            ThrowIndexOutOfRange(_oldestIndex, _items.Count());
        return _oldestIndex == _items.Count() ? 0 : _oldestIndex;
    }

    void PutInOrder()
    {
        _items = VisibleItems();
        _oldestIndex = 0;
    }

    List<T> _items;
    int _oldestIndex = 0;
    int _limit = 0;
};

} // namespace Support
