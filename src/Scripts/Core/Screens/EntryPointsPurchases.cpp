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
#include "Support/Json/JsonHandler.h"
#include "Support/Text.h"

namespace Client {

using namespace GameLogic;
using QorCore::Fire;
using QorCore::TextKey;

// ---- Buying --------------------------------------------------------------------------------------------------------

bool EntryPoints::ShouldShowPurchaseInProgress(const Product& product) const
{
    return product->IsRealMoneyProduct() && Screens()._inAppPurchasesManager
        && Screens()._inAppPurchasesManager->PurchaseInProgress();
}

bool EntryPoints::IsBuyButtonInteractable(const Product& product) const
{
    const OperationResult result
        = ProductOffer::CanPurchase(*product, Screens()._gameProgressManager->CurrentProgress());
    const bool doesStoreSell = Screens()._inAppPurchasesManager && Screens()._inAppPurchasesManager->CanBuy(product->Id)
        && !Screens()._inAppPurchasesManager->PurchaseInProgress();
    return result == OperationResult::NotEnoughGems
        || (result == OperationResult::Ok && (doesStoreSell || !product->IsRealMoneyProduct()));
}

/// The product as it is sold now; null if it isn't.
static EntryPoints::Product FindProduct(const ProductDefinitionId& id, const GameProgress& progress)
{
    const auto* const product = progress.GetConfig()->Shop->Products.TryGetValue(id);
    return product ? *product : nullptr;
}

void EntryPoints::TryPurchasing(const Product& shownProduct, std::function<void()> onConcluded)
{
    if (!Screens()._gameProgressManager->CanModifyProgress())
        return;
    const GameProgress& progress = Screens()._gameProgressManager->CurrentProgress();
    switch (ProductOffer::CanPurchase(*shownProduct, progress)) {
    case OperationResult::Ok:
        break;
    case OperationResult::NotEnoughGems:
        return ShowNotEnoughGemsDialog();
    case OperationResult::SoldOut:
        return Screens().ShowLightweightNotification("shop.sold_out");
    case OperationResult::EnergyFull:
        return Screens().ShowLightweightNotification("shop.energy_full");
    case OperationResult::ItemUnavailable:
        return Screens().ShowLightweightNotification("shop.unavailable");
    default:
        return;
    }
    const Product product = FindProduct(shownProduct->Id, progress);
    const int gems = product->GetPrice(progress).TotalGemAmount();
    if (gems <= 0) {
        PurchaseProduct(product);
        return Fire(onConcluded);
    }
    ShowGemSpendConfirmationDialog(gems, [=, this] {
        const GameProgress& present = Screens()._gameProgressManager->CurrentProgress();
        const Product offered = FindProduct(product->Id, present);
        const bool isSame = offered && JsonHandler::Hash(*offered) == JsonHandler::Hash(*product)
            && offered->GetPrice(present).TotalGemAmount() <= gems;
        if (isSame && Screens()._gameProgressManager->CanModifyProgress()
            && ProductOffer::CanPurchase(*offered, present) == OperationResult::Ok) {
            PurchaseProduct(offered);
            return Screens().ResumeParentActivity(onConcluded);
        }
        // Asks again with the new price, or shows why it can't be bought.
        Screens().ResumeParentActivity([=, this] { TryPurchasing(product, onConcluded); });
    });
}

void EntryPoints::PurchaseProduct(const Product& product)
{
    if (product->IsRealMoneyProduct()) {
        if (Screens()._inAppPurchasesManager)
            Screens()._inAppPurchasesManager->Purchase(product->Id);
        return;
    }
    switch (product->GetProductType()) {
    case ProductType::EnergyRefill:
    case ProductType::Resources:
        return Screens()._gameProgressManager->PurchaseProduct(product->Id);
    case ProductType::CardPack:
        return Screens()._gameProgressManager->PurchaseProductWithRandom(product->Id);
    case ProductType::Bag:
        return;
    }
}

void EntryPoints::ShowGemSpendConfirmationDialog(
    int gemsToConsume, std::function<void()> onConfirm, const TextKey& customMessage)
{
    Screens().ShowDialog<GemSpendConfirmationDialog>(DialogType::Normal,
        [=](GemSpendConfirmationDialog& dialog) { dialog.Configure(gemsToConsume, onConfirm, customMessage); });
}

void EntryPoints::ShowNotEnoughGemsDialog()
{
    const auto goToGems = [this] {
        Screens().ResumeParentActivity();
        if (auto* const shop = dynamic_cast<ShopActivity*>(Screens().CurrentActivity()))
            shop->GoToGemProducts();
        else
            StartShopActivity([](ShopActivity& shop) { shop.ConfigureActivity(TabType::ShopResources); });
    };
    Screens().ShowSimpleDialog("NotEnoughGems", "shop.dialog.not_enough_gems.title",
        "shop.dialog.not_enough_gems.message", DialogSize::Small, DialogType::Normal, SimpleDialog::LowPriority,
        {{"common.go", goToGems, GenericButtonStyle::Blue}});
}

// ---- What was bought -----------------------------------------------------------------------------------------------

void EntryPoints::TakeDelivery(const ProductPurchasedEvent& delivery)
{
    Screens()._productReceivedSound.LoadAndPlay();
    const Product product = delivery.ProductDefinition;
    const auto isStillTrue = [this, id = product->Id, time = Screens()._gameProgressManager->CurrentProgress().Time] {
        return Screens()._gameProgressManager->CurrentProgress().ShopState->WasPurchasedAt(id, time);
    };
    const auto showBag = [&](const Bag& contents) {
        Screens().ShowRewardInItsTurn(contents, isStillTrue, [this, product] { OnProductBagCollected.Fire(*product); });
    };
    if (const auto* const bag = dynamic_cast<const BagProductDefinition*>(product.Get()))
        showBag(bag->Contents());
    else if (const auto* const resources = dynamic_cast<const ResourcesProductDefinition*>(product.Get()))
        showBag(resources->Resources);
    else if (dynamic_cast<const CardPackProductDefinition*>(product.Get()))
        Screens().ShowInItsTurn([this, delivery] { StartCardReceiving(delivery); }, isStillTrue);
    else if (dynamic_cast<const EnergyRefillProductDefinition*>(product.Get()))
        Screens().ShowInItsTurn([this] { Screens().ShowLightweightNotification("shop.successful"); }, isStillTrue);
    else
        throw Support::ArgumentOutOfRangeException("ProductDefinition");
}

} // namespace Client
