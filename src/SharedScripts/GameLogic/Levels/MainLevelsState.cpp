/*
 * Moves the player through the configured main levels with two saved indices: the next level to
 * play and the level of the last collected milestone. Level ids, rewards and pending milestones
 * are looked up in the configuration when needed. Completing a level grants its rewards at once,
 * while milestone rewards wait until they are collected.
 */
#include "GameLogic/Levels/MainLevelsState.h"

#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MainLevelEvents.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopState.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void MainLevelsState::Init(GameProgress& progress, bool firstTime)
{
    _progress = progress;
    // Otherwise the loaded indices stay as they are.
    if (firstTime) {
        _currentLevelIndex = 0;
        _lastCollectedMilestoneRewardIndex = -1;
    }
}

const ProgressionConfiguration& MainLevelsState::Progression() const
{
    return *_progress->GetConfig()->Progression;
}

bool MainLevelsState::AllLevelsCompleted() const
{
    return _currentLevelIndex >= Progression().MainLevels.Count();
}

const LevelConfigId& MainLevelsState::GetCurrentLevelId() const
{
    // The home screen shows a level even when none is left.
    const auto& levels = Progression().MainLevels;
    // With 10 levels and index 10, this picks position 9. At least one level must be configured.
    return levels.GetAt(std::min(_currentLevelIndex, levels.Count() - 1)).Key;
}

void MainLevelsState::CompleteCurrentLevel(FinishBattleOperation* operation)
{
    // A level must be left to complete: the index is not limited here as it is in
    // GetCurrentLevelId.
    const auto [levelId, level] = Progression().MainLevels.GetAt(_currentLevelIndex);
    if (levelId == _progress->GetConfig()->Shop->StarterOffer->UnlockLevelId)
        _progress->ShopState->TriggerStarterOffer();

    const Bag rewards = level->FixedRewards.value_or(Bag());
    _progress->AddBag(rewards);
    if (operation)
        operation->Rewards = rewards;

    // The event needs the completed level's index, so it is recorded before the increment. The
    // milestone event follows the increment, because pending milestones are computed from the new
    // index.
    _progress->RecordChange(New<MainLevelCompletedEvent>(_currentLevelIndex));
    ++_currentLevelIndex;
    _progress->RecordChange(New<MilestoneRewardUpdatedEvent>());
}

int MainLevelsState::NextMilestoneLevelIndex() const
{
    return Progression().NextMilestoneLevelIndex(_currentLevelIndex);
}

List<Ref<MilestoneRewardConfiguration>> MainLevelsState::PendingMilestoneRewards() const
{
    return Progression().GetPendingMilestoneRewards(_currentLevelIndex, _lastCollectedMilestoneRewardIndex);
}

void MainLevelsState::CollectPendingMilestoneReward()
{
    const auto pending = PendingMilestoneRewards();
    // Callers check HasPendingMilestoneRewards first.
    GLH::Assert(!pending.IsEmpty());
    // The reference stays valid because the list holds on to the milestone until the end of the
    // method.
    const MilestoneRewardConfiguration& milestone = *pending.First();
    _progress->AddBag(milestone.Rewards);
    // Takes this milestone off the pending ones, so it isn't granted twice. Later milestones stay
    // pending, each for a call of its own.
    _lastCollectedMilestoneRewardIndex = milestone.LevelIndex;
    _progress->RecordChange(New<MilestoneRewardUpdatedEvent>());
}

JsonInfo MainLevelsState::GetJsonInfo()
{
    return Describe<MainLevelsState>("MainLevelsState")
        .Member("currentLevelIndex", &MainLevelsState::_currentLevelIndex)
        .Member("lastCollectedMilestoneRewardIndex", &MainLevelsState::_lastCollectedMilestoneRewardIndex);
}

} // namespace GameLogic
