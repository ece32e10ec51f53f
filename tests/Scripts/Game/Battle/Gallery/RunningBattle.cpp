#include "Configuration/ConfigurationManager.h"
#include "Core/ActivityManager.h"
#include "Core/Boot.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/WaveInfoDialog.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "SharedScripts/GameLogic/Battle/Simulation/BattlePlayer.h"

namespace Client {

using namespace GameLogic;

/// Fights a level on the real screen, for the offline player on its object, and plays his cards.
class RunningBattle final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(RunningBattle, QorCore::QorBehaviour);

protected:
    void OnStart() override
    {
        LogicConfiguration& rules = *_configurationManager->LogicConfiguration();
        const auto battle = New<MainLevelBattleData>();
        battle->LevelId = LevelConfigId(_level);
        PrepareBattle(*battle, rules, 0, _firstTower, _towers);
        if (!_shownTowers.IsEmpty()) {
            battle->Deck.Cards.Clear();
            for (const std::string& tower : _shownTowers)
                battle->Deck.Cards.Add({TowerConfigId(tower), 1});
            MakeRoomForAllTowers(rules, *battle->GetLevelConfig(rules));
        }
        Engine::World::Current().Scenes().SetList(Boot::Scenes());
        _activityManager->InitializeOverlay();
        _activityManager->StartBattleActivity(battle);
    }

    void OnFrame() override
    {
        const auto* const screen = dynamic_cast<BattleActivity*>(_activityManager->CurrentActivity());
        if (!screen || screen->Status != ActivityStatus::Active)
            return;
        auto* const controller = Engine::World::Current().Scenes().Find<BattleController>();
        const BattleSimulation& battle = controller->Simulation();
        if (std::exchange(_opensWaves, false)) {
            _activityManager->ShowDialog<WaveInfoDialog>(
                DialogType::Normal, [&](WaveInfoDialog& dialog) { dialog.ConfigureDialog(*controller); });
        }
        if (!_shownTowers.IsEmpty()) {
            BattleConfiguration& rules = *_configurationManager->LogicConfiguration()->Battle;
            rules.EnergyPerTick = _cardsPlayed == _shownTowers.Count() ? Fix::Zero : rules.MaxEnergy;
        }
        if (!battle.EnergyFull())
            return;
        const auto& hand = battle.CardsInHand();
        const CardConfigId card = _shownTowers.IsEmpty() ? hand[Engine::Random::Index(hand.Count())].ConfigId
                                                         : CardConfigId(TowerConfigId(_shownTowers[_cardsPlayed]));
        const int slot = _shownTowers.IsEmpty() ? Engine::Random::Index(battle.TowerSlots().Count()) : _cardsPlayed;
        const auto place = battle.TowerSlots()[slot]->Position.ToVector2<Engine::Vector2>();
        _cardsPlayed += controller->TryUseCard(controller->WorldToScreen(place), card);
    }

private:
    /// Two towers stand beside each of three roads. Boars that walk there hardly fall, others at once.
    void MakeRoomForAllTowers(LogicConfiguration& rules, LevelConfiguration& level) const
    {
        rules.Battle->HandSize = _shownTowers.Count();
        rules.Battle->StartingLives = 1000;
        BattlefieldConfiguration& field = *rules.Battle->Battlefields[level.BattlefieldId];
        field.DangerAreas.Clear();
        field.TowerSlots.Clear();
        field.Paths.Clear();
        const auto at = [](int x, int y) { return FixVector2(Fix::FromInt(x), Fix::FromInt(y)); };
        const bool areBoars = _shownMonsters.IsEmpty();
        MonsterWaveConfiguration& wave = *level.Waves.First();
        wave.GroupsByPath.Clear();
        for (int row = 34; row >= 10; row -= 12) {
            MonsterGroupConfiguration group;
            group.MonsterId = MonsterConfigId(areBoars ? "boar" : _shownMonsters[(34 - row) / 12]);
            group.Level = 1;
            group.MonsterHealthMultiplier = areBoars ? Fix::FromInt(1000) : Fix::Ratio10(1);
            group.MonsterAmountMultiplier = Fix::FromInt(30);
            wave.GroupsByPath.Add({group});
            field.Paths.Add({at(-14, row), at(14, row), at(14, 0), at(0, 0)});
            for (int x = -7; x <= 7; x += 14)
                field.TowerSlots.Add({at(x, row - 4)});
        }
        field.Init();
        level.Init(rules);
    }

    std::string _level;
    int _firstTower = 0;
    int _towers = 7;
    /// Up to six that shoot on a field of their own.
    List<std::string> _shownTowers;
    /// One kind on each road there, if not boars.
    List<std::string> _shownMonsters;
    bool _opensWaves = false;
    int _cardsPlayed = 0;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ActivityManager> _activityManager;
};

DESCRIBE_CLASS(RunningBattle)
{
    describe.Field("level", &RunningBattle::_level)
        .Field("firstTower", &RunningBattle::_firstTower)
        .Field("towers", &RunningBattle::_towers)
        .Field("shown", &RunningBattle::_shownTowers)
        .Field("monsters", &RunningBattle::_shownMonsters)
        .Field("opensWaves", &RunningBattle::_opensWaves)
        .Inject("configurationManager", &RunningBattle::_configurationManager)
        .Inject("activityManager", &RunningBattle::_activityManager);
}

} // namespace Client
