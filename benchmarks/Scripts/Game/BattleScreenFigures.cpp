#include "Figures.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/Objects/Monsters/MonsterObject.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "Scripts/Game/Battle/PlayedBattle.h"
#include "Scripts/Game/Battle/PreparedBattle.h"

#include <algorithm>
#include <cmath>
#include <numeric>

using namespace Client;
using namespace GameLogic;

namespace {

/// A level on the game's own screen, whose frames are timed up to the calls of the graphics driver. Each run is the
/// same.
class TimedLevel {
public:
    TimedLevel()
    {
        _player.OnFrame = [this] { _frames.push_back(SecondsOf([&] { _world.Frame(_player.SecondsPerFrame); })); };
    }

    /// The seconds of each frame until the player sees the battlefield.
    std::vector<double> Open()
    {
        _frames.clear();
        _player.Open(MakeBattle(BattleType::MainLevel, *_player.Rules()));
        return _frames;
    }
    /// The seconds of each frame from there to the end.
    std::vector<double> Fight()
    {
        Open();
        _frames.clear();
        _player.FightUntil([&] { return _player.Controller().Simulation().IsOver(); });
        return _frames;
    }

    /// The seconds of each frame while a hundred monsters pass eight towers and survive all hits.
    std::vector<double> FightCrowd()
    {
        constexpr int Monsters = 100, Towers = 8;
        BattleConfiguration& rules = *_player.Rules()->Battle;
        rules.MaxLevelBattleDurationSeconds = rules.StartingLives = 10'000;
        rules.EnergyPerTick = rules.MaxEnergy;
        const auto battle = MakeBattle(BattleType::MainLevel, *_player.Rules(), 0, Towers);
        MakeCrowd(*battle.As<LevelBattleData>()->GetLevelConfig(*_player.Rules()), Monsters);
        _player.Open(battle);

        const BattleSimulation& simulation = _player.Controller().Simulation();
        for (int tower = 0; tower < Towers; ++tower) {
            _player.RunUntil([&] { return simulation.EnergyFull(); });
            if (tower == Towers - 1)
                rules.EnergyPerTick = Fix::Zero;
            _player.Controller().TryUseCard(_player.PlaceOfSlot(tower), simulation.CardsInHand()[0].ConfigId);
        }
        _player.RunUntil([&] { return _world.Scenes().FindAll<MonsterObject>().size() >= Monsters; });
        _frames.clear();
        _player.RunFor(2);
        return _frames;
    }

private:
    void MakeCrowd(LevelConfiguration& level, int count) const
    {
        level.Waves.resize(1);
        MonsterGroupConfiguration& group = level.Waves[0]->GroupsByPath.First().First();
        group.MonsterId = MonsterConfigId("snail");
        group.MonsterHealthMultiplier = Fix::FromInt(10'000);
        group.MonsterAmountMultiplier
            = Fix::FromInt(count) / _player.Rules()->Battle->Monsters[group.MonsterId]->PveDetails->Amount;
        group.Formation = New<MonsterGroupFormation>();
        group.Formation->Width = 4;
        group.Formation->SpawnIntervalSubTicks = Fix::FromInt(10);
        level.Init(*_player.Rules());
    }

    Engine::HeadlessWorld _world;
    OfflineBattle _player {_world};
    std::vector<double> _frames;
};

/// The fastest run of each frame, since a noisy machine disturbs single ones.
std::vector<double> CalmestFrames(std::vector<double> (TimedLevel::*measure)())
{
    constexpr int Rounds = 7;
    std::vector<double> best;
    for (int round = 0; round < Rounds; ++round) {
        const std::vector<double> frames = (TimedLevel().*measure)();
        best.resize(std::max(best.size(), frames.size()), INFINITY);
        for (size_t i = 0; i < frames.size(); ++i)
            best[i] = std::min(best[i], frames[i]);
    }
    return best;
}

/// From the request to the battlefield, on a screen with 60 frames a second.
const AddFigure OpenFigure("battle-screen.open-ms", "ms", [] {
    double seconds = 0;
    for (const double frame : CalmestFrames(&TimedLevel::Open))
        seconds += std::max(frame, 1.0 / 60);
    return seconds * 1000;
});

const AddFigure FrameFigure("battle-screen.frame-ms", "ms", [] {
    const std::vector<double> frames = CalmestFrames(&TimedLevel::FightCrowd);
    return std::accumulate(frames.begin(), frames.end(), 0.0) / double(frames.size()) * 1000;
});

/// The longest frame of a whole level, which players feel as a hitch.
const AddFigure DearestFigure("battle-screen.dearest-ms", "ms", [] {
    const std::vector<double> frames = CalmestFrames(&TimedLevel::Fight);
    return *std::max_element(frames.begin(), frames.end()) * 1000;
});

} // namespace
