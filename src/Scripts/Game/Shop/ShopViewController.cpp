/*
 * Shows products on two shelves, one for each tab, with a grid that is created when its shelf is
 * first filled. InitializeView has to build the shelves before anything looks one up by tab.
 * FillNextShelf fills them one by one and queues the pictures of a hidden tab, which OnFrame then
 * warms up one per frame. Switching tabs leads through RefreshView to RefreshPurchasingInfo, which
 * replaces the entries of the open shelf only when its products or their expiry changed, and
 * otherwise just updates offers.
 */
#include "ShopViewController.h"

#include "Configuration/ConfigurationManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Shop/ShopState.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(ShopViewController)
{
    describe.Field("tabs", &ShopViewController::_tabs)
        .Field("resources", &ShopViewController::_resourcesScrollView)
        .Field("packs", &ShopViewController::_cardPacksScrollView)
        .Field("product", &ShopViewController::_defaultTemplate)
        .Field("pack", &ShopViewController::_cardPackTemplate);
}

void ShopViewController::InitializeView(Client::Activity& activity)
{
    ActivityView::InitializeView(activity);
    // The null grid marks a shelf as unfilled: FillNextShelf searches for it, and Populate creates
    // the grid.
    _shelves.push_back(
        {TabType::ShopCardPacks, {ProductType::CardPack}, _cardPackTemplate, _cardPacksScrollView, nullptr});
    _shelves.push_back({TabType::ShopResources, {ProductType::EnergyRefill, ProductType::Resources}, _defaultTemplate,
        _resourcesScrollView, nullptr});
}

void ShopViewController::PrepareView()
{
    _tabs->SetupTabs({TabType::ShopCardPacks, TabType::ShopResources});
    const bool isFirstTime = _tabs->CurrentTab() == TabType::None;
    const TabType lastTab = isFirstTime ? TabType::ShopCardPacks : _tabs->CurrentTab();
    // A start tab set by the activity wins over the last open one, and card packs are the fallback
    // when neither exists.
    SwitchTab(Activity().StartTab() == TabType::None ? lastTab : Activity().StartTab());
}

void ShopViewController::EnterView()
{
    // The new tab is ignored here because RefreshView asks _tabs for the current one.
    Activity().Heard.Add(_tabs, &Tabs::OnTabSwitched, [this](TabType) { RefreshView(); });
}

void ShopViewController::OnFrame()
{
    if (const auto& products = OpenShelf().Products)
        products->OnFrame();
    ReadNextPicture();
}

void ShopViewController::ReadNextPicture()
{
    if (_pictures.empty())
        return;
    // An image without a sprite can leave an empty handle in the queue. It is removed all the
    // same, so the queue shrinks with every call.
    if (_pictures.back())
        _pictures.back()->WarmUp();
    _pictures.pop_back();
}

ShopViewController::Shelf& ShopViewController::OpenShelf()
{
    // The current tab must belong to a shelf, since the search result is dereferenced without a
    // test for the end.
    return *std::ranges::find(_shelves, _tabs->CurrentTab(), &Shelf::Tab);
}

void ShopViewController::ScrollToTop()
{
    for (const Shelf& shelf : _shelves) {
        if (shelf.Products)
            shelf.Products->SetNormalizedPosition(1);
    }
}

// ---- The products --------------------------------------------------------------------------------------------------

void ShopViewController::RefreshView()
{
    for (const Shelf& shelf : _shelves)
        shelf.Window->Object().SetActive(shelf.Tab == _tabs->CurrentTab());
    const CurrencyType token = CurrencyType::BasicCommonCardToken;
    const bool arePacksOpen = _tabs->CurrentTab() == TabType::ShopCardPacks;
    // Gold and gems appear on both tabs. Only the first place changes: card tokens for packs, PvE
    // energy for resources.
    OverrideShownResources({arePacksOpen ? EntityConfigId(token) : EntityConfigId(EnergyType::PveEnergy),
        EntityConfigId(CurrencyType::Gold), EntityConfigId(CurrencyType::Gems)});
    UpdateResourcesContainer();
    RefreshPurchasingInfo();
}

Ref<const IProductPlacement> ShopViewController::GetPlacement(const ProductDefinition& product) const
{
    return Activity().Progress().ShopState->GetProductPlacement(product);
}

bool ShopViewController::FillNextShelf()
{
    // Populate gives the shelf its grid, so the next call moves on. With both shelves unfilled,
    // two calls return true and the third returns false.
    const auto shelf = std::ranges::find_if(_shelves, [](const Shelf& shelf) { return !shelf.Products; });
    if (shelf == _shelves.end())
        return false;
    Populate(*shelf, Activity().GetProducts(shelf->Types));
    if (shelf->Tab != _tabs->CurrentTab()) {
        for (const Engine::Image* image : shelf->Window->Object().GetAllInChildren<Engine::Image>()) {
            // Products can share a sprite, so each is queued only once.
            if (std::ranges::find(_pictures, image->GetSprite(), &Engine::Handle<Engine::Sprite>::Get)
                == _pictures.end())
                _pictures.emplace_back(image->GetSprite());
        }
    }
    return true;
}

void ShopViewController::RefreshPurchasingInfo()
{
    Shelf& shelf = OpenShelf();
    const ShopActivity::Products products = Activity().GetProducts(shelf.Types);
    // Dereferences the grid and indexes both lists, so it may run only after the check below has
    // found a grid and equal counts. The expiry is compared too, because the same product can be
    // placed again for another period.
    const auto isShown = [&](int index) {
        const ShopElementGridEntryConfiguration& entry = *shelf.Products->Entries()[index].Configuration;
        return entry.Definition == products[index]
            && entry.ProductPlacement->ExpiresAt() == GetPlacement(*products[index])->ExpiresAt();
    };
    bool isSame = shelf.Products && shelf.Products->Entries().Count() == products.Count();
    for (int i = 0; isSame && i < products.Count(); ++i)
        isSame = isShown(i);
    if (!isSame)
        return Populate(shelf, products);
    for (const auto& entry : shelf.Products->Entries()) {
        const ProductOffer offer = Activity().GetOffer(entry.Configuration->Definition);
        if (offer == entry.Configuration->Offer)
            continue;
        // The offer is stored even for an entry out of view, so that its configuration is current
        // when it gets a cell. Only visible entries have their component updated at once.
        entry.Configuration->Offer = offer;
        if (entry.IsVisible())
            entry.Component()->SetConfiguration(entry.Configuration);
    }
}

void ShopViewController::Populate(Shelf& shelf, const ShopActivity::Products& products)
{
    Grid::Pairs entries;
    for (const ShopActivity::Product& product : products)
        entries.Add({product->Id, MakeEntry(shelf, product)});
    // A grid that exists is kept and only receives the new entries.
    if (shelf.Products)
        return shelf.Products->UpdateConfigurations(entries);
    shelf.Products = std::make_unique<Grid>(
        entries, *shelf.Window, true, nullptr, GridPadding {20, 20, 20, 300}, GridSpacing {20, 40});
}

Ref<ShopElementGridEntryConfiguration> ShopViewController::MakeEntry(
    const Shelf& shelf, const ShopActivity::Product& product) const
{
    const auto entry = New<ShopElementGridEntryConfiguration>();
    entry->CellTemplate = shelf.Template;
    entry->Definition = product;
    entry->ClientData
        = Activity().ConfigurationManager().ShopClientConfiguration().GetShopProductClientData(product->Id);
    entry->ProductPlacement = GetPlacement(*product);
    // Both callbacks capture the controller, so they must not run after it is destroyed.
    entry->OnBuyButtonClick = [this](const auto& chosen) { Activity().TryPurchasing(chosen); };
    entry->OnInfoButtonClick = [this](const auto& chosen) { Activity().ShowPurchaseDetailsDialog(chosen); };
    entry->Offer = Activity().GetOffer(product);
    return entry;
}

} // namespace Client
