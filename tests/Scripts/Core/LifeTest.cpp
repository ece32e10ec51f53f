/*
 * Plays the game against a server process and checks how it copes with breaks, lost connections,
 * unanswered requests and restarts. The fixture brings a seasoned player to the home screen and
 * counts the openings of ReconnectActivity. TakeRestarts returns that count and resets it, so a
 * check covers the time since the previous one. Tests steer the server with Tell, interrupt the
 * line with Link and let the device sleep with GoAway. The last test has no fixture, because it
 * needs two games in turn on one device.
 */
#include "Core/Conductor.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Host.h"
#include "Engine/Services/LocalServices.h"
#include "Engine/Text/Markup.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattlePauseDialog.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Items/TimedResourceState.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "GameLogic/Profile/ProfileState.h"
#include "QorCore/Language/Language.h"
#include "TouchedGame.h"

#include <gmock/gmock.h>

using namespace Client;
using namespace GameLogic;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// Can't be opened, because it has no template.
class NowhereActivity final : public Activity {
    DESCRIBED_CLASS(NowhereActivity, Activity);
};
DESCRIBE_CLASS(NowhereActivity) { }

/// A player who has finished the lessons, on the home screen.
class LifeTest : public testing::Test {
protected:
    // Subscribes after the home screen has come, so that the screens of the launch don't count as
    // restarts.
    LifeTest()
    {
        Game.Await<HomeActivity>();
        Game.Screens().ActivityChanged.Subscribe([this](const Activity& screen) {
            _restarts += dynamic_cast<const ReconnectActivity*>(&screen) != nullptr;
        });
    }

    // Both screens have something called "Play", so the second touch must wait until the first
    // screen has given way.
    void BeginBattle()
    {
        Game.Touch("Play");
        Game.Await<BattleInformationActivity>();
        Game.Touch("Play");
        Game.Await<BattleActivity>();
    }
    /// The device sleeps while time passes, also for the server, and its date is changed by an hour.
    void GoAway(double minutes)
    {
        const int seconds = int(minutes * 60);
        auto& host = Game.World.Part<Engine::Host>();
        auto& clock = static_cast<Engine::TestClock&>(Game.World.Clock().Source());
        // The clock, the date and the server all move during the pause, so the game finds the
        // whole change at once when it comes back. The server is told the same number of seconds,
        // to keep both sides in step.
        host.SetPaused(true);
        clock.Sleep(seconds);
        // The date moves against the true length, to mislead a game that measures breaks by it: 14
        // minutes look like 74, and 16 look like 44 minutes backwards.
        clock.MoveDate(minutes < 15 ? 3600 : -3600);
        Server.Tell("time " + std::to_string(seconds));
        host.SetPaused(false);
        Game.RunFor(1);
    }
    bool HasRestarted() const { return _restarts > 0; }
    int TakeRestarts() { return std::exchange(_restarts, 0); }

    // The game uses the server and the device, so they are declared before it and outlive it.
    ShippedServer Server {{"--seasoned", "1"}};
    const Engine::DataFolder Device {""};
    TouchedGame Game {Device, Server};

private:
    int _restarts = 0;
};

} // namespace

// The two breaks enclose the limit: after 14 minutes the battle is still there, after 16 the game
// has started anew.
TEST_F(LifeTest, GoesOnAfterABreakUnlessItWasLong)
{
    BeginBattle();
    const int64_t secondsUntilFull = Game.Progress().PveEnergy().GetSecondsUntilFull();
    GoAway(14);
    EXPECT_TRUE(Game.Screens().ExistsInStack<BattleActivity>());
    // Energy must go on filling while the device sleeps, so at least 840 seconds are gone from the
    // wait.
    EXPECT_LE(Game.Progress().PveEnergy().GetSecondsUntilFull(), secondsUntilFull - 14 * 60);
    EXPECT_EQ(TakeRestarts(), 0);
    GoAway(16);
    Game.Await<HomeActivity>();
    EXPECT_EQ(TakeRestarts(), 1);
    EXPECT_EQ(Game.Log.Take(), "");

    // Enough energy is spent now for a reminder.
    BeginBattle();
    auto& calls = Game.World.Part<Engine::LocalServices>().Calls;
    // Leaves only the calls that the coming pause causes.
    calls.clear();
    Game.World.Part<Engine::Host>().SetPaused(true);
    std::vector<std::string> reminders;
    // Whether the next quest is far enough away to be announced depends on the hour.
    std::ranges::copy_if(calls, std::back_inserter(reminders), [](const std::string& call) {
        return call.starts_with("notifications.schedule") && call.find("A postcard") == std::string::npos;
    });
    EXPECT_THAT(reminders,
        ElementsAre(
            HasSubstr("Trail Energy is full"), HasSubstr("The soup"), HasSubstr("The soup"), HasSubstr("The soup")));
    calls.clear();
    Game.World.Part<Engine::Host>().SetPaused(false);
    const auto isWithdrawal = [](const std::string& call) { return call.starts_with("notifications.cancel "); };
    // There may be more withdrawals than reminders counted, since the postcard left out above can
    // be withdrawn too.
    EXPECT_GE(std::ranges::count_if(calls, isWithdrawal), std::ssize(reminders));
}

/// The server loses one request but keeps running.
TEST_F(LifeTest, AsksAgainForAnAnswerThatNeverComes)
{
    Game.Touch("Play");
    Game.Await<BattleInformationActivity>();
    // The silence is intended. Otherwise the game would be slowed to at most twice real time after
    // a second of waiting.
    Game.Speed.WaitsForServer = false;
    Server.Tell("deaf 1");
    Game.Touch("Play");
    Game.Await<BattleActivity>();
    EXPECT_EQ(TakeRestarts(), 0);
}

/// The server keeps running but loses all requests of one kind.
TEST_F(LifeTest, SaysWhenRequestsGetNoAnswer)
{
    auto& connector = Game.Get<ServerConnector>();
    Game.FrameLength = 0.05;
    int connections = 0;
    bool losesLogins = false;
    connector.OnMainServiceConnectionChanged.Subscribe([&](bool isConnected) {
        connections += isConnected;
        // The order covers a single request, so it is repeated at each lost connection to make the
        // next login fail as well.
        if (!isConnected && losesLogins)
            Server.Tell("deaf 1");
    });
    const struct {
        const char* Name;
        std::function<void()> Ask;
        const char* Notice;
    } cases[] = {
        {"list",
            [&] {
                Server.Tell("ignore GetRecommendedAlliancesRequest");
                Game.Screens().StartAllianceActivity();
            },
            "We've lost the connection."},
        {"update",
            [&] {
                Server.Tell("ignore UpdateProgressRequest");
                Game.Player().UpdateProfileName("Wren");
            },
            "Connection lost"},
        {"login",
            [&] {
                Server.Link.Cut();
                Game.RunUntil([&] { return !connector.MainServiceConnected(); });
                losesLogins = true;
                // The lost connection was reported before the flag was set, so the first order is
                // given by hand. It has to come before the line is mended, or the login could get
                // through.
                Server.Tell("deaf 1");
                Server.Link.Mend();
            },
            "Connection lost"},
    };
    for (const auto& [name, ask, notice] : cases) {
        SCOPED_TRACE(name);
        Game.Speed.WaitsForServer = false;
        ask();
        Game.RunUntil([&] { return Game.Shows(notice); });
        Game.Speed.WaitsForServer = true;
        // Counts from the notice on: a connection made in the next 45 seconds would mean that the
        // game keeps trying behind it.
        connections = 0;
        Game.NeedsServer = false;
        Game.RunFor(45);
        Game.NeedsServer = true;
        EXPECT_EQ(connections, 0) << "It goes on for ever";
        // Cleared before the server is put right, so that another lost connection can't make it
        // deaf again.
        losesLogins = false;
        // Lifts the orders of all the cases, whichever of them has just run.
        for (const char* line : {"ignore", "deaf 0", "time 120"})
            Server.Tell(line);
        // Not every notice has a button, so the way home differs.
        if (Game.Shows("OK"))
            Game.TapText("OK");
        else
            Game.Screens().StartHomeActivity();
        Game.Await<HomeActivity>();
        Game.RunUntil([&] { return Game.Player().GetUnsentOperations().IsEmpty(); });
        // The cases share one player. The second one changes the name, and the change must outlast
        // the lost request there and the lost logins in the third.
        EXPECT_EQ(Game.Progress().ProfileState->Name.Unwrap() == "Wren", name != std::string("list"));
    }
}

TEST_F(LifeTest, KeepsABattleOpenWithoutAServer)
{
    BeginBattle();
    Game.Speed.WaitsForServer = false;
    Server.Link.Cut();
    // Each time the attempt to connect fails in another frame after the game has come back.
    for (int frames = 1; frames < 4; ++frames) {
        Game.RunFor(2);
        Game.RunUntil([&] { return Game.Get<ServerConnector>().IsWaitingForServer(); });
        // One, two and three more frames shift the break against the running attempt to connect.
        for (int i = 0; i < frames; ++i)
            Game.RunFrame();
        GoAway(0.5);
        EXPECT_TRUE(Game.IsOnTop<BattleActivity>()) << frames;
    }
    Server.Link.Mend();
    Game.RunUntil([&] { return Game.Get<ServerConnector>().MainServiceConnected(); });
    // The line works again from here, but updates of the progress stay unanswered. That alone must
    // not end the battle either.
    Server.Tell("ignore UpdateProgressRequest");
    Game.Player().TriggerProgressRefresh();
    Game.PressBackKey();
    Game.RunFor(80);
    // Asks for the stack and not the top, because the back key may have put something over the
    // battle.
    EXPECT_TRUE(Game.Screens().ExistsInStack<BattleActivity>());
    EXPECT_EQ(TakeRestarts(), 0);
}

TEST_F(LifeTest, FightsOnWhileStrangersAnswerInPlaceOfTheServer)
{
    BeginBattle();
    const ShippedServer stranger;
    std::string& address = Game.World.Part<ServerSettings>().ServerUrl;
    // Set before the line is cut, so that the attempts to reconnect go to the stranger. Only the
    // address changes; the pin in the settings stays as it was.
    const std::string home = std::exchange(address, "lark://127.0.0.1:" + std::to_string(stranger.Port()) + "/");
    Server.Link.Cut();
    Game.RunUntil([&] { return !Game.Get<ServerConnector>().MainServiceConnected(); });
    Game.RunFor(15);
    EXPECT_THAT(Game.Log.Take(), HasSubstr("UntrustedServerException"));
    EXPECT_TRUE(Game.Screens().ExistsInStack<BattleActivity>());
    Server.Link.Mend();
    address = home;
    Game.RunUntil([&] { return Game.Get<ServerConnector>().MainServiceConnected(); });
    EXPECT_EQ(TakeRestarts(), 0);
    Game.Log.Take();
}

TEST_F(LifeTest, StartsAnewOnceForEachReason)
{
    const int gold = Game.Progress().InventoryState->GetBalance(CurrencyType::Gold);
    // Waits two seconds more on the home screen, so that a second restart for the same reason
    // would be counted.
    const auto awaitRestart = [&](const char* reason) {
        Game.RunUntil([&] { return HasRestarted(); });
        Game.Await<HomeActivity>();
        Game.RunFor(2);
        EXPECT_TRUE(Game.IsOnTop<HomeActivity>());
        EXPECT_EQ(TakeRestarts(), 1) << reason;
    };
    // Repeats everything with a slowed server, whose answers arrive at other moments of the
    // restart.
    for (const char* speed : {"slow 0", "slow 500"}) {
        SCOPED_TRACE(speed);
        Server.Tell(speed);
        Game.Player().Confuse();
        awaitRestart("The server has sent its progress in mid-play");

        // As if a rule had failed after its first change.
        const_cast<GameProgress&>(Game.Progress()).AddEntity(CurrencyType::Gold, 1000);
        // The added gold exists in the game alone, and the restart must replace it with the
        // server's progress, as the end of the round checks.
        Engine::Log::Exception(std::make_exception_ptr(Support::GameLogicException("A rule")));
        Game.World.TakeErrors();
        Game.RunUntil([&] { return Game.Shows("A stone in the way"); });
        // The error causes one restart before its message is shown, and reading the message causes
        // another. Taking the count in between keeps them apart.
        EXPECT_EQ(TakeRestarts(), 1);
        Game.TapText("OK");
        awaitRestart("The player has read what was wrong");
        EXPECT_EQ(Game.Progress().InventoryState->GetBalance(CurrencyType::Gold), gold);
    }
    Game.Log.Take();
}

TEST_F(LifeTest, FindsTheNetworkAgainAfterALongBreak)
{
    Server.Link.Cut();
    GoAway(16);
    // The game starts anew without a line. It is mended after three seconds, and by then the game
    // must not have given up with a notice.
    Game.RunFor(3);
    Server.Link.Mend();
    Game.Await<HomeActivity>();
    EXPECT_FALSE(Game.Shows("Connection lost"));
}

TEST_F(LifeTest, TellsWhyItStartsAnewThoughAnotherRestartFollows)
{
    // The second restart follows at once, and the reason given to the first must still be shown.
    Conductor::ErrorOccurred("conflict");
    Game.Get<Conductor>().DoRestartApp(false);
    Game.RunUntil([&] { return Game.Shows("A wrong turn"); });
    Game.TapText("OK");
    Game.Await<HomeActivity>();

    Conductor::ErrorOccurred("login.failed");
    Game.RunUntil([&] { return Game.Shows("Who goes there?"); });
    Game.TapText("Get help");
    Game.RunUntil([&] { return Game.Shows("Nobody has written this page yet."); });
    Game.Log.Take();
}

TEST_F(LifeTest, DoesWhatTheServerAsksFor)
{
    // Loses and regains the connection, then pauses and resumes the game, and returns whether it
    // is quitting by then.
    const auto comeAgain = [this] {
        Server.Link.Cut();
        Game.RunUntil([&] { return !Game.Get<ServerConnector>().MainServiceConnected(); });
        // The server compares the times of logins and of its wish for a restart in whole seconds.
        Game.RunFor(1);
        Server.Link.Mend();
        Game.RunUntil([&] { return Game.Get<ServerConnector>().MainServiceConnected(); });
        Game.World.Part<Engine::Host>().SetPaused(true);
        Game.World.Part<Engine::Host>().SetPaused(false);
        return Conductor::Quitting();
    };
    // The name contains a piece of markup, which must appear as plain text.
    Server.Push({New<ShowPopupPendingOperation>("", "options.account", List<std::string> {"[<b>Otto"})});
    Game.RunUntil([&] {
        Game.Player().KeepAlive();
        return Game.Shows("News");
    });
    EXPECT_TRUE(Game.Shows(Engine::PlainText("Account [<b>Otto")));
    Game.TapBeside();
    Game.Await<HomeActivity>();

    Support::LanguageOverrides texts;
    texts.Set("English", {{{"dialog.reconnect.message.server.tricks", "It played with marked cards."}}});
    QorCore::Language::UpdateConfiguration(texts);
    // The pardon has to come before the tap, because the game can reach the home screen again only
    // if the server lets the player in.
    const auto expectBan = [&](const std::string& order, const std::string& title, const std::string& message) {
        Server.Tell("ban " + order);
        Game.RunUntil([&] { return Game.Shows(title); });
        EXPECT_TRUE(Game.Shows(message)) << order;
        Server.Tell("pardon");
        Game.TapText("OK");
        Game.Await<HomeActivity>();
    };
    expectBan("0 server.tricks", "Account blocked",
        "This account is blocked for good. It played with marked cards.\n\n"
        "If you think that's a mistake, ask our support.");
    // No text is set for this reason, so the general sentence takes its place.
    expectBan("0 server.unheard", "Account blocked",
        "This account is blocked for good because it broke our rules. If you think that's a mistake, ask our support.");

    EXPECT_FALSE(comeAgain());
    // Cut before the order is given, so that the game can learn of it only when it connects again.
    Server.Link.Cut();
    Server.Tell("restart");
    EXPECT_TRUE(comeAgain());
    Game.Log.Take();
}

TEST_F(LifeTest, StartsAnewWhenNothingFollowsTheFirstScreen)
{
    Game.Get<Conductor>().DoRestartApp(false);
    Game.Await<ReconnectActivity>();
    // This screen can't be opened, so nothing would follow the first one. The game must report
    // that and find its way home after the tap.
    Game.Screens().StartActivityAsync<NowhereActivity>();
    Game.RunUntil([&] { return Game.Shows("A stone in the way"); });
    Game.TapText("OK");
    Game.Await<HomeActivity>();
    Game.Log.Take();
}

TEST_F(LifeTest, LoadsNothingForScreensThatWereSeenShortlyBefore)
{
    const auto goThere = [this] {
        Game.Screens().StartCollectionActivity();
        Game.Await<CollectionActivity>();
        Game.RunFor(1);
        Game.Screens().StartHomeActivity();
        Game.Await<HomeActivity>();
        Game.RunFor(5);
    };
    // The first visit may load files. The reader is set after it, so it records what the second
    // visit asks for.
    goThere();
    std::string files;
    Game.World.Resources().SetFileReader([&](const std::string& file) {
        files += file + " ";
        return std::nullopt;
    });
    goThere();
    EXPECT_EQ(files, "");
}

TEST(Popups, AreShownAfterAKillInABattle)
{
    ShippedServer server {{"--seasoned", "1"}};
    const Engine::DataFolder device("");
    // Tries for up to five seconds and returns the outcome instead of failing, so it can also show
    // that a text stays away.
    const auto awaitText = [](TouchedGame& game, const char* text) {
        for (int i = 0; i < 10 && !game.Shows(text); ++i) {
            game.Player().KeepAlive();
            game.RunFor(0.5);
        }
        return game.Shows(text);
    };
    {
        TouchedGame game(device, server);
        game.Await<HomeActivity>();
        game.Touch("Play");
        game.Await<BattleInformationActivity>();
        game.Touch("Play");
        game.Await<BattleActivity>();
        game.Touch("Pause");
        game.AwaitDialog<BattlePauseDialog>();
        server.Push({New<ShowPopupPendingOperation>("", "options.account", List<std::string> {"Otto"}),
            New<ShowPopupPendingOperation>("", "alliance.popup.kicked")});
        // The popups wait at the server's side or in the game while the battle is paused, and
        // neither may show.
        EXPECT_FALSE(awaitText(game, "News"));
        EXPECT_FALSE(game.Shows("Alliance"));
    }
    // The block has ended the first game in mid-battle, while the server and the device's data
    // remain for this one.
    TouchedGame game(device, server);
    game.Await<HomeActivity>();
    // The popup pushed last is expected first, and the other one is awaited after it has been
    // closed.
    EXPECT_TRUE(awaitText(game, "Alliance")) << game.Top();
    game.TapText("All right");
    EXPECT_TRUE(awaitText(game, "News")) << game.Top();
}
