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

enum class HordeStateChangeReason { NewHorde, HordeProcessed, PlayerDamageUpdated };
ENUM_NAMES(HordeStateChangeReason, NewHorde, HordeProcessed, PlayerDamageUpdated)

/// The client's view of the horde that the player's alliance fights. It holds nothing itself, so what it says is what
/// the server last told.
class HordeHandler {
public:
    using TopPlayers = Support::List<GameLogic::DamageByPlayerData>;

    explicit HordeHandler(AllianceManager& allianceManager) : _allianceManager(allianceManager) { }

    // A horde comes, is fought until it is dead or escapes, then the server works out who gets what.

    bool HordeExists() const { return bool(CurrentHorde()); }
    /// Whether it can be fought now.
    bool HordeAvailable() const { return HordeHealth() > 0 && !HordeEscapeTimeReached(); }
    bool HordeDefeated() const { return HordeExists() && HordeHealth() == 0; }
    /// Over, while the server works out the result.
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

    /// Without a horde, as if one had just escaped.
    int64_t SecondsToNextHorde() const;
    /// None without a horde.
    Support::Ref<GameLogic::HordeConfiguration> HordeConfig() const;
    const GameLogic::HordeSettingsConfiguration& HordeSettings() const;

    Support::Ref<GameLogic::StartHordeBattleOperation> CreateStartHordeBattleOperation(int progressVersion) const;
    /// Counts the player's battle in before the server tells.
    void UpdatePlayerHordeDamage(const GameLogic::HordeBattleData& battle, const GameLogic::BattleResult& result);
    /// Asks the server who did the most damage, the most first. The horde's state then knows them too.
    void GetTopPlayersForHorde(const GameLogic::HordeInstanceId& horde,
        std::function<void(const TopPlayers&)> onSuccess, std::function<void(const std::string& code)> onFailure);

    Engine::Event<HordeStateChangeReason> OnHordeStateChanged;

private:
    Support::Ref<GameLogic::HordeState> CurrentHorde() const;

    AllianceManager& _allianceManager;
};

} // namespace Client
