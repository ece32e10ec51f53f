#pragma once

#include "Core/Screens/Activity.h"
#include "Core/Tutorials/TutorialStepId.h"
#include "GameLogic/Battle/BattleType.h"
#include "GameLogic/Operations/OperationResponse.h"
#include "MonstersInfoPanel.h"

namespace GameLogic {

class GameProgress;
class LevelConfiguration;
class OpponentData;
class TimedResourceState;
enum class OperationResult;

} // namespace GameLogic

namespace Client {

class AllianceManager;
class BattleInformationViewController;
class ConfigurationManager;
class GameProgressManager;
class HordeHandler;

/// Shows what a battle holds before it starts: a level with its monsters, or an opponent that the server finds.
class BattleInformationActivity final : public Activity {
    DESCRIBED_CLASS(BattleInformationActivity, Activity);

public:
    /// The action starts the battle, or returns why not. Duels have no level. The number is -1 for duels and hordes.
    void ConfigureActivity(GameLogic::BattleType type, std::function<GameLogic::OperationResult()> onStartBattle,
        Support::Ref<GameLogic::LevelConfiguration> level, int levelDisplayNumber);

    void HandleTutorialStepIfNeeded() override;

    GameLogic::BattleType BattleType() const { return _battleType; }
    /// None for a duel.
    const Support::Ref<GameLogic::LevelConfiguration>& LevelConfiguration() const { return _levelConfiguration; }
    int LevelDisplayNumber() const { return _levelDisplayNumber; }
    GameLogic::EnergyType EnergyType() const;
    const GameLogic::TimedResourceState& CurrentEnergy() const;
    /// False for the battles of lessons.
    bool TakesEnergy() const;

    /// Empty until a duel has an opponent.
    const MonstersInfoPanel::Monsters& Monsters() const { return _monsters; }
    const Support::IndexedSet<GameLogic::DamageType>& MonsterDamageTypes() const { return _monsterDamageTypes; }

    /// That of the player's alliance.
    const Client::HordeHandler& HordeHandler() const;
    const GameLogic::GameProgress& Progress() const;
    Client::ConfigurationManager& ConfigurationManager() const { return *_configurationManager; }
    const GameLogic::LogicConfiguration& LogicConfiguration() const;
    Client::ActivityManager& Screens() const { return *ActivityManager; }

    // What the player does.

    GameLogic::OperationResult OnStartBattle();
    void RerollOpponent();
    void StartTowerDeckEditing();
    void ShowPvpDropdownMenu(const Engine::Rectangle& anchor);
    /// Does nothing while an operation waits for the server.
    void GoBack();

protected:
    void PrepareActivity() override;
    void EnterActivity() override;
    void LeaveActivity() override;

private:
    BattleInformationViewController& InformationView() const;
    void PreparePveMonsters();
    void PreparePvpMonsters(const GameLogic::OpponentData& opponent);
    bool IsSwitchedOff() const;
    TutorialStepId LessonStep() const;

    // Opponents.

    void RequestOpponent(bool reroll);
    void OnOpponentFound(const GameLogic::OpponentDataResponse& response);
    void SetupOpponent(const GameLogic::OpponentData& opponent);
    /// Whether the rules of this client know the opponent's league and monsters.
    bool IsKnown(const GameLogic::OpponentData& opponent) const;
    void ShowNoOpponentDialog();
    void ShowCannotAttackDialog(
        const std::string& trackingId, const std::string& messageId, const GameLogic::OpponentData& opponent);
    /// The server has replaced the progress, so the request gets no answer.
    void GiveUpWaiting();

    std::function<void()> CloseDialogAnd(std::function<void()> goOn);

    Engine::Handle<AllianceManager> _allianceManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<Client::ConfigurationManager> _configurationManager;

    GameLogic::BattleType _battleType {};
    std::function<GameLogic::OperationResult()> _onStartBattle;
    Support::Ref<GameLogic::LevelConfiguration> _levelConfiguration;
    int _levelDisplayNumber = 0;
    MonstersInfoPanel::Monsters _monsters;
    Support::IndexedSet<GameLogic::DamageType> _monsterDamageTypes;

    bool _isOpponentAwaited = false;
};

} // namespace Client
