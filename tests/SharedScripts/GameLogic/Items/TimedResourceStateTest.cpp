/*
 * Tests an energy that is computed from a stored amount and the time since then, not by ticking.
 * Each case sets amount and time afresh through Reset and WaitUntil.
 */
#include "SharedScripts/GameLogic/ProgressFixture.h"

#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

/// An energy of 30 at most that comes back every 600 seconds.
class TimedResourceTest : public ProgressFixture {
protected:
    static constexpr int Capacity = 30;

    TimedResourceTest() { Config->Progression->MaxPveEnergy = Capacity; }

    // Init is given the configuration on each call, so a test that replaces it must do so before
    // calling Reset.
    void Reset(int amount)
    {
        Energy.Init(TimedResourceType::PveEnergy, Progress(), *Config->Progression->PveEnergy, true, false, false);
        Energy.Reset(amount, StartTime);
    }
    void WaitUntil(int64_t seconds) { Progress().Time = StartTime + seconds; }

    TimedResourceState Energy;
};

} // namespace

TEST_F(TimedResourceTest, ComesBackUpToItsCapacity)
{
    struct Case {
        int64_t Seconds;
        int Amount;
        int64_t ToNext;
        int64_t UntilFull;
    };
    Reset(10);
    // From 10, full takes 20 * 600 = 12000 seconds. After 1799 two intervals are complete and the
    // third lacks one second. Once full, the time until full is -600, not 0.
    for (const Case& c : {Case {0, 10, 600, 12000}, Case {1799, 12, 1, 10201}, Case {1800, 13, 600, 10200},
             Case {100000, 30, 0, -600}}) {
        WaitUntil(c.Seconds);
        EXPECT_EQ(Energy.GetCurrentAmount(), c.Amount) << c.Seconds;
        EXPECT_EQ(Energy.GetSecondsToNextUpdate(), c.ToNext) << c.Seconds;
        EXPECT_EQ(Energy.GetSecondsUntilFull(), c.UntilFull) << c.Seconds;
    }
}

TEST_F(TimedResourceTest, SpendingKeepsWhatHasPassedOfAnInterval)
{
    struct Case {
        const char* What;
        int Stored;
        int64_t Seconds;
        int Change;
        int NewAmount;
        int64_t ToNext;
    };
    // From 10, 900 seconds give 11 and leave 300 of the next interval, which spending keeps. At
    // full capacity no interval runs, so spending starts a new one of 600. Starting at 29, it
    // fills at 600, and the interval counts from there: 300 are left at 900.
    for (const Case& c : {
             Case {"partly filled", 10, 900, -1, 10, 300},
             Case {"full from the start", Capacity, 900, -1, 29, 600},
             Case {"filled up by itself", 29, 900, -1, 29, 300},
             Case {"filled up by a gift", 10, 900, 50, 30, 0},
         }) {
        Reset(c.Stored);
        WaitUntil(c.Seconds);
        const int before = Energy.GetCurrentAmount();
        Progress().PollPendingEvents();
        Energy.AddAmount(c.Change);
        EXPECT_EQ(Energy.GetCurrentAmount(), c.NewAmount) << c.What;
        EXPECT_EQ(Energy.GetSecondsToNextUpdate(), c.ToNext) << c.What;
        const auto event = Progress().FindProgressEvent<CounterChangedEvent>(GameProgressEventType::PveEnergyChanged);
        // The change is measured from the current amount, not the stored one: the gift of 50
        // raises 11 to 30 and reports 19.
        EXPECT_EQ(event->Delta, c.NewAmount - before) << c.What;
    }
    // The last case left 30, so this asks for one too many.
    EXPECT_THROW(Energy.AddAmount(-31), GameLogicException);
}

TEST_F(TimedResourceTest, WithoutAnIntervalNothingComesBack)
{
    // A new configuration without an interval; the amount then changes only through AddAmount,
    // however much time passes.
    Config->Progression->PveEnergy = New<TimedResourceConfiguration>();
    Reset(10);
    WaitUntil(100000);
    EXPECT_EQ(Energy.GetCurrentAmount(), 10);
    Energy.AddAmount(-1);
    EXPECT_EQ(Energy.GetCurrentAmount(), 9);
}
