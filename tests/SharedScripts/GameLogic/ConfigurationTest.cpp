/*
 * Checks how the configuration objects answer lookups once their tables are filled: milestones by
 * level index, card costs and stat factors by level, legal addresses by language, schedules as a
 * whole. Each test fills in or changes a configuration by hand, calls Init where lookups depend on
 * it, and then asks at the edges of the valid range.
 */
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/SchedulesGlobalConfiguration.h"
#include "SharedScripts/GameLogic/ProgressFixture.h"
#include "Support/RulesHost.h"

#include <gmock/gmock.h>

using namespace GameLogic;
using testing::ElementsAre;

using ConfigurationTest = ProgressFixture;

TEST_F(ConfigurationTest, FindsMilestones)
{
    ProgressionConfiguration& progression = *Config->Progression;
    for (const char* level : {"main5", "main8"}) {
        const auto milestone = New<MilestoneRewardConfiguration>();
        milestone->LevelId = LevelConfigId(level);
        progression.MilestoneRewards.Add(milestone);
    }
    // Init has to bear being run again: the second pass with a fresh table must count 10 levels
    // too, without doubling anything.
    for (int i = 0; i < 2; ++i) {
        LevelTable levels;
        progression.Init(*Config, levels);
        EXPECT_EQ(levels.Count(), 10);
    }

    EXPECT_EQ(progression.NextMilestoneLevelIndex(5), 5);
    EXPECT_EQ(progression.NextMilestoneLevelIndex(6), 8);
    // Past the last milestone at 8 the answer is 10, the same number as the levels in the table.
    EXPECT_EQ(progression.NextMilestoneLevelIndex(9), 10);
    const auto pending = [&](int current, int lastCollected) {
        List<int> indices;
        for (const auto& milestone : progression.GetPendingMilestoneRewards(current, lastCollected))
            indices.Add(milestone->LevelIndex);
        return indices;
    };
    // The milestone at 5 is left out because it equals the last collected index, so that bound is
    // exclusive.
    EXPECT_THAT(pending(9, 5), ElementsAre(8));
    EXPECT_THAT(pending(8, -1), ElementsAre(5)) << "The level must lie behind the player";
    // With the list turned round, the rewards must still come out in level order.
    std::swap(progression.MilestoneRewards[0], progression.MilestoneRewards[1]);
    EXPECT_THAT(pending(10, -1), ElementsAre(5, 8));

    // The same levels now stand in two lists. The table below is new, so the exception comes from
    // this repetition and not from entries of an earlier Init.
    progression.TestLevels = progression.MainLevels;
    LevelTable levels;
    EXPECT_THROW(progression.Init(*Config, levels), ArgumentException);
}

TEST_F(ConfigurationTest, CardLevelsCountFromOne)
{
    CardLevelUpConfiguration& levels = *Config->Progression->CardLevelUp;
    levels.Init();
    EXPECT_EQ(levels.GetMaxLevel(RarityType::Common), 3);
    EXPECT_THROW(levels.GetMaxLevel(RarityType::Epic), KeyNotFoundException);
    EXPECT_EQ(levels.GetLevelUpCost(RarityType::Common, 2)->GoldCost, 200);
    EXPECT_THROW(levels.GetLevelUpCost(RarityType::Common, 0), IndexOutOfRangeException);

    List<LevelStatIncreaseConfigId> ids;
    for (const StatType stat : {StatType::Range, StatType::Damage, StatType::Range}) {
        const auto increase = New<LevelStatIncreaseConfiguration>();
        increase->Id = LevelStatIncreaseConfigId("increase" + std::to_string(ids.Count()));
        increase->StatType = stat;
        // The third factor differs per entry: 3 for increase0, 4 for increase1 and 5 for
        // increase2, so a sum shows which entries were used.
        increase->LevelFactors = {Fix::One, Fix::Two, Fix::FromInt(ids.Count() + 3)};
        levels.LevelStatIncreaseConfigurations.Add(increase->Id, increase);
        ids.Add(increase->Id);
    }
    EXPECT_EQ(levels.GetFixStatLevelIncrease(ids, StatType::Range, 1), 2);
    // Level 5 lies beyond the three factors, so each Range entry gives its last one; the Damage
    // entry with its 4 stays out.
    EXPECT_EQ(levels.GetFixStatLevelIncrease(ids, StatType::Range, 5), 3 + 5);
    EXPECT_EQ(levels.GetFixStatLevelIncrease(std::nullopt, StatType::Range, 1), 0);
    EXPECT_THROW(levels.GetFixStatLevelIncrease(ids, StatType::Range, 0), IndexOutOfRangeException);
}

TEST_F(ConfigurationTest, LegalAddressesFallBackToEnglish)
{
    LegalConfiguration legal;
    for (const LanguageType language : {LanguageType::German, LanguageType::English}) {
        const auto urls = New<LegalUrlConfiguration>();
        urls->Language = language;
        legal.LegalUrls.Add(language, urls);
    }
    // The language is shared by the whole process, so it is put back at the end for the tests that
    // follow.
    const LanguageType before = RulesHost::CurrentLanguage;
    RulesHost::CurrentLanguage = LanguageType::German;
    EXPECT_EQ(legal.Localized()->Language, LanguageType::German);
    RulesHost::CurrentLanguage = LanguageType::French;
    EXPECT_EQ(legal.Localized()->Language, LanguageType::English);
    RulesHost::CurrentLanguage = before;
}

TEST_F(ConfigurationTest, SchedulesThatCantBeBuiltAreNeverTakenForEmpty)
{
    SchedulesGlobalConfiguration schedules;
    // The second call must throw as well: a failed first attempt may not leave an empty list
    // behind that later passes for the result.
    for (int i = 0; i < 2; ++i)
        EXPECT_THROW(schedules.GetAllRecurringSchedules(), GameLogicException);
}
