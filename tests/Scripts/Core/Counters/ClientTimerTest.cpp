/*
 * Checks a running countdown and an empty one.
 */
#include "Core/Counters/ClientTimer.h"

#include <gtest/gtest.h>

using namespace Client;

TEST(ClientTimer, CountsUnitsDown)
{
    ClientTimer timer(100);
    timer.TotalAmount = 3;
    timer.UnitSkipCost = 10;
    // Three units of 100 seconds less 250 leave 50, so two are complete and half the third's cost
    // of 10 remains.
    timer.StartTime -= 250;
    EXPECT_EQ(timer.SecondsLeft(), 50);
    EXPECT_EQ(timer.UnitSecondsLeft(), 50);
    EXPECT_EQ(timer.CompletedAmount(), 2);
    EXPECT_EQ(timer.CurrentSkipCost(), 5);
    EXPECT_TRUE(timer.Ticking() && timer.CanCollect());

    const ClientTimer nothing(0);
    EXPECT_TRUE(nothing.Finished());
    EXPECT_EQ(nothing.CompletedAmount(), 0);
    EXPECT_EQ(nothing.CurrentSkipCost(), 0);
}
