#pragma once

#include "Support/IndexedSet.h"
#include "Support/TypeName.h"

#include <source_location>

namespace Support {

/// Helpers that nearly every rule needs. Client and server must visit elements in the same order, so each helper
/// follows the order of the collection. RandomFirst draws nothing.
class GLH {
public:
    using Caller = std::source_location;

    // Keyed tables: anything with TryGetValue.

    /// The value under a key that must be present.
    template <typename TK, typename Table> static auto& Resolve(const TK& key, Table& repo)
    {
        auto* const value = repo.TryGetValue(key);
        if (!value) [[unlikely]]
            FailToResolve(TypeName<ValueOf<Table, TK>>(), ToText(key));
        return *value;
    }

    /// The default for an empty id. Any other id must be present.
    template <typename TK, typename Table> static auto ResolveOptional(const TK& key, Table& repo)
    {
        return key ? Resolve(key, repo) : ValueOf<Table, TK>();
    }

    /// The value under the key, or the default.
    template <typename TK, typename Table> static auto Lookup(const TK& key, Table& repo)
    {
        const auto* const value = repo.TryGetValue(key);
        return value ? *value : ValueOf<Table, TK>();
    }

    template <typename Keys, typename Table> static auto ResolveList(const Keys& keys, Table& repo)
    {
        List<ValueOf<Table, ItemOf<Keys>>> values;
        for (const auto& key : keys)
            values.Add(Resolve(key, repo));
        return values;
    }

    /// The keys must differ.
    template <typename Keys, typename Table> static auto ResolveMap(const Keys& keys, Table& repo)
    {
        IndexedDictionary<ItemOf<Keys>, ValueOf<Table, ItemOf<Keys>>> map;
        for (const auto& key : keys)
            map.Add(key, Resolve(key, repo));
        return map;
    }

    /// The values by the function's text for each; a later value replaces an earlier one with the same text.
    template <typename Values, typename Function> static auto BuildMap(const Values& values, Function function)
    {
        IndexedDictionary<std::string, ItemOf<Values>> map;
        for (const auto& value : values)
            map.Set(function(value), value);
        return map;
    }

    // Assertions. A failed one throws a GameLogicException whose message ends with the source location of the caller.

    static void Assert(bool condition, Caller caller = Caller::current())
    {
        if (!condition) [[unlikely]]
            Fail("Assertion failed", caller);
    }
    template <typename T> static void AssertNull(const T& value, Caller caller = Caller::current())
    {
        Assert(!value, caller);
    }
    template <typename T> static void AssertNotNull(const T& value, Caller caller = Caller::current())
    {
        Assert(bool(value), caller);
    }
    static void AssertNotEmpty(std::string_view text, Caller caller = Caller::current())
    {
        Assert(!text.empty(), caller);
    }

    template <typename T>
    static void AssertWithContext(bool condition, const T& context, Caller caller = Caller::current())
    {
        if (!condition) [[unlikely]]
            Fail("Assertion failed: " + ToText(context) + " ", caller);
    }
    template <typename T> [[noreturn]] static void FailWithContext(const T& context, Caller caller = Caller::current())
    {
        Fail(ToText(context) + " ", caller);
    }

    template <typename T>
    static void AssertEqual(const T& value, const std::type_identity_t<T>& expected, Caller caller = Caller::current())
    {
        if (!(value == expected)) [[unlikely]]
            Fail("Assertion failed: " + ToText(value) + "==" + ToText(expected), caller);
    }
    template <typename T>
    static void AssertNotEqual(const T& value, const std::type_identity_t<T>& other, Caller caller = Caller::current())
    {
        if (value == other) [[unlikely]]
            Fail("Assertion failed: " + ToText(value) + "!=" + ToText(other), caller);
    }

    // The table may also be a list or a set.

    template <typename TK, typename Table>
    static void AssertExists(const TK& key, const Table& repo, Caller caller = Caller::current())
    {
        if (!Contains(repo, key)) [[unlikely]]
            Fail("Cannot resolve " + ContentName<Table>() + " for " + ToText(key), caller);
    }
    template <typename TK, typename Table>
    static void AssertNotExists(const TK& key, const Table& repo, Caller caller = Caller::current())
    {
        if (Contains(repo, key)) [[unlikely]]
            Fail("Assertion failed: " + ContentName<Table>() + " for " + ToText(key), caller);
    }
    template <typename Keys, typename Table>
    static void AssertAllExist(const Keys& keys, const Table& repo, Caller caller = Caller::current())
    {
        for (const auto& key : keys) {
            if (!Contains(repo, key)) [[unlikely]]
                Fail("Assert failed: " + ContentName<Table>() + " for " + ToText(key), caller);
        }
    }

    // Questions about collections. An element of a table is a pair with Key and Value.

    template <typename Items, typename Predicate> static bool Any(const Items& items, Predicate predicate)
    {
        for (const auto& item : items) {
            if (predicate(item))
                return true;
        }
        return false;
    }
    template <typename Items, typename Predicate> static bool All(const Items& items, Predicate predicate)
    {
        for (const auto& item : items) {
            if (!predicate(item))
                return false;
        }
        return true;
    }
    template <typename Items, typename Predicate> static int Count(const Items& items, Predicate predicate)
    {
        int count = 0;
        for (const auto& item : items)
            count += predicate(item) ? 1 : 0;
        return count;
    }

    // Nearly all sums of the rules wrap; these two fail instead.

    template <typename Items, typename Function> static int SumInt(const Items& items, Function function)
    {
        return Sum<int>(items, function);
    }
    template <typename Items, typename Function> static int64_t SumLong(const Items& items, Function function)
    {
        return Sum<int64_t>(items, function);
    }

    template <typename Items, typename Function> static auto Max(const Items& items, Function function)
    {
        return Best(items, function, "Max", [](const auto& a, const auto& b) { return b < a; });
    }
    template <typename Items, typename Function> static auto Min(const Items& items, Function function)
    {
        return Best(items, function, "Min", [](const auto& a, const auto& b) { return a < b; });
    }

    /// The element with the smallest number, the earliest of equal ones; the default for an empty collection.
    template <typename Items, typename Function> static auto MinBy(const Items& items, Function function)
    {
        ItemOf<Items> best {};
        int min = INT32_MAX;
        for (const auto& item : items) {
            const int value = function(item);
            bool isBetter = value < min;
            if constexpr (requires { best == nullptr; })
                isBetter = isBetter || best == nullptr;
            if (!isBetter)
                continue;
            best = item;
            min = value;
        }
        return best;
    }

    struct Everything {
        bool operator()(const auto&) const { return true; }
    };

    /// The smallest element by the elements' own ordering, whatever the order of the collection; else the default.
    template <typename Items, typename Predicate = Everything>
    static auto DeterministicFirst(const Items& items, Predicate predicate = {})
    {
        std::optional<ItemOf<Items>> best;
        for (const auto& item : items) {
            if (predicate(item) && (!best || IsBefore(item, *best)))
                best = item;
        }
        return best ? *best : ItemOf<Items>();
    }

    /// The first element in the collection's order; else the default.
    template <typename Items, typename Predicate = Everything>
    static auto RandomFirst(const Items& items, Predicate predicate = {})
    {
        for (const auto& item : items) {
            if (predicate(item))
                return ItemOf<Items>(item);
        }
        return ItemOf<Items>();
    }

    /// Whether both hold the same elements, whatever their order and however often.
    template <typename T, typename Items> static bool SetEquals(const IndexedSet<T>& set, const Items& items)
    {
        return All(items, [&](const T& item) { return set.Contains(item); })
            && All(set, [&](const T& item) { return Contains(items, item); });
    }

    // New collections, filled in the source's order.

    template <typename Items, typename Predicate> static auto Where(const Items& items, Predicate predicate)
    {
        List<ItemOf<Items>> matches;
        for (const auto& item : items) {
            if (predicate(item))
                matches.Add(item);
        }
        return matches;
    }
    template <typename T, typename Predicate> static auto Where(const IndexedSet<T>& items, Predicate predicate)
    {
        IndexedSet<T> matches;
        for (const T& item : items) {
            if (predicate(item))
                matches.Add(item);
        }
        return matches;
    }
    template <typename TK, typename TV, typename Predicate>
    static auto Where(const IndexedDictionary<TK, TV>& items, Predicate predicate)
    {
        IndexedDictionary<TK, TV> matches;
        for (const auto& item : items) {
            if (predicate(item))
                matches.Add(item.Key, item.Value);
        }
        return matches;
    }

    /// The set of the function's results.
    template <typename Items, typename Function> static auto Map(const Items& items, Function function)
    {
        IndexedSet<std::remove_cvref_t<decltype(function(*items.begin()))>> results;
        for (const auto& item : items)
            results.Add(function(item));
        return results;
    }

    /// The elements of the first that the second does not contain.
    template <typename First, typename Second> static auto Except(const First& first, const Second& second)
    {
        List<ItemOf<First>> rest;
        for (const auto& item : first) {
            if (!Contains(second, item))
                rest.Add(item);
        }
        return rest;
    }

    /// Sorted by the elements' own ordering, references by that of their objects. Equal elements keep their order.
    template <typename Items> static auto ToOrderedList(const Items& items)
    {
        return Ordered(items, [](const auto& a, const auto& b) { return IsBefore(a, b); });
    }
    /// Sorted by a comparison that answers as an int.
    template <typename Items, typename Comparison> static auto ToOrderedList(const Items& items, Comparison compare)
    {
        return Ordered(items, [&](const auto& a, const auto& b) { return compare(a, b) < 0; });
    }

    /// Calls the function on every pair until it answers false. The order decides who collides first: of three
    /// elements the second with the third, the first with the second, the first with the third.
    template <typename Items, typename Function> static void AgainstEachOther(Items& list, Function function)
    {
        for (int i = list.Count() - 2; i >= 0; --i) {
            for (int j = i + 1; j < list.Count(); ++j) {
                if (!function(list[i], list[j]))
                    return;
            }
        }
    }

    /// The game server's time in whole seconds.
    static int64_t ServerTimeSeconds();

    /// A store's product id without the name of our package.
    static std::string GetPackageStrippedProductId(const std::string& id);

private:
    template <typename Items> using ItemOf = std::remove_cvref_t<decltype(*std::declval<const Items&>().begin())>;
    template <typename Table, typename TK>
    using ValueOf = std::remove_cvref_t<decltype(*std::declval<Table&>().TryGetValue(std::declval<const TK&>()))>;

    [[noreturn]] static void Fail(const std::string& message, const Caller& caller);
    [[noreturn]] static void FailToResolve(const std::string& typeName, const std::string& key);
    [[noreturn]] static void FailEmpty(const char* function);
    [[noreturn]] static void FailSum();

    /// The numbers from 0 on, sorted; equal ones keep their order.
    static List<int> SortedOrder(int count, const std::function<bool(int, int)>& isBefore);

    template <typename Items, typename T> static bool Contains(const Items& items, const T& item)
    {
        if constexpr (requires { items.ContainsKey(item); })
            return items.ContainsKey(item);
        else if constexpr (requires { items.Contains(item); })
            return items.Contains(item);
        else
            return Any(items, [&](const auto& other) { return other == item; });
    }

    /// The type name of a table's values or a list's elements.
    template <typename Items> static std::string ContentName()
    {
        using Item = ItemOf<Items>;
        if constexpr (requires(Item item) { item.Value; })
            return TypeName<std::remove_cvref_t<decltype(std::declval<Item>().Value)>>();
        else
            return TypeName<Item>();
    }

    template <typename T> static bool IsBefore(const T& a, const T& b)
    {
        if constexpr (requires { a == nullptr; })
            return *a < *b;
        else
            return a < b;
    }

    template <typename Number, typename Items, typename Function>
    static Number Sum(const Items& items, Function function)
    {
        Number sum = 0;
        for (const auto& item : items) {
            if (__builtin_add_overflow(sum, function(item), &sum)) [[unlikely]]
                FailSum();
        }
        return sum;
    }

    template <typename Items, typename Function, typename IsBetter>
    static auto Best(const Items& items, Function function, const char* name, IsBetter isBetter)
    {
        std::optional<std::remove_cvref_t<decltype(function(*items.begin()))>> best;
        for (const auto& item : items) {
            const auto value = function(item);
            if (!best || isBetter(value, *best))
                best = value;
        }
        if (!best) [[unlikely]]
            FailEmpty(name);
        return *best;
    }

    template <typename Items, typename Before> static auto Ordered(const Items& items, Before isBefore)
    {
        List<ItemOf<Items>> unordered;
        for (const auto& item : items)
            unordered.Add(item);
        List<ItemOf<Items>> ordered;
        ordered.reserve(unordered.size());
        for (const int i :
            SortedOrder(unordered.Count(), [&](int a, int b) { return isBefore(unordered[a], unordered[b]); }))
            ordered.Add(unordered[i]);
        return ordered;
    }
};

} // namespace Support
