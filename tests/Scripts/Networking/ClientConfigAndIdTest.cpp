#include "GameLogic/LogicConfiguration.h"
#include "Networking/Config/ClientConfigAndId.h"

#include <gtest/gtest.h>

using namespace Networking;

TEST(ClientConfigAndId, HasAHashOfItsOwnForEachPart)
{
    ClientConfigAndId config;
    config.CalculateIds();
    EXPECT_EQ(config.LanguageOverridesConfigId, 0);

    config.LanguageOverridesConfig = New<LanguageOverridesConfiguration>();
    config.OtherConfig = New<ClientConfig>();
    config.CalculateIds();
    ClientConfigAndId changed = config;
    changed.OtherConfig = New<ClientConfig>();
    changed.OtherConfig->AbTestParam = 1;
    changed.CalculateIds();
    EXPECT_EQ(changed.LanguageOverridesConfigId, config.LanguageOverridesConfigId);
    EXPECT_NE(changed.OtherConfigId, config.OtherConfigId);
    EXPECT_NE(config.OtherConfigId, 0);
    EXPECT_NE(config.LanguageOverridesConfigId, config.OtherConfigId);
}
