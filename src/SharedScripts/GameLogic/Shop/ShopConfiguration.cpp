/*
 * Describes the shop's configuration for JSON and decides how long purchases are remembered. A
 * single purchase and the whole data of a product follow the same rule, so that
 * ProductPurchaseData can drop old times and ShopState can drop whole entries. Purchase limits
 * count only what is still kept, so PurchaseDataKeepForDays must cover the longest limit interval
 * and quest.
 */
#include "GameLogic/Shop/ShopConfiguration.h"

#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ProductPlacement.h"
#include "GameLogic/Shop/ProductPurchaseData.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo StarterOfferConfiguration::GetJsonInfo()
{
    using Offer = StarterOfferConfiguration;
    return Describe<Offer>("StarterOfferConfiguration")
        .Member("productId", &Offer::ProductId)
        .Member("unlockLevelId", &Offer::UnlockLevelId)
        .Member("availableDurationHours", &Offer::AvailableDurationHours)
        .Member("triggerPeriodHours", &Offer::TriggerPeriodHours);
}

JsonInfo ForcedCardPackResultConfiguration::GetJsonInfo()
{
    return Describe<ForcedCardPackResultConfiguration>("ForcedCardPackResultConfiguration")
        .Member("tokenNumber", &ForcedCardPackResultConfiguration::TokenNumber)
        .Member("cards", &ForcedCardPackResultConfiguration::Cards);
}

JsonInfo ShopConfiguration::GetJsonInfo()
{
    using Shop = ShopConfiguration;
    // MappedBy names the member that serves as the key in the dictionary. For the forced results
    // this is the token number, by which ShopState looks them up.
    return Describe<Shop>("ShopConfiguration")
        .Member("purchaseDataKeepForDays", &Shop::PurchaseDataKeepForDays)
        .Member("shopProductPlacements", &Shop::ShopProductPlacements, MappedBy("productId"))
        .Member("products", &Shop::Products, MappedBy("id"))
        .Member("starterOffer", &Shop::StarterOffer)
        .Member("retriesWhenProductsAreMissing", &Shop::RetriesWhenProductsAreMissing)
        .Member("missingProductsRetryDelaySeconds", &Shop::MissingProductsRetryDelaySeconds)
        .Member(
            "basicCommonCardTokensForcedResults", &Shop::BasicCommonCardTokensForcedResults, MappedBy("tokenNumber"))
        .Member("basicUncommonCardTokensForcedResults", &Shop::BasicUncommonCardTokensForcedResults,
            MappedBy("tokenNumber"));
}

bool ShopConfiguration::ShouldKeepPurchase(int64_t gameTime, int64_t purchaseTime) const
{
    // With 2 days and a game time of 200000, the border is 27200: a purchase at 27200 is dropped,
    // one at 27201 is kept.
    return gameTime - PurchaseDataKeepForDays * 86400 < purchaseTime;
}

bool ShopConfiguration::ShouldKeepProductData(int64_t gameTime, const ProductPurchaseData& data) const
{
    // The last purchase is the newest, so once it has expired all the others have too. Data
    // without purchases counts as bought at time 0.
    return ShouldKeepPurchase(gameTime, data.LastPurchaseTime());
}

} // namespace GameLogic
