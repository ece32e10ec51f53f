/*
 * Keeps the purchase times of one product in ascending order, which both searches rely on:
 * counting runs from the newest time backwards, and removal cuts off the oldest ones. New times
 * are only appended, so they must not be earlier than the last one. ShopConfiguration decides how
 * long a time is kept.
 */
#include "GameLogic/Shop/ProductPurchaseData.h"

#include "GameLogic/Shop/ShopConfiguration.h"
#include "Support/Json/JsonInfo.h"

#include <algorithm>

namespace GameLogic {

JsonInfo ProductPurchaseData::GetJsonInfo()
{
    return Describe<ProductPurchaseData>("ProductPurchaseData")
        .Member("id", &ProductPurchaseData::Id)
        .Member("purchaseTimes", &ProductPurchaseData::_purchaseTimes);
}

int ProductPurchaseData::NumberOfPurchasesSince(int64_t since) const
{
    // For the times 10, 20 and 30, since 20 gives 2: the search stops at 10. If none is older, all
    // count.
    const auto older = std::find_if(
        _purchaseTimes.rbegin(), _purchaseTimes.rend(), [&](int64_t purchaseTime) { return purchaseTime < since; });
    return int(older - _purchaseTimes.rbegin());
}

void ProductPurchaseData::RecordPurchase(int64_t purchaseTime, const ShopConfiguration& config)
{
    // Removing first means that the new time stays, even with 0 days to keep.
    RemoveExpiredPurchases(purchaseTime, config);
    _purchaseTimes.Add(purchaseTime);
}

void ProductPurchaseData::RemoveExpiredPurchases(int64_t gameTime, const ShopConfiguration& config)
{
    // If no time is to be kept, this is the end and the list becomes empty.
    const auto kept = std::find_if(_purchaseTimes.begin(), _purchaseTimes.end(),
        [&](int64_t purchaseTime) { return config.ShouldKeepPurchase(gameTime, purchaseTime); });
    _purchaseTimes.erase(_purchaseTimes.begin(), kept);
}

} // namespace GameLogic
