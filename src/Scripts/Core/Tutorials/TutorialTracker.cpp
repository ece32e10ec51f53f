/*
 * Splits the checkpoints of a lesson into ordered steps and follows the player through them.
 * Initialize subscribes to the progress manager, whose events select the first step of the current
 * checkpoint or clear the step. From there TryGoToNextTutorialStep walks along the checkpoint's
 * list until it ends. Both ways pass through GoTo, which stores the step, ends a pause and reports
 * to the server. A pause leaves the step as it is and follows from the checkpoint, the energy and
 * a flag.
 */
#include "Core/Tutorials/TutorialTracker.h"

#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/TimedResourceState.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Networking/Messages/TrackingMessages.h"
#include "Support/GLH.h"

namespace Client {

using GameLogic::TutorialCheckpointId;
using GameLogic::TutorialsState;

DESCRIBE_CLASS(TutorialTracker)
{
    describe.Inject("gameProgressManager", &TutorialTracker::_gameProgressManager)
        .Inject("serverConnector", &TutorialTracker::_serverConnector);
}

const TutorialTracker::Steps& TutorialTracker::GetCheckpointSteps(TutorialCheckpointId checkpoint)
{
    using enum TutorialStepId;
    using Checkpoint = TutorialCheckpointId;
    // The order within a list decides what comes next, not the number of the step:
    // ChestCollectionDetailsTap (23) leads to ChestCollectionDetailsClaim (25), while
    // ChestCollectionFinalRemarks (24) has a checkpoint of its own. No list may be empty, because
    // GoToFirstTutorialStep takes its first element. The table is static, so the references handed
    // out stay valid.
    static const Support::IndexedDictionary<Checkpoint, Steps> TutorialStepsByCheckpoint {
        {Checkpoint::OnboardingWelcomeBattle,
            {WelcomeBattleIntroduction, WelcomeBattlePlaceTower, WelcomeBattleCardEnergyInfo, WelcomeBattlePlaceTower2,
                WelcomeBattleMergeInfo, WelcomeBattleMergeTower, WelcomeBattleBattleFreely}},
        {Checkpoint::OnboardingSecondBattle,
            {SecondBattleIntroduction, SecondBattleLevelTap, SecondBattleInfoView, SecondBattleBattleFreely}},
        {Checkpoint::OnboardingChestCollection,
            {ChestCollectionIntroduction, ChestCollectionChestTap, ChestCollectionDetails, ChestCollectionDetailsTap,
                ChestCollectionDetailsClaim}},
        {Checkpoint::OnboardingChestCollectionRemarks, {ChestCollectionFinalRemarks}},
        {Checkpoint::FusionUnlocked,
            {FusionUnlockedGoToFusion, FusionOpenCardSelector, FusionPickFirstCard, FusionPickSecondCard,
                FusionPressSelectionOkButton, FusionFuse, FusionResultsRevealCard, FusionResultsClaimCard, FusionDone}},
        {Checkpoint::AlliancesUnlocked, {AlliancesUnlockedPromptShow, AlliancesUnlockedPromptDismiss}},
        {Checkpoint::QuestsUnlocked,
            {QuestsUnlockedGoToQuests, QuestsUnlockedIntroduction, QuestsUnlockedFirstQuest, QuestsUnlockedLevelsIntro,
                QuestsUnlockedLevelPick, QuestsUnlockedLevelPlay}},
        {Checkpoint::QuestsBattle, {QuestsUnlockedBattleFreely}},
        {Checkpoint::FirstLevelUp,
            {FirstLevelUpGoTo, FirstLevelUpPickCard, FirstLevelUpLevelUp, FirstLevelUpMoreLevelUp}},
        {Checkpoint::AddNewCardToDeck,
            {AddToDeckGoTo, AddToDeckDeckEdit, AddToDeckRemoveCard, AddToDeckAddCard, AddToDeckSave}},
        {Checkpoint::JokerIntro, {JokersIntro}},
        {Checkpoint::PvpUnlocked, {PvpUnlockedGoToPvp, PvpMonsterDeckSave, PvpBattle}},
        {Checkpoint::PvpRewards, {PvpOutro}},
    };
    return Support::GLH::Resolve(checkpoint, TutorialStepsByCheckpoint);
}

void TutorialTracker::Initialize()
{
    QorBehaviour::Initialize();
    // New progress replaces whatever step was current. A lesson in progress begins its checkpoint
    // again, as the progress holds no step.
    _gameProgressManager->OnProgressSet.Subscribe([this](const GameLogic::GameProgress& progress, auto) {
        if (progress.TutorialsState->AnyTutorialInProgress())
            GoToFirstTutorialStep();
        else
            ResetTutorialStep();
    });
    _gameProgressManager->OnTutorialStarted.Subscribe([this](const auto&) { GoToFirstTutorialStep(); });
    _gameProgressManager->OnTutorialReset.Subscribe([this](const auto&) { ResetTutorialStep(); });
    // The new checkpoint's first step is set before the event fires, so listeners already see it.
    // A lesson that merely starts fires no such event.
    _gameProgressManager->OnTutorialAdvanced.Subscribe([this](const auto&) {
        GoToFirstTutorialStep();
        OnTutorialStepAdvanced.Fire();
    });
}

const TutorialTracker::Steps& TutorialTracker::CurrentTutorialCheckpointSteps() const
{
    return GetCheckpointSteps(_gameProgressManager->CurrentProgress().TutorialsState->CurrentCheckpoint);
}

bool TutorialTracker::IsAsleep() const
{
    // Two causes are joined here: the flag, which outlasts a refill of the energy, and the energy
    // itself, which is looked up at each call. Neither matters outside the PvpUnlocked checkpoint.
    const GameLogic::GameProgress& progress = _gameProgressManager->CurrentProgress();
    return progress.TutorialsState->CurrentCheckpoint == TutorialCheckpointId::PvpUnlocked
        && (_sleepsUntilHome || progress.PvpEnergy().GetCurrentAmount() <= 0);
}

bool TutorialTracker::TryToWake()
{
    // The flag has to be cleared first, or IsAsleep would find it still set and the lesson could
    // never wake. The second assignment then records whether the energy is missing. If it is, a
    // later refill alone doesn't resume the lesson; that takes another call or a new step.
    _sleepsUntilHome = false;
    _sleepsUntilHome = IsAsleep();
    return !_sleepsUntilHome;
}

void TutorialTracker::GoToFirstTutorialStep()
{
    GoTo(CurrentTutorialCheckpointSteps().First());
}

bool TutorialTracker::TryGoToNextTutorialStep()
{
    const Steps& steps = CurrentTutorialCheckpointSteps();
    // For example, WelcomeBattlePlaceTower has index 1, so next is 2, WelcomeBattleCardEnergyInfo.
    // WelcomeBattleBattleFreely has index 6 of 7 steps, so next is 7 and the answer is false, with
    // the step unchanged and no event fired.
    const int next = steps.IndexOf(CurrentTutorialStep) + 1;
    if (next >= steps.Count())
        return false;
    GoTo(steps[next]);
    OnTutorialStepAdvanced.Fire();
    return true;
}

void TutorialTracker::ResetTutorialStep()
{
    CurrentTutorialStep = TutorialStepId::None;
    OnTutorialStepReset.Fire();
}

/// Also reports the step to the server.
void TutorialTracker::GoTo(TutorialStepId step)
{
    CurrentTutorialStep = step;
    _sleepsUntilHome = false;
    const GameLogic::GameProgress& progress = _gameProgressManager->CurrentProgress();
    Networking::TrackTutorialStepRequest report;
    report.TutorialId = progress.TutorialsState->CurrentTutorial;
    report.CheckpointId = progress.TutorialsState->CurrentCheckpoint;
    report.StepId = Support::ToText(step);
    // Counts from 0 within the checkpoint, so WelcomeBattleMergeInfo is reported as 4 although its
    // enum value is 5.
    report.StepIndex = CurrentTutorialCheckpointSteps().IndexOf(step);
    report.AgeInSeconds = progress.PlayTime();
    _serverConnector->SendMainServiceMessage(report, true);
}

} // namespace Client
