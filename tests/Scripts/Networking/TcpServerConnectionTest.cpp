/*
 * Runs a TcpServerConnection against a scripted server on this machine and checks what it
 * delivers, which state it reaches and how it words the reason for its end. The messages are plain
 * text, so a script can build frames by hand, broken ones included. The test drives the connection
 * by updating it in a loop. Timeouts follow the shared clock now, which tests move forward and
 * don't reset, so each test counts from where the last one left it.
 */
#include "Networking/TcpServerConnection.h"

#include "Networking/ServerApiVersion.h"
#include "Networking/VerifyingTlsAuthentication.h"
#include "Scripts/Networking/ScriptedServer.h"

#include <cstring>
#include <future>
#include <gmock/gmock.h>

using namespace Support;
using namespace Networking;
using namespace std::chrono_literals;

namespace {

/// A message whose payload is its text.
struct Text {
    static constexpr std::string_view ClassName = "Text";
    std::string Value;
};

class TextEncoder final : public IEncoder<Text> {
public:
    int Encode(std::span<uint8_t> buffer, const Text& data) override
    {
        // The span is as large as the payload may be, so 524288 characters pass and one more
        // throws. The connection then ends with this exception as its reason.
        if (data.Value.size() > buffer.size())
            throw ProtocolException("Too long");
        std::memcpy(buffer.data(), data.Value.data(), data.Value.size());
        return int(data.Value.size());
    }
};

class TextDecoder final : public IDecoder<Text> {
public:
    Ref<Text> Decode(std::span<const uint8_t> payload) override
    {
        if (payload.empty())
            throw ProtocolException("Nothing to read");
        return New<Text>(Text {{payload.begin(), payload.end()}});
    }
};

using TextConnection = TcpServerConnection<Text, Text>;
using State = TcpServerConnectionState;

/// A clock that stands still unless a test moves it.
std::atomic<TextConnection::Clock::time_point> now {TextConnection::Clock::time_point(100h)};

std::shared_ptr<const VerifyingTlsAuthentication> Pinned(std::string_view pin)
{
    return std::make_shared<VerifyingTlsAuthentication>(pin);
}

// The default pin is the one of the script's certificate. The connection gets a function that
// loads now on each call, so moving now also affects connections that already exist.
TextConnection Connect(
    int port, std::string_view pin = ScriptedServer::Certificate().Pin(), const std::string& host = "127.0.0.1")
{
    return TextConnection(false, host, port, std::make_unique<TextEncoder>(), std::make_unique<TextDecoder>(),
        EvaFrame::MaxPayloadSize, EvaFrame::MaxPayloadSize, Pinned(pin),
        ProtocolNegotiator(ServerApiVersion::ApiVersion), [] { return now.load(); });
}

/// Updates the connection, as the game does in every frame, until the condition holds.
template <typename Condition> void UpdateUntil(TextConnection& connection, Condition condition)
{
    // Measured with the real clock, since now stands still while this loop waits.
    const auto deadline = std::chrono::steady_clock::now() + 20s;
    while (!condition()) {
        if (std::chrono::steady_clock::now() > deadline)
            throw std::runtime_error("The condition never came true");
        connection.UpdateAndPeek();
        std::this_thread::sleep_for(1ms);
    }
}

std::string Receive(TextConnection& connection)
{
    // Peeking leaves the message in its place, so the call after the loop finds it there.
    UpdateUntil(connection, [&] { return connection.UpdateAndPeek() != nullptr; });
    return connection.UpdateAndReceive()->Value;
}

/// Waits for the end and returns its reason.
std::string EndOf(TextConnection& connection)
{
    UpdateUntil(connection, [&] { return connection.Closed(); });
    return FailureText(connection.Error());
}

std::string Header(int size)
{
    // The bytes of the int as they lie in memory, so 5 becomes 05 00 00 00 on a little-endian
    // machine.
    return {reinterpret_cast<const char*>(&size), sizeof size};
}

std::string Frame(const std::string& payload)
{
    return Header(int(payload.size())) + payload;
}

} // namespace

TEST(TcpServerConnectionTest, CarriesMessagesBothWays)
{
    std::string handshake;
    ScriptedServer server([&](TlsStream& stream) {
        // The first messages don't wait for the answer to the handshake.
        handshake = ProtocolNegotiator::ReadLine(stream);
        // Both frames are read before anything is answered, so a client that held them back until
        // the ok would hang here.
        const std::string login = ScriptedServer::ReadFrame(stream);
        const std::string second = ScriptedServer::ReadFrame(stream);
        // One write carries the end of the handshake and two frames, which the client has to
        // split. The frames go back in reverse, so the test sees the server's order.
        ScriptedServer::Write(stream, "ok\r\n" + Frame(second) + Frame(login));
        ScriptedServer::Write(stream, Frame(ScriptedServer::ReadFrame(stream)));
        ScriptedServer::Drain(stream);
    });
    TextConnection connection = Connect(server.Port());
    connection.Send({"login"}, true);
    connection.Send({"second"}, false);

    EXPECT_EQ(Receive(connection), "second");
    EXPECT_EQ(connection.State(), State::Connected);
    EXPECT_EQ(Receive(connection), "login");
    connection.Send({std::string(EvaFrame::MaxPayloadSize, 'x')}, false);
    EXPECT_EQ(Receive(connection).size(), size_t(EvaFrame::MaxPayloadSize));
    EXPECT_EQ(handshake, "v3.2");
    EXPECT_FALSE(connection.Closed());
}

TEST(TcpServerConnectionTest, TellsWhyTheServerEndedIt)
{
    // With its newline this answer is still taken whole; a 128th character in place of the newline
    // makes it too long.
    const std::string longest(127, 'x');
    // An end between frames or within the four bytes of a header is reported as a plain end, while
    // an end within a payload is reported with the progress, such as 2 of 5 bytes.
    const std::pair<std::string, std::string> cases[] = {
        {"", "IOException: The connection ended during the protocol handshake"},
        {"ok", "IOException: The connection ended during the protocol handshake"},
        {"OK\n", "IncompatibleProtocolException: OK"},
        {"try lark://other:8443/\r\n", "IncompatibleProtocolException: try lark://other:8443/"},
        {longest + "\n", "IncompatibleProtocolException: " + longest},
        {longest + "x", "ProtocolException: Too long protocol handshake response"},
        {"ok\n", "IOException: The connection ended"},
        {"ok\n" + Header(5).substr(0, 3), "IOException: The connection ended"},
        {"ok\n" + Header(5) + "ab",
            "ProtocolException: Interrupted message of type Text (2/5 bytes) ---> IOException: The connection ended"},
        {"ok\n" + Header(0), "ProtocolException: Nothing to read"},
        {"ok\n" + Header(524289), "ProtocolException: Invalid frame size 524289 (524288 max)"},
        {"ok\n" + Header(-1), "ProtocolException: Invalid frame size -1 (524288 max)"},
    };
    for (const auto& [answer, error] : cases) {
        ScriptedServer server([&](TlsStream& stream) {
            ProtocolNegotiator::ReadLine(stream);
            ScriptedServer::Write(stream, answer);
        });
        TextConnection connection = Connect(server.Port());
        EXPECT_EQ(EndOf(connection), error);
        // The state stays at the last stage reached. The answer ok without its newline doesn't
        // complete the negotiation.
        EXPECT_EQ(connection.State(), answer.starts_with("ok\n") ? State::Connected : State::ProtocolNegotiation);
    }
}

TEST(TcpServerConnectionTest, HearsTheRefusalThoughItCannotSendAnyMore)
{
    ScriptedServer server([](TlsStream& stream) { ScriptedServer::Write(stream, "deprecated\n"); });
    TextConnection connection = Connect(server.Port());
    // Twenty payloads of 512 KiB make 10 MiB, which the script doesn't read. The refusal must win
    // over the failure to write.
    for (int i = 0; i < 20; ++i)
        connection.Send({std::string(EvaFrame::MaxPayloadSize, 'x')}, true);
    EXPECT_EQ(EndOf(connection), "IncompatibleProtocolException: deprecated");
}

TEST(TcpServerConnectionTest, DeliversWhatCameBeforeTheEnd)
{
    ScriptedServer server([](TlsStream& stream) {
        ProtocolNegotiator::ReadLine(stream);
        ScriptedServer::Write(stream, "ok\n" + Frame("first") + Frame("last"));
    });
    TextConnection connection = Connect(server.Port());
    // Waiting for the end only peeks, so both messages are still queued when the connection has
    // closed.
    EXPECT_EQ(EndOf(connection), "IOException: The connection ended");
    EXPECT_EQ(Receive(connection), "first");
    EXPECT_EQ(Receive(connection), "last");
    EXPECT_FALSE(connection.UpdateAndReceive());
}

TEST(TcpServerConnectionTest, AcceptsOnlyTheServerWithThePin)
{
    const std::string pin = ScriptedServer::Certificate().Pin();
    const std::string other = ServerCertificate(ServerCertificate::Generate()).Pin();
    // A valid pin of another certificate, then none, one that lacks its first two characters, one
    // with two too many, and 64 letters that aren't hex digits.
    for (const std::string& wrong : {other, std::string(), pin.substr(2), pin + "00", std::string(64, 'g')}) {
        ScriptedServer server(ScriptedServer::Drain);
        TextConnection connection = Connect(server.Port(), wrong);
        EXPECT_THAT(EndOf(connection), testing::StartsWith("UntrustedServerException: ")) << wrong;
        EXPECT_EQ(connection.State(), State::TlsNegotiation);
    }
}

TEST(TcpServerConnectionTest, TellsThatNobodyAnswers)
{
    constexpr int NobodysPort = 1;
    TextConnection refused = Connect(NobodysPort);
    EXPECT_THAT(EndOf(refused), testing::StartsWith("SocketException: connect: "));
    EXPECT_EQ(refused.State(), State::Connecting);

    TextConnection unknown = Connect(NobodysPort, "", "not a host");
    EXPECT_THAT(EndOf(unknown), testing::StartsWith("IOException: Cannot find the host: "));

    // The connection is never accepted, so it waits in the handshake.
    const TcpListener silent(0);
    TextConnection waiting = Connect(silent.Port());
    waiting.SetResponseTimeout(10);
    waiting.Send({"login"}, true);
    // The system completes the TCP connection for a listener that hasn't accepted it, which takes
    // the client as far as the TLS negotiation.
    UpdateUntil(waiting, [&] { return waiting.State() == State::TlsNegotiation; });
    EXPECT_FALSE(waiting.Closed());
    now = now.load() + 11s;
    EXPECT_EQ(EndOf(waiting), "IOException: Network timeout");
}

TEST(TcpServerConnectionTest, PingsAnIdleServerAndGivesUpOnASilentOne)
{
    std::promise<void> answerPing;
    ScriptedServer server([&](TlsStream& stream) {
        ProtocolNegotiator::ReadLine(stream);
        ScriptedServer::Write(stream, "ok\n" + Frame(ScriptedServer::ReadFrame(stream)));
        const std::string ping = ScriptedServer::ReadFrame(stream);
        answerPing.get_future().wait();
        // A few bytes are a sign of life too.
        ScriptedServer::Write(stream, Header(4).substr(0, 3));
        ScriptedServer::ReadFrame(stream);
        ScriptedServer::Drain(stream);
    });
    TextConnection connection = Connect(server.Port());
    connection.SetResponseTimeout(10);
    connection.SetKeepAlive(15, {"ping"});
    connection.Send({"login"}, true);
    EXPECT_EQ(Receive(connection), "login");

    // Exactly 15 seconds without traffic don't trigger the ping yet; the 16th does.
    now = now.load() + 15s;
    connection.UpdateAndReceive();
    EXPECT_FALSE(connection.IsResponsePending());
    now = now.load() + 1s;
    connection.UpdateAndReceive();
    EXPECT_TRUE(connection.IsResponsePending());

    // 9 of the 10 seconds allowed for the answer have passed, so the connection is still open
    // though it no longer counts as receiving.
    now = now.load() + 9s;
    connection.UpdateAndReceive();
    EXPECT_FALSE(connection.IsReceiving());
    answerPing.set_value();
    UpdateUntil(connection, [&] { return !connection.IsResponsePending(); });
    UpdateUntil(connection, [&] { return connection.IsReceiving(); });

    // The ping counts from when it was sent, so the next one is due.
    now = now.load() + 7s;
    // Counted from the login's answer, the ping went out at second 16 and it is now 32, which is
    // 16 seconds later and over the 15.
    connection.UpdateAndReceive();
    EXPECT_TRUE(connection.IsResponsePending());
    // Exactly 10 seconds after the second ping is still within the limit; the second after that
    // ends the connection.
    now = now.load() + 10s;
    connection.UpdateAndReceive();
    connection.UpdateAndReceive();
    EXPECT_FALSE(connection.Closed());
    now = now.load() + 1s;
    EXPECT_EQ(EndOf(connection), "IOException: Network timeout");
}

TEST(TcpServerConnectionTest, AStalledLinkDoesntBlockTheGame)
{
    std::promise<void> end;
    ScriptedServer server([&](TlsStream& stream) {
        ScriptedServer::Write(stream, "ok\n");
        end.get_future().wait();
    });
    TextConnection connection = Connect(server.Port());
    UpdateUntil(connection, [&] { return connection.State() == State::Connected; });
    connection.SetResponseTimeout(10);
    now = now.load() + 1s;
    // More than the system buffers.
    for (int i = 0; i < 40; ++i)
        connection.Send({std::string(EvaFrame::MaxPayloadSize, 'x')}, true);
    now = now.load() + 11s;
    // The script reads nothing, so the 20 MiB can't drain, and the update has to notice that the
    // time is up instead of waiting for the write.
    EXPECT_EQ(EndOf(connection), "IOException: Network timeout");
    end.set_value();
}

TEST(TcpServerConnectionTest, KeepsTheReasonThatTheClientGave)
{
    std::promise<void> gone;
    ScriptedServer server([&](TlsStream& stream) {
        ScriptedServer::Write(stream, "ok\n");
        ScriptedServer::Drain(stream);
        gone.set_value();
    });
    TextConnection connection = Connect(server.Port());
    UpdateUntil(connection, [&] { return connection.State() == State::Connected; });
    connection.Close(nullptr);
    EXPECT_FALSE(connection.Closed());
    // No update runs between Close and this wait, so the server must see the end without the
    // game's help.
    gone.get_future().wait();
    EXPECT_EQ(EndOf(connection), "");

    connection.Send({"too late"}, true);
    EXPECT_EQ(FailureText(connection.Error()), "");
    // The first Close gave no reason, and a later one can still supply it.
    connection.Close(std::make_exception_ptr(Exception("login.failed")));
    EXPECT_EQ(EndOf(connection), "Exception: login.failed");
}

TEST(TcpServerConnectionTest, CanBeDroppedAtAnyStage)
{
    for (const State state : {State::Connecting, State::TlsNegotiation, State::ProtocolNegotiation, State::Connected}) {
        ScriptedServer server([](TlsStream& stream) {
            ScriptedServer::Write(stream, "ok\n");
            ScriptedServer::Drain(stream);
        });
        // Declared after the server, so it is destroyed first, while the server still exists.
        TextConnection connection = Connect(server.Port());
        // A comparison with >= because a connection can pass several stages between two looks at
        // it. It relies on the order of the states.
        UpdateUntil(connection, [&] { return connection.State() >= state; });
    }
}

TEST(TcpServerConnectionTest, AMessageThatCannotBeWrittenEndsIt)
{
    ScriptedServer server(ScriptedServer::Drain);
    TextConnection connection = Connect(server.Port());
    connection.Send({std::string(EvaFrame::MaxPayloadSize + 1, 'x')}, false);
    EXPECT_EQ(EndOf(connection), "ProtocolException: Too long");
}
