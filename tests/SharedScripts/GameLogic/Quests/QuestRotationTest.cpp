/*
 * Checks which quest window a rotation gives for a time. MakeRotation builds the configuration
 * from JSON with a start at time 100, and the test asks for windows and next starts around their
 * limits.
 */
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Text.h"

#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

// The quests go between the brackets as they are, so they need their own quotes and commas.
Ref<QuestRotationConfiguration> MakeRotation(int interval, int duration, const std::string& quests)
{
    return JsonHandler::Read<Ref<QuestRotationConfiguration>>(
        ParseJson(Format(R"({"enabled":true,"slotId":"slot","rotationStartTime":100,"rotationInterval":{0},)"
                         R"("questDuration":{1},"quests":[{2}]})",
            {std::to_string(interval), std::to_string(duration), quests})));
}

} // namespace

TEST(QuestRotation, CyclesThroughItsQuestsWithGapsBetweenThem)
{
    const Ref<QuestRotationConfiguration> rotation = MakeRotation(10, 20, R"("a","b")");
    struct Case {
        int Time;
        std::string Quest;
        int StartTime;
        int NextStartTime;
    };
    // A turn takes 20 + 10 = 30, so a starts at 100, b at 130 and a again at 160. The end is
    // exclusive: at 120 the window is already b's. The next start is later than the time asked
    // for, so 130 gives 160.
    for (const Case& c : std::initializer_list<Case> {
             {100, "a", 100, 130},
             {119, "a", 100, 130},
             {120, "b", 130, 130},
             {130, "b", 130, 160},
             {160, "a", 160, 190},
         }) {
        SCOPED_TRACE(c.Time);
        const std::optional<QuestWindow> window = rotation->GetCurrentOrNextQuest(c.Time);
        ASSERT_TRUE(window);
        EXPECT_EQ(window->Quest.ToString(), c.Quest);
        EXPECT_EQ(window->StartTime, c.StartTime);
        EXPECT_EQ(window->EndTime, c.StartTime + 20);
        EXPECT_EQ(rotation->TryGetNextQuestStartTime(c.Time), c.NextStartTime);
    }
    EXPECT_FALSE(rotation->GetCurrentOrNextQuest(99));
    EXPECT_FALSE(MakeRotation(0, 0, R"("a")")->GetCurrentOrNextQuest(100)) << "Windows without length";
    EXPECT_FALSE(MakeRotation(10, 20, "")->TryGetNextQuestStartTime(100)) << "No quests";
}
