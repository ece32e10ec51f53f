/*
 * Leads the player from connecting to the first screen. MarkReady starts a routine that checks
 * storage, assets, terms, tracking consent and a ban in turn. When a step opens another screen,
 * the routine ends instead of waiting; ResumeActivity later starts it from the top, so each step
 * must tolerate being repeated. Both the connection and valid progress are needed to go on after
 * such an interruption.
 */
#include "Core/Start/ReconnectActivity.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Core/BuildInfo.h"
#include "Core/Conductor.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/UserSettings.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/DataFolder.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Networking/GameTime.h"
#include "QorCore/Time/RealTimer.h"
#include "Social/SocialLoginHelper.h"
#include "Support/QorLog.h"
#include "Support/Text.h"
#include "Support/Tracking/OnboardingTracker.h"
#include "Support/Tracking/TrackingManager.h"

namespace Client {

using namespace GameLogic;
using Engine::Handle;
using Engine::NextFrame;
using Engine::Routine;
using Support::QorLog;

DESCRIBE_CLASS(ReconnectActivity)
{
    describe.Inject("gameProgressManager", &ReconnectActivity::_gameProgressManager)
        .Inject("serverConnector", &ReconnectActivity::_serverConnector)
        .Inject("onboardingTracker", &ReconnectActivity::_onboardingTracker)
        .Inject("trackingManager", &ReconnectActivity::_trackingManager)
        .Inject("socialLoginHelper", &ReconnectActivity::_socialLoginHelper)
        .Inject("conductor", &ReconnectActivity::_conductor);
}

const std::string& ReconnectActivity::GetDeviceId() const
{
    return _serverConnector->DeviceId();
}

void ReconnectActivity::Track(const std::string& step) const
{
    _onboardingTracker->TrackStep("reconnect." + step);
}

// ---- Its life ------------------------------------------------------------------------------------------------------

void ReconnectActivity::PrepareActivity()
{
    // Losing the connection on this screen makes the next login synchronize the game time again.
    // While another activity is on top, the loss is ignored here.
    Heard.Add(_serverConnector, &ServerConnector::OnMainServiceConnectionChanged, [this](bool isConnected) {
        if (!isConnected && Status == ActivityStatus::Active)
            Networking::GameTime::ForceResyncOnNextLogin();
    });
}

bool ReconnectActivity::CanGoOn() const
{
    return _serverConnector->MainServiceConnected() && _gameProgressManager->HasValidGameProgress();
}

/// Called when a dialog above was closed.
void ReconnectActivity::ResumeActivity()
{
    // The connection or progress may have been lost under the dialog. Then a full refresh is
    // requested instead of running the sequence on old data.
    if (CanGoOn())
        MarkReady();
    else
        _gameProgressManager->TriggerFullRefresh();
}

void ReconnectActivity::LeaveActivity()
{
    // Otherwise a waiting sequence could continue and open screens after this one was left.
    StopAllRoutines();
}

void ReconnectActivity::MarkReady()
{
    if (Status != ActivityStatus::Active)
        return;
    // Stopping the former run first keeps two sequences from opening screens side by side.
    StopAllRoutines();
    StartRoutine(StartUpSequence(*this));
}

// ---- The way into the game -----------------------------------------------------------------------------------------

Routine ReconnectActivity::StartUpSequence(Handle<ReconnectActivity> self)
{
    GameProgressManager& player = *self->_gameProgressManager;
    Client::ActivityManager& screens = *self->ActivityManager;
    const auto isActive = [self] { return self->Status == ActivityStatus::Active; };

    self->Track("startup_sequence.started");
    // Measures from the start of this run, so the wait for the social login below includes the
    // time of the earlier steps.
    const QorCore::RealTimer watch = QorCore::RealTimer::Start();
    while (!isActive() || !player.HasValidGameProgress())
        co_yield NextFrame();
    self->Track("initial_wait_finished");

    // The flag is tested first, so after the dialog was shown the test file is not written again
    // and the next run gets past this step. It is set before the dialog opens and lasts as long as
    // this activity.
    if (!self->_outOfStorageDialogShown && IsDiskFull()) {
        self->_outOfStorageDialogShown = true;
        screens.ShowSimpleDialog({.TrackingId = "OutOfStorage",
            .Title = "dialog.diskfull.title",
            .Message = "dialog.diskfull.message",
            .Size = DialogSize::Medium});
        co_return;
    }
    self->Track("storage_test_finished");

    co_yield IconsConfiguration::Load();
    player.VisibleProgress().ReleaseAll();
    co_yield NextFrame();

    self->Track("start_predownloading_assets");
    // True means that the download screen was opened. Its closing resumes this activity, which
    // begins the sequence anew.
    if (screens.StartDownloadingAssetsActivityIfNeeded(player.GetCurrentProgressAssetReferencesForPredownload()))
        co_return;

    if (!player.CurrentProgress().HasAcceptedCurrentTerms()) {
        constexpr int64_t MaxSocialLoginWaitTimeMillis = 15'000;
        // The limit counts from the start of the run: if the earlier steps took 6 seconds, at most
        // about 9 remain. After it the terms are shown even though the login is still going on.
        while (self->_socialLoginHelper->LoggingIn() && watch.ElapsedMillis() < MaxSocialLoginWaitTimeMillis)
            co_yield NextFrame();
        if (self->_socialLoginHelper->LoggingIn()) {
            QorLog::Info("RA: Waiting for social login to complete timed out, showing Terms of Service popup.");
        }
        screens.ShowTermsOfServiceDialog(
            player.CurrentProgress().TutorialsState->CanStartTutorial(TutorialId::Onboarding));
        co_return;
    }

    // Shared with the callback, because the answer may come after the routine was stopped and its
    // locals are gone.
    const auto isAnswered = std::make_shared<bool>(false);
    const std::function<void()> onAnswer = [isAnswered] { *isAnswered = true; };
    self->_trackingManager->RequestTrackingAuthorization(onAnswer);
    // An answer alone is not enough: the sequence also waits until this activity is active again,
    // so that it doesn't open screens over another one.
    while (!*isAnswered || !isActive())
        co_yield NextFrame();

    // Checked before the overlay and the first screen, so a banned player gets neither from this
    // sequence.
    if (Conductor::IsPlayerBanned()) {
        Conductor::ShowBan();
        co_return;
    }

    screens.InitializeOverlay();
    if (UserSettings::Settings().KickedFromAllianceMessagePending)
        screens.AddPendingKickedFromAllianceDialog();
    if (!BuildInfo::IsBeta) {
        player.AbortCurrentTutorialIfNeeded();
        player.StartTutorialIfNeeded(TutorialId::Onboarding);
        // These tutorial calls come before StartInitialActivity, which chooses the screen by the
        // checkpoint that they leave behind.
        player.LeaveWonTutorialBattles();
        self->StartInitialActivity();
    }
    self->Track("startup_sequence.finished");
}

// Chooses the first screen by the tutorial checkpoint: two checkpoints lead into a battle, the
// others to the home screen.
void ReconnectActivity::StartInitialActivity()
{
    const GameProgress& progress = _gameProgressManager->CurrentProgress();
    const TutorialCheckpointId checkpoint = progress.TutorialsState->CurrentCheckpoint;
    switch (checkpoint) {
    case TutorialCheckpointId::OnboardingWelcomeBattle:
    case TutorialCheckpointId::QuestsBattle:
        // The battle screen opens only in the callback, when the battle has been started. The
        // manager is captured by value, so the callback doesn't depend on this activity.
        return _gameProgressManager->StartTutorialBattle(
            [manager = ActivityManager](const auto&) { manager->StartCurrentBattleActivity(); });
    case TutorialCheckpointId::JokerIntro:
        // This tutorial is not continued after a restart; it is aborted before the home screen
        // opens.
        _gameProgressManager->AbortCurrentTutorialIfNeeded();
        return ActivityManager->StartHomeActivity();
    case TutorialCheckpointId::None:
    case TutorialCheckpointId::OnboardingSecondBattle:
    case TutorialCheckpointId::OnboardingChestCollection:
    case TutorialCheckpointId::OnboardingChestCollectionRemarks:
    case TutorialCheckpointId::FusionUnlocked:
    case TutorialCheckpointId::AlliancesUnlocked:
    case TutorialCheckpointId::QuestsUnlocked:
    case TutorialCheckpointId::FirstLevelUp:
    case TutorialCheckpointId::AddNewCardToDeck:
    case TutorialCheckpointId::PvpUnlocked:
    case TutorialCheckpointId::PvpRewards:
        return ActivityManager->StartHomeActivity();
    }
    // Every case above returns, so only a checkpoint without a case gets here, and no screen is
    // opened for it. Without a default label, compilers can warn about a missing enumerator.
    QorLog::Error(Support::Format(
        "Unhandled tutorial checkpoint {0}. The reconnect activity should handle all tutorial checkpoints in order to "
        "correctly direct the player to the activity that is relevant for the current tutorial.",
        {Support::ToText(checkpoint)}));
}

/// Tests whether a megabyte can be written.
bool ReconnectActivity::IsDiskFull()
{
    constexpr const char* TestFile = "storage_test.bin";
    constexpr size_t TestSize = 1 << 20;
    const auto& folder = Engine::World::Current().Part<Engine::DataFolder>();
    bool isFull = false;
    try {
        // Really writes 1,048,576 bytes instead of asking for the free space. An exception counts
        // as a full disk, and its reason goes to the log.
        folder.WriteCache(TestFile, std::string(TestSize, '\0'));
    } catch (const std::exception& failure) {
        QorLog::Info(std::string("Out of storage test positive, reason ") + failure.what());
        isFull = true;
    }
    try {
        // Tried after a failed write too, as part of the file may exist. Its own try block keeps a
        // failed deletion from changing the result.
        folder.Delete(TestFile);
    } catch (const std::exception&) {
        // The next test overwrites it.
    }
    return isFull;
}

} // namespace Client
