#pragma once

#include "Support/KeySlots.h"
#include "Support/List.h"
#include "Support/ToText.h"

#include <functional>
#include <iterator>
#include <utility>

namespace Support {

/// A keyed table that is walked in the order in which its entries were added, so that client and server see the same
/// sequence. Writing a present key keeps its place; a removed key that comes back goes to the end. An id that holds
/// nothing is no key, and asking for it throws.
///
/// A walk over the entries throws when the table changes on the way. Keys() and Values() are live: such a walk goes on
/// by position.
template <typename TK, typename TV> class IndexedDictionary {
public:
    struct Entry {
        TK Key;
        TV Value;
    };

    template <typename TValue> struct Pair {
        const TK& Key;
        TValue& Value;
    };

    IndexedDictionary() = default;
    IndexedDictionary(std::initializer_list<Entry> entries)
    {
        for (const Entry& entry : entries)
            Add(entry.Key, entry.Value);
    }

    int Count() const { return int(_entries.size()); }
    bool IsEmpty() const { return _entries.empty(); }
    bool ContainsKey(const TK& key) const { return GetIndex(key) >= 0; }
    bool ContainsValue(const TV& value) const
    {
        for (const Entry& entry : _entries) {
            if (entry.Value == value)
                return true;
        }
        return false;
    }

    /// The value under a key that must be present.
    const TV& operator[](const TK& key) const { return _entries[RequireIndex(key)].Value; }
    TV& operator[](const TK& key) { return _entries[RequireIndex(key)].Value; }

    /// The value under the key, or null.
    const TV* TryGetValue(const TK& key) const
    {
        const int index = GetIndex(key);
        return index >= 0 ? &_entries[index].Value : nullptr;
    }
    TV* TryGetValue(const TK& key) { return const_cast<TV*>(std::as_const(*this).TryGetValue(key)); }

    /// Adds a key that must be new; gives the stored value.
    TV& Add(TK key, TV value)
    {
        RequireNew(key);
        return Append(std::move(key)) = std::move(value);
    }

    /// Writes the value under the key, be it present or new.
    void Set(const TK& key, TV value)
    {
        const int index = GetIndex(key);
        ++_version;
        (index >= 0 ? _entries[index].Value : Append(key)) = std::move(value);
    }

    bool Remove(const TK& key)
    {
        const int index = GetIndex(key);
        if (index >= 0)
            RemoveAt(index);
        return index >= 0;
    }

    void Clear()
    {
        ++_version;
        _entries.clear();
        _slots.Clear();
    }

    /// The position of the key, or -1.
    int GetIndex(const TK& key) const
    {
        // A set is a table without values, and may hold such an id.
        if constexpr (!std::is_empty_v<TV> && requires { key.IsNone(); }) {
            if (key.IsNone()) [[unlikely]]
                ThrowNoKey();
        }
        if (_slots.IsUsed())
            return _slots.Find(HashOf(key), [&](int position) { return _entries[position].Key == key; });
        for (size_t i = 0; i < _entries.size(); ++i) {
            if (_entries[i].Key == key)
                return int(i);
        }
        return -1;
    }

    Pair<const TV> GetAt(int position) const { return {Checked(position).Key, Checked(position).Value}; }
    Pair<TV> GetAt(int position)
    {
        const Entry& entry = Checked(position);
        return {entry.Key, const_cast<TV&>(entry.Value)};
    }

    void InsertAt(int position, TK key, TV value)
    {
        if (position < 0 || position > Count())
            ThrowWrongPosition(position);
        RequireNew(key);
        ++_version;
        _entries.insert(_entries.begin() + position, Entry {std::move(key), std::move(value)});
        BuildSlots();
    }

    void RemoveAt(int position)
    {
        Checked(position);
        ++_version;
        if (_slots.IsUsed())
            _slots.Remove(HashOf(_entries[position].Key), position);
        _entries.erase(_entries.begin() + position);
    }

    /// Gives an entry another key at the same position; an absent old key changes nothing.
    void ChangeKey(const TK& oldKey, TK newKey)
    {
        const int index = GetIndex(oldKey);
        if (index < 0)
            return;
        const int other = GetIndex(newKey);
        if (other >= 0 && other != index)
            ThrowDuplicateKey(ToText(newKey));
        ++_version;
        _entries[index].Key = std::move(newKey);
        BuildSlots();
    }

    /// Sorts the entries by a comparison of two values that returns an int; equal ones keep their order.
    template <typename Comparison> void Sort(Comparison compare)
    {
        SortEntries([&](const Entry& a, const Entry& b) { return compare(a.Value, b.Value) < 0; });
    }
    template <typename Comparison> void SortByKey(Comparison compare)
    {
        SortEntries([&](const Entry& a, const Entry& b) { return compare(a.Key, b.Key) < 0; });
    }

    /// Walks the entries: for (const auto& [key, value] : table)
    template <typename Table, typename TValue> class Walk {
    public:
        using value_type = Pair<TValue>;
        using difference_type = std::ptrdiff_t;

        explicit Walk(Table& table) : _table(&table), _version(table._version) { }

        Pair<TValue> operator*() const { return {_table->_entries[_index].Key, _table->_entries[_index].Value}; }
        Walk& operator++()
        {
            if (_version != _table->_version) [[unlikely]]
                ThrowChangedDuringWalk();
            ++_index;
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return _index >= _table->_entries.size(); }

    private:
        Table* _table;
        size_t _index = 0;
        uint32_t _version;
    };

    auto begin() { return Walk<IndexedDictionary, TV>(*this); }
    auto begin() const { return Walk<const IndexedDictionary, const TV>(*this); }
    std::default_sentinel_t end() const { return {}; }

    /// A live view of one side of the entries.
    template <typename Table, auto Side> class View {
    public:
        class Iterator {
        public:
            using value_type = std::remove_cvref_t<decltype(std::declval<Table&>()._entries[0].*Side)>;
            using difference_type = std::ptrdiff_t;

            explicit Iterator(Table& table) : _table(&table) { }
            auto& operator*() const { return _table->_entries[_index].*Side; }
            Iterator& operator++()
            {
                ++_index;
                return *this;
            }
            bool operator==(std::default_sentinel_t) const { return _index >= _table->_entries.size(); }

        private:
            Table* _table;
            size_t _index = 0;
        };

        explicit View(Table& table) : _table(&table) { }
        Iterator begin() const { return Iterator(*_table); }
        std::default_sentinel_t end() const { return {}; }
        int Count() const { return _table->Count(); }
        auto& operator[](int position) const
        {
            _table->Checked(position);
            return _table->_entries[position].*Side;
        }
        auto ToList() const
        {
            List<typename Iterator::value_type> list;
            for (const auto& item : *this)
                list.Add(item);
            return list;
        }

    private:
        Table* _table;
    };

    auto Keys() const { return View<const IndexedDictionary, &Entry::Key>(*this); }
    auto Values() const { return View<const IndexedDictionary, &Entry::Value>(*this); }
    auto Values() { return View<IndexedDictionary, &Entry::Value>(*this); }

    /// The entries as they lie in memory, for the serializer.
    const std::vector<Entry>& Entries() const { return _entries; }

private:
    static uint32_t HashOf(const TK& key)
    {
        const uint64_t mixed = uint64_t(std::hash<TK>()(key)) * 0x9E3779B97F4A7C15u;
        return uint32_t(mixed >> 32);
    }

    int RequireIndex(const TK& key) const
    {
        const int index = GetIndex(key);
        if (index < 0) [[unlikely]]
            ThrowMissingKey(ToText(key));
        return index;
    }

    const Entry& Checked(int position) const
    {
        if (position < 0 || position >= Count()) [[unlikely]]
            ThrowWrongPosition(position);
        return _entries[position];
    }

    [[gnu::noinline]] void RequireNew(const TK& key) const
    {
        if (GetIndex(key) >= 0) [[unlikely]]
            ThrowDuplicateKey(ToText(key));
    }

    [[gnu::noinline]] TV& Append(TK key)
    {
        ++_version;
        Entry& entry = _entries.emplace_back();
        entry.Key = std::move(key);
        if (_slots.IsUsed())
            _slots.Add(HashOf(entry.Key), Count() - 1);
        else if (Count() > KeySlots::LargestWithoutSlots)
            BuildSlots();
        return entry.Value;
    }

    void BuildSlots()
    {
        _slots.Clear();
        for (int i = 0; i < Count() && Count() > KeySlots::LargestWithoutSlots; ++i)
            _slots.Add(HashOf(_entries[i].Key), i);
    }

    template <typename Less> void SortEntries(Less less)
    {
        ++_version;
        // Insertion keeps equal entries in order; nothing large is sorted.
        for (size_t i = 1; i < _entries.size(); ++i) {
            for (size_t j = i; j > 0 && less(_entries[j], _entries[j - 1]); --j)
                std::swap(_entries[j], _entries[j - 1]);
        }
        BuildSlots();
    }

    std::vector<Entry> _entries;
    KeySlots _slots;
    uint32_t _version = 0;
};

} // namespace Support
