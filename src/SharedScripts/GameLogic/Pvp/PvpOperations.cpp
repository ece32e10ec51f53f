/*
 * Describes the operations for JSON and applies the outcome of an attack by another player to the
 * trophies.
 */
#include "GameLogic/Pvp/PvpOperations.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo RequestOpponentOperation::GetJsonInfo()
{
    return Describe<RequestOpponentOperation, Operation>("RequestOpponentOperation")
        .Member("reroll", &RequestOpponentOperation::Reroll);
}

JsonInfo CollectMonsterLootOperation::GetJsonInfo()
{
    return Describe<CollectMonsterLootOperation, Operation>("CollectMonsterLootOperation");
}

JsonInfo ApplyAsyncPvpResultOperation::GetJsonInfo()
{
    return Describe<ApplyAsyncPvpResultOperation, PendingOperation>("ApplyAsyncPvpResultOperation")
        .Member("trophies", &ApplyAsyncPvpResultOperation::Trophies)
        .Member("result", &ApplyAsyncPvpResultOperation::Result);
}

// The loss is limited to the trophies that are there: with 10 trophies and a delta of -25, the
// larger of -25 and -10 is added, which leaves 0.
void ApplyAsyncPvpResultOperation::Apply(GameProgress& progress)
{
    // The trophies may have changed since the server counted them.
    progress.AddTrophies(std::max(Result->TrophyDelta, -progress.Trophies));
}

} // namespace GameLogic
