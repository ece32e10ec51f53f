/*
 * Answers questions about the alliance's current horde and applies two local updates to it. The
 * queries about the horde build on CurrentHorde, so without an alliance or a horde they fall back
 * to zero, an empty id or null. A finished battle changes the player's damage and fires
 * OnHordeStateChanged, whereas fetched top players are reported through the caller's callback.
 */
#include "HordeHandler.h"

#include "AllianceManager.h"
#include "Core/Connection/ServerConnector.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/BattleResult.h"
#include "Networking/Messages/AllianceMessages.h"
#include "Support/GLH.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;
using Networking::GetHordeTopPlayersRequest;
using Networking::GetHordeTopPlayersResponse;

Ref<HordeState> HordeHandler::CurrentHorde() const
{
    const auto& alliance = _allianceManager.CurrentAlliance;
    return alliance ? alliance->HordeState : nullptr;
}

bool HordeHandler::HordeProcessing() const
{
    return HordeExists() && CurrentHorde()->IsProcessing(GLH::ServerTimeSeconds());
}

HordeInstanceId HordeHandler::HordeInstanceId() const
{
    // The type needs its namespace here, because the method of the same name hides it inside the
    // class.
    return HordeExists() ? CurrentHorde()->InstanceId : GameLogic::HordeInstanceId();
}

HordeConfigId HordeHandler::HordeConfigId() const
{
    return HordeExists() ? CurrentHorde()->ConfigId : GameLogic::HordeConfigId();
}

int64_t HordeHandler::SecondsToHordeEscapeRaw() const
{
    // An escape time of 1000 gives 60 at server time 940 and -30 at 1030. Exactly 0 already counts
    // as escaped, and it is the result without a horde, too.
    return HordeExists() ? HordeEscapeTime() - GLH::ServerTimeSeconds() : 0;
}

int64_t HordeHandler::SecondsToHordeEscape() const
{
    return std::max<int64_t>(0, SecondsToHordeEscapeRaw());
}

int64_t HordeHandler::SecondsToNextHorde() const
{
    // Takes the raw seconds, because the clamped ones would be 0 both for an escape just now and
    // for one long ago.
    return std::max<int64_t>(0, HordeSettings().GetNextHordeTime(SecondsToHordeEscapeRaw()));
}

Ref<HordeConfiguration> HordeHandler::HordeConfig() const
{
    return HordeExists() ? GLH::Resolve(HordeConfigId(), _allianceManager.AllianceConfig().Hordes) : nullptr;
}

const HordeSettingsConfiguration& HordeHandler::HordeSettings() const
{
    return *_allianceManager.AllianceConfig().HordeSettings;
}

Ref<StartHordeBattleOperation> HordeHandler::CreateStartHordeBattleOperation(int progressVersion) const
{
    const auto operation = New<StartHordeBattleOperation>();
    operation->ProgressVersion = progressVersion;
    // Without a horde the operation carries just the progress version, and its horde fields keep
    // their defaults.
    if (HordeExists()) {
        operation->Horde = CurrentHorde();
        operation->HordeInstanceId = operation->Horde->InstanceId;
    }
    return operation;
}

void HordeHandler::UpdatePlayerHordeDamage(const HordeBattleData& battle, const BattleResult& result)
{
    // The alliance may have another horde by the time a battle ends. Its damage must not be
    // credited to that one.
    if (!HordeExists() || CurrentHorde()->InstanceId != battle.HordeInstanceId)
        return;
    CurrentHorde()->UpdatePlayerDamage(result.MonstersKilled, _allianceManager.PlayerId());
    // Fired after the update, so that listeners read the new damage.
    OnHordeStateChanged.Fire(HordeStateChangeReason::PlayerDamageUpdated);
}

static void OverrideCurrentHordeTopPlayers(HordeState& horde, const HordeHandler::TopPlayers& players)
{
    // The old list is replaced, not merged. At most the first MaxTopPlayers entries are looked at,
    // and those without player data are left out, so the result can be shorter.
    horde.TopPlayers.Clear();
    for (int i = 0; i < std::min(players.Count(), HordeState::MaxTopPlayers); ++i) {
        if (players[i].PlayerData)
            horde.TopPlayers.Add({players[i].PlayerData->Id, players[i].Damage});
    }
}

void HordeHandler::GetTopPlayersForHorde(const GameLogic::HordeInstanceId& horde,
    std::function<void(const TopPlayers&)> onSuccess, std::function<void(const std::string& code)> onFailure)
{
    GetHordeTopPlayersRequest request;
    request.HordeInstanceId = horde;
    // Unless the server has sent a newer state of the horde meanwhile.
    const auto takeAnswer = [this, horde, state = CurrentHorde(), onSuccess](const GetHordeTopPlayersResponse& answer) {
        // An answer about another horde is dropped, and neither callback runs.
        if (answer.HordeInstanceId != horde)
            return;
        // The id is checked as well because the request may be for a horde other than the current
        // one. Its players then go to the caller but not into the state.
        if (state && state == CurrentHorde() && state->InstanceId == horde)
            OverrideCurrentHordeTopPlayers(*state, answer.TopPlayers);
        onSuccess(answer.TopPlayers);
    };
    _allianceManager.Connector().SendMainServiceRequest<GetHordeTopPlayersResponse>(
        request, takeAnswer, std::move(onFailure));
}

} // namespace Client
