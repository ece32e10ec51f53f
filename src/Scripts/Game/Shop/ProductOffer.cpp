/*
 * Works out what the shop shows about buying a product: its price, the button's style and state,
 * and the reason when it is disabled. Of combines the rules, the screens and the store into one
 * value that can be compared. CanPurchase and GetAmountText also serve screens that need just that
 * answer.
 */
#include "ProductOffer.h"

#include "Commerce/InAppPurchasesManager.h"
#include "CommonUI/Texts/Language.h"
#include "Core/Screens/ActivityManager.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopState.h"

namespace Client {

using namespace GameLogic;
using QorCore::TextKey;

// The first match wins: a passing state of the store hides the rules' reason, so a sold out
// product still reads as loading while the store starts.
static std::string IsNotAvailableTextKeyOf(const ProductOffer& offer, OperationResult result)
{
    if (offer.IsLoading)
        return "shop.unavailable.loading";
    if (offer.IsPurchaseInProgress)
        return "shop.unavailable.purchase_in_progress";
    if (result == OperationResult::SoldOut)
        return "shop.unavailable.sold_out";
    return result == OperationResult::EnergyFull ? "shop.unavailable.full" : "shop.unavailable";
}

ProductOffer ProductOffer::Of(const Ref<const ProductDefinition>& product, const GameProgress& progress,
    const ActivityManager& screens, const InAppPurchasesManager& store)
{
    const bool isPaidInStore = product->IsRealMoneyProduct();
    // The price is asked only for products that are not paid in the store.
    const bool costsGems = !isPaidInStore && product->GetPrice(progress).TotalGemAmount() > 0;
    ProductOffer offer;
    // Otherwise CostText stays empty, and the shop's entry hides its buy button.
    if (!isPaidInStore || store.ProductAvailableForPurchase(product->Id)) {
        offer.CostText = Language::GetFriendlyPrice(
            *product, progress, [&store](const ProductDefinitionId& id) { return store.GetFormattedPrice(id); });
    }
    offer.PriceStyle = costsGems ? GenericButtonStyle::Yellow : GenericButtonStyle::Green;
    offer.IsBuyButtonInteractable = screens.IsBuyButtonInteractable(product);
    // Products for gems or tokens never wait for the store.
    offer.IsLoading = isPaidInStore && store.PurchasingStatus() == PurchasingStatus::Uninitialized;
    offer.IsPurchaseInProgress = screens.ShouldShowPurchaseInProgress(product);
    // Comes last, because the reason is chosen from the two flags set above.
    if (!offer.IsBuyButtonInteractable)
        offer.IsNotAvailableTextKey = IsNotAvailableTextKeyOf(offer, CanPurchase(*product, progress));
    return offer;
}

OperationResult ProductOffer::CanPurchase(const ProductDefinition& product, const GameProgress& progress)
{
    // The shop's state is asked only about products that the current configuration still has.
    if (!progress.GetConfig()->Shop->Products.ContainsKey(product.Id))
        return OperationResult::ItemUnavailable;
    // Asked before the price, so that nobody buys gems for something that is sold out.
    return progress.ShopState->IsSoldOut(product) ? OperationResult::SoldOut
                                                  : progress.ShopState->CanPurchaseProduct(product.Id);
}

TextKey ProductOffer::GetAmountText(const ProductDefinition& product)
{
    if (const auto* const pack = dynamic_cast<const CardPackProductDefinition*>(&product))
        return {"shop.card_pack.number_of_cards", pack->TotalNumberOfCards()};
    if (const auto* const goods = dynamic_cast<const ResourcesProductDefinition*>(&product)) {
        // The filter accepts every id, so different goods add up: 100 of one and 20 of another
        // show as 120.
        const int units = goods->Resources.GetTotalAmount([](const EntityConfigId&) { return true; });
        return TextKey::Format("common.cross_number", {units});
    }
    return "common.plus";
}

} // namespace Client
