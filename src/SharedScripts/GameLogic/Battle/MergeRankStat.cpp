/*
 * Reads a value from a list by merge rank and extends the list in a straight line beyond its last
 * entry.
 */
#include "GameLogic/Battle/MergeRankStat.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

template <typename T> T MergeRankStat<T>::Compute(int mergeRankIndex) const
{
    if (!Values || Values->IsEmpty())
        return T();
    const List<T>& values = *Values;
    const int count = values.Count();
    if (mergeRankIndex < count)
        return values[mergeRankIndex];
    // One value gives no step; the line below would read index -1.
    if (count == 1)
        return values.First();
    // With 10, 15, 25 and index 4 this is 25 + 10 * 2 = 45.
    return values.Last() + (values.Last() - values[count - 2]) * (mergeRankIndex - count + 1);
}

template <> JsonInfo FixMergeRankStat::GetJsonInfo()
{
    return Describe<FixMergeRankStat>("FixMergeRankStat").Member("vs", &FixMergeRankStat::Values, Optional);
}

template <> JsonInfo IntMergeRankStat::GetJsonInfo()
{
    return Describe<IntMergeRankStat>("IntMergeRankStat").Member("vs", &IntMergeRankStat::Values, Optional);
}

template class MergeRankStat<Fix>;
template class MergeRankStat<int>;

} // namespace GameLogic
