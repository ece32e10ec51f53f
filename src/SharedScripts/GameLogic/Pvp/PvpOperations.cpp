#include "GameLogic/Pvp/PvpOperations.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& RequestOpponentOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<RequestOpponentOperation, Operation>("RequestOpponentOperation")
                                     .Member("reroll", &RequestOpponentOperation::Reroll);
    return info;
}

const JsonInfo& CollectMonsterLootOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<CollectMonsterLootOperation, Operation>("CollectMonsterLootOperation");
    return info;
}

const JsonInfo& ApplyAsyncPvpResultOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<ApplyAsyncPvpResultOperation, PendingOperation>("ApplyAsyncPvpResultOperation")
              .Member("trophies", &ApplyAsyncPvpResultOperation::Trophies)
              .Member("result", &ApplyAsyncPvpResultOperation::Result);
    return info;
}

void ApplyAsyncPvpResultOperation::Apply(GameProgress& progress)
{
    // The trophies may have changed since the server counted them.
    progress.AddTrophies(std::max(Result->TrophyDelta, -progress.Trophies));
}

} // namespace GameLogic
