/*
 * Asks for the news of each wave in the main levels, gathers them by level and checks that they
 * come often enough and in the right order.
 */
#include "Game/Battle/NewOnTheRoad.h"

#include "Authoring/AuthoredConfiguration.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"

#include <gtest/gtest.h>

using namespace Client;
using namespace GameLogic;

/// Whoever looks forward to something new never waits longer than three levels.
TEST(NewOnTheRoad, IsSomethingEveryThirdLevel)
{
    const auto rules = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    std::vector<std::vector<std::string>> newsByLevel;
    for (const auto& level : rules->Progression->MainLevels.Values()) {
        auto& news = newsByLevel.emplace_back();
        for (int wave = 0; wave < level->Waves.Count(); ++wave) {
            // A key with slots is a message about something, so the name in its first slot is
            // taken. A key without slots speaks for itself, like the swamp below.
            if (const auto key = FindNewOnTheRoad(*rules, *level, wave))
                news.push_back(key->SlotKey.empty() ? key->Id : key->SlotKey[0].Id);
        }
    }
    // Indices count from 0, so 2, 5 and 8 are the levels 3, 6 and 9.
    for (size_t i = 2; i < newsByLevel.size(); i += 3)
        EXPECT_FALSE(newsByLevel[i].empty()) << "level " << i + 1;
    // Once each, in the order in which they come.
    EXPECT_EQ(newsByLevel[2], (std::vector<std::string> {"card.name.caterpillar", "card.name.bat"}));
    EXPECT_EQ(newsByLevel[3], std::vector<std::string> {"battle.message.new_danger.swamp"});
}
