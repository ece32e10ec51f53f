/*
 * Turns the GenericButton on the same object into one that sells a product. Configure stores the
 * product and sets the tap handler, and Refresh derives text, style and state from a newly made
 * ProductOffer. While the component is enabled, store events and ticks call Refresh, so no part of
 * the offer is kept between calls.
 */
#include "BuyButton.h"

#include "Commerce/InAppPurchasesManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "ProductOffer.h"

namespace Client {

DESCRIBE_CLASS(BuyButton)
{
    describe.Field("busy", &BuyButton::_purchaseInProgress)
        .Inject("activityManager", &BuyButton::_activityManager)
        .Inject("gameProgressManager", &BuyButton::_gameProgressManager)
        .Inject("inAppPurchasesManager", &BuyButton::_inAppPurchasesManager)
        .Requires<GenericButton>();
}

void BuyButton::Configure(const Product& product, std::function<void()> onConcluded)
{
    // Refresh reads the injected managers, also when Configure comes before the component is
    // enabled.
    EnsureInjection();
    _product = product;
    Object().Require<GenericButton>().SetOnClick(
        [this, onConcluded = std::move(onConcluded)] { _activityManager->TryPurchasing(_product, onConcluded); });
    Refresh();
}

void BuyButton::OnEnable()
{
    const auto refresh = [this] { Refresh(); };
    _heard.Add(_inAppPurchasesManager, &InAppPurchasesManager::OnInAppPurchasesReceived, refresh);
    _heard.Add(_inAppPurchasesManager, &InAppPurchasesManager::OnPurchasingStatusChanged, refresh);
    // Time, the connection and new prices change it, too.
    _heard.Add(_gameProgressManager, &GameProgressManager::OnTick, refresh);
    // Changes made while the subscriptions were cleared went unheard, so the button catches up
    // here.
    Refresh();
}

void BuyButton::Refresh()
{
    // OnEnable can run before Configure, when there is no product yet.
    if (!_product)
        return;
    const ProductOffer offer = ProductOffer::Of(
        _product, _gameProgressManager->CurrentProgress(), *_activityManager, *_inAppPurchasesManager);
    auto& button = Object().Require<GenericButton>();
    // An offer without a cost text shows the reason why it isn't available in its place.
    button.SetKey(offer.CostText == QorCore::TextKey() ? offer.IsNotAvailableTextKey : offer.CostText);
    button.SetStyle(offer.PriceStyle);
    button.SetIsInteractable(offer.IsBuyButtonInteractable);
    _purchaseInProgress->SetActive(offer.IsPurchaseInProgress);
}

} // namespace Client
