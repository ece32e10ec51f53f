#pragma once

#include "Support/List.h"
#include "Support/ToText.h"

#include <bit>
#include <iterator>
#include <span>

namespace Support {

/// A ring of fixed capacity for histories: elements come in at the end and leave at the front. Position 0 is the first
/// element.
template <typename T> class CyclicList {
public:
    /// The capacity is rounded up to a power of two. With automatic cleaning a full list drops its first element to
    /// take a new one; else it refuses.
    CyclicList(int capacity, bool automaticCleaning)
        : _elements(std::bit_ceil(unsigned(capacity > 1 ? capacity : 1))), _automaticCleaning(automaticCleaning)
    {
    }

    int Capacity() const { return int(_elements.size()); }
    int Count() const { return _end - _start; }
    bool Full() const { return Count() == Capacity(); }

    void AddLast(T element)
    {
        if (Full()) {
            if (!_automaticCleaning)
                throw InvalidOperationException("The list is full. Capacity: " + std::to_string(Capacity()));
            RemoveFirst();
        }
        Slot(_end) = std::move(element);
        ++_end;
    }

    void RemoveFirst()
    {
        First() = T();
        ++_start;
    }
    void RemoveLast()
    {
        Last() = T();
        --_end;
    }
    void RemoveFromBeginning(int count)
    {
        if (count < 0 || count > Count()) {
            throw InvalidOperationException("No enough elements to remove. Current size " + std::to_string(Count())
                + ", wanted to remove " + std::to_string(count));
        }
        _start += count;
    }
    void Clear() { _start = _end = 0; }

    const T& operator[](int position) const { return Slot(_start + Checked(position)); }
    T& operator[](int position) { return Slot(_start + Checked(position)); }
    const T& First() const { return Slot(RequireElement(_start)); }
    T& First() { return Slot(RequireElement(_start)); }
    const T& Last() const { return Slot(RequireElement(_end - 1)); }
    T& Last() { return Slot(RequireElement(_end - 1)); }

    class Iterator {
    public:
        using value_type = T;
        using difference_type = std::ptrdiff_t;

        explicit Iterator(const CyclicList& list) : _list(&list) { }
        const T& operator*() const { return (*_list)[_position]; }
        Iterator& operator++()
        {
            ++_position;
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return _position >= _list->Count(); }

    private:
        const CyclicList* _list;
        int _position = 0;
    };

    Iterator begin() const { return Iterator(*this); }
    std::default_sentinel_t end() const { return {}; }

    /// Copies that many elements, from a position on, to the start of the array.
    void CopyToArray(std::span<T> array, int index, int length) const
    {
        const std::string wanted = ", wanted " + std::to_string(length);
        if (Count() < length)
            throw InvalidOperationException("No enough elements. Current size " + std::to_string(Count()) + wanted);
        if (int64_t(array.size()) < length) {
            throw InvalidOperationException(
                "Destination doesn't have enough room. Dest size " + std::to_string(array.size()) + wanted);
        }
        if (index < 0 || index > Count() - length)
            throw ArgumentOutOfRangeException("Index " + std::to_string(index));
        for (int i = 0; i < length; ++i)
            array[size_t(i)] = (*this)[index + i];
    }

    /// The running positions and the elements: "CyclicList(1..3)[a, b, c]".
    std::string ToString() const
    {
        std::string text = "CyclicList(" + std::to_string(_start) + ".." + std::to_string(_end - 1) + ")[";
        for (int i = 0; i < Count(); ++i)
            text += (i > 0 ? ", " : "") + ToText((*this)[i]);
        return text + "]";
    }

private:
    // Running positions are never brought back into the ring's range; the mask does that.
    const T& Slot(int position) const { return _elements[size_t(position & (Capacity() - 1))]; }
    T& Slot(int position) { return _elements[size_t(position & (Capacity() - 1))]; }

    int Checked(int position) const
    {
        if (position < 0 || position >= Count())
            throw ArgumentOutOfRangeException("Index " + std::to_string(position));
        return position;
    }
    int RequireElement(int runningPosition) const
    {
        if (Count() == 0)
            throw InvalidOperationException("The list is empty");
        return runningPosition;
    }

    std::vector<T> _elements;
    int _start = 0;
    int _end = 0;
    bool _automaticCleaning;
};

} // namespace Support
