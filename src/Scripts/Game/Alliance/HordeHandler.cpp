#include "HordeHandler.h"

#include "AllianceManager.h"
#include "Core/ServerConnector.h"
#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/BattleResult.h"

namespace Client {

using namespace GameLogic;

Ref<StartHordeBattleOperation> HordeHandler::CreateStartHordeBattleOperation(int progressVersion) const
{
    const auto operation = New<StartHordeBattleOperation>();
    operation->ProgressVersion = progressVersion;
    if (const auto& alliance = _allianceManager.CurrentAlliance; alliance && alliance->HordeState) {
        operation->Horde = alliance->HordeState;
        operation->HordeInstanceId = alliance->HordeState->InstanceId;
    }
    return operation;
}

void HordeHandler::UpdatePlayerHordeDamage(const HordeBattleData& battle, const BattleResult& result)
{
    const auto& alliance = _allianceManager.CurrentAlliance;
    if (alliance && alliance->HordeState && alliance->HordeState->InstanceId == battle.HordeInstanceId)
        alliance->HordeState->UpdatePlayerDamage(result.MonstersKilled, _allianceManager.PlayerId());
}

} // namespace Client
