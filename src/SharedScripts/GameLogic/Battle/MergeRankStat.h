#pragma once

#include "Support/Fix.h"
#include "Support/List.h"

#include <optional>

namespace Support {
class JsonInfo;
}

namespace GameLogic {

using namespace Support;

/// A value by the merge rank of a tower on the battlefield. Past the end of the list it continues with the last step,
/// without a limit. A single value holds for every rank; an empty list is 0.
template <typename T> class MergeRankStat {
public:
    std::optional<List<T>> Values;

    T Compute(int mergeRankIndex) const;
    T BaseValue() const { return Compute(0); }

    static JsonInfo GetJsonInfo();
};

using FixMergeRankStat = MergeRankStat<Fix>;
using IntMergeRankStat = MergeRankStat<int>;

} // namespace GameLogic
