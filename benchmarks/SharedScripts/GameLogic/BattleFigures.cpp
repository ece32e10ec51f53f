/*
 * Times the battle simulation without a screen. MeasureReplay plays the last main level once and
 * then times replays of the same actions. Crowd builds a battle in which a given number of
 * monsters stays alive among towers, and MeasureCrowds ticks three such battles in turn, to show
 * what a tick costs and how that grows with the crowd. Each Crowd reads a configuration of its
 * own, so its changes to the rules don't reach the other measurements.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "Figures.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "SharedScripts/GameLogic/Battle/Simulation/SensiblePlayer.h"

#include <chrono>
#include <limits>

using namespace GameLogic;

namespace {

Ref<LogicConfiguration> ReadGame()
{
    return Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
}

/// The player has a good deck of first cards.
Ref<MainLevelBattleData> MakeBattle(const LevelConfigId& level, const LogicConfiguration& config)
{
    const auto data = New<MainLevelBattleData>();
    data->LevelId = level;
    data->DiscardHandEnabled = true;
    for (const CardConfigId& card : config.Progression->StartingCards)
        data->Deck.Cards.Add({card, 7});
    return data;
}

/// How many times faster than real time the last level is replayed.
double MeasureReplay()
{
    const auto config = ReadGame();
    const auto data = MakeBattle(config->Progression->MainLevels.Keys().ToList().Last(), *config);
    IBattleSimulationView view;
    const auto battle = CreateBattleSimulation(view, New<IBattleDataRecorder>(), data, config);
    // This battle isn't timed but has to come first: it supplies the player's actions for the
    // replay, and its last tick tells how long the battle lasts in the game.
    SensiblePlayer(config).Play(*battle, *data);

    const double seconds = SecondsPerCall({[&] { Keep(ReplayBattle(data, config, data->PlayerActions)); }})[0];
    // Ticks become seconds of the game, which are divided by the seconds of one replay. A battle
    // of 120 seconds that is replayed in 0.01 seconds gives 12,000.
    return double(battle->CurrentTick()) / BattleSimulation::TicksPerSecond / seconds;
}

/// Monsters that walk in rows past towers, and neither die nor arrive.
class Crowd {
public:
    explicit Crowd(int count)
    {
        // The battle is given this same configuration, which is why the energy can still be
        // changed through the reference once it runs.
        BattleConfiguration& settings = *_config->Battle;
        settings.MaxLevelBattleDurationSeconds = 10000;
        settings.BattleBoundariesHeight = Fix::FromInt(1000);
        // A single tick fills the energy from empty, so the waits before each tower stay short.
        settings.EnergyPerTick = settings.MaxEnergy;

        const auto& [levelId, level] = _config->Progression->MainLevels.GetAt(0);
        settings.Battlefields[level->BattlefieldId]->Paths = {{{Fix::Zero, Fix::FromInt(155)}, FixVector2::Zero}};
        level->Waves.resize(1);
        MonsterGroupConfiguration& group = level->Waves.First()->GroupsByPath.First().First();
        group.MonsterId = MonsterConfigId("snail");
        group.MonsterHealthMultiplier = Fix::FromInt(10'000);
        // Multiplied by the monster's own amount, this gives the wanted count. With an amount of
        // 20, a crowd of 1,000 needs a multiplier of 50.
        group.MonsterAmountMultiplier = Fix::FromInt(count) / settings.Monsters[group.MonsterId]->PveDetails->Amount;
        group.Formation = New<MonsterGroupFormation>();
        group.Formation->Width = 10;
        group.Formation->SpawnIntervalSubTicks = Fix::FromInt(10);
        // The rules were initialised when they were read, but the path, the waves and the settings
        // have changed since, so this has to run again before the battle is made.
        _config->Init();

        _data = MakeBattle(levelId, *_config);
        _battle = CreateBattleSimulation(_view, New<IBattleDataRecorder>(), _data, _config);
        _battle->Start();
        for (int slot = 0; slot < _battle->TowerSlots().Count(); ++slot) {
            while (!_battle->EnergyFull())
                _battle->Tick();
            // Switched off only when the energy is full for the last tower. Any earlier, the wait
            // for the next slot would never end once a tower had used up energy.
            if (slot == _battle->TowerSlots().Count() - 1)
                settings.EnergyPerTick = Fix::Zero;
            _battle->PerformAction(*New<PlaceTowerAction>(slot, _battle->CardsInHand().First()));
        }
        // By then the last rows have appeared, and the first ones are among the towers.
        while (_battle->CurrentTick() < 1010)
            _battle->Tick();
    }

    // Each call moves the battle on by ten ticks, so the next one times a later state. The ten
    // rounds of MeasureCrowds take each crowd 100 ticks further.
    double MeasureTick()
    {
        constexpr int Ticks = 10;
        const auto start = std::chrono::steady_clock::now();
        for (int i = 0; i < Ticks; ++i)
            _battle->Tick();
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / Ticks;
    }

private:
    const Ref<LogicConfiguration> _config = ReadGame();
    Ref<MainLevelBattleData> _data;
    // Declared before the battle, which is created with a reference to it, so that it is destroyed
    // after the battle.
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
            // Takes the crowds in turn within a round, so that a short disturbance of the machine
            // doesn't spoil all the rounds of one crowd.
            for (size_t i = 0; i < crowds.size(); ++i)
                best[i] = std::min(best[i], crowds[i].MeasureTick());
        }
        return best;
    }();
    return seconds;
}

const AddFigure ReplaySpeed("battle.vs-real-time", "x", MeasureReplay);
// Compares 1,000 monsters with 100. A value of 10 means that the time grows in step with the
// crowd, and 100 that it grows with its square.
const AddFigure TickGrowth("battle.tick-growth", "x", [] { return MeasureCrowds()[2] / MeasureCrowds()[1]; });
const AddFigure TickTime10("battle.tick-10-us", "us", [] { return MeasureCrowds()[0] * 1e6; });
const AddFigure TickTime100("battle.tick-100-us", "us", [] { return MeasureCrowds()[1] * 1e6; });
const AddFigure TickTime1000("battle.tick-1000-us", "us", [] { return MeasureCrowds()[2] * 1e6; });

} // namespace
