/*
 * Checks how a configuration in two parts, language overrides and the rest, is hashed, compared
 * and merged. Each part has its own hash, so Diff can pick the parts whose hashes the other side
 * lacks, and Merge puts them in place while the other part stays.
 */
#include "Networking/Config/ClientConfigAndId.h"

#include "GameLogic/LogicConfiguration.h"

#include <gtest/gtest.h>

using namespace GameLogic;
using namespace Networking;

namespace {

ClientConfigAndId TwoParts(int languageOverridesHash, int otherHash)
{
    // The hashes are set by hand, so a test can make two configurations agree or differ without
    // filling in any content.
    ClientConfigAndId config;
    config.LanguageOverridesConfig = New<LanguageOverridesConfiguration>();
    config.LanguageOverridesConfigId = languageOverridesHash;
    config.OtherConfig = New<ClientConfig>();
    config.OtherConfigId = otherHash;
    return config;
}

} // namespace

TEST(ClientConfigAndId, HasAHashOfItsOwnForEachPart)
{
    ClientConfigAndId config;
    config.OtherConfigId = 7;
    config.CalculateIds();
    EXPECT_EQ(config.OtherConfigId, 7) << "A part that isn't here keeps its hash";

    config = TwoParts(1, 2);
    config.CalculateIds();
    ClientConfigAndId changed = config;
    // A new part is put in before it is altered, so that config keeps its own even if the copy
    // shares it.
    changed.OtherConfig = New<ClientConfig>();
    changed.OtherConfig->AbTestParam = 1;
    changed.CalculateIds();
    EXPECT_EQ(changed.LanguageOverridesConfigId, config.LanguageOverridesConfigId);
    EXPECT_NE(changed.OtherConfigId, config.OtherConfigId);
    EXPECT_NE(config.LanguageOverridesConfigId, config.OtherConfigId);
}

TEST(ClientConfigAndId, IsSentInThePartsThatTheOtherLacks)
{
    const ClientConfigAndId server = TwoParts(3, 4);
    EXPECT_EQ(server.ToString(), "ConfigId=7, languageOverridesConfigId=3, otherConfigId=4");
    EXPECT_EQ(server.GetIdsOnly().ToString(), "languageOverridesConfigId=3, otherConfigId=4");
    EXPECT_EQ(ClientConfigAndId().ToString(), "");
    // 3 and 4 combine to 7, while two equal hashes cancel out to 0, which is replaced by 1.
    EXPECT_EQ(TwoParts(5, 5).ConfigId(), 1) << "0 would be no id";

    EXPECT_TRUE(server.Diff(server.GetIdsOnly()).IsEmpty());
    EXPECT_TRUE(server.GetIdsOnly().Diff(ClientConfigAndId()).IsEmpty()) << "Hashes alone have nothing to send";
    // The language hash agrees and the other doesn't, 8 against 4, so one part has to be sent.
    ClientConfigAndId client = TwoParts(3, 8);
    const ClientConfigAndId::Parts news = server.Diff(client);
    ASSERT_EQ(news.Count(), 1);
    const ClientConfigAndId& other = news[ConfigPartId::other];
    EXPECT_EQ(other.ToString(), "otherConfigId=4");
    const auto ownTexts = client.LanguageOverridesConfig;
    client.Merge(other);
    EXPECT_EQ(client.ConfigId(), server.ConfigId());
    EXPECT_EQ(client.OtherConfig, server.OtherConfig);
    EXPECT_EQ(client.LanguageOverridesConfig, ownTexts);
    // Hashes that match, arriving without their parts, must not drop the parts already held.
    client.Merge(server.GetIdsOnly());
    EXPECT_TRUE(client.IsComplete());
}
