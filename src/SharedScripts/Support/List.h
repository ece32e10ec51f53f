#pragma once

#include "Support/Exception.h"

#include <cstdint>
#include <vector>

namespace Support {

/// A growing array whose positions are checked. A loop that changes the list goes by position and reads Count each
/// time.
template <typename T> class List : public std::vector<T> {
    using Base = std::vector<T>;

public:
    using Base::Base;
    List() = default;

    int Count() const { return int(Base::size()); }
    bool IsEmpty() const { return Base::empty(); }

    decltype(auto) operator[](int64_t index) { return Base::operator[](Check(index)); }
    decltype(auto) operator[](int64_t index) const { return Base::operator[](Check(index)); }
    decltype(auto) First() { return (*this)[0]; }
    decltype(auto) First() const { return (*this)[0]; }
    decltype(auto) Last() { return (*this)[int64_t(Base::size()) - 1]; }
    decltype(auto) Last() const { return (*this)[int64_t(Base::size()) - 1]; }

    void Add(T item) { Base::push_back(std::move(item)); }

    void AddRange(const List& items)
    {
        // A list may be added to itself, so its length and place are read before it grows.
        const size_t count = items.size();
        Base::reserve(Base::size() + count);
        for (size_t i = 0; i < count; ++i)
            Base::push_back(items.Base::operator[](i));
    }

    void Insert(int index, T item)
    {
        if (index != Count())
            Check(index);
        Base::insert(Base::begin() + index, std::move(item));
    }

    void RemoveAt(int index) { Base::erase(Base::begin() + int64_t(Check(index))); }

    /// Removes the first equal item; false when there is none.
    bool Remove(const T& item)
    {
        const int index = IndexOf(item);
        if (index < 0)
            return false;
        RemoveAt(index);
        return true;
    }

    void Clear() { Base::clear(); }

    /// The position of the first equal item, or -1.
    int IndexOf(const T& item) const
    {
        for (size_t i = 0; i < Base::size(); ++i) {
            if (Base::operator[](i) == item)
                return int(i);
        }
        return -1;
    }

    bool Contains(const T& item) const { return IndexOf(item) >= 0; }

private:
    size_t Check(int64_t index) const
    {
        if (uint64_t(index) >= Base::size()) [[unlikely]]
            ThrowIndexOutOfRange(index, int64_t(Base::size()));
        return size_t(index);
    }
};

} // namespace Support
