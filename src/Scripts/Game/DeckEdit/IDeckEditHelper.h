#pragma once

#include "Core/Progress/GameProgressManager.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"

namespace Client {

/// What the deck editor needs to know of a kind of deck. Each call reads the current progress.
class IDeckEditHelper {
public:
    using CardInstanceIds = GameProgressManager::CardInstanceIds;

    virtual ~IDeckEditHelper() = default;

    /// The cards that may go into it.
    virtual const GameLogic::CardsState::CardTable& OwnedCards() const = 0;
    virtual const CardInstanceIds& Deck() const = 0;
    virtual void UpdateDeck(CardInstanceIds deck) = 0;
    virtual GameLogic::OperationResult CanUpdateDeck(const CardInstanceIds& deck) const = 0;
    virtual GameLogic::CardType DeckType() const = 0;
    virtual int TotalDeckSize() const = 0;

protected:
    explicit IDeckEditHelper(GameProgressManager& gameProgressManager) : _gameProgressManager(gameProgressManager) { }

    const GameLogic::CardsState& Cards() const { return *_gameProgressManager.CurrentProgress().CardsState; }
    GameProgressManager& Player() const { return _gameProgressManager; }

private:
    GameProgressManager& _gameProgressManager;
};

} // namespace Client
