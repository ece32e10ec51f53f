/*
 * Takes a purchase from the buy button through to showing what was bought. TryPurchasing checks
 * the product against current progress, asks for confirmation when it costs gems, and hands over
 * to PurchaseProduct, which goes to the store or to the progress manager. TakeDelivery handles the
 * resulting ProductPurchasedEvent: it queues something to show in _deliveries, paired with a test
 * of whether the purchase still stands. The last method turns the outcome of starting a battle
 * into a callback or a notice.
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
#include "Support/Json/JsonHandler.h"
#include "Support/Text.h"

namespace Client {

using namespace GameLogic;
using QorCore::Fire;
using QorCore::TextKey;

// ---- Buying --------------------------------------------------------------------------------------------------------

bool ActivityManager::ShouldShowPurchaseInProgress(const Product& product) const
{
    // Without a store manager nothing can be in progress, so the answer is false; so it is for
    // products that cost no real money.
    return product->IsRealMoneyProduct() && _inAppPurchasesManager && _inAppPurchasesManager->PurchaseInProgress();
}

// The button stays live when gems are short, because tapping it then leads through TryPurchasing
// to the dialog that offers the way to the gem products.
bool ActivityManager::IsBuyButtonInteractable(const Product& product) const
{
    const OperationResult result = ProductOffer::CanPurchase(*product, _gameProgressManager->CurrentProgress());
    // This matters to real-money products alone. While a store purchase runs it is false, yet a
    // gem product with result Ok can still be bought, since the second half of the condition lets
    // it through.
    const bool doesStoreSell = _inAppPurchasesManager && _inAppPurchasesManager->CanBuy(product->Id)
        && !_inAppPurchasesManager->PurchaseInProgress();
    return result == OperationResult::NotEnoughGems
        || (result == OperationResult::Ok && (doesStoreSell || !product->IsRealMoneyProduct()));
}

/// As the shop sells it now; null when it doesn't any more.
static ActivityManager::Product FindProduct(const ProductDefinitionId& id, const GameProgress& progress)
{
    // Looks in the configuration of the progress passed in, so the result may be a different
    // object from the one on screen, with other contents under the same id.
    const auto* const product = progress.GetConfig()->Shop->Products.TryGetValue(id);
    return product ? *product : nullptr;
}

// Each early return below leaves onConcluded uncalled; it runs once PurchaseProduct has been
// called, at once or after the player confirms.
void ActivityManager::TryPurchasing(const Product& shownProduct, std::function<void()> onConcluded)
{
    if (!_gameProgressManager->CanModifyProgress())
        return;
    const GameProgress& progress = _gameProgressManager->CurrentProgress();
    switch (ProductOffer::CanPurchase(*shownProduct, progress)) {
    case OperationResult::Ok:
        break;
    case OperationResult::NotEnoughGems:
        return ShowNotEnoughGemsDialog();
    case OperationResult::SoldOut:
        return ShowLightweightNotification("shop.sold_out");
    case OperationResult::EnergyFull:
        return ShowLightweightNotification("shop.energy_full");
    case OperationResult::ItemUnavailable:
        return ShowLightweightNotification("shop.unavailable");
    // Other refusals end here without telling the player anything.
    default:
        return;
    }
    // From here on the configuration's own product counts, so the price asked is the current one
    // and not the one the shown product carried.
    const Product product = FindProduct(shownProduct->Id, progress);
    const int gems = product->GetPrice(progress).TotalGemAmount();
    // Products without a gem price, real-money ones among them, need no confirmation. onConcluded
    // then fires as soon as PurchaseProduct returns.
    if (gems <= 0) {
        PurchaseProduct(product);
        return Fire(onConcluded);
    }
    // Product, price and callback are copied because the player may confirm much later. Progress
    // is fetched anew inside, as it may have changed while the dialog was open.
    ShowGemSpendConfirmationDialog(gems, [=, this] {
        const GameProgress& present = _gameProgressManager->CurrentProgress();
        const Product offered = FindProduct(product->Id, present);
        // The hash catches a changed definition. The price is compared separately because it also
        // depends on progress. With 50 gems confirmed, a present price of 40 goes through, while
        // 60 sends the player back through TryPurchasing.
        const bool isSame = offered && JsonHandler::Hash(*offered) == JsonHandler::Hash(*product)
            && offered->GetPrice(present).TotalGemAmount() <= gems;
        // The checks made before the dialog are repeated, since gems may have been spent or stock
        // sold out in the meantime.
        if (isSame && _gameProgressManager->CanModifyProgress()
            && ProductOffer::CanPurchase(*offered, present) == OperationResult::Ok) {
            PurchaseProduct(offered);
            return ResumeParentActivity(onConcluded);
        }
        // He reads the new price, or why he can't have it.
        ResumeParentActivity([=, this] { TryPurchasing(product, onConcluded); });
    });
}

void ActivityManager::PurchaseProduct(const Product& product)
{
    // Real money is decided before the product type, so a bag or resources sold by the store never
    // reach the switch. Without a store manager the call does nothing.
    if (product->IsRealMoneyProduct()) {
        if (_inAppPurchasesManager)
            _inAppPurchasesManager->Purchase(product->Id);
        return;
    }
    // There is no default, so a new ProductType falls out of the switch and buys nothing until it
    // gets a case here.
    switch (product->GetProductType()) {
    case ProductType::EnergyRefill:
    case ProductType::Resources:
        return _gameProgressManager->PurchaseProduct(product->Id);
    case ProductType::CardPack:
        return _gameProgressManager->PurchaseProductWithRandom(product->Id);
    case ProductType::Bag:
        return;
    }
}

void ActivityManager::ShowGemSpendConfirmationDialog(
    int gemsToConsume, std::function<void()> onConfirm, const TextKey& customMessage)
{
    // Captures by value, so the dialog's setup doesn't depend on the caller's message or callback
    // staying alive.
    ShowDialog<GemSpendConfirmationDialog>(DialogType::Normal,
        [=](GemSpendConfirmationDialog& dialog) { dialog.Configure(gemsToConsume, onConfirm, customMessage); });
}

void ActivityManager::ShowNotEnoughGemsDialog()
{
    // The dialog is left first, so that CurrentActivity() is asked about the screen behind it. An
    // open shop is moved to its gem products; otherwise a new shop is started on the resources
    // tab.
    const auto goToGems = [this] {
        ResumeParentActivity();
        if (auto* const shop = dynamic_cast<ShopActivity*>(CurrentActivity()))
            shop->GoToGemProducts();
        else
            StartShopActivity([](ShopActivity& shop) { shop.ConfigureActivity(TabType::ShopResources); });
    };
    ShowSimpleDialog("NotEnoughGems", "shop.dialog.not_enough_gems.title", "shop.dialog.not_enough_gems.message",
        DialogSize::Small, DialogType::Normal, SimpleDialog::LowPriority,
        {{"common.go", goToGems, GenericButtonStyle::Blue}});
}

// ---- What was bought -----------------------------------------------------------------------------------------------

void ActivityManager::ShowInItsTurn(std::function<void()> show, std::function<bool()> isStillTrue)
{
    // Entries keep their order of arrival. The condition is stored, not tested here, because it
    // has to hold when the turn comes. Without a canvas the entry is dropped.
    if (HasCanvas())
        _deliveries.push_back({std::move(show), std::move(isStillTrue)});
}

void ActivityManager::TakeDelivery(const ProductPurchasedEvent& delivery)
{
    // Has to come before anything is held back: ShowInItsTurn would drop the entry without a
    // canvas, and no dialog would then hand the contents over.
    if (!HasCanvas())
        return;
    _productReceivedSound.LoadAndPlay();
    const Product product = delivery.ProductDefinition;
    // Keeps the product id and the time of delivery, and asks whichever progress is current when
    // the turn comes. If that progress doesn't know the purchase, the delivery is no longer true.
    const auto isStillTrue = [this, id = product->Id, time = _gameProgressManager->CurrentProgress().Time] {
        return _gameProgressManager->CurrentProgress().ShopState->WasPurchasedAt(id, time);
    };
    const auto showBag = [this, product, isStillTrue](const Bag& contents) {
        // Holding back starts now, not when the dialog opens, so the visible progress doesn't give
        // away the contents while the delivery waits. The queued function shares the bag and keeps
        // it alive until then.
        const auto bag = _gameProgressManager->VisibleProgress().HoldBack(contents);
        const auto show = [this, product, bag] {
            ShowClaimBagDialog(*bag, {}, [this, product] {
                // With the last one who keeps the bag.
                _shownDelivery = {};
                // Fires after _shownDelivery is cleared, so listeners run when this class has
                // already let go of the delivery.
                OnProductBagCollected.Fire(*product);
            });
        };
        ShowInItsTurn(show, isStillTrue);
    };
    // The class of the definition decides how it is shown. Bags and resources share the claim
    // dialog, card packs get a screen of their own and energy just a notice. The card pack case
    // copies the event, as the parameter may be gone by its turn.
    if (const auto* const bag = dynamic_cast<const BagProductDefinition*>(product.Get()))
        showBag(bag->Contents());
    else if (const auto* const resources = dynamic_cast<const ResourcesProductDefinition*>(product.Get()))
        showBag(resources->Resources);
    else if (dynamic_cast<const CardPackProductDefinition*>(product.Get()))
        ShowInItsTurn([this, delivery] { StartCardReceiving(delivery); }, isStillTrue);
    else if (dynamic_cast<const EnergyRefillProductDefinition*>(product.Get()))
        ShowInItsTurn([this] { ShowLightweightNotification("shop.successful"); }, isStillTrue);
    else
        throw Support::ArgumentOutOfRangeException("ProductDefinition");
}

// ---- Battles -------------------------------------------------------------------------------------------------------

OperationResult ActivityManager::HandleStartBattleOperationResult(
    OperationResult result, const std::function<void()>& onSuccess)
{
    using enum OperationResult;
    // Built once, on the first call. A result that is neither Ok nor listed here throws below, so
    // a new refusal needs an entry.
    static const Support::IndexedDictionary<OperationResult, std::string> notices {
        // The last level is won.
        {NotSupported, "common.coming_soon"},
        {NotEnoughGems, "common.not_enough_gems"},
        {NotEnoughEnergy, "home.not_enough_energy"},
        {NotEnoughGold, "common.not_enough_gold"},
        {MissingCardsInTheDeck, "home.missing_cards_in_deck"},
        // The server has just made the decks larger. On the way here the player fills his.
        {MonsterDeckNotFull, "common.error_message"},
        {UnsupportedBattleType, "common.error.unsupported_battle_type"},
        {QuestUnavailable, "quests.quest_unavailable"},
        {QuestLevelNotUnlocked, "quests.level_not_unlocked"},
        {AlliancesNotUnlocked, "common.error_message"},
    };
    if (result == Ok)
        onSuccess();
    else if (const std::string* const notice = notices.TryGetValue(result))
        ShowLightweightNotification(*notice);
    else
        throw GameLogicException("Unexpected result " + ToText(result));
    // The result goes back unchanged, so the caller can still act on it after the player has been
    // told.
    return result;
}

} // namespace Client
