#include "TowerDeckEditHelper.h"

#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"

namespace Client {

const TowerDeckEditHelper::CardInstanceIds& TowerDeckEditHelper::Deck() const
{
    return _gameProgressManager.CurrentProgress().CardsState->TowerDeck;
}

GameLogic::OperationResult TowerDeckEditHelper::CanUpdateDeck(const CardInstanceIds& deck) const
{
    return _gameProgressManager.CurrentProgress().CardsState->CanUpdateTowerDeck(deck);
}

void TowerDeckEditHelper::UpdateDeck(CardInstanceIds deck)
{
    _gameProgressManager.UpdateTowerDeck(std::move(deck));
}

} // namespace Client
