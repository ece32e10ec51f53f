/*
 * Runs the shop screen between its view and the managers. The view asks it for the products on
 * sale and for the offer of each, and hands the player's touches back to it. Purchases and details
 * go on to the ActivityManager after the product's badge is removed. While the screen is open,
 * news from the store, the server connection and the progress refreshes the purchasing info.
 */
#include "ShopActivity.h"

#include "Commerce/InAppPurchasesManager.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Common/Badges/HighlightManager.h"
#include "Game/Common/MainMenu/OverlayMainMenu.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopState.h"
#include "ShopViewController.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(ShopActivity)
{
    describe.Inject("configurationManager", &ShopActivity::_configurationManager)
        .Inject("gameProgressManager", &ShopActivity::_gameProgressManager)
        .Inject("highlightManager", &ShopActivity::_highlightManager)
        .Inject("inAppPurchasesManager", &ShopActivity::_inAppPurchasesManager)
        .Inject("serverConnector", &ShopActivity::_serverConnector);
}

const GameProgress& ShopActivity::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

ShopViewController& ShopActivity::ShopView() const
{
    // The cast is unchecked, so this activity's view must be a ShopViewController.
    return static_cast<ShopViewController&>(*View());
}

// ---- What is on sale -----------------------------------------------------------------------------------------------

/// Lower ones come first.
static int GetPriority(const ProductDefinition& product)
{
    // Above all other values, so that products without a place of their own end up last.
    constexpr int Last = 1000;
    switch (product.GetProductType()) {
    case ProductType::CardPack:
        return 1;
    case ProductType::EnergyRefill:
        return 100;
    case ProductType::Resources: {
        const auto& contents = static_cast<const ResourcesProductDefinition&>(product).Resources.Contents;
        // Only a product with a single kind of goods has a clear place. A mix of gems and gold
        // goes last.
        if (contents.Count() != 1)
            return Last;
        const EntityConfigId& id = contents[0].Id;
        // Together with the cases above this gives card packs, gems, gold, fuse coins, energy
        // refills and then the rest.
        return id.Is(CurrencyType::Gems)    ? 10
            : id.Is(CurrencyType::Gold)     ? 20
            : id.Is(CurrencyType::FuseCoin) ? 30
                                            : Last;
    }
    default:
        return Last;
    }
}

ShopActivity::Products ShopActivity::GetProducts(const ProductTypes& types) const
{
    Products products;
    for (const Product product : Progress().GetConfig()->Shop->Products.Values()) {
        // The type picks the tab's products, and the shop's state then drops those that aren't on
        // sale for this player.
        if (types.Contains(product->GetProductType()) && Progress().ShopState->IsProductAvailableInShop(*product))
            products.Add(product);
    }
    // A stable sort keeps the configuration's order among equals: two gem products, both 10, stay
    // as they were listed.
    std::stable_sort(products.begin(), products.end(),
        [](const Product& a, const Product& b) { return GetPriority(*a) < GetPriority(*b); });
    return products;
}

ProductOffer ShopActivity::GetOffer(const Product& product) const
{
    // Worked out anew on each call, so the caller gets the state of this moment and has to ask
    // again after a change.
    return ProductOffer::Of(product, Progress(), *ActivityManager, *_inAppPurchasesManager);
}

// ---- Its life ------------------------------------------------------------------------------------------------------

void ShopActivity::OnBeforeOpen()
{
    // Started before the screen opens, so that HandleTutorialStepIfNeeded can find its step.
    _gameProgressManager->StartTutorialIfNeeded(TutorialId::AddToDeck);
}

static Engine::Routine FillShelves(Engine::Handle<ShopViewController> view)
{
    // The handle is tested again after each frame, as the view may have gone in between. The
    // routine ends when no shelf is left to fill.
    while (view && view->FillNextShelf())
        co_yield Engine::NextFrame();
}

Engine::Routine ShopActivity::PredownloadContent()
{
    return FillShelves(ShopView());
}

void ShopActivity::EnterActivity()
{
    MainMenuOverlay().SetLayout(MainMenuLayout::Shop);
    _serverConnector->SessionActivityTrackingState.IncShoppingViewOpenCount();

    // Takes any arguments, so that one action fits events with different signatures.
    const auto refresh = [this](const auto&...) { ShopView().RefreshPurchasingInfo(); };
    Heard.Add(_inAppPurchasesManager, &InAppPurchasesManager::OnInAppPurchasesReceived, refresh);
    Heard.Add(_inAppPurchasesManager, &InAppPurchasesManager::OnPurchasingStatusChanged, refresh);
    Heard.Add(_serverConnector, &ServerConnector::OnMainServiceConnectionChanged, refresh);
    // Offers also change as time passes, without any event from the store.
    Heard.Add(_gameProgressManager, &GameProgressManager::OnTick, refresh);
}

void ShopActivity::LeaveActivity()
{
    // Badges stay during the visit, except those that MarkSeen removes, and are all cleared on the
    // way out.
    _highlightManager->Clear(HighlightType::NewShopItem);
}

void ShopActivity::GoToGemProducts()
{
    // The tab is switched first, so that the scrolling concerns the tab with the gems.
    ShopView().SwitchTab(TabType::ShopResources);
    ShopView().ScrollToTop();
}

// ---- What the player does ------------------------------------------------------------------------------------------

void ShopActivity::MarkSeen(const ProductDefinition& product)
{
    // The badge is stored under the placement's id, not the product's. A product without a
    // placement has none to remove.
    if (const auto placement = Progress().ShopState->GetProductPlacement(product))
        _highlightManager->Remove(HighlightType::NewShopItem, placement->PlacementId());
}

void ShopActivity::TryPurchasing(const Product& product)
{
    MarkSeen(*product);
    ActivityManager->TryPurchasing(product);
}

void ShopActivity::ShowPurchaseDetailsDialog(const Product& product)
{
    MarkSeen(*product);
    ActivityManager->ShowPurchaseDetailsDialog(product);
}

void ShopActivity::HandleTutorialStepIfNeeded()
{
    // The tutorial goes on in the collection, so the menu points there. At other steps the shop
    // does nothing.
    if (_gameProgressManager->CurrentTutorialStep() == TutorialStepId::AddToDeckGoTo)
        MainMenuOverlay().LeadPlayerTo(MainMenuLayout::Collection);
}

} // namespace Client
