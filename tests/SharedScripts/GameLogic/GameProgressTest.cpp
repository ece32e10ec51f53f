#include "Support/Json/JsonHandler.h"
#include "TestConfiguration.h"

#include <gtest/gtest.h>

using namespace GameLogic;

TEST(GameProgress, BeginsAlikeFromTheSameConfiguration)
{
    const auto config = ReadTestConfiguration();
    config->Validate();
    const GameProgress progress(config, 1'000'000, DeterministicRandom::WithSeed(5));
    EXPECT_EQ(progress.Gems(), 100);
    EXPECT_EQ(JsonHandler::Hash(progress), JsonHandler::Hash(*CopyProgress(progress)));
}
