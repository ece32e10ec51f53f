#pragma once

#include "IDeckEditHelper.h"

namespace Client {

/// The monsters that fight for the player in duels. Only a full deck can be saved.
class MonsterDeckEditHelper final : public IDeckEditHelper {
public:
    explicit MonsterDeckEditHelper(GameProgressManager& gameProgressManager) : IDeckEditHelper(gameProgressManager) { }

    const GameLogic::CardsState::CardTable& OwnedCards() const override { return Cards().OwnedMonsters(); }
    const CardInstanceIds& Deck() const override { return Cards().MonsterDeck; }
    void UpdateDeck(CardInstanceIds deck) override { Player().UpdateMonsterDeck(std::move(deck)); }
    GameLogic::OperationResult CanUpdateDeck(const CardInstanceIds& deck) const override
    {
        return Cards().CanUpdateMonsterDeck(deck);
    }
    GameLogic::CardType DeckType() const override { return GameLogic::CardType::Monster; }
    int TotalDeckSize() const override { return Cards().CurrentMonsterDeckSize(); }
};

} // namespace Client
