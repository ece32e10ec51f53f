/*
 * Follows a player through the ten main levels and checks what may be started, which milestone can
 * be collected and which events appear. The fixture puts milestones at the levels 4 and 9, and the
 * tests move on with CompleteLevels. A milestone becomes collectable only when the current level
 * index has passed its level, and each collecting operation takes a single one.
 */
#include "GameLogic/Levels/MainLevelsState.h"

#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Levels/MainLevelEvents.h"
#include "GameLogic/Levels/MainLevelOperations.h"
#include "SharedScripts/GameLogic/ProgressFixture.h"

using namespace GameLogic;

class MainLevelsTest : public ProgressFixture {
protected:
    MainLevelsTest()
    {
        // The gold equals the level index, so the balance tells which milestones have been paid: 4
        // after the first, 4 + 9 = 13 after both.
        for (const int index : {4, 9}) {
            const auto milestone = New<MilestoneRewardConfiguration>();
            milestone->LevelId = LevelConfigId("main" + std::to_string(index));
            milestone->Rewards = Bag(CurrencyType::Gold, index);
            Config->Progression->MilestoneRewards.Add(milestone);
        }
    }

    MainLevelsState& Levels() { return *Progress().MainLevelsState; }

    void CompleteLevels(int count)
    {
        for (int i = 0; i < count; ++i)
            Progress().CompleteMainLevel();
    }
};

TEST_F(MainLevelsTest, TheLastLevelStaysOnDisplayButIsNotPlayedAgain)
{
    // Nine completions, main0 to main8, leave main9 as the current level, which can still be
    // played.
    CompleteLevels(9);
    EXPECT_EQ(Progress().BattlingState->CanStartMainLevelBattle(true), OperationResult::Ok);
    CompleteLevels(1);
    // The index runs one past the last level, but the id stays at main9 so that there is something
    // to show. Code that uses the index to look up a level has to allow for this.
    EXPECT_EQ(Levels().CurrentLevelIndex(), 10);
    EXPECT_EQ(Levels().GetCurrentLevelId(), LevelConfigId("main9"));
    EXPECT_EQ(Progress().BattlingState->CanStartMainLevelBattle(true), OperationResult::NotSupported);
    EXPECT_THROW(CompleteLevels(1), Exception);
}

TEST_F(MainLevelsTest, MilestonesAreCollectedOneByOneOnceTheyLieBehind)
{
    CollectPendingMilestoneRewardOperation collect;
    CompleteLevels(4);
    // Index 4 means that main4 is reached but not completed, so its milestone is next yet not
    // pending, and collecting throws.
    EXPECT_EQ(Levels().NextMilestoneLevelIndex(), 4);
    EXPECT_THROW(Progress().Apply(collect), GameLogicException);

    CompleteLevels(6);
    for (const int gold : {4, 13}) {
        EXPECT_TRUE(Levels().HasPendingMilestoneRewards());
        Progress().Apply(collect);
        EXPECT_EQ(Progress().Gold(), gold);
    }
    EXPECT_FALSE(Levels().HasPendingMilestoneRewards());
}

TEST_F(MainLevelsTest, TheOfferStartsBeforeTheRewardsAndTheMilestonesFollow)
{
    Config->Shop->StarterOffer->UnlockLevelId = LevelConfigId("main0");
    Config->Progression->MainLevels[LevelConfigId("main0")]->FixedRewards = Bag(CurrencyType::Gold, 5);
    // Drops the events gathered so far, so that the list below holds just those of one completion.
    Progress().PollPendingEvents();
    CompleteLevels(1);
    List<GameProgressEventType> types;
    for (const auto& event : Progress().PollPendingEvents())
        types.Add(event->Type());
    using enum GameProgressEventType;
    // The order is part of what listeners see. MilestoneRewardUpdated comes even though the first
    // milestone, at level 4, is still ahead.
    EXPECT_EQ(types,
        (List<GameProgressEventType> {
            OfferStarted, CurrencyBalanceChanged, MainLevelCompleted, MilestoneRewardUpdated}));
}
