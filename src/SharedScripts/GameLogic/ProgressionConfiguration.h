#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/LogicConfiguration.h"

namespace GameLogic {

class CardLevelUpConfiguration;
class FixedRewardLevelConfiguration;

/// Additional rewards that the player can collect after a main level.
class MilestoneRewardConfiguration {
public:
    LevelConfigId LevelId;
    Bag Rewards;
    /// The position of the level among the main levels.
    int LevelIndex = 0;

    static JsonInfo GetJsonInfo();
};

/// The cards and gems of a new player, the energies, the main levels and their milestones.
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

    /// The milestones before the current level and after the last collected one.
    List<Ref<MilestoneRewardConfiguration>> GetPendingMilestoneRewards(
        int currentLevelIndex, int lastCollectedMilestoneRewardIndex) const;

    static JsonInfo GetJsonInfo();

private:
    IndexedDictionary<LevelConfigId, int> _mainLevelIndices;
};

} // namespace GameLogic
