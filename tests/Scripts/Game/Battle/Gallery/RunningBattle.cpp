#include "Configuration/ConfigurationManager.h"
#include "Core/ActivityManager.h"
#include "Core/Boot.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleController.h"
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
        if (_showsAllTowers)
            MakeRoomForAllTowers(rules, *battle->GetLevelConfig(rules));
        PrepareBattle(*battle, rules, 0, _firstTower, _showsAllTowers ? rules.Battle->Towers.Count() : _towers);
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
        if (!controller->Simulation().EnergyFull())
            return;
        const auto& hand = controller->Simulation().CardsInHand();
        const auto& slots = controller->Simulation().TowerSlots();
        const auto play = [&](const CardConfigId& card, int slot) {
            controller->TryUseCard(controller->WorldToScreen(slots[slot]->Position.ToVector2<Engine::Vector2>()), card);
        };
        if (!_showsAllTowers)
            return play(hand[Engine::Random::Index(hand.Count())].ConfigId, Engine::Random::Index(slots.Count()));
        const auto& towers = _configurationManager->LogicConfiguration()->Battle->Towers;
        if (_cardsPlayed < towers.Count()) {
            play(CardConfigId(towers.Keys()[_cardsPlayed]), _cardsPlayed);
            ++_cardsPlayed;
        }
    }

private:
    /// Rows of towers between rows of monsters that hardly fall.
    static void MakeRoomForAllTowers(LogicConfiguration& rules, LevelConfiguration& level)
    {
        rules.Battle->HandSize = rules.Battle->Towers.Count();
        rules.Battle->EnergyPerTick = rules.Battle->MaxEnergy;
        BattlefieldConfiguration& field = *rules.Battle->Battlefields[level.BattlefieldId];
        field.DangerAreas.Clear();
        field.TowerSlots.Clear();
        List<FixVector2> path;
        for (int row = 5; row >= 0; --row) {
            const int start = row % 2 == 0 ? 14 : -14;
            path.Add(FixVector2(Fix::FromInt(start), Fix::FromInt(6 * row)));
            path.Add(FixVector2(Fix::FromInt(row == 0 ? 0 : -start), Fix::FromInt(6 * row)));
            for (int x = -12; x <= 12; x += 3)
                field.TowerSlots.Add({FixVector2(Fix::FromInt(x), Fix::FromInt(6 * row + 3))});
        }
        field.Paths = {path};
        field.Init();
        level.MonsterHealthMultiplier = Fix::FromInt(1000);
        level.MonsterAmountMultiplier = Fix::FromInt(12);
        level.Init(rules);
    }

    std::string _level;
    int _firstTower = 0;
    int _towers = 7;
    bool _showsAllTowers = false;
    int _cardsPlayed = 0;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ActivityManager> _activityManager;
};

DESCRIBE_CLASS(RunningBattle)
{
    describe.Field("level", &RunningBattle::_level)
        .Field("firstTower", &RunningBattle::_firstTower)
        .Field("towers", &RunningBattle::_towers)
        .Field("allTowers", &RunningBattle::_showsAllTowers)
        .Inject("configurationManager", &RunningBattle::_configurationManager)
        .Inject("activityManager", &RunningBattle::_activityManager);
}

} // namespace Client
