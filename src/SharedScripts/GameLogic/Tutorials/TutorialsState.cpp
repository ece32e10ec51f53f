/*
 * Runs the tutorials as a state machine with at most one current tutorial and checkpoint.
 * StartTutorial adds an entry and enters the first checkpoint, AdvanceOrCompleteCurrentTutorial
 * walks along the ordered list, and completing or aborting ends in Reset. A completed tutorial
 * keeps its entry, which blocks another start, while an aborted one loses it. The checks only read
 * the state; the changes assert them first and record events in the game progress. PostApply moves
 * the main levels on after tutorial battles.
 */
#include "GameLogic/Tutorials/TutorialsState.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Tutorials/TutorialEvents.h"
#include "GameLogic/Tutorials/TutorialOperations.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

/// The checkpoints of a tutorial, in order.
static const List<TutorialCheckpointId>& CheckpointsOf(TutorialId id)
{
    using enum TutorialCheckpointId;
    // The order within a list is the order of play, and StartTutorial enters the first element. A
    // new tutorial needs a list with at least one checkpoint here.
    static const IndexedDictionary<TutorialId, List<TutorialCheckpointId>> TutorialIdToCheckpoints {
        {TutorialId::Onboarding,
            {OnboardingWelcomeBattle, OnboardingSecondBattle, OnboardingChestCollection,
                OnboardingChestCollectionRemarks}},
        {TutorialId::Fusion, {FusionUnlocked}},
        {TutorialId::Alliances, {AlliancesUnlocked}},
        {TutorialId::Quests, {QuestsUnlocked, QuestsBattle}},
        {TutorialId::LevelUp, {FirstLevelUp}},
        {TutorialId::AddToDeck, {AddNewCardToDeck}},
        {TutorialId::Pvp, {PvpUnlocked, PvpRewards}},
        {TutorialId::Jokers, {JokerIntro}},
    };
    return GLH::Resolve(id, TutorialIdToCheckpoints);
}

// The link to the progress is not part of the JSON, so it is set in either case. The rest is
// cleared only for a new progress, or a loaded one would lose its tutorials.
void TutorialsState::Init(GameProgress& progress, bool firstTime)
{
    _progress = progress;
    if (firstTime) {
        CurrentTutorial = TutorialId::None;
        CurrentCheckpoint = TutorialCheckpointId::None;
        TutorialStates.Clear();
    }
}

const TutorialsConfiguration& TutorialsState::Config() const
{
    return *_progress->GetConfig()->Tutorials;
}

bool TutorialsState::IsCurrentTutorialEnabled() const
{
    return Config().EnabledTutorials.Contains(CurrentTutorial);
}

bool TutorialsState::IsTutorialCompleted(TutorialId id) const
{
    // An entry alone is not enough, because it exists from the start of the tutorial on.
    const TutorialState* const state = TutorialStates.TryGetValue(id);
    return state && state->Completed;
}

bool TutorialsState::IsTutorialInProgress(TutorialId id) const
{
    return id == CurrentTutorial && id != TutorialId::None && !IsTutorialCompleted(id);
}

// Checks.

bool TutorialsState::HasCardToLevelUp() const
{
    // Only copies that have not been leveled count, so the condition ends once the last such copy
    // is leveled up.
    const auto isNew = [](const Ref<const CardInstance>& card) { return !card->Definition.IsLeveled(); };
    return !_progress->CardsState->GetOwnedCardsById(Config().LevelUpTutorialConfig.CardToLevelUp, isNew).IsEmpty();
}

bool TutorialsState::CanPayFirstLevelUp() const
{
    // Prices just the first step, from level 1, whereas CanStartTutorial asks for the whole cost
    // of the tutorial.
    const CardDefinition card(Config().LevelUpTutorialConfig.CardToLevelUp, 1);
    const std::optional<Bag> cost = _progress->CardsState->GetLevelUpCost(CardInstance({}, card));
    return cost && _progress->CanRemoveBag(*cost) == OperationResult::Ok;
}

bool TutorialsState::HasTowerToAdd() const
{
    const CardsState& cards = *_progress->CardsState;
    // A full deck alone could hold all the player's towers. With a deck size of 5 it takes a sixth
    // different tower.
    return cards.TowerDeckFull() && cards.NumberOfUniqueTowers() > _progress->GetConfig()->Battle->TowerDeckSize;
}

// Being noreturn, it may end a function that has to return a value.
[[noreturn]] static void FailUnhandled(TutorialId id)
{
    throw GameLogicException("Unhandled tutorial id " + ToText(id));
}

bool TutorialsState::CanStartTutorial(TutorialId id) const
{
    // An entry blocks the start whether or not it is completed. AbortTutorial removes it, so an
    // aborted tutorial can start again.
    if (AnyTutorialInProgress() || TutorialStates.ContainsKey(id) || !Config().EnabledTutorials.Contains(id))
        return false;
    switch (id) {
    case TutorialId::Onboarding:
        return _progress->MainLevelsState->CurrentLevelIndex() == 0;
    case TutorialId::Fusion:
        return _progress->FusionUnlocked();
    case TutorialId::Alliances:
        return _progress->AlliancesUnlocked();
    case TutorialId::Quests:
        return _progress->QuestsUnlocked();
    case TutorialId::LevelUp:
        return _progress->UpgradingUnlocked() && HasCardToLevelUp()
            && _progress->CanRemoveBag(Config().LevelUpTutorialConfig.GetLevelUpTutorialCost(*_progress))
            == OperationResult::Ok;
    case TutorialId::AddToDeck:
        return HasTowerToAdd();
    case TutorialId::Jokers:
        return _progress->JokersUnlocked();
    case TutorialId::Pvp:
        return _progress->PvpEnabledAndUnlocked();
    case TutorialId::None:
        break;
    }
    // None gets here only if the configuration lists it as enabled.
    FailUnhandled(id);
}

// Covers the tutorials whose feature can be locked again after the start, for example by a changed
// configuration.
bool TutorialsState::HasLostFeature() const
{
    switch (CurrentTutorial) {
    case TutorialId::Fusion:
        return !_progress->FusionUnlocked();
    case TutorialId::Alliances:
        return !_progress->AlliancesUnlocked();
    case TutorialId::Quests:
        return !_progress->QuestsUnlocked();
    case TutorialId::Pvp:
        return !_progress->PvpEnabledAndUnlocked();
    default:
        return false;
    }
}

bool TutorialsState::ShouldAbortTutorial() const
{
    // Comes before the switch, so a tutorial that was disabled while it ran is given up whatever
    // its checkpoint. With no current tutorial this is normally true as well, so callers have to
    // check for one before they call AbortTutorial, which asserts it.
    if (!IsCurrentTutorialEnabled())
        return true;
    const MainLevelsState& mainLevels = *_progress->MainLevelsState;
    switch (CurrentTutorial) {
    // Only the chest checkpoint can become impossible. Index 2 means that the levels 0 and 1 are
    // done; at another index, or once the rewards are collected, there is no chest left to show.
    case TutorialId::Onboarding:
        // The chest is the one of the milestone after the second level.
        return CurrentCheckpoint == TutorialCheckpointId::OnboardingChestCollection
            && (mainLevels.CurrentLevelIndex() != 2 || !mainLevels.HasPendingMilestoneRewards());
    case TutorialId::Fusion:
    case TutorialId::Alliances:
    case TutorialId::Quests:
    case TutorialId::Pvp:
        return HasLostFeature();
    case TutorialId::LevelUp:
        return !HasCardToLevelUp() || !CanPayFirstLevelUp();
    case TutorialId::AddToDeck:
        return !HasTowerToAdd();
    case TutorialId::Jokers:
        return true;
    case TutorialId::None:
        break;
    }
    FailUnhandled(CurrentTutorial);
}

bool TutorialsState::CanAdvanceCurrentTutorial() const
{
    if (CurrentCheckpoint == TutorialCheckpointId::OnboardingSecondBattle)
        return _progress->MainLevelsState->LevelCompleted(0);
    // The player has to fill the monster deck before going on.
    if (CurrentCheckpoint == TutorialCheckpointId::PvpUnlocked)
        return _progress->CardsState->MonsterDeckFull();
    // Relies on the order of the enum: None lies before the range, and a checkpoint declared after
    // PvpRewards would throw until this bound is moved.
    if (CurrentCheckpoint < TutorialCheckpointId::OnboardingWelcomeBattle
        || CurrentCheckpoint > TutorialCheckpointId::PvpRewards)
        throw GameLogicException("Unhandled tutorial checkpoint " + ToText(CurrentCheckpoint));
    return true;
}

// Changes.

void TutorialsState::StartTutorial(const StartTutorialOperation& operation)
{
    const TutorialId id = operation.Id;
    GLH::Assert(CanStartTutorial(id));
    // The entry starts as not completed, which makes IsTutorialInProgress true once the tutorial
    // is the current one.
    TutorialStates.Add(id, {.Id = id});
    CurrentTutorial = id;
    CurrentCheckpoint = CheckpointsOf(id).First();
    _progress->RecordChange(New<TutorialStartedEvent>(id, _progress->PlayTime()));
    if (id != TutorialId::Pvp)
        return;
    // Given at the start, since the first checkpoint waits for a full monster deck.
    for (const CardConfigId& card : Config().PvpTutorialConfiguration.InitialMonsterDeck)
        _progress->CardsState->AddCard(card, 1);
}

void TutorialsState::AdvanceOrCompleteCurrentTutorial()
{
    GLH::Assert(IsTutorialInProgress(CurrentTutorial) && CanAdvanceCurrentTutorial());
    const List<TutorialCheckpointId>& checkpoints = CheckpointsOf(CurrentTutorial);
    // Onboarding has four checkpoints. From index 1 the next is 2; from index 3 it is 4, which
    // equals the count, so the tutorial is complete.
    const int next = checkpoints.IndexOf(CurrentCheckpoint) + 1;
    if (next == checkpoints.Count()) {
        CompleteCurrentTutorial();
        return;
    }
    // Recorded before the checkpoint changes, so the event names the one just completed.
    _progress->RecordChange(New<TutorialAdvancedEvent>(CurrentTutorial, _progress->PlayTime(), CurrentCheckpoint));
    CurrentCheckpoint = checkpoints[next];
}

void TutorialsState::CompleteCurrentTutorial()
{
    const FusionTutorialConfiguration& rewards = Config().FusionTutorialConfig;
    // The reward of the Quests tutorial is kept in the configuration of the fusion tutorial.
    if (CurrentTutorial == TutorialId::Quests)
        _progress->AddBag(rewards.Rewards);
    if (CurrentTutorial == TutorialId::Fusion)
        _progress->CardsState->AddCard(rewards.FusionResult, 1);
    // Must happen before Reset, which clears CurrentTutorial, the key of the entry.
    TutorialStates[CurrentTutorial].Completed = true;
    Reset(false);
}

void TutorialsState::AbortTutorial()
{
    GLH::Assert(IsTutorialInProgress(CurrentTutorial));
    // Also needs the key that Reset clears. Without the removal the tutorial could not be started
    // again.
    TutorialStates.Remove(CurrentTutorial);
    Reset(true);
}

void TutorialsState::Reset(bool aborted)
{
    // The event takes the tutorial and checkpoint from the state, so it is recorded before both
    // are cleared.
    _progress->RecordChange(
        New<TutorialResetEvent>(CurrentTutorial, _progress->PlayTime(), CurrentCheckpoint, aborted));
    CurrentTutorial = TutorialId::None;
    CurrentCheckpoint = TutorialCheckpointId::None;
}

/// The number of levels that are completed after the battle of a checkpoint.
static int LevelsWonAt(TutorialCheckpointId checkpoint)
{
    switch (checkpoint) {
    case TutorialCheckpointId::OnboardingWelcomeBattle:
        return 1;
    case TutorialCheckpointId::OnboardingSecondBattle:
        return 2;
    default:
        return 0;
    }
}

void TutorialsState::PostApply(const Operation& operation)
{
    // The cast gives null for other operations, which are ignored, as are battles of other types.
    const auto* const finish = dynamic_cast<const FinishBattleOperation*>(&operation);
    if (!finish || finish->BattleData->GetBattleType() != BattleType::TutorialLevel)
        return;
    MainLevelsState& levels = *_progress->MainLevelsState;
    // Comparing with a target keeps a repeated battle from completing a further level. After the
    // welcome battle index 0 is below 1 and moves on; played again at index 1, nothing changes.
    // The checkpoint must still be that of the battle, so advancing the tutorial has to come
    // later.
    if (levels.CurrentLevelIndex() < LevelsWonAt(CurrentCheckpoint))
        levels.CompleteCurrentLevel();
}

JsonInfo TutorialState::GetJsonInfo()
{
    return Describe<TutorialState>("TutorialState")
        .Member("id", &TutorialState::Id)
        .Member("completed", &TutorialState::Completed);
}

// The entries are keyed by their own id. The current tutorial and checkpoint are stored too, so a
// loaded progress resumes where it stood.
JsonInfo TutorialsState::GetJsonInfo()
{
    return Describe<TutorialsState>("TutorialsState")
        .Member("tutorialStates", &TutorialsState::TutorialStates, MappedBy("id"))
        .Member("currentTutorial", &TutorialsState::CurrentTutorial)
        .Member("currentCheckpoint", &TutorialsState::CurrentCheckpoint);
}

} // namespace GameLogic
