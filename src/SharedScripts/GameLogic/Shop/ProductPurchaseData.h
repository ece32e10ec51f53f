#pragma once

#include "GameLogic/Ids.h"
#include "Support/List.h"

namespace GameLogic {

class ShopConfiguration;

/// The times of the latest purchases of a product, in seconds of server time, the oldest first.
class ProductPurchaseData {
public:
    ProductPurchaseData() = default;
    explicit ProductPurchaseData(ProductDefinitionId id) : Id(std::move(id)) { }

    ProductDefinitionId Id;

    int NumberOfPurchases() const { return _purchaseTimes.Count(); }
    /// 0 when there is none.
    int64_t LastPurchaseTime() const { return _purchaseTimes.IsEmpty() ? 0 : _purchaseTimes.Last(); }
    /// Counts backwards from the newest one and stops at the first that is older.
    int NumberOfPurchasesSince(int64_t since) const;

    void RecordPurchase(int64_t purchaseTime, const ShopConfiguration& config);
    void RemoveExpiredPurchases(int64_t gameTime, const ShopConfiguration& config);

    static JsonInfo GetJsonInfo();

private:
    List<int64_t> _purchaseTimes;
};

} // namespace GameLogic
