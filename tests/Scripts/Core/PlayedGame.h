#pragma once

#include "Core/Conductor.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Host/Host.h"
#include "RunningGame.h"

namespace Client {

/// A running game whose player is logged in and has a progress.
class PlayedGame : public RunningGame {
public:
    PlayedGame(const Engine::DataFolder& data, int serverPort, const std::string& serverPin,
        const std::string& managers = AllManagers, const std::string& scene = "")
        : RunningGame(data, serverPort, serverPin, managers, scene), Player(Get<GameProgressManager>())
    {
        Player.OnProgressSet.Subscribe(
            [this](const auto&, Networking::UpdateProgressReason reason) { Reasons.push_back(reason); });
        Connector->OnAppIniCompleted();
        Connector->ReconnectIfNeeded(true);
        Player.TriggerFullRefresh();
        PlayUntil([&] { return !Reasons.empty(); });
    }

    void PlayUntil(const std::function<bool()>& condition) { RunUntil(condition, 0.002); }
    /// Faster than real time.
    void PlayFor(double seconds)
    {
        const double end = World.Clock().UnscaledTime() + seconds;
        RunUntil([&] { return World.Clock().UnscaledTime() >= end; }, 0.02);
    }
    /// Until the server has acknowledged all operations.
    void PlayUntilSynced()
    {
        PlayUntil([&] {
            return Player.CurrentState() == ProgressSynchronizer::State::Idle && Player.GetUnsentOperations().IsEmpty();
        });
    }

    GameProgressManager& Player;
    /// The reasons for which the progress was set.
    std::vector<Networking::UpdateProgressReason> Reasons;
};

} // namespace Client
