#include "GameLogic/Battle/BattleOperations.h"

#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/Simulation/BattleSimulationDebugData.h"
#include "GameLogic/Battle/Simulation/PlayerAction.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& StartBattleOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<StartBattleOperation, Operation>("StartBattleOperation");
    return info;
}

const JsonInfo& StartTutorialLevelBattleOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<StartTutorialLevelBattleOperation, StartBattleOperation>("StartTutorialLevelBattleOperation");
    return info;
}

const JsonInfo& StartMainLevelBattleOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<StartMainLevelBattleOperation, StartBattleOperation>("StartMainLevelBattleOperation");
    return info;
}

const JsonInfo& StartQuestLevelBattleOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<StartQuestLevelBattleOperation, StartBattleOperation>("StartQuestLevelBattleOperation")
              .Member("slotId", &StartQuestLevelBattleOperation::SlotId)
              .Member("questLevelIndex", &StartQuestLevelBattleOperation::QuestLevelIndex);
    return info;
}

const JsonInfo& StartPvpBattleOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<StartPvpBattleOperation, StartBattleOperation>("StartPvpBattleOperation")
                                     .Member("isTutorial", &StartPvpBattleOperation::IsTutorial);
    return info;
}

const JsonInfo& StartHordeBattleOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<StartHordeBattleOperation, StartBattleOperation>("StartHordeBattleOperation")
                                     .Member("hordeInstanceId", &StartHordeBattleOperation::HordeInstanceId);
    return info;
}

const JsonInfo& RetryBattleWithJokerBonusOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<RetryBattleWithJokerBonusOperation, StartBattleOperation>("RetryBattleWithJokerBonusOperation")
              .Member("battleData", &RetryBattleWithJokerBonusOperation::BattleData);
    return info;
}

const JsonInfo& FinishBattleOperation::GetJsonInfo()
{
    using Finish = FinishBattleOperation;
    static const JsonInfo info
        = Describe<Finish, Operation>("FinishBattleOperation")
              .Member("playerActions", &Finish::PlayerActions)
              .Member("startBattleProgressVersion", &Finish::StartBattleProgressVersion, Optional)
              .Member("clientSimulationDebugData", &Finish::ClientSimulationDebugData, Optional);
    return info;
}

} // namespace GameLogic
