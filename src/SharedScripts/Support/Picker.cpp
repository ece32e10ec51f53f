/*
 * Weighted choice by one walk over the weights: they are summed, a number is drawn against the
 * total, and the weights are taken off it until it falls below zero. The count checks serve the
 * templates in the header, which run them before any draw.
 */
#include "Support/Picker.h"

#include "Support/ToText.h"

namespace Support {

/// The index whose share of the total holds the draw.
template <typename T> static int IndexOfShare(const List<T>& weights, T draw, T total)
{
    // With weights 2, 0, 3 a draw of 2 goes 0, 0, -3 and gives index 2. A weight of 0 can't turn
    // the draw negative, so it is never chosen.
    for (int i = 0; i < weights.Count(); ++i) {
        draw -= weights[i];
        if (draw < 0)
            return i;
    }
    throw GameLogicException("Failed to compute a random weighted index: " + ToText(draw) + "/" + ToText(total));
}

template <typename T> static T Sum(const List<T>& weights)
{
    T total {};
    for (const T weight : weights)
        total += weight;
    return total;
}

int Picker::GetIntWeightedRandomIndex(IRandom& random, const List<int>& weights)
{
    const int total = Sum(weights);
    return IndexOfShare(weights, random.NextInt(total), total);
}

int Picker::GetFixWeightedRandomIndex(IRandom& random, const List<Fix>& weights)
{
    const Fix total = Sum(weights);
    return IndexOfShare(weights, Fix::Random(random, Fix::Zero, total), total);
}

void Picker::RequireItems(int count)
{
    if (count == 0)
        throw GameLogicException("Could not pick. The source contains 0 items.");
}

void Picker::RequireItems(int count, int weightCount)
{
    RequireItems(count);
    if (count != weightCount)
        throw GameLogicException("Could not pick. The provided weights count does not correspond to the source count.");
}

} // namespace Support
