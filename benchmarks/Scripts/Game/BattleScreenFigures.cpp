#include "Figures.h"
#include "Game/Battle/BattleController.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "Scripts/Game/Battle/PlayedBattle.h"
#include "Scripts/Game/Battle/PreparedBattle.h"

#include <algorithm>
#include <cmath>

using namespace Client;

namespace {

/// A level on the game's own screen, whose frames are timed. It is the same each time.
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
        _player.Open(MakeBattle(GameLogic::BattleType::MainLevel, *_player.Rules()));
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

private:
    Engine::HeadlessWorld _world;
    OfflineBattle _player {_world};
    std::vector<double> _frames;
};

/// Of each frame the calmest one counts: a noisy machine disturbs single ones.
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

/// The longest frame of a whole level, which players feel as a hitch.
const AddFigure DearestFigure("battle-screen.dearest-ms", "ms", [] {
    const std::vector<double> frames = CalmestFrames(&TimedLevel::Fight);
    return *std::max_element(frames.begin(), frames.end()) * 1000;
});

} // namespace
