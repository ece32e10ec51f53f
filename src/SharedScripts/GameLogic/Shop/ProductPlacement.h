#pragma once

#include "GameLogic/Ids.h"
#include "Support/Ref.h"

namespace GameLogic {

class ProductPurchaseData;

/// Where a product is sold, until when and how often. Times are seconds of server time.
class IProductPlacement {
public:
    virtual ~IProductPlacement() = default;

    virtual std::string PlacementId() const = 0;
    /// 0 for never.
    virtual int64_t ExpiresAt() const = 0;
    /// The purchases are null for a product that was not bought lately.
    virtual bool IsSoldOut(const ProductPurchaseData* purchases, int64_t purchaseTime) const = 0;
};

/// A permanent place in the shop.
class ShopProductPlacementConfiguration final : public IProductPlacement {
public:
    ProductDefinitionId ProductId;
    /// How often it can be bought within an interval; 0 for no limit.
    int LimitedPurchaseCount = 0;
    int64_t LimitedPurchaseInterval = 0;

    std::string PlacementId() const override { return ProductId.ToString(); }
    int64_t ExpiresAt() const override { return 0; }
    bool IsSoldOut(const ProductPurchaseData* purchases, int64_t purchaseTime) const override;

    static JsonInfo GetJsonInfo();
};

/// The product that is sold during a quest.
class QuestProductPlacementConfiguration {
public:
    ProductDefinitionId ProductId;
    /// How often it can be bought during the quest; 0 for no limit.
    int LimitedPurchaseCount = 0;

    static JsonInfo GetJsonInfo();
};

/// The same for a quest with its start and end.
class QuestProductPlacement final : public IProductPlacement {
public:
    QuestProductPlacement(
        Ref<const QuestProductPlacementConfiguration> configuration, int64_t questStartTime, int64_t questEndTime)
        : _configuration(std::move(configuration)), _questStartTime(questStartTime), _questEndTime(questEndTime)
    {
    }

    std::string PlacementId() const override;
    int64_t ExpiresAt() const override { return _questEndTime; }
    bool IsSoldOut(const ProductPurchaseData* purchases, int64_t purchaseTime) const override;

private:
    Ref<const QuestProductPlacementConfiguration> _configuration;
    int64_t _questStartTime;
    int64_t _questEndTime;
};

} // namespace GameLogic
