#pragma once

#include "ProductDialog.h"

namespace GameLogic {

class CardDefinition;
class CardPackProductDefinition;

} // namespace GameLogic

namespace Client {

class Card;
class CardRollOdds;

/// The details of a product. A pack shows some cards that it may hold.
class ShopEntryDetailsDialog final : public ProductDialog {
    DESCRIBED_CLASS(ShopEntryDetailsDialog, ProductDialog);

public:
    /// The probability of each card, for each roll of the pack.
    static Support::List<CardRollOdds> GetOdds(
        const GameLogic::CardPackProductDefinition& pack, const GameLogic::GameProgress& progress);

    std::string TrackingId() const override { return "ShopEntryDetails"; }
    void PrepareDialog() override;

protected:
    /// Resources and bags close it when they are claimed.
    bool ClosesWhenBought() const override;
    bool CloseOnProductClaimed(const GameLogic::ProductDefinition& claimed) const override;

private:
    using Pack = GameLogic::CardPackProductDefinition;
    using Odds = Support::List<CardRollOdds>;

    void ShowGoods();
    void ShowCardPack(const Pack& pack);
    /// A random choice.
    void ShowCards(const Pack& pack, const Odds& odds);

    Engine::Handle<Engine::SceneObject> _defaultObjects;
    Engine::Handle<Engine::Image> _productImage;
    /// Below the picture.
    Engine::Handle<Engine::Image> _stage;
    Engine::Handle<QorCore::QorTextUI> _amountText;

    Engine::Handle<Engine::SceneObject> _cardPackObjects;
    Engine::Vector2 _cardPackDialogSize;
    Engine::Handle<Engine::Image> _cardPackImage;
    Engine::Handle<QorCore::QorTextUI> _cardPackDescriptionText;
    Engine::Handle<Engine::Rectangle> _showcaseContainer;
    Support::List<Engine::Handle<Card>> _cardsShowcase;
    Engine::Handle<GenericButton> _oddsButton;
};

} // namespace Client
