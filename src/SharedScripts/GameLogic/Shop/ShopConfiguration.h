#pragma once

#include "Generated/OneOfN/CardConfigId.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class ProductDefinition;
class ProductPurchaseData;
class ShopProductPlacementConfiguration;

/// An offer that each player gets once, for a limited time.
class StarterOfferConfiguration {
public:
    ProductDefinitionId ProductId;
    /// Completing this main level starts the offer.
    LevelConfigId UnlockLevelId;
    int AvailableDurationHours = 0;
    /// The hours between two automatic displays of the offer on the home screen.
    int TriggerPeriodHours = 0;

    static JsonInfo GetJsonInfo();
};

/// Fixed cards in the n-th pack that is paid with a token, besides the drawn ones.
class ForcedCardPackResultConfiguration {
public:
    /// From 1 on.
    int TokenNumber = 0;
    List<CardConfigId> Cards;

    static JsonInfo GetJsonInfo();
};

/// Everything that the shop sells.
class ShopConfiguration {
public:
    using ForcedResults = IndexedDictionary<int, Ref<ForcedCardPackResultConfiguration>>;

    int PurchaseDataKeepForDays = 0;
    IndexedDictionary<ProductDefinitionId, Ref<ShopProductPlacementConfiguration>> ShopProductPlacements;
    IndexedDictionary<ProductDefinitionId, Ref<ProductDefinition>> Products;
    Ref<StarterOfferConfiguration> StarterOffer;
    // How the client asks the store again for missing products.
    int RetriesWhenProductsAreMissing = 0;
    int MissingProductsRetryDelaySeconds = 0;
    ForcedResults BasicCommonCardTokensForcedResults;
    ForcedResults BasicUncommonCardTokensForcedResults;

    bool ShouldKeepPurchase(int64_t gameTime, int64_t purchaseTime) const;
    bool ShouldKeepProductData(int64_t gameTime, const ProductPurchaseData& data) const;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
