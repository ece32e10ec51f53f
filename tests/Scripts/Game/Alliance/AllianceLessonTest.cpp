/*
 * Drives the question that opens the alliance lesson in a running game with a server, and checks
 * the ways out of it: cancelling, accepting, and accepting while the link is cut. The fixture's
 * constructor waits until the dialog is on top, so a test's first action already meets the
 * question.
 */
#include "Game/Alliance/AllianceActivity.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Home/HomeActivity.h"
#include "Scripts/Core/LessonTest.h"
#include "Scripts/Game/Alliance/SampleAlliance.h"

using namespace Client;
using namespace GameLogic;

namespace {

/// Alliances have just been unlocked, and the player is asked whether to look at them.
class AllianceLessonTest : public LessonTest {
protected:
    AllianceLessonTest() : LessonTest({"--seasoned", "2", "--invented", "1"})
    {
        StartWith(TutorialId::Alliances);
        AwaitQuestion();
    }
    void AwaitQuestion()
    {
        Game->RunUntil([&] { return Game->Top() == Question; });
    }
    bool IsOver() { return Lessons().IsTutorialCompleted(TutorialId::Alliances); }

    const std::string Question = "DialogSimpleAlliancesUnlockedTutorial";
};

} // namespace

TEST_F(AllianceLessonTest, AsksUntilItIsAnswered)
{
    // The question must come up a second time after another start, since nothing has answered it
    // yet.
    Start();
    AwaitQuestion();
    Game->PressBackKey();
    // The back key does not count as an answer, so the dialog stays.
    EXPECT_EQ(Game->Top(), Question);
    Game->TapText("Cancel");
    Game->Await<HomeActivity>();
    EXPECT_TRUE(IsOver());
    Game->RunFor(5);
    Start();
    Game->Await<HomeActivity>();
    // Two seconds give the question time to appear; checking at once would prove little.
    Game->RunFor(2);
    EXPECT_NE(Game->Top(), Question);
    EXPECT_TRUE(IsOver());
}

TEST_F(AllianceLessonTest, LeadsToOthers)
{
    // What the server sends may lead the lesson back to its beginning.
    Game->Player().OnProgressSet.Fire(Game->Progress(), Networking::UpdateProgressReason::NotChanged);
    Game->TapText("Show me");
    Game->Await<AllianceActivity>();
    EXPECT_TRUE(IsOver());
    EXPECT_FALSE(Game->Player().IsInLesson()) << "The next one waits at home";
    EXPECT_FALSE(Game->Get<AllianceActivity>().CurrentlyInAlliance());
}

TEST_F(AllianceLessonTest, GoesOnAfterALostLink)
{
    // Cut before the tap, so that the answer falls into the outage.
    Server.Link.Cut();
    Game->TapText("Show me");
    Game->RunUntil([&] { return Game->Shows("Connection lost"); });
    Server.Link.Mend();
    Game->TapText("OK");
    Game->Await<HomeActivity>();
    EXPECT_TRUE(IsOver());
    Game->Get<AllianceManager>().CreateAlliance(*SampleAlliance::Own(), nullptr, nullptr);
    Game->RunUntil([&] { return Game->Get<AllianceManager>().AllianceJoined(); });
}
