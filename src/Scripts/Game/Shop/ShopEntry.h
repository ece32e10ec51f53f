/*
 * Pairs the data of a shop cell with the behaviour that draws it. The grid reads the template and
 * the size from the configuration, and the entry gets the same object in SetConfiguration.
 * Purchases and details leave through the configuration's two actions, so the entry needs no link
 * to the shop screen.
 */
#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Lists/PooledGridScroll.h"
#include "Configuration/ShopClientConfiguration.h"
#include "Game/Common/Badges/HighlightIndicator.h"
#include "Game/Shop/ProductOffer.h"
#include "QorCore/UI/QorTextUIWithTimer.h"

namespace GameLogic {

class IProductPlacement;

} // namespace GameLogic

namespace Client {

class GameProgressManager;
class MiniCard;

/// A product in the shop's grid.
class ShopElementGridEntryConfiguration final : public IGridScrollEntryConfig {
public:
    using Product = Support::Ref<const GameLogic::ProductDefinition>;
    using ProductAction = std::function<void(const Product&)>;

    // Must be set before the grid asks for Template, which dereferences it. Packs and other goods
    // can use different ones.
    Engine::Handle<Engine::SceneObject> CellTemplate;
    Product Definition;
    ShopProductClientData ClientData;
    // Gives the id for the new item badge and the end for the timer.
    Support::Ref<const GameLogic::IProductPlacement> ProductPlacement;
    // Called with Definition, like the action for the details, so one action can serve many cells.
    ProductAction OnBuyButtonClick;
    ProductAction OnInfoButtonClick;
    // A snapshot: the cell doesn't follow later changes until it is configured again with a new
    // offer.
    ProductOffer Offer;

    const Engine::SceneObject& Template() const override { return *CellTemplate; }
    // Depends on the product's type, while the height is the same for all.
    int Width() const override;
    int Height() const override { return 440; }
};

/// Shows such a product. Its price buys it, a touch anywhere else opens the details.
class ShopEntry final : public QorCore::QorBehaviour, public IGridScrollEntry<ShopElementGridEntryConfiguration> {
    DESCRIBED_CLASS(ShopEntry, QorCore::QorBehaviour);

public:
    // Sets the buttons' actions again each time, so that a touch concerns the product shown now.
    void SetConfiguration(const Support::Ref<ShopElementGridEntryConfiguration>& config) override;

private:
    using Configuration = ShopElementGridEntryConfiguration;

    void NameButtons(const std::string& product);
    void ShowOffer(const Configuration& config);
    void ShowContents(const Configuration& config);
    void ShowCards(const ShopProductClientData& look);
    void ShowTimer(const GameLogic::IProductPlacement& placement);

    Engine::Handle<Engine::Image> _productImage;
    /// Below the picture.
    Engine::Handle<Engine::Image> _stage;
    /// Examples of a pack's cards.
    Support::List<Engine::Handle<MiniCard>> _cards;
    Engine::Handle<QorCore::QorTextUI> _nameText;
    Engine::Handle<QorCore::QorTextUI> _amountText;
    // Filled for card packs only.
    Engine::Handle<QorCore::QorTextUI> _descriptionText;
    Engine::Handle<GenericButton> _buyButton;
    // Optional; it does the same as _detailsButton.
    Engine::Handle<GenericButton> _infoButton;
    /// Covers the whole cell.
    Engine::Handle<QorButton> _detailsButton;
    // Shown exactly while the offer can't be bought.
    Engine::Handle<Engine::SceneObject> _cannotPurchaseOverlay;
    Engine::Handle<QorCore::QorTextUI> _unavailableText;
    Engine::Handle<Engine::SceneObject> _loadingIndicator;
    /// The number of packs that the player's tokens can buy.
    Engine::Handle<HighlightIndicator> _tokenBadge;
    // Optional, unlike _tokenBadge in the cell of a pack.
    Engine::Handle<HighlightIndicator> _newItemBadge;
    // Optional. Without it _timerText isn't used; with it, it hides for placements that have no
    // end.
    Engine::Handle<Engine::SceneObject> _timerContainer;
    Engine::Handle<QorCore::QorTextUIWithTimer> _timerText;
    Engine::Handle<GameProgressManager> _gameProgressManager;
};

} // namespace Client
