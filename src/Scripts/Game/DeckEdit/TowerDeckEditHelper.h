#pragma once

#include "IDeckEditHelper.h"

namespace Client {

/// The towers that the player fights with.
class TowerDeckEditHelper final : public IDeckEditHelper {
public:
    explicit TowerDeckEditHelper(GameProgressManager& gameProgressManager) : IDeckEditHelper(gameProgressManager) { }

    const GameLogic::CardsState::CardTable& OwnedCards() const override { return Cards().OwnedTowers(); }
    const CardInstanceIds& Deck() const override { return Cards().TowerDeck; }
    void UpdateDeck(CardInstanceIds deck) override { Player().UpdateTowerDeck(std::move(deck)); }
    GameLogic::OperationResult CanUpdateDeck(const CardInstanceIds& deck) const override
    {
        return Cards().CanUpdateTowerDeck(deck);
    }
    GameLogic::CardType DeckType() const override { return GameLogic::CardType::Tower; }
    int TotalDeckSize() const override { return Cards().CurrentTowerDeckSize(); }
};

} // namespace Client
