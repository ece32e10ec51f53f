/*
 * Checks a clock that follows the server's time, and counts of seconds, months and weeks from the
 * start of 2000. The clock is static state fed by a replaceable source of milliseconds, here a
 * variable that the test moves by hand. The steps of the first test therefore build on one another
 * and can't be reordered.
 */
#include "Networking/GameTime.h"

#include "Support/Exception.h"

#include <gtest/gtest.h>

using namespace Networking;
using namespace std::chrono;

static int64_t now = 5'700;

TEST(GameTimeTest, FollowsTheServer)
{
    GameTime::MonotonicClockMillis = [] { return now; };
    // Until the server's time is known, the local clock is passed through.
    EXPECT_EQ(GameTime::ServerTimeMillis(), 5'700);

    std::vector<int64_t> times;
    GameTime::InvokeWhenServerTimeAvailable([&] {
        EXPECT_TRUE(GameTime::ServerTimeSynced());
        // Added while the waiting actions run, and still called during the same update, hence two
        // times below.
        GameTime::InvokeWhenServerTimeAvailable([&] { times.push_back(GameTime::ServerTimeSeconds()); });
        times.push_back(GameTime::ServerTimeSeconds());
    });
    EXPECT_TRUE(times.empty());
    GameTime::UpdateClientServerTimeDiff(800'000'000, true);
    EXPECT_EQ(times, std::vector<int64_t>({800'000'000, 800'000'000}));

    now += 2'900;
    EXPECT_EQ(GameTime::ServerTimeMillis(), 800'000'002'900);
    // Fractions are dropped, not rounded: 2.9 seconds count as 2.
    EXPECT_EQ(GameTime::ServerTimeSeconds(), 800'000'002);

    // A later login doesn't set the clock until a resync is requested; a progress always does.
    GameTime::UpdateClientServerTimeDiff(800'000'100, true);
    EXPECT_EQ(GameTime::ServerTimeSeconds(), 800'000'002);
    GameTime::UpdateClientServerTimeDiff(800'000'007, false);
    EXPECT_EQ(GameTime::ServerTimeMillis(), 800'000'007'000);
    GameTime::ForceResyncOnNextLogin();
    GameTime::UpdateClientServerTimeDiff(800'000'200, true);
    EXPECT_EQ(GameTime::ServerTimeSeconds(), 800'000'200);
    GameTime::UpdateClientServerTimeDiff(800'000'300, true);
    EXPECT_EQ(GameTime::ServerTimeSeconds(), 800'000'200);
    EXPECT_EQ(times.size(), 2u);
}

TEST(GameTimeTest, CountsFromTheYear2000)
{
    EXPECT_EQ(GameTime::GameTimeToDateTime(86'400), sys_days(2000y / 1 / 2));
    EXPECT_EQ(GameTime::DateTimeToGameTime(sys_days(2000y / 1 / 2) + 1'900ms), 86'401);

    EXPECT_EQ(GameTime::GetMonthsSinceReference(sys_days(2000y / 2 / 15)), 2);
    // January 2000 is month 1, so December 2024 is 24 * 12 + 12 = 300.
    EXPECT_EQ(GameTime::GetMonthsSinceReference(sys_days(2024y / 12 / 31) + 23h), 300);
    EXPECT_THROW(GameTime::GetMonthsSinceReference(GameTime::ReferenceDate), Support::GameLogicException);

    // Six days and 23 hours are not yet a week; the 8th completes the seventh day.
    EXPECT_EQ(GameTime::GetWeeksSinceReference(sys_days(2000y / 1 / 7) + 23h), 0);
    EXPECT_EQ(GameTime::GetWeeksSinceReference(sys_days(2000y / 1 / 8)), 1);
    // The day before gives 0 and not -1.
    EXPECT_EQ(GameTime::GetWeeksSinceReference(sys_days(1999y / 12 / 31)), 0);
}
