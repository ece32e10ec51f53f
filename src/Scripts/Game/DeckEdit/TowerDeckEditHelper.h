#pragma once

#include "Core/GameProgressManager.h"

namespace Client {

/// The deck of towers, for whoever puts another one together. It always reads the current progress.
class TowerDeckEditHelper {
public:
    using CardInstanceIds = GameProgressManager::CardInstanceIds;

    explicit TowerDeckEditHelper(GameProgressManager& gameProgressManager) : _gameProgressManager(gameProgressManager)
    {
    }

    const CardInstanceIds& Deck() const;
    GameLogic::OperationResult CanUpdateDeck(const CardInstanceIds& deck) const;
    void UpdateDeck(CardInstanceIds deck);

private:
    GameProgressManager& _gameProgressManager;
};

} // namespace Client
