#pragma once

#include "CommonUI/Buttons/TabType.h"
#include "Core/Screens/Activity.h"
#include "GameLogic/Shop/ProductDefinition.h"

namespace Client {

class ConfigurationManager;
class GameProgressManager;
class HighlightManager;
class InAppPurchasesManager;
class ServerConnector;
class ShopViewController;
struct ProductOffer;

/// The shop: card packs on one tab, currencies and energy on the other.
class ShopActivity final : public Activity {
    DESCRIBED_CLASS(ShopActivity, Activity);

public:
    using Product = Support::Ref<const GameLogic::ProductDefinition>;
    using Products = Support::List<Product>;
    using ProductTypes = Support::List<GameLogic::ProductType>;

    /// None stands for the last open tab, at first the packs.
    void ConfigureActivity(TabType startTab) { _startTab = startTab; }
    TabType StartTab() const { return _startTab; }

    bool IsRootActivity() const override { return true; }
    Client::OverlayLayoutMode OverlayLayoutMode() const override { return OverlayLayoutMode::MainMenu; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Menu; }

    /// Fills one tab in each frame.
    Engine::Routine PredownloadContent() override;
    void HandleTutorialStepIfNeeded() override;

    /// For players who lack gems.
    void GoToGemProducts();

    const GameLogic::GameProgress& Progress() const;
    /// The products on sale, in the order of their tab.
    Products GetProducts(const ProductTypes& types) const;
    ProductOffer GetOffer(const Product& product) const;
    Client::ConfigurationManager& ConfigurationManager() const { return *_configurationManager; }

    void TryPurchasing(const Product& product);
    void ShowPurchaseDetailsDialog(const Product& product);

protected:
    void OnBeforeOpen() override;
    void EnterActivity() override;
    void LeaveActivity() override;

private:
    ShopViewController& ShopView() const;
    void MarkSeen(const GameLogic::ProductDefinition& product);

    Engine::Handle<Client::ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<HighlightManager> _highlightManager;
    Engine::Handle<InAppPurchasesManager> _inAppPurchasesManager;
    Engine::Handle<ServerConnector> _serverConnector;

    TabType _startTab = TabType::None;
};

} // namespace Client
