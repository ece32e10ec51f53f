#include "HordeHandler.h"

#include "AllianceManager.h"
#include "Core/Connection/ServerConnector.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/BattleResult.h"
#include "Support/GLH.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;

bool HordeHandler::HordeExists() const
{
    return _allianceManager.CurrentAlliance && _allianceManager.CurrentAlliance->HordeState;
}

int HordeHandler::HordeHealth() const
{
    return HordeExists() ? _allianceManager.CurrentAlliance->HordeState->CurrentHealth() : 0;
}

int HordeHandler::HordeMaxHealth() const
{
    return HordeExists() ? _allianceManager.CurrentAlliance->HordeState->MaxHealth : 0;
}

int64_t HordeHandler::SecondsToHordeEscape() const
{
    return std::max<int64_t>(0, HordeEscapeTime() - GLH::ServerTimeSeconds());
}

int64_t HordeHandler::SecondsToNextHorde() const
{
    constexpr int SecondsOfHour = 3600;
    const int64_t cooldown = int64_t(_allianceManager.HordeSettings().CooldownHours) * SecondsOfHour;
    const int64_t secondsToEscape = HordeExists() ? HordeEscapeTime() - GLH::ServerTimeSeconds() : 0;
    return std::max<int64_t>(0, secondsToEscape + cooldown);
}

int64_t HordeHandler::HordeEscapeTime() const
{
    return HordeExists() ? _allianceManager.CurrentAlliance->HordeState->EscapeTime : 0;
}

Ref<StartHordeBattleOperation> HordeHandler::CreateStartHordeBattleOperation(int progressVersion) const
{
    const auto operation = New<StartHordeBattleOperation>();
    operation->ProgressVersion = progressVersion;
    if (HordeExists()) {
        operation->Horde = _allianceManager.CurrentAlliance->HordeState;
        operation->HordeInstanceId = operation->Horde->InstanceId;
    }
    return operation;
}

void HordeHandler::UpdatePlayerHordeDamage(const HordeBattleData& battle, const BattleResult& result)
{
    if (!HordeExists())
        return;
    const Ref<HordeState> horde = _allianceManager.CurrentAlliance->HordeState;
    if (horde->InstanceId == battle.HordeInstanceId)
        horde->UpdatePlayerDamage(result.MonstersKilled, _allianceManager.PlayerId());
}

} // namespace Client
