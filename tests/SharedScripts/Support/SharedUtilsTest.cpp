/*
 * Pins the text of keys and per-mil changes, and the results of Clamp and Log10PerMil at their
 * edges.
 */
#include "Support/MathSharedUtils.h"
#include "Support/StringSharedUtils.h"

#include <gtest/gtest.h>

using namespace Support;

TEST(SharedUtils, FormatsNumbersAndKeys)
{
    EXPECT_EQ(StringSharedUtils::ToSnakeCase("StartPvpBattle"), "start_pvp_battle");
    EXPECT_THROW(StringSharedUtils::ToSnakeCase(""), ArgumentException);
    // Halves go to the even neighbour: 2.5 percent becomes +2 and 3.5 becomes +4. A decrease is
    // shown with the non-breaking hyphen U+2011.
    EXPECT_EQ(StringSharedUtils::FormatPerMilAsPercentChange(1025), "+2");
    EXPECT_EQ(StringSharedUtils::FormatPerMilAsPercentChange(1035), "+4");
    EXPECT_EQ(StringSharedUtils::FormatPerMilAsPercentChange(950), "\u20115");
}

TEST(SharedUtils, ClampsAndEndsForEveryNumber)
{
    EXPECT_EQ(MathSharedUtils::Clamp(5, 1, 3), 3);
    // Bounds in reverse order give the same result.
    EXPECT_EQ(MathSharedUtils::Clamp(5, 3, 1), 3);
    EXPECT_EQ(MathSharedUtils::Log10PerMil(500), -289);
    EXPECT_THROW(MathSharedUtils::Log10PerMil(0), ArgumentOutOfRangeException);
}
