#pragma once

#include "Engine/Core/Handle.h"
#include "QorCore/Components/QorBehaviour.h"
#include "Support/Ref.h"

namespace Networking {

class PlayerBannedResponse;

} // namespace Networking

namespace Client {

class GameProgressManager;
class ServerConnector;

/// Starts the game, restarts it where it can't go on, and takes it to the background and to its end.
class Conductor final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(Conductor, QorCore::QorBehaviour);

public:
    void PostAwake() override;

    /// Leads through the reconnect screen: it tears the screens down, connects when needed and agrees with the server
    /// about the progress.
    void DoRestartApp(bool isNewSession);
    /// After a sign-in that led to another account.
    void SwitchAccount();

    // For everybody. Before the conductor is there, they only log.

    static void RestartAppWithinSession();
    /// Restarts with a dialog that explains the code: "network", "server.idle", "client.error" ...
    static void ErrorOccurred(const std::string& errorCode);

    static void PlayerBanned(const Networking::PlayerBannedResponse& response);
    /// Whether the player still has to read that he is banned. Meanwhile nothing else may happen to him.
    static bool HasBan();
    /// The server has let him in again.
    static void ForgetBan();
    static bool IsPlayerBanned();

    /// Ends the game the next time that it goes to the background with nothing under way.
    static void ForceQuitOnNextSafePause(const std::string& reason, bool ignoreRateLimit);
    static void QuitApplication(const std::string& reason);
    /// Whether the game is ending.
    static bool Quitting();

protected:
    void OnPause(bool isPaused) override;
    void OnQuit() override { CleanupBeforeQuit(); }

private:
    void CleanupBeforeQuit();

    static Engine::Handle<Conductor> _instance;

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ServerConnector> _serverConnector;

    /// What the server said last when it didn't let the player in, or none.
    Support::Ref<Networking::PlayerBannedResponse> _playerBannedResponse;
    bool _quitOnNextSafePause = false;
    bool _quitting = false;
};

} // namespace Client
