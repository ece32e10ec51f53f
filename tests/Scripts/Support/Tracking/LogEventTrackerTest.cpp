/*
 * Plays short games with a handful of managers, writes to the log and checks what LogEventTracker
 * queues, keeps on the device, sends and drops. Events reach the server in two ways: with the
 * login, for those of an earlier run, and in a ClientEventsRequest after a flush. Scripted servers
 * note what arrives and answer with an acknowledgement or an error. The last test needs no server
 * and takes batches from the tracker by hand. Games that share a KnownDevice also share the stored
 * queue, so the first has to be gone before the second starts.
 */
#include "Support/Tracking/LogEventTracker.h"

#include "Engine/Host/Host.h"
#include "Networking/Messages/TrackingMessages.h"
#include "Scripts/Core/RunningGame.h"
#include "Scripts/Networking/ScriptedSession.h"

#include <gmock/gmock.h>

using namespace Client;
using namespace Networking;
using Support::QorLog;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr const char* Managers = "Logging LogEventTracker ServerConnector CrashDetection OnboardingTracker";

/// A line for each event with one of the test's own messages.
std::vector<std::string> Summary(const LogEventTracker::Events& events)
{
    // The filter leaves out events that the game logs by itself, so a test compares only its own.
    // Just the first line of a message counts, as errors bring a stack along. A DuplicateCount of
    // 1 means the event was logged twice and is shown as x2.
    std::vector<std::string> lines;
    for (const ClientEvent& event : events) {
        const std::string message = event.Message.value_or("");
        if (message.starts_with("Test"))
            lines.push_back(event.EventType + " " + message.substr(0, message.find('\n')) + " x"
                + std::to_string(event.DuplicateCount + 1));
    }
    return lines;
}

} // namespace

TEST(LogEventTracker, BringsToTheServerWhatWasLoggedBeforeACrash)
{
    const KnownDevice device;
    {
        // This run is given port 1 and no pin, so its events have to wait on the device for the
        // second run.
        RunningGame game(device, 1, "", Managers);
        QorLog::Info("Test info");
        QorLog::Warn("Test warning");
        // The join fixes the moment of logging, yet the event is expected behind those that the
        // main thread logs later in this frame, and before the message of the next frame.
        std::thread([] { QorLog::Error("Test from another thread"); }).join();
        QorLog::Exception("Test failure", std::make_exception_ptr(Support::GameLogicException("Broken rule")));
        // Equal events of one frame are merged even with others between them, which makes x2 at
        // the first place. The same text two frames later becomes an entry of its own.
        QorLog::Info("Test info");
        Engine::Log::Warning("Test of the engine");
        game.World.Frame();
        QorLog::Info("Test of the next frame");
        game.World.Frame();
        QorLog::Info("Test info");

        const auto& calls = game.World.Part<Engine::LocalServices>().Calls;
        EXPECT_THAT(calls, Contains(HasSubstr("crash.breadcrumb LogEventTrackerTest.cpp")));
        EXPECT_THAT(calls, Contains(HasSubstr("crash.report QorError: Test from another thread")));
        EXPECT_THAT(calls, Contains(HasSubstr("crash.report GameLogicException: Broken rule")));
    }

    std::vector<std::string> atLogin, later;
    bool hasCrashed = false;
    std::atomic<bool> isDone = false;
    const ScriptedServer server([&](TlsStream& stream) {
        ScriptedSession session(stream);
        const auto login = session.Welcome();
        hasCrashed = login->Crashed;
        atLogin = Summary(*login->PreLoginEvents);
        // Messages of other types are read and passed over. The plain variables are written before
        // the atomic isDone is set, and the test compares them only after it has seen isDone.
        while (!isDone) {
            if (const auto request = session.Read().As<ClientEventsRequest>()) {
                later = Summary(request->Events);
                session.Send(ClientEventsResponse());
                isDone = true;
            }
        }
        ScriptedServer::Drain(stream);
    });
    RunningGame game(device, server.Port(), ScriptedServer::Certificate().Pin(), Managers);
    game.Connector->OnAppIniCompleted();
    game.RunUntil([&] { return game.Connector->MainServiceConnected(); });
    QorLog::Info("Test of the second run");
    game.World.Frame();
    // A frame alone doesn't send the event; it waits for the flush.
    EXPECT_FALSE(isDone);
    LogEventTracker::Flush();
    // The batch becomes empty only when the game has handled the acknowledgement, not already when
    // the server has sent it.
    game.RunUntil([&] { return isDone && LogEventTracker::Instance().GetNextBatch().IsEmpty(); });

    EXPECT_TRUE(hasCrashed);
    EXPECT_THAT(atLogin,
        ElementsAre("Info Test info x2", "Warning Test warning x1", "Exception Test failure x1",
            "Warning Test of the engine x1", "Error Test from another thread x1", "Info Test of the next frame x1",
            "Info Test info x1"));
    EXPECT_THAT(later, ElementsAre("Info Test of the second run x1"));
}

TEST(LogEventTracker, ForgetsWhatTheServerRefuses)
{
    std::vector<std::vector<std::string>> sent;
    std::atomic<int> count = 0;
    const auto refuse = [&](TlsStream& stream) {
        ScriptedSession session(stream);
        session.Welcome();
        while (true) {
            if (const auto request = session.Read().As<ClientEventsRequest>()) {
                sent.push_back(Summary(request->Events));
                session.Send(ErrorResponse("events.unwanted", *request));
                ++count;
            }
        }
    };
    const KnownDevice device;
    {
        const ScriptedServer server(refuse);
        RunningGame game(device, server.Port(), ScriptedServer::Certificate().Pin(), Managers);
        game.Connector->OnAppIniCompleted();
        game.RunUntil([&] { return game.Connector->MainServiceConnected(); });
        for (const int requests : {1, 2}) {
            QorLog::Info("Test " + std::to_string(requests));
            LogEventTracker::Flush();
            // The count is needed in the second round, because the notice of the first refusal
            // still heads the queue and would end the wait at once. That notice travels with the
            // second request, where Summary leaves it out.
            game.RunUntil([&] {
                return count == requests
                    && LogEventTracker::Instance().GetNextBatch().First().Message->starts_with("The log was not sent");
            });
        }
        EXPECT_TRUE(game.Connector->MainServiceConnected());
    }
    EXPECT_THAT(sent, ElementsAre(ElementsAre("Info Test 1 x1"), ElementsAre("Info Test 2 x1")));
}

TEST(LogEventTracker, KeepsWhatFitsUntilItIsAcknowledged)
{
    const KnownDevice device;
    // The list lacks its closing bracket, so loading fails and the failure becomes the first
    // event.
    device.Write("logEventQueue", "[{\"c\": 3}");
    RunningGame game(device, 1, "", Managers);
    LogEventTracker& tracker = LogEventTracker::Instance();
    EXPECT_THAT(*tracker.GetNextBatch().First().Message, HasSubstr("Unexpected exception loading event queue file: "));
    tracker.AckSentBatch(tracker.GetNextBatch().Count());

    // The queue can't hold all of them, and a batch holds even fewer.
    const std::string longText(2000, 'x');
    // Each message starts with its number and an "x", the long ones too, so the start of a batch
    // tells which events came before it.
    for (int i = 0; i < 510; ++i)
        tracker.TrackEvent(
            "app", "Info", std::to_string(i) + (i < 250 ? "x" : longText), std::nullopt, std::nullopt, std::nullopt);
    tracker.TrackEvent("app", "Info", "", std::nullopt, std::nullopt, std::nullopt);
    int total = 0;
    while (const int count = tracker.GetNextBatch().Count()) {
        int size = 0;
        for (const ClientEvent& event : tracker.GetNextBatch())
            size += event.Size;
        EXPECT_LE(size, 523'776);
        // Batches follow each other without a gap: after one of n events, the next starts with
        // number n. With a total of 500, the first 500 are kept and the later ones dropped.
        EXPECT_TRUE(tracker.GetNextBatch().First().Message->starts_with(std::to_string(total) + "x"));
        // Acknowledging more events than there are must remove nothing.
        tracker.AckSentBatch(501);
        EXPECT_EQ(tracker.GetNextBatch().Count(), count) << "There are not so many";
        tracker.AckSentBatch(count);
        total += count;
    }
    EXPECT_EQ(total, 500);

    // A full disk only affects the file.
    device.Delete("logEventQueue");
    // A folder in the place of the file makes storing fail, while the queue in memory goes on. The
    // third event is the notice of that failure.
    device.MakeFolder("logEventQueue");
    QorLog::Info("Test one");
    QorLog::Info("Test two");
    EXPECT_THAT(Summary(tracker.GetNextBatch()), ElementsAre("Info Test one x1", "Info Test two x1"));
    EXPECT_EQ(tracker.GetNextBatch().Count(), 3) << "The failure is told once";

    // Disabling stops new events but leaves the queued ones.
    LogEventTracker::SetEnabled(false);
    QorLog::Info("Test three");
    EXPECT_EQ(tracker.GetNextBatch().Count(), 3);
}
