#pragma once

#include "CommonUI/Buttons/Tabs.h"
#include "Core/Screens/ActivityView.h"
#include "ShopActivity.h"
#include "ShopEntry.h"

namespace Client {

/// The shop's two tabs, each with a grid of products.
class ShopViewController final : public ActivityView<ShopActivity> {
    DESCRIBED_CLASS(ShopViewController, ActivityView<ShopActivity>);

public:
    void InitializeView(Client::Activity& activity) override;
    void PrepareView() override;
    void RefreshView() override;
    void EnterView() override;

    void SwitchTab(TabType tab) { _tabs->SwitchTab(tab); }
    void ScrollToTop();

    /// Before the shop opens. False when all are filled.
    bool FillNextShelf();
    /// Products and prices of the open tab.
    void RefreshPurchasingInfo();

protected:
    void OnFrame() override;

private:
    using Grid = PooledGridScroll<GameLogic::ProductDefinitionId, ShopElementGridEntryConfiguration, ShopEntry>;

    struct Shelf {
        TabType Tab;
        ShopActivity::ProductTypes Types;
        /// The template of its cells.
        Engine::Handle<Engine::SceneObject> Template;
        Engine::Handle<Engine::ScrollView> Window;
        std::unique_ptr<Grid> Products;
    };

    Shelf& OpenShelf();
    void ReadNextPicture();
    Support::Ref<const GameLogic::IProductPlacement> GetPlacement(const GameLogic::ProductDefinition& product) const;
    void Populate(Shelf& shelf, const ShopActivity::Products& products);
    Support::Ref<ShopElementGridEntryConfiguration> MakeEntry(
        const Shelf& shelf, const ShopActivity::Product& product) const;

    Engine::Handle<Tabs> _tabs;
    Engine::Handle<Engine::ScrollView> _resourcesScrollView;
    Engine::Handle<Engine::ScrollView> _cardPacksScrollView;
    Engine::Handle<Engine::SceneObject> _defaultTemplate;
    Engine::Handle<Engine::SceneObject> _cardPackTemplate;

    std::vector<Shelf> _shelves;
    /// Of the other tab, still to be loaded.
    std::vector<Engine::Handle<Engine::Sprite>> _pictures;
};

} // namespace Client
