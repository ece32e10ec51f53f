/*
 * Divides each weight by the total: 1, 1 and 2 give 25, 25 and 50.
 */
#include "QorCore/Tools/ListUtils.h"

#include "Support/GLH.h"

namespace QorCore {

List<float> ListUtils::WeightsToPercentages(const List<int>& weights)
{
    const int total = Support::GLH::SumInt(weights, [](int weight) { return weight; });
    List<float> percentages;
    for (const int weight : weights)
        percentages.Add(total > 0 ? float(weight) / float(total) * 100 : 0);
    return percentages;
}

} // namespace QorCore
