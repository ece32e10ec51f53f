#pragma once

#include "Engine/Core/Handle.h"
#include "GameLogic/Battle/BattleOperations.h"

namespace GameLogic {

class HordeBattleData;

} // namespace GameLogic

namespace Client {

class AllianceManager;

/// The client's view of the horde that the player's alliance fights.
class HordeHandler {
public:
    explicit HordeHandler(AllianceManager& allianceManager) : _allianceManager(allianceManager) { }

    bool HordeExists() const;
    /// Whether it can be fought now.
    bool HordeAvailable() const { return HordeHealth() > 0 && SecondsToHordeEscape() > 0; }
    /// 0 without a horde, like the others.
    int HordeHealth() const;
    int HordeMaxHealth() const;
    /// Seconds of server time.
    int64_t HordeEscapeTime() const;
    int64_t SecondsToHordeEscape() const;
    /// Without a horde, as if one had just escaped.
    int64_t SecondsToNextHorde() const;

    Support::Ref<GameLogic::StartHordeBattleOperation> CreateStartHordeBattleOperation(int progressVersion) const;
    /// Counts the player's battle in before the server tells.
    void UpdatePlayerHordeDamage(const GameLogic::HordeBattleData& battle, const GameLogic::BattleResult& result);

private:
    AllianceManager& _allianceManager;
};

} // namespace Client
