#pragma once

#include "Engine/Core/Event.h"
#include "GameLogic/Alliance/AllianceData.h"
#include "GameLogic/Battle/BattleOperations.h"

namespace GameLogic {

class HordeBattleData;
class HordeConfiguration;
class HordeSettingsConfiguration;

} // namespace GameLogic

namespace Client {

class AllianceManager;

DEFINE_ENUM(HordeStateChangeReason, NewHorde, HordeProcessed, PlayerDamageUpdated);

/// The horde that the player's alliance fights. It reads the alliance's data at each call and keeps none itself.
class HordeHandler {
public:
    using TopPlayers = Support::List<GameLogic::DamageByPlayerData>;

    explicit HordeHandler(AllianceManager& allianceManager) : _allianceManager(allianceManager) { }

    // A horde appears, is fought until it is defeated or escapes, and then the server works out the rewards.

    bool HordeExists() const { return bool(CurrentHorde()); }
    bool HordeAvailable() const { return HordeHealth() > 0 && !HordeEscapeTimeReached(); }
    bool HordeDefeated() const { return HordeExists() && HordeHealth() == 0; }
    /// It is over, and the server works out the rewards.
    bool HordeProcessing() const;
    bool WaitingForNextHorde() const { return HordeExists() && CurrentHorde()->Processed; }

    // These are 0 or empty without a horde.

    int HordeHealth() const { return HordeExists() ? CurrentHorde()->CurrentHealth() : 0; }
    int HordeMaxHealth() const { return HordeExists() ? CurrentHorde()->MaxHealth : 0; }
    int HordeStars() const { return HordeExists() ? CurrentHorde()->Stars : 0; }
    GameLogic::HordeInstanceId HordeInstanceId() const;
    GameLogic::HordeConfigId HordeConfigId() const;
    /// Seconds of server time.
    int64_t HordeEscapeTime() const { return HordeExists() ? CurrentHorde()->EscapeTime : 0; }
    /// Negative when it has escaped.
    int64_t SecondsToHordeEscapeRaw() const;
    int64_t SecondsToHordeEscape() const;
    /// Also true without a horde.
    bool HordeEscapeTimeReached() const { return SecondsToHordeEscapeRaw() <= 0; }

    /// A full cooldown without a horde.
    int64_t SecondsToNextHorde() const;
    /// None without a horde.
    Support::Ref<GameLogic::HordeConfiguration> HordeConfig() const;
    const GameLogic::HordeSettingsConfiguration& HordeSettings() const;

    Support::Ref<GameLogic::StartHordeBattleOperation> CreateStartHordeBattleOperation(int progressVersion) const;
    /// Adds the player's battle at once. The server's next state replaces it.
    void UpdatePlayerHordeDamage(const GameLogic::HordeBattleData& battle, const GameLogic::BattleResult& result);
    /// Asks the server for those who did the most damage, the best first, and keeps them in the horde's state.
    void GetTopPlayersForHorde(const GameLogic::HordeInstanceId& horde,
        std::function<void(const TopPlayers&)> onSuccess, std::function<void(const std::string& code)> onFailure);

    Engine::Event<HordeStateChangeReason> OnHordeStateChanged;

private:
    Support::Ref<GameLogic::HordeState> CurrentHorde() const;

    AllianceManager& _allianceManager;
};

} // namespace Client
