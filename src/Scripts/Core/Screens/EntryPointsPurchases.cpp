/*
 * Takes a purchase from the buy button to the showing of its contents. TryPurchasing checks the
 * product against the current progress, asks before gems are spent and hands over to
 * PurchaseProduct, which sends real-money products to the store and others to the progress
 * manager. TakeDelivery chooses by product type how a delivery is shown and passes along a check
 * whether the progress still has the purchase. The store's manager may be null, so it is tested
 * before each use; gem purchases don't need it.
 */
#include "Commerce/InAppPurchasesManager.h"
#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/GemSpendConfirmationDialog.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Game/Shop/ProductOffer.h"
#include "Game/Shop/ShopActivity.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopEvents.h"
#include "GameLogic/Shop/ShopState.h"
#include "QorCore/Components/ActionExtension.h"
#include "Support/IndexedDictionary.h"

namespace Client {

using namespace GameLogic;
using QorCore::Fire;
using QorCore::TextKey;

// ---- Buying --------------------------------------------------------------------------------------------------------

bool EntryPoints::ShouldShowPurchaseInProgress(const Product& product) const
{
    // The store is asked about purchases in general, not about this product, so while one runs
    // this is true for every real-money product and for no other.
    return product->IsRealMoneyProduct() && _screens._inAppPurchasesManager
        && _screens._inAppPurchasesManager->PurchaseInProgress();
}

bool EntryPoints::IsBuyButtonInteractable(const Product& product) const
{
    const OperationResult result
        = ProductOffer::CanPurchase(*product, _screens._gameProgressManager->CurrentProgress());
    // Matters for real-money products only. With no store, a gem product whose result is Ok stays
    // interactable, while a real-money product doesn't.
    const bool doesStoreSell = _screens._inAppPurchasesManager && _screens._inAppPurchasesManager->CanBuy(product->Id)
        && !_screens._inAppPurchasesManager->PurchaseInProgress();
    return result == OperationResult::NotEnoughGems
        || (result == OperationResult::Ok && (doesStoreSell || !product->IsRealMoneyProduct()));
}

// Enters itself again from the confirmation dialog, with the price just shown as confirmedGems, so
// every check is repeated after the player's decision.
void EntryPoints::TryPurchasing(const Product& shownProduct, std::function<void()> onConcluded, int confirmedGems)
{
    if (!_screens._gameProgressManager->CanModifyProgress())
        return;
    const GameProgress& progress = _screens._gameProgressManager->CurrentProgress();
    switch (ProductOffer::CanPurchase(*shownProduct, progress)) {
    case OperationResult::Ok:
        break;
    case OperationResult::NotEnoughGems:
        return ShowNotEnoughGemsDialog();
    case OperationResult::SoldOut:
        return _screens.ShowLightweightNotification("shop.sold_out");
    case OperationResult::EnergyFull:
        return _screens.ShowLightweightNotification("shop.energy_full");
    case OperationResult::ItemUnavailable:
        return _screens.ShowLightweightNotification("shop.unavailable");
    default:
        return;
    }
    // Looked up again by id, because the caller's product may stem from an earlier configuration;
    // the price has to come from the current one.
    const Product product = progress.GetConfig()->Shop->Products[shownProduct->Id];
    const int gems = product->GetPrice(progress).TotalGemAmount();
    // A confirmation counts only while the product equals the one shown; otherwise the limit is 0.
    // At a price of 50, the first call asks, as 50 <= 0 fails, and the second buys, as 50 <= 50
    // holds. If the price has risen to 60 meanwhile, the player is asked again; at 40 it is bought
    // without another question.
    if (gems <= (product == shownProduct ? confirmedGems : 0)) {
        PurchaseProduct(product);
        return Fire(onConcluded);
    }
    // The offer may change while the player decides.
    ShowGemSpendConfirmationDialog(
        gems, [=, this] { _screens.ResumeParentActivity([=, this] { TryPurchasing(product, onConcluded, gems); }); });
}

void EntryPoints::PurchaseProduct(const Product& product)
{
    if (product->IsRealMoneyProduct()) {
        if (_screens._inAppPurchasesManager)
            _screens._inAppPurchasesManager->Purchase(product->Id);
        return;
    }
    // There is no default: a new ProductType without a case of its own would buy nothing.
    switch (product->GetProductType()) {
    case ProductType::EnergyRefill:
    case ProductType::Resources:
        return _screens._gameProgressManager->PurchaseProduct(product->Id);
    case ProductType::CardPack:
        return _screens._gameProgressManager->PurchaseProductWithRandom(product->Id);
    case ProductType::Bag:
        return;
    }
}

void EntryPoints::ShowGemSpendConfirmationDialog(
    int gemsToConsume, std::function<void()> onConfirm, const TextKey& customMessage)
{
    _screens.ShowDialog<GemSpendConfirmationDialog>(DialogType::Normal,
        [=](GemSpendConfirmationDialog& dialog) { dialog.Configure(gemsToConsume, onConfirm, customMessage); });
}

void EntryPoints::ShowNotEnoughGemsDialog()
{
    const auto goToGems = [this] {
        // Has to come first, for the next line asks which activity is current: an open shop is
        // moved to its gems instead of a second one being started.
        _screens.ResumeParentActivity();
        if (auto* const shop = dynamic_cast<ShopActivity*>(_screens.CurrentActivity()))
            shop->GoToGemProducts();
        else
            StartShopActivity([](ShopActivity& shop) { shop.ConfigureActivity(TabType::ShopResources); });
    };
    _screens.ShowSimpleDialog({"NotEnoughGems", "shop.dialog.not_enough_gems.title",
        "shop.dialog.not_enough_gems.message", {{"common.go", goToGems}}});
}

// ---- What was bought -----------------------------------------------------------------------------------------------

void EntryPoints::TakeDelivery(const ProductPurchasedEvent& delivery)
{
    _screens._productReceivedSound.LoadAndPlay();
    const Product product = delivery.ProductDefinition;
    // The time is captured now and names this purchase together with the id; the progress is read
    // anew at each call, so the answer can change while the delivery waits.
    const auto isStillTrue = [this, id = product->Id, time = _screens._gameProgressManager->CurrentProgress().Time] {
        return _screens._gameProgressManager->CurrentProgress().ShopState->WasPurchasedAt(id, time);
    };
    const auto showBag = [&](const Bag& contents) {
        _screens.ShowRewardInItsTurn(contents, isStillTrue, [this, product] { OnProductBagCollected.Fire(*product); });
    };
    // A new product class needs a branch here, or its delivery throws. The card branch copies the
    // delivery, because showing it may have to wait until after this call.
    if (const auto* const bag = dynamic_cast<const BagProductDefinition*>(product.Get()))
        showBag(bag->Contents());
    else if (const auto* const resources = dynamic_cast<const ResourcesProductDefinition*>(product.Get()))
        showBag(resources->Resources);
    else if (dynamic_cast<const CardPackProductDefinition*>(product.Get()))
        _screens.ShowInItsTurn([this, delivery] { StartCardReceiving(delivery); }, isStillTrue);
    else if (dynamic_cast<const EnergyRefillProductDefinition*>(product.Get()))
        _screens.ShowInItsTurn([this] { _screens.ShowLightweightNotification("shop.successful"); }, isStillTrue);
    else
        throw Support::ArgumentOutOfRangeException("ProductDefinition");
}

} // namespace Client
