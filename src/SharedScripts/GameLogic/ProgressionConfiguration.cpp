/*
 * Prepares the configured levels and answers which milestone rewards come next or wait to be
 * collected. Init must run after loading and before the queries: it registers test and main levels
 * in one common table, numbers the main levels and gives each milestone the index of its level.
 * The queries then compare these indices with the player's position.
 */
#include "GameLogic/ProgressionConfiguration.h"

#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Items/TimedResourceConfiguration.h"
#include "GameLogic/Levels/LevelConfiguration.h"

namespace GameLogic {

JsonInfo MilestoneRewardConfiguration::GetJsonInfo()
{
    // LevelIndex is not read from JSON; ProgressionConfiguration::Init derives it from the level
    // id.
    return Describe<MilestoneRewardConfiguration>("MilestoneRewardConfiguration")
        .Member("levelId", &MilestoneRewardConfiguration::LevelId)
        .Member("rewards", &MilestoneRewardConfiguration::Rewards);
}

void ProgressionConfiguration::Init(const LogicConfiguration& logicConfig, LevelTable& allLevels)
{
    for (const auto& [id, level] : TestLevels) {
        level->Init(logicConfig);
        allLevels.Add(id, level);
    }

    // Numbering uses the size of this table, so it must start empty if Init runs again.
    _mainLevelIndices.Clear();
    for (const auto& [id, level] : MainLevels) {
        level->Init(logicConfig);
        allLevels.Add(id, level);
        // The count is taken before the entry is added, so the first main level gets 0 and the
        // second 1. Test levels get no index.
        _mainLevelIndices.Add(id, _mainLevelIndices.Count());
    }

    for (const Ref<MilestoneRewardConfiguration>& milestone : MilestoneRewards) {
        const int* const index = _mainLevelIndices.TryGetValue(milestone->LevelId);
        milestone->LevelIndex = index ? *index : 0;
    }
}

int ProgressionConfiguration::NextMilestoneLevelIndex(int currentLevelIndex) const
{
    // One past the last main level, which is the result when no milestone is left.
    int next = MainLevels.Count();
    for (const Ref<MilestoneRewardConfiguration>& milestone : MilestoneRewards) {
        // The current level itself counts. With milestones at 4, 9 and 14, both 5 and 9 give 9.
        // The order of the milestones does not matter here.
        if (milestone->LevelIndex >= currentLevelIndex)
            next = std::min(next, milestone->LevelIndex);
    }
    return next;
}

List<Ref<MilestoneRewardConfiguration>> ProgressionConfiguration::GetPendingMilestoneRewards(
    int currentLevelIndex, int lastCollectedMilestoneRewardIndex) const
{
    // Milestones are configured in ascending or descending order, so inserting each at the right end sorts them.
    List<Ref<MilestoneRewardConfiguration>> pending;
    for (const Ref<MilestoneRewardConfiguration>& milestone : MilestoneRewards) {
        const int index = milestone->LevelIndex;
        // Both ends are excluded. With milestones at 4, 9 and 14, the last collected at 4 and the
        // current level 14, just 9 is pending. A milestone at index 0 needs a last collected index
        // below 0.
        if (index <= lastCollectedMilestoneRewardIndex || index >= currentLevelIndex)
            continue;
        // The order 14, 9, 4 puts each at the front and gives 4, 9, 14; an ascending order appends
        // each. Comparing with the first entry is enough for these two cases, but a mixed order
        // such as 4, 14, 9 would stay unsorted.
        const bool isFirst = !pending.IsEmpty() && index < pending.First()->LevelIndex;
        pending.Insert(isFirst ? 0 : pending.Count(), milestone);
    }
    return pending;
}

JsonInfo ProgressionConfiguration::GetJsonInfo()
{
    using Self = ProgressionConfiguration;
    // Both level tables are keyed by the "id" of the level, and Init numbers the main levels in
    // the order of their table.
    return Describe<Self>("ProgressionConfiguration")
        .Member("initialGemAmount", &Self::InitialGemAmount)
        .Member("startingCards", &Self::StartingCards)
        .Member("cardLevelUp", &Self::CardLevelUp)
        .Member("pveEnergy", &Self::PveEnergy)
        .Member("maxPveEnergy", &Self::MaxPveEnergy)
        .Member("pvpEnergy", &Self::PvpEnergy)
        .Member("maxPvpEnergy", &Self::MaxPvpEnergy)
        .Member("questEnergy", &Self::QuestEnergy)
        .Member("maxQuestEnergy", &Self::MaxQuestEnergy)
        .Member("hordeEnergy", &Self::HordeEnergy)
        .Member("maxHordeEnergy", &Self::MaxHordeEnergy)
        .Member("testLevels", &Self::TestLevels, MappedBy("id"))
        .Member("mainLevels", &Self::MainLevels, MappedBy("id"))
        .Member("milestoneRewards", &Self::MilestoneRewards);
}

} // namespace GameLogic
