#pragma once

#include "Core/Screens/ActivityManager.h"
#include "Engine/Core/Scenes.h"
#include "Engine/TestWorld.h"
#include "Figures.h"
#include "Game/Home/HomeActivity.h"
#include "QorCore/LogRecorder.h"

#include <cmath>

namespace Client {

/// The game of a player without a link, who is at home. Nothing is drawn.
class OfflineGame {
public:
    OfflineGame()
    {
        _world.UseContent();
        _world.Scenes().SetList({"Scripts/Game/Gallery/Home"});
        _world.Scenes().Load(0);
        Await<HomeActivity>();
    }

    template <typename T> T& Get() { return *_world.Scenes().Find<T>(); }
    void Frame() { _world.Frame(1.0 / 60); }
    void RunUntil(const std::function<bool()>& condition)
    {
        do
            Frame();
        while (!condition());
    }
    /// Until a screen of that class is on top.
    template <typename T> void Await()
    {
        RunUntil([this] {
            auto* const screens = _world.Scenes().Find<ActivityManager>();
            return screens && dynamic_cast<T*>(screens->CurrentActivity());
        });
    }

private:
    QorCore::LogRecorder _log;
    Engine::TestWorld _world;
};

/// The milliseconds of all frames from the touch until the player sees it for the first time. A noisy machine disturbs
/// some rounds.
template <typename Game>
double Calmest(const std::function<void(Game&)>& prepare, const std::function<void(Game&)>& open)
{
    constexpr int Rounds = 7;
    double best = INFINITY;
    for (int round = 0; round < Rounds; ++round) {
        Game game;
        prepare(game);
        best = std::min(best, SecondsOf([&] { open(game); }));
    }
    return best * 1000;
}

} // namespace Client
