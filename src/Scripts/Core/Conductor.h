#pragma once

#include "Engine/Core/Handle.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"
#include "QorCore/Time/RealTimer.h"
#include "Support/Ref.h"

namespace Networking {

class PlayerBannedResponse;
enum class UpdateProgressReason;

} // namespace Networking

namespace Client {

class ActivityManager;
class AllianceManager;
class AnalyticsManager;
class ConfigurationManager;
class GameProgressManager;
class InAppPurchasesManager;
class NotificationHelper;
class OnboardingTracker;
class PvpHistoryManager;
class ServerConnector;
class SocialLoginHelper;

/// Starts the game, restarts it where it can't go on, and takes it to the background and to its end. Every restart
/// leads through the reconnect screen.
class Conductor final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(Conductor, QorCore::QorBehaviour);

public:
    void PostAwake() override;
    void Initialize() override;

    /// Tears the screens down, connects when needed and agrees with the server about the progress.
    void DoRestartApp(bool isNewSession);
    /// After a sign-in that led to another account.
    void SwitchAccount();

    // For everybody. Before the conductor is there, they only log.

    /// Restarts with a dialog that explains the code: "network", "server.idle", "client.error" ...
    static void ErrorOccurred(const std::string& errorCode);

    static void PlayerBanned(const Networking::PlayerBannedResponse& response);
    /// Says again what the player was banned for.
    static void ShowBan();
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

    static void OpenStoreUrl();

protected:
    void OnPause(bool isPaused) override;
    void OnQuit() override { CleanupBeforeQuit(); }
    void OnDestroy() override;

private:
    // Starting.

    void ShowFirstScreen();
    static Engine::Routine UnloadBoot();
    void RepositionMainCamera() const;

    // Restarting.

    void OnProgressSet(Networking::UpdateProgressReason reason);
    void ScheduleRestart(std::function<void()> restart);
    void StartNewSession();
    /// What the game remembers of one player is none of another one's business: news, talks, drafts.
    void ForgetPlayer();
    void RestartDueToAnError(const std::string& errorCode);
    void RestartDueToBan(const Networking::PlayerBannedResponse& ban);
    void ShowMailsOfBanned(const Networking::PlayerBannedResponse& ban);
    void ShowUpdateDialog(
        const std::string& trackingId, const QorCore::TextKey& title, const QorCore::TextKey& message);
    /// Whether the reconnect screen is opening, or will.
    bool IsRestarting() const;

    // Away.

    void GoToBackground();
    void ComeBack();
    void ScheduleNotifications() const;
    void CleanupBeforeQuit();

    static Engine::Handle<Conductor> _instance;

    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<AllianceManager> _allianceManager;
    Engine::Handle<AnalyticsManager> _analyticsManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<InAppPurchasesManager> _purchasesManager;
    Engine::Handle<NotificationHelper> _notificationHelper;
    Engine::Handle<OnboardingTracker> _onboardingTracker;
    Engine::Handle<PvpHistoryManager> _pvpHistoryManager;
    Engine::Handle<ServerConnector> _serverConnector;
    Engine::Handle<SocialLoginHelper> _socialLoginHelper;

    int _engineLogListener = 0;
    bool _isRestartScheduled = false;
    /// The server's answer to the restart has come while the reconnect screen was still opening.
    bool _isProgressReady = false;

    /// What the server said last when it didn't let the player in, or none.
    Support::Ref<Networking::PlayerBannedResponse> _playerBannedResponse;

    /// Since the game went to the background.
    QorCore::RealTimer _pause;
    std::optional<int> _sleepTimeoutBeforePause;
    bool _quitOnNextSafePause = false;
    bool _quitting = false;
};

} // namespace Client
