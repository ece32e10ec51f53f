/*
 * Tests a timer that runs through units of equal length, may be skipped for gems and hands out
 * completed units. Time moves only when a test sets it on the progress.
 */
#include "GameLogic/Items/GameTimer.h"

#include "GameLogic/Items/InventoryState.h"
#include "SharedScripts/GameLogic/ProgressFixture.h"

#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

class GameTimerTest : public ProgressFixture {
protected:
    GameTimerTest()
    {
        // Set before Progress() is used, as the player starts with this amount.
        Config->Progression->InitialGemAmount = 10;
        Timer.Init(Progress());
    }

    void WaitUntil(int64_t seconds) { Progress().Time = StartTime + seconds; }

    GameTimer Timer;
};

} // namespace

TEST_F(GameTimerTest, CostsItsRemainingShareToSkip)
{
    Timer.Start(3600, 10);
    EXPECT_EQ(Timer.CurrentSkipCost(), 10);
    WaitUntil(1800);
    EXPECT_EQ(Timer.SecondsLeft(), 1800);
    EXPECT_EQ(Timer.CurrentSkipCost(), 5);
    WaitUntil(3599);
    // One second of 3600 would cost 10 / 3600 of a gem; any rest is rounded up to 1.
    EXPECT_EQ(Timer.CurrentSkipCost(), 1);
    EXPECT_TRUE(Timer.CanGemSkip());
    Timer.Skip();
    EXPECT_EQ(Progress().Gems(), 9);
    EXPECT_TRUE(Timer.Finished());
    EXPECT_FALSE(Timer.CanGemSkip());

    Timer.Start(3600, 0, 0, true);
    EXPECT_THROW(Timer.Skip(), GameLogicException);
}

TEST_F(GameTimerTest, CountsItsUnits)
{
    Timer.Start(100, 1);
    // Three units of 100 seconds now. After 250 seconds two are complete and the third has 50
    // left, so it can no longer be taken back.
    Timer.IncrementTotalAmount(2);
    WaitUntil(250);
    EXPECT_EQ(Timer.CompletedAmount(), 2);
    EXPECT_EQ(Timer.UnitSecondsLeft(), 50);
    EXPECT_FALSE(Timer.CanDecrementTotalAmount(1));
    EXPECT_THROW(Timer.Collect(3), GameLogicException);
    Timer.Collect(2);
    EXPECT_EQ(Timer.TotalAmount, 1);
    // Collecting keeps the time already spent on the running unit.
    EXPECT_EQ(Timer.SecondsLeft(), 50);

    // A finished timer keeps its unit, and the new one begins now.
    WaitUntil(1000);
    Timer.IncrementTotalAmount(1);
    EXPECT_EQ(Timer.CompletedAmount(), 1);
    EXPECT_EQ(Timer.SecondsLeft(), 100);
}

TEST_F(GameTimerTest, NeverDividesByAUnitOfZero)
{
    // With a unit of zero the 30 seconds passed last are all that remains, and the cost falls to 1
    // instead of a share of 10.
    Timer.Start(0, 10, 30);
    EXPECT_EQ(Timer.CompletedAmount(), 0);
    EXPECT_EQ(Timer.UnitSecondsLeft(), 30);
    EXPECT_EQ(Timer.CurrentSkipCost(), 1);
}
