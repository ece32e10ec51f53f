#include "IDeckEditHelper.h"

#include "GameLogic/GameProgress.h"

namespace Client {

const GameLogic::CardsState& IDeckEditHelper::Cards() const
{
    return *_gameProgressManager.CurrentProgress().CardsState;
}

} // namespace Client
