#pragma once

#include "Support/Fix.h"
#include "Support/List.h"

#include <optional>

namespace Support {
class JsonInfo;
}

namespace GameLogic {

using namespace Support;

/// A number that grows with the merge rank of a tower on the battlefield. Past its last value it goes on in the last
/// step, without a limit; a single value holds for every rank, none at all is 0.
template <typename T> class MergeRankStat {
public:
    std::optional<List<T>> Values;

    T Compute(int mergeRankIndex) const;
    T BaseValue() const { return Compute(0); }

    static const JsonInfo& GetJsonInfo();
};

using FixMergeRankStat = MergeRankStat<Fix>;
using IntMergeRankStat = MergeRankStat<int>;

} // namespace GameLogic
