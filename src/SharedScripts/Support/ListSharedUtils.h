#pragma once

#include "Support/GLH.h"
#include "Support/IRandom.h"

namespace Support {

/// Random operations on lists, besides those of Picker.
class ListSharedUtils {
public:
    template <typename T> static T PickRandom(const List<T>& options, IRandom& random)
    {
        GLH::AssertWithContext(!options.IsEmpty(), "Tried to pick a entry from an empty list");
        return options[random.NextInt(options.Count())];
    }

    /// That many different entries, in the order in which they were drawn. Equal options count as one.
    template <typename T> static List<T> PickRandomUniqueEntries(const List<T>& options, IRandom& random, int count)
    {
        GLH::AssertWithContext(options.Count() >= count,
            "We need the number of options to be higher or equal to the requested number of results");
        List<T> result;
        for (int i = 0; i < count; ++i) {
            const List<T> candidates = GLH::Except(options, result);
            GLH::AssertWithContext(!candidates.IsEmpty(),
                "There are no valid non-repeating options. Ensure the options list did not have repeating entries");
            result.Add(candidates[random.NextInt() % candidates.Count()]);
        }
        return result;
    }

    template <typename T> static void Shuffle(List<T>& list, IRandom& random)
    {
        for (int i = list.Count() - 1; i > 0; --i) {
            const int j = random.NextInt(i + 1);
            std::swap(list[i], list[j]);
        }
    }

    /// Whether the list is absent or has no elements.
    template <typename T> static bool IsEmpty(const std::optional<List<T>>& list) { return !list || list->IsEmpty(); }

    template <typename T, typename Function> static void AgainstEachOther(List<T>& list, Function function)
    {
        GLH::AgainstEachOther(list, function);
    }
};

} // namespace Support
