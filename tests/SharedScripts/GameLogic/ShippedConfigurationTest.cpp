#include "Authoring/AuthoredConfiguration.h"

#include <gtest/gtest.h>

using namespace GameLogic;

TEST(ShippedConfiguration, IsSound)
{
    const auto config = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/configuration"));
    EXPECT_NO_THROW(config->Validate());
}
