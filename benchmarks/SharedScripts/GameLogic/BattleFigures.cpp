#include "Authoring/AuthoredConfiguration.h"
#include "Figures.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "SharedScripts/GameLogic/Battle/Simulation/BattlePlayer.h"
#include "SharedScripts/GameLogic/Battle/Simulation/SensiblePlayer.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"

#include <chrono>
#include <limits>

using namespace GameLogic;

namespace {

Ref<MainLevelBattleData> MakeBattle(const LogicConfiguration& config)
{
    const auto data = New<MainLevelBattleData>();
    data->LevelId = config.Progression->MainLevels.GetAt(0).Key;
    PrepareBattle(*data, config, 2, 8, 4);
    return data;
}

/// How many times faster than it was played the last level of the game is replayed.
double MeasureReplay()
{
    const auto config = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/configuration"));
    const LevelConfiguration& level = *config->Progression->MainLevels.Values().ToList().Last();
    const auto data = New<MainLevelBattleData>();
    data->LevelId = level.Id;
    data->DiscardHandEnabled = true;
    for (const CardConfigId& card : config->Progression->StartingCards)
        data->Deck.Cards.Add({card, 7});
    IBattleSimulationView view;
    const auto battle = CreateBattleSimulation(view, New<IBattleDataRecorder>(), data, config);
    SensiblePlayer(config).Play(*battle, *data);

    const double seconds = SecondsPerCall({[&] { Keep(ReplayBattle(data, config, data->PlayerActions)); }})[0];
    return double(battle->CurrentTick()) / BattleSimulation::TicksPerSecond / seconds;
}

/// Monsters that walk in rows past towers at work, and neither die nor arrive.
class Crowd {
public:
    explicit Crowd(int count) : _data(MakeBattle(*_config))
    {
        BattleConfiguration& settings = *_config->Battle;
        settings.MaxLevelBattleDurationSeconds = 10000;
        settings.BattleBoundariesHeight = Fix::FromInt(1000);
        settings.EnergyPerTick = settings.MaxEnergy;
        settings.Battlefields.GetAt(0).Value->Paths = {{FixVector2(Fix::Zero, Fix::FromInt(62)), FixVector2::Zero}};
        settings.Init(*_config);

        LevelConfiguration& level = *_config->Progression->MainLevels.GetAt(0).Value;
        AddAllMonsters(level, *_config);
        level.Waves.resize(1);
        List<MonsterGroupConfiguration>& groups = level.Waves.First()->GroupsByPath.First();
        groups = {groups[1]};
        groups[0].MonsterHealthMultiplier = Fix::FromInt(100'000);
        groups[0].MonsterAmountMultiplier
            = Fix::FromInt(count) / settings.Monsters[groups[0].MonsterId]->PveDetails->Amount;
        groups[0].Formation->Width = MonstersPerRow;
        groups[0].Formation->SpawnIntervalSubTicks = Fix::FromInt(10);
        groups[0].Formation->Scattered = false;
        level.Init(*_config);

        _battle = CreateBattleSimulation(_view, New<IBattleDataRecorder>(), _data, _config);
        _battle->Start();
        for (int slot = 0; slot < _battle->TowerSlots().Count(); ++slot) {
            while (!_battle->EnergyFull())
                _battle->Tick();
            if (slot == _battle->TowerSlots().Count() - 1)
                settings.EnergyPerTick = Fix::Zero;
            _battle->PerformAction(*New<PlaceTowerAction>(slot, _battle->CardsInHand().First()));
        }
        // By now the last rows have come, and the first ones are among the towers.
        while (_battle->CurrentTick() < 1010)
            _battle->Tick();
    }

    double MeasureTick()
    {
        constexpr int Ticks = 10;
        const auto start = std::chrono::steady_clock::now();
        for (int i = 0; i < Ticks; ++i)
            _battle->Tick();
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / Ticks;
    }

private:
    static constexpr int MonstersPerRow = 10;

    const Ref<LogicConfiguration> _config = ReadTestConfiguration();
    const Ref<MainLevelBattleData> _data;
    IBattleSimulationView _view;
    std::unique_ptr<BattleSimulation> _battle;
};

/// The time of a tick with 10, 100 and 1,000 monsters.
const std::array<double, 3>& MeasureCrowds()
{
    static const std::array<double, 3> seconds = [] {
        std::array<Crowd, 3> crowds {Crowd(10), Crowd(100), Crowd(1000)};
        std::array<double, 3> best;
        best.fill(std::numeric_limits<double>::max());
        for (int round = 0; round < 10; ++round) {
            for (size_t i = 0; i < crowds.size(); ++i)
                best[i] = std::min(best[i], crowds[i].MeasureTick());
        }
        return best;
    }();
    return seconds;
}

const AddFigure ReplaySpeed("battle.vs-real-time", "x", MeasureReplay);
const AddFigure TickGrowth("battle.tick-growth", "x", [] { return MeasureCrowds()[2] / MeasureCrowds()[1]; });
const AddFigure TickTime10("battle.tick-10-us", "us", [] { return MeasureCrowds()[0] * 1e6; });
const AddFigure TickTime100("battle.tick-100-us", "us", [] { return MeasureCrowds()[1] * 1e6; });
const AddFigure TickTime1000("battle.tick-1000-us", "us", [] { return MeasureCrowds()[2] * 1e6; });

} // namespace
