/*
 * Requests the leaderboard when the screen opens and passes the answer to the view. The flag
 * _isWaiting links the request to the connection: while it is set, a restored connection sends the
 * request again. An answer or a refusal clears it, and a failure for being offline leaves it set.
 */
#include "LeaderboardActivity.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "LeaderboardManager.h"
#include "LeaderboardViewController.h"

namespace Client {

DESCRIBE_CLASS(LeaderboardActivity)
{
    describe.Inject("configurationManager", &LeaderboardActivity::_configurationManager)
        .Inject("leaderboardManager", &LeaderboardActivity::_leaderboardManager)
        .Inject("gameProgressManager", &LeaderboardActivity::_gameProgressManager)
        .Inject("serverConnector", &LeaderboardActivity::_serverConnector);
}

const GameLogic::GameProgress& LeaderboardActivity::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

const ProfileClientConfiguration& LeaderboardActivity::ProfileClientConfiguration() const
{
    return _configurationManager->ProfileClientConfiguration();
}

LeaderboardViewController* LeaderboardActivity::View() const
{
    // Null if there is no view or it has another type, so callers have to check.
    return dynamic_cast<LeaderboardViewController*>(Activity::View());
}

void LeaderboardActivity::EnterActivity()
{
    // The answer was lost with the connection.
    Heard.Add(_serverConnector, &ServerConnector::OnMainServiceConnectionChanged, [this](bool) {
        // The event also reports a lost connection, so the current state is checked before the
        // request is repeated.
        if (_isWaiting && _serverConnector->MainServiceConnected())
            RequestLeaderboard();
    });
    RequestLeaderboard();
}

void LeaderboardActivity::RequestLeaderboard()
{
    // Set before the request, because a cached answer calls show before RequestLeaderboard
    // returns. Set afterwards, it would stay true although the answer is there.
    _isWaiting = true;
    const auto show = [this](const Networking::LeaderboardResponse& response) {
        _isWaiting = false;
        if (LeaderboardViewController* const view = View())
            view->OnLeaderboardResponse(response.TopPlayers);
    };
    // A refused request is not repeated, and the list stays empty.
    const auto giveUp = [this](const std::string& code) {
        // Only this code keeps the request open for the next connection.
        _isWaiting = code == "offline";
        if (!_isWaiting)
            ActivityManager->ShowLightweightNotification("common.error_message");
    };
    // Stays empty without a connection. _isWaiting then remains true, and the connection handler
    // sends the request later.
    LeaderboardManager::ErrorCallback onError;
    // Without an error callback the game tells the player at once that there is no link.
    if (_serverConnector->MainServiceConnected())
        onError = Engine::WhileAlive(this, giveUp);
    _leaderboardManager->RequestLeaderboard({}, Engine::WhileAlive(this, show), onError);
}

} // namespace Client
