#pragma once

#include "BuyButton.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "QorCore/UI/QorTextUI.h"

namespace GameLogic {

class CardDefinition;
class CardPackProductDefinition;
class GameProgress;

} // namespace GameLogic

namespace Client {

class Card;
class CardRollOdds;
class ConfigurationManager;

/// A closer look at a product, with some cards that a pack may hold.
class ShopEntryDetailsDialog final : public AbstractDialog {
    DESCRIBED_CLASS(ShopEntryDetailsDialog, AbstractDialog);

public:
    using Product = Support::Ref<const GameLogic::ProductDefinition>;

    void Configure(const Product& product) { _productDefinition = product; }

    /// How likely each card is, for each roll of the pack.
    static Support::List<CardRollOdds> GetOdds(
        const GameLogic::CardPackProductDefinition& pack, const GameLogic::GameProgress& progress);

    std::string TrackingId() const override { return "ShopEntryDetails"; }
    void PrepareDialog() override;
    void PrepareButtons() override;
    void EnterDialog() override;
    void LeaveDialog() override { _heard.Clear(); }

private:
    using Pack = GameLogic::CardPackProductDefinition;
    using Odds = Support::List<CardRollOdds>;

    /// Whether the player takes the goods out of a bag, and not out of a pack or at once.
    bool CloseOnProductClaimed() const;
    void ShowGoods();
    void ShowCardPack(const Pack& pack);
    /// Others each time.
    void ShowCards(const Pack& pack, const Odds& odds);
    void ShowUpdatedProduct();

    Engine::Handle<QorCore::QorTextUI> _titleText;
    Engine::Handle<BuyButton> _buyButton;

    Engine::Handle<Engine::SceneObject> _defaultObjects;
    Engine::Handle<Engine::Image> _productImage;
    /// What it lies on.
    Engine::Handle<Engine::Image> _stage;
    Engine::Handle<QorCore::QorTextUI> _amountText;

    Engine::Handle<Engine::SceneObject> _cardPackObjects;
    Engine::Vector2 _cardPackDialogSize;
    Engine::Handle<Engine::Image> _cardPackImage;
    Engine::Handle<QorCore::QorTextUI> _cardPackDescriptionText;
    Engine::Handle<Engine::Rectangle> _showcaseContainer;
    Support::List<Engine::Handle<Card>> _cardsShowcase;
    Engine::Handle<GenericButton> _oddsButton;

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<Client::ConfigurationManager> _configurationManager;
    Engine::Handle<Client::ActivityManager> _activityManager;

    Product _productDefinition;
    Subscriptions _heard;
};

} // namespace Client
