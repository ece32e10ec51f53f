/*
 * Runs the screen of a battle between its view, which reports what the player does, and the
 * progress manager, which keeps results and lessons. A battle ends in two steps that share
 * _finishedBattle: OnGameOver takes the result from the controller and hands it to the progress,
 * and FinishBattle later opens the matching dialog. Lessons run beside this.
 * HandleTutorialStepIfNeeded starts the steps that need no fresh hand, OnCardsFlipped those that
 * wait for open cards, and OnCardPlayed moves on from the steps that ask for a card.
 */
#include "Game/Battle/BattleActivity.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/BattleViewController.h"
#include "Game/Battle/FinishedBattle.h"
#include "Game/Battle/Objects/Towers/TowerSlotObject.h"
#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Tutorials/TutorialsState.h"

namespace Client {

using namespace GameLogic;
using Engine::Vector2;

DESCRIBE_CLASS(BattleActivity)
{
    describe.Inject("configurationManager", &BattleActivity::_configurationManager)
        .Inject("progressManager", &BattleActivity::_progressManager)
        .Inject("serverConnector", &BattleActivity::_serverConnector);
}

// The cast is to a reference, so a view of another type throws std::bad_cast here instead of
// giving callers a null to check.
BattleViewController& BattleActivity::Hud() const
{
    return dynamic_cast<BattleViewController&>(*View());
}

Engine::Routine BattleActivity::PredownloadContent()
{
    co_yield Activity::PredownloadContent();
    co_yield Hud().LoadSceneAndPrepareBattle();
}

void BattleActivity::EnterActivity()
{
    // Cleared before the start, so FinishBattle can't open a dialog with the result of an earlier
    // battle.
    _finishedBattle = nullptr;
    Hud().Controller().StartBattle();
}

void BattleActivity::ResumeActivity()
{
    // Gives back the cards that CardLongClicked took from the player before it opened its dialog.
    Hud().SetCardsInteractable(true);
}

void BattleActivity::OnFrame()
{
    // Only the result needs a link, so the battle goes on without one.
    if (Status != ActivityStatus::Inactive && !Hud().Controller().Simulation().IsOver())
        _serverConnector->GrantTimeToReconnect();
}

// ---- What explains the battle --------------------------------------------------------------------------------------

void BattleActivity::CardLongClicked(const CardDefinition& card)
{
    if (_progressManager->IsInLesson())
        return;
    // The finger is still on the card, and would drag it under the dialog.
    Hud().SetCardsInteractable(false);
    ActivityManager->ShowCardInformationDialog(card);
}

void BattleActivity::ShowWaveInfoDialog()
{
    ActivityManager->ShowWaveInfoDialog(Hud().Controller());
}

// ---- Pause, flight and the end -------------------------------------------------------------------------------------

void BattleActivity::Pause()
{
    // A simulation that is over has nothing left to pause, and its end is about to be shown.
    if (Hud().Controller().Simulation().IsOver())
        return;
    Hud().Controller().Time().PlayerPause(true);
    // The callbacks continue the battle, flee from it and show the deck. Flee is passed on to
    // ResumeParentActivity, so that the question of a horde battle opens over the battle and not
    // over the pause dialog.
    ActivityManager->ShowBattlePauseDialog([this] { Hud().Controller().Time().PlayerPause(false); },
        [this] { ResumeParentActivity([this] { Flee(); }); }, [this] { ActivityManager->ShowDeckInfoDialog(); });
}

void BattleActivity::Flee()
{
    // Only a horde battle asks before the flight. The others end at once, and in a horde battle
    // the controller flees only after the confirm button has closed the question.
    if (_battleData->GetBattleType() != BattleType::Horde)
        return Hud().Controller().Flee();
    ActivityManager->ShowSimpleDialog(
        {"ConfirmFleeHordeBattle", "horde.title", "alliance.confirm_dialog_flee_horde.message",
            {{"common.confirm", [this] { ResumeParentActivity([this] { Hud().Controller().Flee(); }); },
                 GenericButtonStyle::Red},
                {"common.cancel", [this] { ResumeParentActivity(); }, GenericButtonStyle::Blue}},
            DialogType::DecisionNeeded, SimpleDialog::HighPriority});
}

void BattleActivity::OnGameOver()
{
    const Ref<BattleResult> result = Hud().Controller().FinishBattle();
    // Made before the result is handed to the progress, so it holds the trophies from before this
    // battle. It is also made before the return below, so FinishBattle can open its dialog in that
    // case too.
    _finishedBattle = New<FinishedBattle>(result, _battleData, _progressManager->CurrentProgress().Trophies);
    // The server's progress may have replaced the one that this battle belongs to.
    if (_progressManager->CurrentProgress().BattlingState->BattleData != _battleData)
        return;
    // The joker step advances only when a hand brings the fixed joker, see OnCardsFlipped. A
    // battle can end before that, and the lesson would stay open after it.
    if (_progressManager->CurrentProgress().TutorialsState->CurrentCheckpoint == TutorialCheckpointId::JokerIntro)
        _progressManager->AbortCurrentTutorialIfNeeded();
    // The callback holds its own reference to the finished battle. The answer thus reaches the
    // object that the dialog shows, even when it comes after FinishBattle has emptied the member.
    _progressManager->FinishBattle(
        result, [battle = _finishedBattle](const auto& operation) { battle->SetAnswer(operation); });
    // The game may be closed before the result is shown.
    _progressManager->PersistState();
}

void BattleActivity::FinishBattle()
{
    // Taking the battle out of the member makes a second call return at the check below, so the
    // result dialog opens once.
    const Ref<FinishedBattle> battle = std::exchange(_finishedBattle, nullptr);
    // The loop below closes activities until this one is on top. It could never get there if the
    // battle had already left the stack.
    if (!ActivityManager->ExistsInStack<BattleActivity>() || !battle)
        return;
    // Dialogs over a finished battle are obsolete.
    while (ActivityManager->CurrentActivity() != this)
        ResumeParentActivity();
    // Battles that are neither PvP nor horde get the level dialog, including any type added later.
    switch (_battleData->GetBattleType()) {
    case BattleType::Pvp:
        return ActivityManager->ShowPvpBattleResultDialog(battle);
    case BattleType::Horde:
        return ActivityManager->ShowHordeBattleResultDialog(battle);
    default:
        return ActivityManager->ShowLevelBattleResultDialog(battle);
    }
}

// ---- Lessons -------------------------------------------------------------------------------------------------------

void BattleActivity::TellAndAdvance()
{
    // Captures the progress manager and not this, so the end of the story needs nothing from the
    // activity.
    ActivityManager->ShowCurrentTutorialStepStory(
        [player = _progressManager] { player->AdvanceOrCompleteCurrentTutorial(); });
}

// Makes the player drag one card onto one slot. The two functions below tell where the slot is on
// the screen and whether a place counts as that slot. They work it out on each call, so they
// follow the current view of the field.
void BattleActivity::ForceCardDrag(int slotIndex, int cardIndex)
{
    // Holds a handle and not a bare pointer, because the function may be called after the activity
    // has gone or while another one is on top. It then gives a default place, and isSlot accepts
    // nothing.
    const auto slotPlace = [self = Engine::Handle(this), slotIndex] {
        if (!self || self->Status != ActivityStatus::Active)
            return Vector2();
        const BattleController& battle = self->Hud().Controller();
        return battle.WorldToScreen(battle.GetTowerSlotObject(slotIndex).Object().Position().XY());
    };
    const auto isSlot = [self = Engine::Handle(this), slotIndex](Vector2 place) {
        if (!self || self->Status != ActivityStatus::Active)
            return false;
        const BattleController& battle = self->Hud().Controller();
        // The slot nearest to the place must be the wanted one. With slotIndex 2, a place closer
        // to slot 1 is refused even if slot 2 is within reach too.
        return battle.ClosestTowerSlotAtPlayableDistance(battle.ScreenToWorld(place)) == slotIndex;
    };
    ActivityManager->ForcePlayerDrag(Hud().CardRectangle(cardIndex), slotPlace, isSlot, 1.5f, Shade::Dark);
}

void BattleActivity::HandleTutorialStepIfNeeded()
{
    switch (_progressManager->CurrentTutorialStep()) {
    case TutorialStepId::WelcomeBattleIntroduction:
        // The hint stays off until one of the steps of free battle below turns it on again.
        CanShowPlayCardInstruction = false;
        // The cards must not be dealt behind the story. The deal is skipped now and run by hand
        // when the story ends, after the flag is cleared and the lesson has moved on.
        Hud().SkipInitialCardDealingAnimation = true;
        ActivityManager->BlockPlayerInput(Shade::Dark);
        return ActivityManager->ShowCurrentTutorialStepStory([this] {
            // Removes the shade but keeps the input blocked, so nothing can be touched before the
            // forced drag of the next step.
            ActivityManager->BlockPlayerInput(Shade::None);
            Hud().SkipInitialCardDealingAnimation = false;
            _progressManager->AdvanceOrCompleteCurrentTutorial();
            Hud().RunCardDealingAnimation();
        });
    case TutorialStepId::WelcomeBattlePlaceTower2:
        // The slot comes first, then the card: this is card 2 onto slot 2. The merge below drags
        // card 0 onto slot 1, the slot that the first forced drag in OnCardsFlipped filled.
        return ForceCardDrag(2, 2);
    case TutorialStepId::WelcomeBattleMergeTower:
        return ForceCardDrag(1, 0);
    case TutorialStepId::WelcomeBattleBattleFreely:
    case TutorialStepId::SecondBattleBattleFreely:
    case TutorialStepId::QuestsUnlockedBattleFreely:
        CanShowPlayCardInstruction = true;
        return Hud().RefreshTutorialInteractability(true);
    case TutorialStepId::PvpBattle:
        return ActivityManager->EndStory();
    default:
        return;
    }
}

void BattleActivity::OnTutorialStepReset()
{
    Hud().RefreshBattleInteractability(true);
}

// These steps wait for the flip because they point at or explain the open cards, and a card can't
// be dragged before it is made interactable.
void BattleActivity::OnCardsFlipped(int handNumber)
{
    switch (_progressManager->CurrentTutorialStep()) {
    case TutorialStepId::WelcomeBattlePlaceTower:
        return ForceCardDrag(1, 0);
    case TutorialStepId::WelcomeBattleCardEnergyInfo:
        ActivityManager->BlockPlayerInputAndPoint(Hud().EnergyBarRectangle(), PointerDirection::Down, Shade::Dark);
        return TellAndAdvance();
    case TutorialStepId::WelcomeBattleMergeInfo:
        ActivityManager->BlockPlayerInput(Shade::Dark);
        return TellAndAdvance();
    case TutorialStepId::JokersIntro:
        // A hand without the fixed joker leaves the step as it is, and the next flipped hand is
        // checked again.
        if (_battleData->JokerData.HandContainsFixedJoker(handNumber))
            TellAndAdvance();
        return;
    default:
        return;
    }
}

void BattleActivity::OnCardPlayed()
{
    // Only the steps that forced a drag react to a played card. After placing a tower the input
    // stays blocked for the next step, while the merge is the last forced drag and gives all input
    // back.
    switch (_progressManager->CurrentTutorialStep()) {
    case TutorialStepId::WelcomeBattlePlaceTower:
    case TutorialStepId::WelcomeBattlePlaceTower2:
        _progressManager->AdvanceOrCompleteCurrentTutorial();
        return ActivityManager->BlockPlayerInput(Shade::None);
    case TutorialStepId::WelcomeBattleMergeTower:
        _progressManager->AdvanceOrCompleteCurrentTutorial();
        ActivityManager->AllowAllPlayerInput();
        return ActivityManager->EndStory();
    default:
        return;
    }
}

} // namespace Client
