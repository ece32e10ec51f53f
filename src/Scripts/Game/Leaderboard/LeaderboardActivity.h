/*
 * Declares the activity behind the leaderboard screen. It offers the view the player's progress
 * and the profile configuration, and itself handles the request for the best players, including
 * its repetition after a lost connection.
 */
#pragma once

#include "Core/Screens/Activity.h"

namespace GameLogic {

class GameProgress;

} // namespace GameLogic

namespace Client {

class ConfigurationManager;
class GameProgressManager;
class LeaderboardManager;
class LeaderboardViewController;
class ProfileClientConfiguration;
class ServerConnector;

/// The players with the most trophies.
class LeaderboardActivity final : public Activity {
    DESCRIBED_CLASS(LeaderboardActivity, Activity);

public:
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Menu; }

    void Close() { ResumeParentActivity(); }
    const GameLogic::GameProgress& Progress() const;
    const Client::ProfileClientConfiguration& ProfileClientConfiguration() const;

protected:
    void EnterActivity() override;

private:
    // Narrows the view of the base class to the type that takes the leaderboard's answer.
    LeaderboardViewController* View() const;
    void RequestLeaderboard();

    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<LeaderboardManager> _leaderboardManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ServerConnector> _serverConnector;

    // True from a request until its answer or its refusal, also while the connection is down.
    bool _isWaiting = false;
};

} // namespace Client
