/*
 * Checks that an id loses its suffix for a lower case element or "none" but stays whole for
 * "_Fire", and that prefixes match in either case.
 */
#include "CommonUI/Texts/StringUtils.h"

#include <gtest/gtest.h>

using Client::StringUtils;

TEST(StringUtils, TakesIdsApart)
{
    EXPECT_EQ(StringUtils::TryParseIdWithoutElement("ballista_fire"), "ballista");
    EXPECT_EQ(StringUtils::TryParseIdWithoutElement("ballista_none"), "ballista");
    EXPECT_EQ(StringUtils::TryParseIdWithoutElement("ballista_Fire"), "ballista_Fire");
    EXPECT_EQ(StringUtils::TryParseSuffixAfterPrefix("Monster_Boar", "monster_"), "Boar");
    EXPECT_EQ(StringUtils::TryParseSuffixAfterPrefix("Monster_", "monster_"), "");
}
