#pragma once

#include "GameLogic/Ids.h"
#include "GameLogic/ProgressPointer.h"
#include "Support/List.h"
#include "Support/Ref.h"

namespace GameLogic {

class FinishBattleOperation;
class MilestoneRewardConfiguration;
class ProgressionConfiguration;

/// The player's progress through the main levels. It only moves forward.
class MainLevelsState {
public:
    void Init(GameProgress& progress, bool firstTime);

    /// The position of the next level to play; the number of levels once all are completed.
    int CurrentLevelIndex() const { return _currentLevelIndex; }
    /// The next level to play; the last one once all are completed.
    const LevelConfigId& GetCurrentLevelId() const;
    bool AllLevelsCompleted() const;
    bool LevelCompleted(int levelIndex) const { return levelIndex < _currentLevelIndex; }
    bool LevelLocked(int levelIndex) const { return levelIndex > _currentLevelIndex; }

    /// Grants the level's rewards, also stores them in the operation, if there is one, and moves on.
    void CompleteCurrentLevel(FinishBattleOperation* operation = nullptr);

    // Milestones: levels with additional rewards, which the player collects later.

    bool HasPendingMilestoneRewards() const { return !PendingMilestoneRewards().IsEmpty(); }
    int NextMilestoneLevelIndex() const;
    /// In the order of the levels.
    List<Ref<MilestoneRewardConfiguration>> PendingMilestoneRewards() const;
    /// Collects the first pending one.
    void CollectPendingMilestoneReward();

    static JsonInfo GetJsonInfo();

private:
    const ProgressionConfiguration& Progression() const;

    ProgressPointer _progress;
    int _currentLevelIndex = 0;
    /// -1 for none.
    int _lastCollectedMilestoneRewardIndex = -1;
};

} // namespace GameLogic
