/*
 * Describes the places of sale for JSON and decides whether a product is sold out there. Both
 * kinds of placement count the recorded purchases from a start time on and compare them with their
 * limit. They differ in that start: it moves along with the purchase time in the shop and is fixed
 * during a quest.
 */
#include "GameLogic/Shop/ProductPlacement.h"

#include "GameLogic/Shop/ProductPurchaseData.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo ShopProductPlacementConfiguration::GetJsonInfo()
{
    using Placement = ShopProductPlacementConfiguration;
    return Describe<Placement>("ShopProductPlacementConfiguration")
        .Member("productId", &Placement::ProductId)
        .Member("limitedPurchaseCount", &Placement::LimitedPurchaseCount, Optional)
        .Member("limitedPurchaseInterval", &Placement::LimitedPurchaseInterval, Optional);
}

JsonInfo QuestProductPlacementConfiguration::GetJsonInfo()
{
    using Placement = QuestProductPlacementConfiguration;
    return Describe<Placement>("QuestProductPlacementConfiguration")
        .Member("productId", &Placement::ProductId)
        .Member("limitedPurchaseCount", &Placement::LimitedPurchaseCount, Optional);
}

namespace {

// Not reached without purchases or with a limit of 0. A limit of 3 is reached by the third
// purchase, so the fourth is refused.
bool IsLimitReached(const ProductPurchaseData* purchases, int limit, int64_t since)
{
    return purchases && limit > 0 && purchases->NumberOfPurchasesSince(since) >= limit;
}

} // namespace

bool ShopProductPlacementConfiguration::IsSoldOut(const ProductPurchaseData* purchases, int64_t purchaseTime) const
{
    // With an interval of 3600 and a purchase at 10000, purchases from 6400 on count, 6400
    // included.
    return IsLimitReached(purchases, LimitedPurchaseCount, purchaseTime - LimitedPurchaseInterval);
}

std::string QuestProductPlacement::PlacementId() const
{
    // The start time tells two quests with the same product apart.
    return _configuration->ProductId.ToString() + std::to_string(_questStartTime);
}

bool QuestProductPlacement::IsSoldOut(const ProductPurchaseData* purchases, int64_t) const
{
    return IsLimitReached(purchases, _configuration->LimitedPurchaseCount, _questStartTime);
}

} // namespace GameLogic
