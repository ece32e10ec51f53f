#pragma once

#include "Support/IRandom.h"
#include "Support/List.h"

namespace Support {

/// Random choice from lists. The order of a list is part of the result, so client and server must hold the same order.
class Picker {
public:
    template <typename T> static T PickRandom(const List<T>& source, IRandom& random)
    {
        RequireItems(source.Count());
        return source[random.NextInt(source.Count())];
    }

    /// That many different positions, in the order in which they were drawn. When all are asked for, the source comes
    /// back as it is, without a draw.
    template <typename T> static List<T> PickRandom(List<T> source, int count, IRandom& random)
    {
        RequireItems(source.Count());
        if (count >= source.Count())
            return source;
        List<T> picks;
        for (int i = 0; i < count; ++i) {
            const int index = random.NextInt(source.Count());
            picks.Add(std::move(source[index]));
            source.RemoveAt(index);
        }
        return picks;
    }

    /// An item of weight 2 comes twice as often as one of weight 1, one of weight 0 never.
    template <typename T>
    static T PickRandomIntWeighted(const List<T>& source, const List<int>& weights, IRandom& random)
    {
        RequireItems(source.Count(), weights.Count());
        return source[GetIntWeightedRandomIndex(random, weights)];
    }
    template <typename T>
    static T PickRandomFixWeighted(const List<T>& source, const List<Fix>& weights, IRandom& random)
    {
        RequireItems(source.Count(), weights.Count());
        return source[GetFixWeightedRandomIndex(random, weights)];
    }

    static int GetIntWeightedRandomIndex(IRandom& random, const List<int>& weights);
    static int GetFixWeightedRandomIndex(IRandom& random, const List<Fix>& weights);

private:
    static void RequireItems(int count);
    static void RequireItems(int count, int weightCount);
};

} // namespace Support
