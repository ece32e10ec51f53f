/*
 * Describes for JSON what each battle operation carries when it is sent. The start operations
 * share one parent and add only the choice that the player made, such as the quest slot or the
 * horde. What each side works out for itself is not described, so it has its default value after
 * reading until that side fills it in.
 */
#include "GameLogic/Battle/BattleOperations.h"

#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/Simulation/BattleSimulationDebugData.h"
#include "GameLogic/Battle/Simulation/PlayerAction.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo StartBattleOperation::GetJsonInfo()
{
    return Describe<StartBattleOperation, Operation>("StartBattleOperation");
}

JsonInfo StartTutorialLevelBattleOperation::GetJsonInfo()
{
    return Describe<StartTutorialLevelBattleOperation, StartBattleOperation>("StartTutorialLevelBattleOperation");
}

JsonInfo StartMainLevelBattleOperation::GetJsonInfo()
{
    return Describe<StartMainLevelBattleOperation, StartBattleOperation>("StartMainLevelBattleOperation");
}

JsonInfo StartQuestLevelBattleOperation::GetJsonInfo()
{
    return Describe<StartQuestLevelBattleOperation, StartBattleOperation>("StartQuestLevelBattleOperation")
        .Member("slotId", &StartQuestLevelBattleOperation::SlotId)
        .Member("questLevelIndex", &StartQuestLevelBattleOperation::QuestLevelIndex);
}

JsonInfo StartPvpBattleOperation::GetJsonInfo()
{
    return Describe<StartPvpBattleOperation, StartBattleOperation>("StartPvpBattleOperation")
        .Member("isTutorial", &StartPvpBattleOperation::IsTutorial);
}

JsonInfo StartHordeBattleOperation::GetJsonInfo()
{
    return Describe<StartHordeBattleOperation, StartBattleOperation>("StartHordeBattleOperation")
        .Member("hordeInstanceId", &StartHordeBattleOperation::HordeInstanceId);
}

// The whole lost battle is sent along because FinishBattle has cleared it from BattlingState by
// then. The retry reads its type and, for a quest, the slot, quest and level index.
JsonInfo RetryBattleWithJokerBonusOperation::GetJsonInfo()
{
    return Describe<RetryBattleWithJokerBonusOperation, StartBattleOperation>("RetryBattleWithJokerBonusOperation")
        .Member("battleData", &RetryBattleWithJokerBonusOperation::BattleData);
}

// The result is not described, so it is null after reading, and BattlingState::FinishBattle then
// replays the battle from playerActions.
JsonInfo FinishBattleOperation::GetJsonInfo()
{
    using Finish = FinishBattleOperation;
    return Describe<Finish, Operation>("FinishBattleOperation")
        .Member("playerActions", &Finish::PlayerActions)
        .Member("startBattleProgressVersion", &Finish::StartBattleProgressVersion, Optional)
        .Member("clientSimulationDebugData", &Finish::ClientSimulationDebugData, Optional);
}

} // namespace GameLogic
