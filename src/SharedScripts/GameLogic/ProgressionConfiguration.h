#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/LogicConfiguration.h"

namespace GameLogic {

class CardLevelUpConfiguration;
class FixedRewardLevelConfiguration;

/// Rewards that wait for the player once a main level lies behind.
class MilestoneRewardConfiguration {
public:
    LevelConfigId LevelId;
    Bag Rewards;
    /// The position of the level among the main levels.
    int LevelIndex = 0;

    static const JsonInfo& GetJsonInfo();
};

/// What a player begins with and what the way through the main levels brings.
class ProgressionConfiguration {
public:
    using FixedRewardLevelTable = IndexedDictionary<LevelConfigId, Ref<FixedRewardLevelConfiguration>>;

    int InitialGemAmount = 0;
    List<CardConfigId> StartingCards;
    Ref<CardLevelUpConfiguration> CardLevelUp;
    Ref<TimedResourceConfiguration> PveEnergy;
    int MaxPveEnergy = 0;
    Ref<TimedResourceConfiguration> PvpEnergy;
    int MaxPvpEnergy = 0;
    Ref<TimedResourceConfiguration> QuestEnergy;
    int MaxQuestEnergy = 0;
    Ref<TimedResourceConfiguration> HordeEnergy;
    int MaxHordeEnergy = 0;
    FixedRewardLevelTable TestLevels;
    FixedRewardLevelTable MainLevels;
    List<Ref<MilestoneRewardConfiguration>> MilestoneRewards;

    void Init(const LogicConfiguration& logicConfig, LevelTable& allLevels);

    /// The nearest milestone at or after the current level; the number of main levels when there is none.
    int NextMilestoneLevelIndex(int currentLevelIndex) const;

    /// The milestones that lie behind the player and after the last one collected.
    List<Ref<MilestoneRewardConfiguration>> GetPendingMilestoneRewards(
        int currentLevelIndex, int lastCollectedMilestoneRewardIndex) const;

    static const JsonInfo& GetJsonInfo();

private:
    IndexedDictionary<LevelConfigId, int> _mainLevelIndices;
};

} // namespace GameLogic
