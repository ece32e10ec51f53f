/*
 * Checks on which ticks a Ticker calls its completion, and how the completion's answer and Reset
 * affect later ticks. Calls runs a ticker and returns the tick numbers as text, so each
 * expectation reads as a timeline.
 */
#include "Support/Ticker.h"

#include <gtest/gtest.h>
#include <string>

using namespace Support;

namespace {

/// The ticks, counted from 1, on which the completion was called.
template <typename Completion> std::string Calls(int totalTicks, int ticks, Completion answer)
{
    struct {
        Completion Answer;
        int Tick = 0;
        std::string Calls;
        Ticker Counter;
    } owner {answer};
    // Assigned only once owner exists, since the completion reaches the counter and the tick
    // number through it.
    owner.Counter = Ticker(totalTicks, [&owner] {
        owner.Calls += std::to_string(owner.Tick) + " ";
        return owner.Answer(owner.Counter);
    });
    // Counts up before the body runs, so the first call to Tick sees 1.
    while (owner.Tick++ < ticks)
        owner.Counter.Tick();
    return owner.Calls;
}

} // namespace

TEST(Ticker, CompletesUntilItIsDone)
{
    const auto once = [](Ticker&) {};
    EXPECT_EQ(Calls(3, 9, once), "3 ");
    EXPECT_EQ(Calls(1, 9, once), "1 ");
    EXPECT_EQ(Calls(0, 9, once), "1 ");
    // An answer of false asks for another call on the next tick, and true ends it.
    EXPECT_EQ(Calls(3, 9, [](Ticker& ticker) { return ticker.Ticks() == 5; }), "3 4 5 ");
    // The answer counts after a reset too.
    EXPECT_EQ(Calls(3, 9, [](Ticker& ticker) { ticker.Reset(); }), "3 ");
    // Reset starts the count again and false keeps the ticker going, which makes it periodic.
    const auto repeat = [](Ticker& ticker) {
        ticker.Reset();
        return false;
    };
    EXPECT_EQ(Calls(3, 9, repeat), "3 6 9 ");
}

TEST(Ticker, StartsAnewAfterReset)
{
    int calls = 0;
    Ticker ticker(2, [&calls] { ++calls; });
    for (int tick = 1; tick <= 5; ++tick) {
        ticker.Tick();
        // The first completion comes on tick 2. After this reset, ticks 4 and 5 make up the second
        // run.
        if (tick == 3)
            ticker.Reset();
    }
    EXPECT_EQ(calls, 2);
    EXPECT_TRUE(ticker.Done());

    // A ticker without a completion can be reset and ticked, and is done.
    Ticker none;
    none.Reset();
    none.Tick();
    EXPECT_TRUE(none.Done());
}
