/*
 * Leads the app from its first screen to its end: it restarts the session after errors, bans and
 * long pauses, and saves the state when the app goes to the background. DoRestartApp carries out a
 * restart by opening the reconnect screen, and OnProgressSet marks that screen ready once progress
 * has arrived. ScheduleRestart puts a restart off and announces it through _isRestartScheduled. A
 * ban is kept in _playerBannedResponse and silences ErrorOccurred until a new session forgets it.
 * The static functions reach the managers through _instance, which is null until PostAwake.
 */
#include "Core/Conductor.h"

#include "Commerce/InAppPurchasesManager.h"
#include "CommonUI/CommonUtils.h"
#include "CommonUI/Layout/ScreenUtils.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/BuildInfo.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Start/ReconnectActivity.h"
#include "Core/UserSettings.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Screen.h"
#include "Engine/Services/Services.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/MonsterLoot/MonsterLootDialog.h"
#include "Game/Pvp/PvpHistoryManager.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/NotificationConfiguration.h"
#include "GameLogic/Quests/QuestsState.h"
#include "Networking/GameTime.h"
#include "Networking/Messages/SessionMessages.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Language/Language.h"
#include "QorCore/Time/TimeProvider.h"
#include "Social/SocialLoginHelper.h"
#include "Support/NotificationHelper.h"
#include "Support/QorLog.h"
#include "Support/StatusBarManager.h"
#include "Support/Text.h"
#include "Support/Tracking/AnalyticsManager.h"
#include "Support/Tracking/OnboardingTracker.h"

#include <algorithm>

namespace Client {

using Engine::World;
using Networking::GameTime;
using Networking::PlayerBannedResponse;
using Networking::UpdateProgressReason;
using QorCore::TextKey;
using Support::QorLog;

DESCRIBE_CLASS(Conductor)
{
    describe.Inject("activityManager", &Conductor::_activityManager)
        .Inject("allianceManager", &Conductor::_allianceManager)
        .Inject("analyticsManager", &Conductor::_analyticsManager)
        .Inject("configurationManager", &Conductor::_configurationManager)
        .Inject("gameProgressManager", &Conductor::_gameProgressManager)
        .Inject("purchasesManager", &Conductor::_purchasesManager)
        .Inject("notificationHelper", &Conductor::_notificationHelper)
        .Inject("onboardingTracker", &Conductor::_onboardingTracker)
        .Inject("pvpHistoryManager", &Conductor::_pvpHistoryManager)
        .Inject("serverConnector", &Conductor::_serverConnector)
        .InjectOptional("socialLoginHelper", &Conductor::_socialLoginHelper);
}

Engine::Handle<Conductor> Conductor::_instance;

// ---- The start -----------------------------------------------------------------------------------------------------

void Conductor::PostAwake()
{
    // From here on the static functions take effect. An earlier ErrorOccurred is only logged, and
    // an earlier PlayerBanned is dropped.
    _instance = *this;
    _gameProgressManager->OnProgressSet.Subscribe(
        [this](const auto&, UpdateProgressReason reason) { OnProgressSet(reason); });
    _serverConnector->OnPlayerChanged.Subscribe([this] { ForgetPlayer(); });
}

void Conductor::Initialize()
{
    QorCore::Language::Load(UserSettings::Settings().GameLanguage);
    QorBehaviour::Initialize();
    QorLog::Info("Conductor initializing");
    World::Current().Part<Engine::Screen>().SetTargetFrameRate(60);
    if (_activityManager->HasCanvas() && ScreenUtils::HasTopSafeArea()) {
        StatusBarManager::BarStyle(1);
        StatusBarManager::Show(true);
    }
    // A failed rule may leave the progress half changed.
    _engineLogListener = Engine::Log::AddListener([this](const std::string& text, const auto&, Engine::LogKind kind) {
        // Several exceptions may be logged before the delayed restart runs, and the flag lets only
        // the first schedule one. The code "client.error" later makes RestartDueToAnError confuse
        // the progress.
        if (kind == Engine::LogKind::Exception && text.starts_with("GameLogicException") && !_isRestartScheduled)
            ScheduleRestart([] { ErrorOccurred("client.error"); });
    });
    _analyticsManager->TrackSessionStart();
    _notificationHelper->CancelAndClearNotifications();
    Engine::Services::Current().RatingPrompt->SetApplicationName(std::string(BuildInfo::ProductName));
    // Without a canvas no first screen is opened, and the Boot scene isn't unloaded from here.
    if (_activityManager->HasCanvas())
        QorCore::ExecuteDelayedAction(*this, [this] { ShowFirstScreen(); });
    RepositionMainCamera();
}

void Conductor::OnDestroy()
{
    // The listener captures this and would otherwise be called on a destroyed object.
    Engine::Log::RemoveListener(_engineLogListener);
}

// The first start takes the same way as a later restart, as a new session.
void Conductor::ShowFirstScreen()
{
    _serverConnector->OnAppIniCompleted();
    DoRestartApp(true);
    StartRoutine(UnloadBoot());
}

/// When the reconnect screen, which looks alike, is shown.
Engine::Routine Conductor::UnloadBoot()
{
    Engine::Scenes& scenes = World::Current().Scenes();
    // Asks once per frame. Unloading earlier would leave nothing on the screen between the two
    // scenes.
    while (!_instance->_activityManager->Started())
        co_yield Engine::NextFrame();
    if (!scenes.FindLoaded("Boot"))
        co_return;
    co_yield scenes.Unload("Boot");
    QorLog::Info("Boot scene unload finished!");
}

void Conductor::RepositionMainCamera() const
{
    const Engine::Scenes& scenes = World::Current().Scenes();
    Engine::SceneObject* const camera = scenes.FindTagged("MainCamera");
    const Engine::SceneObject* const canvas = scenes.FindTagged("MainCanvas");
    // Either object may be missing, and the camera then stays where it is.
    if (camera && canvas)
        camera->SetLocalPosition(canvas->Position());
}

// ---- Restarts ------------------------------------------------------------------------------------------------------

bool Conductor::IsRestarting() const
{
    // The flag covers the time until the delayed action runs, and the activity manager covers the
    // change of screens after it.
    return _isRestartScheduled || _activityManager->IsRestarting();
}

// Puts the restart off, so that the caller can finish its work on the old state first. Each call
// queues its own restart; the log listener and OnProgressSet therefore test the flag before they
// call.
void Conductor::ScheduleRestart(std::function<void()> restart)
{
    _isRestartScheduled = true;
    QorCore::ExecuteDelayedAction(*this, [this, restart = std::move(restart)] {
        // Cleared before the call, because restart() may schedule another one, whose flag would be
        // lost if it were cleared afterwards.
        _isRestartScheduled = false;
        restart();
    });
}

// Opens the reconnect screen, then reconnects and asks for the whole progress. Without a canvas
// StartReconnectActivity returns early and its callback never runs, but the connection and the
// progress are still renewed.
void Conductor::DoRestartApp(bool isNewSession)
{
    if (isNewSession && HasBan()) {
        // The server decides anew only on a new connection.
        ForgetBan();
        _serverConnector->CloseMainConnection();
    }
    // Gives back the energy of a battle that was never shown.
    _gameProgressManager->RollbackIfRequired();
    // Progress may arrive before the screen has finished opening. OnProgressSet then only sets
    // _isProgressReady, and this callback makes up for it.
    _activityManager->StartReconnectActivity(isNewSession, [this](ReconnectActivity& screen) {
        if (std::exchange(_isProgressReady, false))
            screen.MarkReady();
    });
    _serverConnector->ReconnectIfNeeded(isNewSession);
    _gameProgressManager->TriggerFullRefresh();
    // A flag left from before this restart must not mark the new screen ready. Only progress that
    // arrives from now on counts.
    _isProgressReady = false;
}

// Accepts unchanged and fast-forwarded progress and treats other reasons as errors. Accepted
// progress goes to the reconnect screen if there is one, or else leads to a restart.
void Conductor::OnProgressSet(UpdateProgressReason reason)
{
    _onboardingTracker->TrackStep("lifecycle.on_progress_set");
    _notificationHelper->EnableNotifications(UserSettings::Settings().PushNotificationsEnabled);
    _notificationHelper->CancelAndClearNotifications();
    const bool isChanged = reason != UpdateProgressReason::NotChanged;
    // The lower-case name of the reason follows "update.", the beginning by which TextsFor finds
    // the texts of the group.
    if (isChanged && reason != UpdateProgressReason::FastForward)
        return ErrorOccurred("update." + Support::ToLowerAscii(Support::ToText(reason)));
    if (!_activityManager->HasCanvas())
        return;
    auto* const screen = _activityManager->GetFromStack<ReconnectActivity>();
    // During a restart the news is only noted for the callback in DoRestartApp. Otherwise an open
    // reconnect screen is told directly. While that screen is still opening, only FastForward
    // schedules a restart, because isChanged can have no other cause at this point.
    if (IsRestarting())
        _isProgressReady = true;
    else if (screen && !_activityManager->IsScreenOpening())
        screen->MarkReady();
    else if (!screen || isChanged) // The open screens belong to the old progress.
        ScheduleRestart([this] { DoRestartApp(true); });
}

/// Messages of the old connection belong to the former session.
void Conductor::StartNewSession()
{
    // At once, so that the old progress doesn't change until the restart. The server's may be far ahead.
    _gameProgressManager->TriggerFullRefresh();
    _serverConnector->CloseMainConnection();
    ScheduleRestart([this] { DoRestartApp(true); });
}

void Conductor::SwitchAccount()
{
    QorLog::Info("Account switched, reconnecting");
    _gameProgressManager->Confuse();
    // The restart comes later, so the state is saved now, after Confuse, in case the app ends in
    // between.
    _gameProgressManager->PersistState();
    StartNewSession();
}

// Runs when the server connector reports another player. A manager that keeps data of one player
// must be cleared here, or the next player would see it.
void Conductor::ForgetPlayer()
{
    _activityManager->ForgetPlayer();
    _allianceManager->ForgetPlayer();
    _pvpHistoryManager->ForgetPlayer();
    MonsterLootDialog::ForgetPlayer();
}

// During a ban errors are ignored, so that their dialog doesn't replace the one about the ban.
void Conductor::ErrorOccurred(const std::string& errorCode)
{
    if (!_instance)
        QorLog::Warn("Error occurred before app is fully loaded. ErrorCode: " + errorCode);
    else if (!HasBan())
        _instance->RestartDueToAnError(errorCode);
}

static bool IsOneOf(std::string_view code, std::initializer_list<std::string_view> codes)
{
    return std::find(codes.begin(), codes.end(), code) != codes.end();
}

/// Title and message: the texts of the code itself, or else those of its group.
static std::pair<TextKey, TextKey> TextsFor(const std::string& code)
{
    const std::string title = "dialog.reconnect.title.";
    const std::string message = "dialog.reconnect.message.";
    // Both texts must exist. A code with a title but no message gets both from its group, so that
    // the two always match.
    if (QorCore::Language::HasText(title + code) && QorCore::Language::HasText(message + code))
        return {title + code, message + code};
    struct Group {
        const char *Beginning, *Title, *Message;
    };
    static constexpr Group groups[] = {{"network", "network", "network"}, {"update.", "update", "update"},
        {"client.error", "unknown", "unknown.simple"},
        {"device.deleted", "server.device.deleted", "server.device.deleted"}};
    // The first group whose beginning fits wins. Without texts of its own, "network.offline" gets
    // "dialog.reconnect.title.network" and the message of the same ending.
    for (const Group& group : groups) {
        if (code.starts_with(group.Beginning))
            return {title + group.Title, message + group.Message};
    }
    QorLog::Error("Unexpected error code: " + code);
    // The unknown code is passed to the message as an argument.
    return {title + "unknown", {message + "unknown", code}};
}

// Cases that need another version of the app return first and leave the progress alone. The others
// may confuse it, roll it back and show a dialog whose button restarts within the same session.
void Conductor::RestartDueToAnError(const std::string& errorCode)
{
    if (errorCode == "api.deprecated" && !BuildInfo::IsBeta)
        return ShowUpdateDialog("ForcedUpdate", "dialog.update.title", "dialog.update.message");
    if (errorCode == "api.unsupported_player_version") {
        return ShowUpdateDialog(
            "UnsupportedPlayerVersion", "dialog.bet.title", "dialog.unsupported_player_version.message");
    }
    // In a beta, "api.deprecated" means that the test is over, not that an update is due. IsBeta
    // is a constant, so other builds never come in here.
    if (BuildInfo::IsBeta && (errorCode == "api.deprecated" || errorCode.starts_with("api.unknown"))) {
        return _activityManager->StartReconnectActivityAndShowSimpleDialog({"BetaClosed", "beta.closed.title",
            "beta.closed.message", {{"common.ok", [this] { DoRestartApp(true); }, GenericButtonStyle::Blue}},
            DialogType::DecisionNeeded, SimpleDialog::HighPriority, DialogSize::Medium});
    }

    const std::string entry = "Restarting. ErrorCode: " + errorCode;
    // Lost connections are part of normal use and are logged as information only.
    if (IsOneOf(errorCode, {"network", "server.idle", "network.offline"}))
        QorLog::Info(entry);
    else
        QorLog::Warn(entry);
    // Another device or support has changed the progress, or a failed rule has left it half changed.
    if (IsOneOf(errorCode,
            {"server.concurrent_modification", "server.admin_modification", "server.concurrent_login", "client.error",
                "server.protocol_error"}))
        _gameProgressManager->Confuse();
    // Nobody could press a button, so the restart begins at once.
    if (!_activityManager->HasCanvas())
        return DoRestartApp(false);

    // The three codes share the texts of "network.conflict". If those don't exist, TextsFor falls
    // back to the group "network", since the code begins with that word.
    const auto [title, message] = TextsFor(
        IsOneOf(errorCode, {"conflict", "server.error", "server.protocol_error"}) ? "network.conflict" : errorCode);
    // For a failed download the rollback is left to DoRestartApp, which runs when the player
    // presses the button.
    if (errorCode != "bundles.downloaderror")
        _gameProgressManager->RollbackIfRequired();
    std::vector<ButtonInfo> buttons {{"common.ok", [this] { DoRestartApp(false); }, GenericButtonStyle::Blue}};
    // Another attempt may never succeed.
    if (errorCode == "login.failed")
        buttons.push_back(SupportButton());
    _activityManager->StartReconnectActivityAndShowSimpleDialog(
        {"RestartDueToError", title, message, buttons, DialogType::DecisionNeeded, SimpleDialog::MediumPriority});
}

ButtonInfo Conductor::SupportButton() const
{
    // The configuration is read when the button is pressed, so a newer one that has arrived
    // meanwhile is used.
    const auto open = [this] {
        _activityManager->OpenPage(CommonUtils::OpenSupport, *_configurationManager->LogicConfiguration()->Legal);
    };
    return {"options.support.section.support.get_help", open, GenericButtonStyle::Blue};
}

/// The dialog comes back, since only a newer version can go on.
void Conductor::ShowUpdateDialog(const std::string& trackingId, const TextKey& title, const TextKey& message)
{
    // Pressing the button closes the dialog, and the callback opens it again once that is done,
    // while the store page opens. The lambdas hold copies of the texts because they run long after
    // this call.
    const auto update = [=, this] {
        _activityManager->ResumeParentActivity([=, this] { ShowUpdateDialog(trackingId, title, message); });
        OpenStoreUrl();
    };
    _activityManager->StartReconnectActivityAndShowSimpleDialog(
        {trackingId, title, message, {{"common.update", update, GenericButtonStyle::Blue}}, DialogType::DecisionNeeded,
            SimpleDialog::HighPriority, DialogSize::Medium});
}

void Conductor::OpenStoreUrl()
{
    World::Current().Part<Engine::Host>().OpenStorePage();
}

// ---- Bans ----------------------------------------------------------------------------------------------------------

void Conductor::PlayerBanned(const PlayerBannedResponse& response)
{
    if (!_instance)
        return;
    // Copied, because the ban must outlive the message that brought it. Without a canvas it is
    // stored but not shown.
    _instance->_playerBannedResponse = Support::New<PlayerBannedResponse>(response);
    ShowBan();
}

void Conductor::ShowBan()
{
    if (HasBan() && _instance->_activityManager->HasCanvas())
        _instance->RestartDueToBan(*_instance->_playerBannedResponse);
}

// Builds the dialog from what is known of the ban: its reason, its remaining time and what the
// player may still do. The inbox button takes a copy of the ban, since ForgetBan may release the
// stored one first.
void Conductor::RestartDueToBan(const PlayerBannedResponse& ban)
{
    const std::string title = "dialog.reconnect.title.";
    const std::string text = "dialog.reconnect.message.";
    const std::string banned = text + "server.banned";
    // A reason without a text is replaced by "server.banned", which means "no reason given" in the
    // cases below.
    const std::string reason = QorCore::Language::HasText(text + ban.ReasonKey) ? ban.ReasonKey : "server.banned";
    // Both times come from the server, so the device's clock has no influence. ExpiresAt 5000 and
    // ServerTime 1400 leave 3600 seconds. ExpiresAt 0, a ban without end, would be negative and
    // becomes 0, which selects the texts without a time.
    const int64_t secondsLeft = std::max<int64_t>(0, ban.ExpiresAt - ban.ServerTime);
    const TextKey timeLeft = QorCore::Language::GetFriendlyTime(secondsLeft, 2);

    TextKey message;
    // The order matters: device bans come first, since they name the device instead of a time.
    // Then follow reason with time, reason alone, time alone and neither.
    if (reason.starts_with("server.device"))
        message = {text + reason, _serverConnector->DeviceId()};
    else if (reason != "server.banned" && secondsLeft > 0)
        message = {banned + ".common",
            TextKey::Format(banned + ".temp.header_with_reason", {TextKey(text + reason), timeLeft})};
    else if (reason != "server.banned")
        message = {banned + ".common", TextKey(banned + ".perm.header", TextKey(text + reason))};
    else if (secondsLeft > 0)
        message = {banned + ".common", TextKey(banned + ".temp.header_no_reason", timeLeft)};
    else
        message = banned;

    _gameProgressManager->RollbackIfRequired();
    std::vector<ButtonInfo> buttons {{"common.ok", [this] { StartNewSession(); }, GenericButtonStyle::Blue}};
    if (ban.AllowContactSupport)
        buttons.push_back(SupportButton());
    // A new player has no inbox yet.
    if (ban.AllowReadMails && _gameProgressManager->HasProgress())
        buttons.push_back({"button.inbox", [this, ban] { ShowMailsOfBanned(ban); }, GenericButtonStyle::Blue});
    // The title falls back on its own, since a reason may have a message but no title.
    _activityManager->StartReconnectActivityAndShowSimpleDialog(
        {"RestartDueToBan", title + (QorCore::Language::HasText(title + reason) ? reason : "server.banned"), message,
            buttons, DialogType::DecisionNeeded, SimpleDialog::MediumPriority, DialogSize::Medium});
}

/// The inbox opens above the dialog.
void Conductor::ShowMailsOfBanned(const PlayerBannedResponse& ban)
{
    if (ban.IncomingMails)
        _gameProgressManager->LendMails(*ban.IncomingMails);
    _activityManager->StartInboxActivity(true);
}

// True as long as a response is stored, even if its time has run out. IsPlayerBanned also looks at
// the time.
bool Conductor::HasBan()
{
    return _instance && _instance->_playerBannedResponse;
}

void Conductor::ForgetBan()
{
    if (_instance)
        _instance->_playerBannedResponse = nullptr;
}

bool Conductor::IsPlayerBanned()
{
    if (!HasBan())
        return false;
    const PlayerBannedResponse& ban = *_instance->_playerBannedResponse;
    // ExpiresAt 0 means without end. The comparison uses the server time in the response: 100
    // against 200 is banned, 200 against 200 is not. The answer doesn't change until another
    // response arrives or the ban is forgotten.
    return ban.ExpiresAt == 0 || ban.ServerTime < ban.ExpiresAt;
}

// ---- The background ------------------------------------------------------------------------------------------------

void Conductor::OnPause(bool isPaused)
{
    if (!IsInitialized())
        return;
    if (isPaused)
        GoToBackground();
    else
        ComeBack();
}

void Conductor::GoToBackground()
{
    // Listeners come first, so what they still change is part of the state saved below.
    OnGoingToBackground.Fire();
    _pause = QorCore::RealTimer::Start();
    // Must be read before SetSleepTimeout overwrites it. ComeBack restores it.
    _sleepTimeoutBeforePause = World::Current().Part<Engine::Screen>().SleepTimeout();
    _notificationHelper->CancelAndClearNotifications();
    ScreenUtils::SetSleepTimeout(Engine::Screen::SystemSleep);
    _gameProgressManager->PersistState();
    // Follows the clearing above, so reminders from an earlier pause aren't doubled.
    ScheduleNotifications();
    // A requested quit waits for a pause in which no purchase, login or battle would be cut off.
    if (_quitOnNextSafePause && !_purchasesManager->PurchaseInProgress() && !_socialLoginHelper->LoggingIn()
        && !_configurationManager->IsBattlePlayed) {
        QorLog::Info("Application forced quit!");
        // Set before QuitApplication, whose cleanup saves the settings. ForceQuitOnNextSafePause
        // measures its limit from this time.
        UserSettings::Settings().LastSafeQuitTime = GameTime::ServerTimeSeconds();
        QuitApplication("Application forced to quit");
    }
    UserSettings::Save();
}

void Conductor::ComeBack()
{
    constexpr int64_t NewSessionThresholdMillis = 15 * 60 * 1000;
    // Taken out as it is restored, so a return without a preceding pause leaves the timeout alone.
    if (const auto timeout = std::exchange(_sleepTimeoutBeforePause, std::nullopt))
        ScreenUtils::SetSleepTimeout(*timeout);
    QorCore::TimeProvider::Instance().Resume();
    _notificationHelper->CancelAndClearNotifications();
    // The limit is 900,000 ms. A return after 16 minutes starts a new session, one after 14
    // minutes continues the old. Active() excludes the case that no pause was ever timed.
    if (_pause.Active() && _pause.ElapsedMillis() > NewSessionThresholdMillis) {
        StartNewSession();
        _analyticsManager->TrackSessionStart();
    }
}

void Conductor::ScheduleNotifications() const
{
    if (!_gameProgressManager->HasValidGameProgress())
        return;
    const GameLogic::GameProgress& progress = _gameProgressManager->CurrentProgress();
    const GameLogic::NotificationConfiguration& settings = *_configurationManager->LogicConfiguration()->Notifications;
    // Schedules nothing for a delay at or below the configured minimum and tells the caller so,
    // who may then choose another reminder.
    const auto remind = [&](const std::string& text, int64_t delay) {
        const bool isWorthwhile = delay > settings.MinimumTimeSecondsBeforeNotifications;
        if (isWorthwhile)
            _notificationHelper->ScheduleNotification("notifications." + text, int(delay));
        return isWorthwhile;
    };
    // Quest energy is the substitute: it gets a reminder only if the one for PvE energy wasn't
    // worthwhile, so the player receives at most one about energy.
    if (!remind("energy_full_pve", progress.PveEnergy().GetSecondsUntilFull()) && progress.QuestsUnlocked())
        remind("energy_full_quest", progress.QuestEnergy().GetSecondsUntilFull());
    // The start is a point in time, while remind expects a delay. A start at 5000 with
    // progress.Time 1400 gives 3600 seconds.
    if (const auto questStart = progress.QuestsState->TryGetNextQuestStartTime();
        questStart && progress.QuestsUnlocked())
        remind("new_quest", *questStart - progress.Time);
    if (_allianceManager->AllianceJoined()) {
        // By then the server has sent it.
        constexpr int NewHordeNotificationDelaySeconds = 300;
        remind("new_horde", _allianceManager->HordeHandler().SecondsToNextHorde() + NewHordeNotificationDelaySeconds);
    }
    constexpr int SecondsOfDay = 24 * 60 * 60;
    // These bypass the minimum. A setting of 3 days gives 259,200 seconds. A return before then
    // cancels them in ComeBack.
    for (const int days : settings.ComebackMessageDelaysDays)
        _notificationHelper->ScheduleNotification("notifications.comeback", days * SecondsOfDay);
}

// ---- The end -------------------------------------------------------------------------------------------------------

void Conductor::ForceQuitOnNextSafePause(const std::string& reason, bool ignoreRateLimit)
{
    constexpr int64_t SafeQuitRateLimitDelay = 3 * 24 * 60 * 60;
    // The limit is 259,200 seconds, or three days. After a quit at 1,000,000, requests up to and
    // including 1,259,200 are ignored unless ignoreRateLimit is set.
    const int64_t allowedAfter = UserSettings::Settings().LastSafeQuitTime + SafeQuitRateLimitDelay;
    if (!_instance || (!ignoreRateLimit && GameTime::ServerTimeSeconds() <= allowedAfter))
        return;
    QorLog::Info(Support::Format("ForceQuitOnNextSafePause called because: {0} ignoreRateLimit: {1}",
        {reason, ignoreRateLimit ? "True" : "False"}));
    _instance->_quitOnNextSafePause = true;
}

// Also works before the conductor exists; there is then nothing to clean up.
void Conductor::QuitApplication(const std::string& reason)
{
    QorLog::Info("Application quit called because: " + reason);
    if (_instance)
        _instance->CleanupBeforeQuit();
    World::Current().Part<Engine::Host>().Exit(0);
}

void Conductor::CleanupBeforeQuit()
{
    // A second call must not shut down and save again.
    if (_quitting)
        return;
    QorLog::Info("Cleaning up before quit");
    // Set before the shutdown, so that code which runs during it already sees Quitting() as true.
    _quitting = true;
    _serverConnector->Shutdown();
    _gameProgressManager->PersistState();
    UserSettings::Save();
    World::Current().Part<Engine::PreferenceStore>().Save();
    ScreenUtils::SetSleepTimeout(Engine::Screen::SystemSleep);
}

bool Conductor::Quitting()
{
    return _instance && _instance->_quitting;
}

} // namespace Client
