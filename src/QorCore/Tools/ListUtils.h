#pragma once

#include "Engine/Math/Random.h"
#include "Support/ListHelper.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace QorCore {

using Support::List;

class ListUtils {
public:
    /// Moves those that meet the criterion from the list into the result, in their order, and so many at most. 0 means
    /// all.
    template <typename T, typename Criterion> static List<T> Extract(List<T>& list, Criterion criterion, int maxItems)
    {
        List<T> extracted;
        List<T> remaining;
        remaining.reserve(list.size());
        for (T& item : list) {
            const bool isWanted = criterion(std::as_const(item));
            const bool hasRoom = maxItems <= 0 || extracted.Count() < maxItems;
            (isWanted && hasRoom ? extracted : remaining).Add(std::move(item));
        }
        list = std::move(remaining);
        return extracted;
    }

    /// Removes and returns the first one that meets the criterion, or the default.
    template <typename T, typename Criterion> static T ExtractFirst(List<T>& list, Criterion criterion)
    {
        const auto found = std::find_if(list.begin(), list.end(), criterion);
        if (found == list.end())
            return T();
        T item = std::move(*found);
        list.erase(found);
        return item;
    }

    /// "[a,b,c]"
    template <typename Items> static std::string Print(const Items& items)
    {
        return Support::ListHelper::ToString(items);
    }
    template <typename Items, typename Printer> static std::string Print(const Items& items, Printer printer)
    {
        List<std::string> texts;
        for (const auto& item : items)
            texts.Add(printer(item));
        return Print(texts);
    }

    /// Whether the outer list contains the inner one without gaps.
    template <typename T> static bool ContainsSequence(const List<T>& outer, const List<T>& inner)
    {
        return std::search(outer.begin(), outer.end(), inner.begin(), inner.end()) != outer.end() || inner.IsEmpty();
    }

    template <typename T> static const T& PickRandom(const List<T>& list)
    {
        if (list.IsEmpty())
            throw Support::Exception("Tried to pick a entry from an empty list");
        return list[Engine::Random::Index(list.Count())];
    }

    /// By a comparison that answers below, above or equal to 0.
    template <typename T, typename Comparison> static List<T>& Sort(List<T>& list, Comparison compare)
    {
        std::stable_sort(list.begin(), list.end(), [&](const T& a, const T& b) { return compare(a, b) < 0; });
        return list;
    }

    /// Lists of that size, the last one shorter.
    template <typename T> static List<List<T>> SplitList(const List<T>& bigList, int size)
    {
        if (size <= 0)
            throw Support::ArgumentOutOfRangeException("A list can't be split into parts of " + std::to_string(size));
        List<List<T>> parts;
        for (int from = 0; from < bigList.Count(); from += size)
            parts.Add(Take(bigList, from, size));
        return parts;
    }

    /// So many items from that position on, or what there is of them.
    template <typename T> static List<T> Take(const List<T>& list, int from, int count)
    {
        return Support::ListHelper::SubListCopy(list, from, std::max(0, std::min(count, list.Count() - from)));
    }

    /// The share of each in the total, all 0 when there is none.
    static List<float> WeightsToPercentages(const List<int>& weights);
};

/// A list as a stack whose top is the list's end.
class ListExtension {
public:
    template <typename T> static void Push(List<T>& list, T value) { list.Add(std::move(value)); }

    template <typename T> static T Pop(List<T>& list)
    {
        T top = std::move(Peek(list));
        list.pop_back();
        return top;
    }

    template <typename Items> static auto& Peek(Items& list)
    {
        if (list.IsEmpty())
            throw Support::InvalidOperationException("Stack underflow");
        return list.Last();
    }
};

} // namespace QorCore
