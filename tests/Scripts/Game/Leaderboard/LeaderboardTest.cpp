/*
 * Plays the leaderboard screen against a server whose link can be held, cut and mended. The
 * fixture waits for the home screen before a test body runs; Open then enters the leaderboard, and
 * AwaitPlayers waits for the first two rows. The tests differ in what happens to the request:
 * answered, refused, impossible without a link, or lost on its way.
 */
#include "Game/Home/HomeActivity.h"
#include "Game/Leaderboard/LeaderboardActivity.h"
#include "Scripts/Core/TouchedGame.h"

using namespace Client;

namespace {

class LeaderboardTest : public testing::Test {
protected:
    LeaderboardTest() { Game.Await<HomeActivity>(); }

    void Open()
    {
        Game.Screens().StartLeaderboardActivity();
        Game.Await<LeaderboardActivity>();
    }
    /// Rows are named after their ranks.
    void AwaitPlayers()
    {
        Game.RunUntil([&] { return Game.Find("1") && Game.Find("2"); });
        EXPECT_TRUE(Game.IsOnTop<LeaderboardActivity>());
    }

    // Game is built from Device and Server, so they are declared before it and outlive it.
    ShippedServer Server {{"--seasoned", "1", "--invented", "1"}};
    const Engine::DataFolder Device {""};
    TouchedGame Game {Device, Server};
};

} // namespace

TEST_F(LeaderboardTest, IsAskedForOnceInAWhile)
{
    Open();
    AwaitPlayers();
    EXPECT_EQ(Engine::Rectangle::Of(*Game.Find("Light"))->AnchoredPosition(),
        Engine::Rectangle::Of(*Game.Find("Wood"))->AnchoredPosition())
        << "The player's league is lit";
    Game.PressBackKey();
    Game.Await<HomeActivity>();
    // Another request would fail.
    Server.Tell("reject GetPvpLeaderboardRequest");
    Open();
    // The rows of the last visit are gone by then.
    Game.RunFor(0.5);
    AwaitPlayers();
}

TEST_F(LeaderboardTest, StaysEmptyWhenItIsRefused)
{
    Server.Tell("reject GetPvpLeaderboardRequest");
    Open();
    Game.RunFor(5);
    EXPECT_TRUE(Game.IsOnTop<LeaderboardActivity>());
    EXPECT_FALSE(Game.Find("1"));
}

TEST_F(LeaderboardTest, SaysAtOnceThatThereIsNoLink)
{
    Server.Link.Cut();
    // The client must have noticed the cut before the screen opens. Otherwise this would test a
    // request that gets lost.
    Game.RunUntil([&] { return !Game.Get<ServerConnector>().MainServiceConnected(); });
    Game.Screens().StartLeaderboardActivity();
    Game.RunUntil([&] { return Game.Top() == "DialogSimpleRestartDueToError"; });
    Server.Link.Mend();
    Game.TapText("OK");
    Game.Await<HomeActivity>();
}

TEST_F(LeaderboardTest, ComesByItselfWhenTheLinkWasLost)
{
    Server.Link.Hold();
    Open();
    Game.RunFor(0.2);
    EXPECT_FALSE(Game.Find("1"));
    // The link is cut before the hold ends, so the rows have to come over the mended link, without
    // opening the screen again.
    Server.Link.Cut();
    Server.Link.Hold(false);
    Server.Link.Mend();
    AwaitPlayers();
}
