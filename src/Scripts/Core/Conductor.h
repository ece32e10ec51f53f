#pragma once

#include "Engine/Core/Event.h"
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
struct ButtonInfo;

/// Starts the game, restarts it when it can't go on, and handles pauses and the end. Every restart leads through the
/// reconnect screen.
class Conductor final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(Conductor, QorCore::QorBehaviour);

public:
    void PostAwake() override;
    void Initialize() override;

    /// Closes all screens, connects if needed and synchronises the progress.
    void DoRestartApp(bool isNewSession);
    /// After a sign-in that led to another account.
    void SwitchAccount();

    // Static, for code without a reference to the conductor. Before it exists they only log, or do nothing.

    /// Restarts with a dialog that explains the code: "network", "server.idle", "client.error" ...
    static void ErrorOccurred(const std::string& errorCode);

    static void PlayerBanned(const Networking::PlayerBannedResponse& response);
    /// Shows the dialog about the ban again.
    static void ShowBan();
    /// Whether the server has refused the player. The dialog about that must not be replaced by others.
    static bool HasBan();
    /// The server has accepted the player again.
    static void ForgetBan();
    static bool IsPlayerBanned();

    /// Ends the game the next time that it goes to the background with nothing under way.
    static void ForceQuitOnNextSafePause(const std::string& reason, bool ignoreRateLimit);
    static void QuitApplication(const std::string& reason);
    /// Whether the game is about to end.
    static bool Quitting();

    static void OpenStoreUrl();

    Engine::Event<> OnGoingToBackground;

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
    /// Clears what belongs to the former player: news, chats, drafts.
    void ForgetPlayer();
    void RestartDueToAnError(const std::string& errorCode);
    void RestartDueToBan(const Networking::PlayerBannedResponse& ban);
    ButtonInfo SupportButton() const;
    void ShowMailsOfBanned(const Networking::PlayerBannedResponse& ban);
    void ShowUpdateDialog(
        const std::string& trackingId, const QorCore::TextKey& title, const QorCore::TextKey& message);
    /// Whether the reconnect screen is opening or about to.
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
    /// The server has answered while the reconnect screen was still opening.
    bool _isProgressReady = false;

    /// The last refusal by the server, or none.
    Support::Ref<Networking::PlayerBannedResponse> _playerBannedResponse;

    /// Since the game went to the background.
    QorCore::RealTimer _pause;
    std::optional<int> _sleepTimeoutBeforePause;
    bool _quitOnNextSafePause = false;
    bool _quitting = false;
};

} // namespace Client
