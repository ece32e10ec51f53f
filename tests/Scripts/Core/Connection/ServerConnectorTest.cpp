/*
 * Tests how a running game finds, keeps and regains its connection and its account. Where real
 * accounts matter a server process answers, and where exact bytes or refusals matter a scripted
 * server does. Two clocks are at work: frames move the game's time in steps of any size, while
 * sockets and server threads take real time, so some tests wait for both. Errors are read from the
 * game's log.
 */
#include "Core/Connection/ServerConnector.h"

#include "Configuration/ConfigurationManager.h"
#include "Engine/Files/PreferenceStore.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameServer/ServerProcess.h"
#include "GameServer/TestClient.h"
#include "Networking/GameTime.h"
#include "Networking/Messages/AccountMessages.h"
#include "QorCore/Components/Registry.h"
#include "Scripts/Core/RunningGame.h"
#include "Scripts/Networking/ScriptedSession.h"

#include <fstream>
#include <future>
#include <gmock/gmock.h>

using namespace Client;
using namespace Support;
using namespace Networking;
using Engine::DataFolder;
using testing::HasSubstr;
namespace fs = std::filesystem;

namespace {

// Conductor is not in this list, so the tests look at the error code in the log and then go on
// with the same connector.
constexpr const char* Managers = "ServerConnector CrashDetection OnboardingTracker LogEventTracker";

/// The error code with which the game would have restarted.
std::string ErrorCodeIn(const std::string& log)
{
    constexpr std::string_view Mark = "fully loaded. ErrorCode: ";
    const size_t mark = log.find(Mark);
    // Takes what stands between the mark and the end of its line: a line ending in "ErrorCode:
    // network" gives "network". Without the mark the result is empty, which the tests read as no
    // error. If the line break is missing, the length is too large and substr stops at the end of
    // the text.
    return mark == log.npos ? "" : log.substr(mark + Mark.size(), log.find('\n', mark) - mark - Mark.size());
}

} // namespace

TEST(ServerConnector, KeepsTheAccountWhateverHappensToTheGame)
{
    const GameServer::ServerProcess server(*GameServer::MakeConfiguration());
    // This folder is all that the runs below share on the player's side, so whatever a later game
    // knows of the account comes from here or from the server.
    const DataFolder data("");
    // Starts the game, kills it and returns the id by which the server knows the player.
    const auto play = [&](const std::function<void(RunningGame&)>& doMore = {}) {
        RunningGame game(data, server.Port(), server.Pin(), Managers);
        game.Connector->OnAppIniCompleted();
        game.RunUntil([&] { return game.Connector->MainServiceConnected(); });
        if (doMore)
            doMore(game);
        return game.Connector->PlayerId().ToString();
    };
    const std::string player = play();
    EXPECT_FALSE(player.empty());
    EXPECT_EQ(play(), player);

    // Overwrites the preferences with something that can't be opened. The account must be found
    // without them, and the errors that this causes are expected and taken out.
    std::ofstream(data.Path() / "preferences.db") << "no database at all, but a long text for one";
    EXPECT_EQ(play([](RunningGame& game) { game.World.TakeErrors(); }), player);

    // The secret is damaged, and later readable again.
    const std::string secret = *data.Read("secret");
    // Changes the first character and keeps the length.
    data.Write("secret", "?" + secret.substr(1));
    {
        RunningGame game(data, server.Port(), server.Pin(), Managers);
        game.Connector->OnAppIniCompleted();
        std::string log;
        // Take hands out only what is new in the log, so the pieces are joined until the code is
        // complete.
        game.RunUntil([&] { return !ErrorCodeIn(log += game.Log.Take()).empty(); });
        EXPECT_EQ(ErrorCodeIn(log), "login.failed");
        data.Write("secret", secret);
        // The same connector tries again, without a new start of the game. It has to read the
        // secret afresh instead of keeping the damaged one.
        game.Connector->ReconnectIfNeeded(false);
        game.RunUntil([&] { return game.Connector->MainServiceConnected(); });
        EXPECT_EQ(game.Connector->PlayerId().ToString(), player);
    }

    // As after a restored backup: the id without its secret.
    data.Delete("secret");
    // The id alone does not open the old account. A new player is registered, and the next run
    // must find this one again.
    const std::string newPlayer = play();
    EXPECT_NE(newPlayer, player);
    EXPECT_EQ(play(), newPlayer);
}

TEST(ServerConnector, PlaysOnWhenTheAccountCannotBeStoredAndTriesAgain)
{
    const GameServer::ServerProcess server(*GameServer::MakeConfiguration());
    const DataFolder data("");
    // A file with the name of the folder makes saving fail.
    data.Write("keys", "In the way of the folder");
    std::string player;
    {
        RunningGame game(data, server.Port(), server.Pin(), Managers);
        game.Connector->OnAppIniCompleted();
        game.RunUntil([&] { return game.Connector->MainServiceConnected(); });
        player = game.Connector->PlayerId().ToString();
        EXPECT_THAT(game.Log.Take(), HasSubstr("The account can't be saved"));
        // The id is absent from the preferences while the account is unsaved. That it appears
        // later is the sign that saving has worked.
        EXPECT_FALSE(game.World.Part<Engine::PreferenceStore>().HasKey("DeviceId"));
        // With the way clear, the connector must save by itself, with no call from here and
        // nothing more in the log.
        data.Delete("keys");
        game.RunUntil([&] { return game.World.Part<Engine::PreferenceStore>().HasKey("DeviceId"); }, 0.02);
        EXPECT_EQ(game.Log.Take(), "");
    }
    // Only a new game on the same folder proves that the account was really stored.
    RunningGame game(data, server.Port(), server.Pin(), Managers);
    game.Connector->OnAppIniCompleted();
    game.RunUntil([&] { return game.Connector->MainServiceConnected(); });
    EXPECT_EQ(game.Connector->PlayerId().ToString(), player);
}

TEST(ServerConnector, HandlesMessagesOnceTheGameHasStarted)
{
    const GameServer::ServerProcess server(*GameServer::MakeConfiguration());
    const DataFolder data("");
    RunningGame game(data, server.Port(), server.Pin(), Managers);
    std::vector<std::string> events;
    game.Connector->OnRegistrationComplete.Subscribe([&](const RegistrationResponse& response) {
        EXPECT_TRUE(response.Progress);
        events.push_back("registered");
    });
    game.Connector->OnMainServiceConnectionChanged.Subscribe([&](bool isConnected) {
        // The state must have changed before the event is fired, so that a handler can rely on it.
        EXPECT_EQ(game.Connector->MainServiceConnected(), isConnected);
        events.push_back(isConnected ? "connected" : "lost");
    });
    // Real time, because a connection made too early would need it to show up in the events.
    const auto start = std::chrono::steady_clock::now();
    game.RunUntil([&] { return std::chrono::steady_clock::now() > start + std::chrono::milliseconds(300); });
    EXPECT_TRUE(events.empty());

    // Without a connection, requests fail at once.
    std::string error;
    const auto takeError = [&](const std::string& code) { error = code; };
    const auto fail = [](const CheckPlayerNameResponse&) { FAIL(); };
    // The error arrives within the call, with no frame in between, and the handler for answers
    // must not run.
    game.Connector->CheckPlayerName("Otto", fail, takeError);
    EXPECT_EQ(error, "offline");
    // With true the lost message is nobody's concern. With false, as below, it leads to an error.
    game.Connector->SendMainServiceMessage(PingRequest(), true);
    EXPECT_EQ(ErrorCodeIn(game.Log.Take()), "");
    game.Connector->SendMainServiceMessage(PingRequest(), false);
    EXPECT_EQ(ErrorCodeIn(game.Log.Take()), "network.offline");

    game.Connector->OnAppIniCompleted();
    game.RunUntil([&] { return game.Connector->MainServiceConnected(); });
    game.Connector->CloseMainConnection();
    EXPECT_EQ(events, (std::vector<std::string> {"registered", "connected", "lost"}));
    game.World.Frame(20);
    EXPECT_EQ(events.size(), 3u) << "No connection was requested";
    game.Connector->ReconnectIfNeeded(false);
    // The fourth event is the new connection. The player is known by now and is not registered
    // again.
    game.RunUntil([&] { return events.size() == 4; });

    // Names of a wrong length don't reach the server.
    auto& profile = *QorCore::Registry::Instance().Get<ConfigurationManager>().LogicConfiguration()->Profile;
    // Changes the limits on the client's side, so the lengths below do not depend on the content.
    profile.MinPlayerNameLength = 3;
    profile.MaxPlayerNameLength = 16;
    std::vector<std::pair<std::string, std::string>> answers;
    const auto takeAnswer = [&](const CheckPlayerNameResponse& answer) {
        answers.emplace_back(answer.Name.Unwrap(), answer.Error.value_or("good"));
    };
    for (const char* name : {"ab", "abc", "1234567890123456789012345"})
        game.Connector->CheckPlayerName(name, takeAnswer, takeError);
    // Names that are refused here are answered before the one that goes to the server. That is why
    // the order is ab, the long name and then abc, although abc was asked second.
    game.RunUntil([&] { return answers.size() == 3; });
    EXPECT_EQ(answers[0].second, "too_short");
    EXPECT_EQ(answers[1].second, "too_long");
    EXPECT_EQ(answers[2].first + " " + answers[2].second, "abc good");
}

TEST(ServerConnector, ReconnectsUnnoticedUntilTheLinkIsGoneForTooLong)
{
    GameServer::ServerProcess server(*GameServer::MakeConfiguration());
    const DataFolder data("");
    RunningGame game(data, server.Port(), server.Pin(), Managers);
    game.Connector->OnAppIniCompleted();
    const auto isConnected = [&] { return game.Connector->MainServiceConnected(); };
    game.RunUntil(isConnected);
    // Empties the log, so that the first cut sees only its own errors.
    game.Log.Take();

    const auto cutFor = [&](double seconds) {
        server.Link.Cut();
        // Measured on the game's clock, by which the connector's patience is counted. The link is
        // mended before the log is read, so the next step starts with a working one.
        const double end = game.World.Clock().UnscaledTime() + seconds;
        game.RunUntil([&] { return game.World.Clock().UnscaledTime() > end; }, 0.02);
        server.Link.Mend();
        return ErrorCodeIn(game.Log.Take());
    };
    // Three seconds without a link are bridged in silence, fifteen are not. After that error the
    // test asks for the connection itself.
    EXPECT_EQ(cutFor(3), "");
    game.RunUntil(isConnected);
    EXPECT_EQ(cutFor(15), "network");
    // The player taps the button.
    game.Connector->ReconnectIfNeeded(false);
    game.RunUntil(isConnected);
}

TEST(ServerConnector, FollowsRedirectsMendsLinksAndTellsWhyTheRestFails)
{
    using Script = ScriptedServer::Script;
    // Known only once a server runs, but the redirect is written before that. The script therefore
    // reads it when it is played, on the server's side, which is why it is atomic.
    std::atomic<int> port = 0;
    std::vector<Ref<LoginRequest>> logins;
    const auto refuse = [](std::string line) {
        return Script([line = std::move(line)](TlsStream& stream) {
            // Takes the client's opening line, answers with the given one and then waits for the
            // client to hang up.
            ProtocolNegotiator::ReadLine(stream);
            ScriptedServer::Write(stream, line + "\n");
            ScriptedServer::Drain(stream);
        });
    };
    // Sends the client back to the same server, where the next connection in the list is waiting.
    const Script redirect
        = [&](TlsStream& stream) { refuse("try lark://127.0.0.1:" + std::to_string(port) + "/")(stream); };
    // Lets the player in, sends these bytes and hangs up.
    const auto send = [&](std::string bytes) {
        return Script([&logins, bytes = std::move(bytes)](TlsStream& stream) {
            logins.push_back(ScriptedSession(stream).Welcome());
            ScriptedServer::Write(stream, bytes);
        });
    };
    const Script welcome = [&](TlsStream& stream) {
        logins.push_back(ScriptedSession(stream).Welcome());
        ScriptedServer::Drain(stream);
    };
    const Script fail = [](TlsStream& stream) {
        ScriptedSession session(stream);
        session.Welcome();
        session.Send(ErrorResponse("server.idle"));
        ScriptedServer::Drain(stream);
    };
    // The length is given because the text would otherwise end at the first zero byte. With five
    // bytes after it the message is complete and fails as nonsense. With two the link breaks in
    // the middle of it, which is mended like any broken link.
    const std::string header("\x05\0\0\0", 4);
    struct Case {
        const char* Name;
        std::vector<Script> Connections;
        /// Without one the player plays on in the end.
        std::string Code;
    };
    // Three redirects in a row are followed, the fourth is one too many. A broken link leads to a
    // second login, while a refusal or an error from the server ends the attempt with its code.
    const Case cases[] = {
        {"old version", {refuse("deprecated")}, "api.deprecated"},
        {"three redirects", {redirect, redirect, redirect, welcome}, ""},
        {"four redirects", {redirect, redirect, redirect, redirect}, "api.TooManyRedirects"},
        {"failure", {fail}, "server.idle"},
        {"broken link", {send(""), welcome}, ""},
        {"link broken in a message", {send(header + "ab"), welcome}, ""},
        {"nonsense", {send(header + "abcde")}, "network.protocol"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        logins.clear();
        {
            // Server and game live in this inner scope, so the logins are looked at after both are
            // gone.
            const ScriptedServer server(c.Connections);
            port = server.Port();
            const KnownDevice device;
            // The game time is shared by the whole process. Without this, the time learned in one
            // case would be sent in the first login of the next, where 0 is expected.
            GameTime::ForceResyncOnNextLogin();
            RunningGame game(device, server.Port(), ScriptedServer::Certificate().Pin(), Managers);
            game.Connector->OnAppIniCompleted();
            // The cases with two connections are those with a broken link, and they must see
            // exactly one loss. Redirects do not count as losses.
            int losses = c.Connections.size() == 2 ? 1 : 0;
            game.Connector->OnMainServiceConnectionChanged.Subscribe(
                [&](bool isConnected) { losses -= isConnected ? 0 : 1; });
            std::string code;
            game.RunUntil([&] {
                code = ErrorCodeIn(game.Log.Take());
                // Being connected is not enough for a broken link, as the first welcome connects
                // too. The loss must have come before.
                return !code.empty() || (c.Code.empty() && losses == 0 && game.Connector->MainServiceConnected());
            });
            EXPECT_EQ(code, c.Code);
        }
        for (size_t i = 0; i < logins.size(); ++i) {
            EXPECT_EQ(logins[i]->DeviceId, "device");
            EXPECT_EQ(logins[i]->AuthToken.Unwrap(), "token");
            // Only the first login opens a session. A later one continues it and sends the server
            // time learned from the first.
            EXPECT_EQ(logins[i]->IsNewSession, i == 0);
            EXPECT_EQ(logins[i]->AppLaunchTime, i == 0 ? 0 : ScriptedSession::ServerTime);
        }
    }
}

TEST(ServerConnector, IsPatientWithASlowLink)
{
    // These two let the test and the server's thread take turns: one tells that half a message is
    // out, the other allows the second half.
    std::promise<void> isHalfSent;
    std::promise<void> goOn;
    const ScriptedServer server([&](TlsStream& stream) {
        ScriptedSession session(stream);
        const auto news = session.Encode(PingResponse());
        stream.Write(news.first(news.size() / 2));
        isHalfSent.set_value();
        goOn.get_future().wait();
        stream.Write(news.subspan(news.size() / 2));
        session.Welcome();
        ScriptedServer::Drain(stream);
    });
    const KnownDevice device;
    RunningGame game(device, server.Port(), ScriptedServer::Certificate().Pin(), Managers);
    game.Connector->OnAppIniCompleted();
    isHalfSent.get_future().wait();
    // Gives the first half real time to arrive before the game's clock jumps.
    const auto start = std::chrono::steady_clock::now();
    game.RunUntil([&] { return std::chrono::steady_clock::now() > start + std::chrono::milliseconds(300); });
    // The long silence falls in the middle of a message. It must not count as a lost link, so the
    // welcome that follows still connects.
    game.World.Frame(25);
    // In its next frame the connector sees that time has passed. The rest must not have come by then.
    game.World.Frame(0.001);
    goOn.set_value();
    game.RunUntil([&] { return game.Connector->MainServiceConnected(); });
}

TEST(ServerConnector, MarksItsHashesForTheServer)
{
    ServerConnector connector;
    for (int i = 0; i < 20; ++i) {
        // Each bit was combined with the one below it. This reverses it.
        uint64_t number = uint64_t(connector.GetNewHash());
        for (int shift = 1; shift < 64; shift *= 2)
            number ^= number << shift;
        // Bits 31 and 63 must be clear. A random number has both clear one time in four, so twenty
        // hashes hardly pass by chance.
        EXPECT_EQ(number & 0x8000'0000'8000'0000, 0u);
    }
}
