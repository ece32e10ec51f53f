/*
 * Lets a finger tap patterns in a running game and checks which of them the event processor
 * reports to a scripted server. The server's thread collects the hashes of the state requests
 * while the test changes the settings and taps. Patterns that must stay unreported come first, so
 * a count of 0 covers them together before the reported one follows.
 */
#include "Debug/EventProcessor.h"

#include "Configuration/ConfigurationManager.h"
#include "Engine/Pointer/Finger.h"
#include "Networking/Messages/ProgressMessages.h"
#include "QorCore/Components/Registry.h"
#include "Scripts/Core/RunningGame.h"
#include "Scripts/Networking/ScriptedSession.h"

#include <gmock/gmock.h>

using namespace Client;
using namespace Networking;
using Engine::Vector2;

/// Whether a hash is one of the client's with an inverted last bit. The client draws two numbers of 31 bits and
/// combines them in a way that can be reversed.
static bool IsReport(int64_t hash)
{
    // Undoes x ^ (x << 1) after flipping the last bit back. In four bits, 0011 is combined to
    // 0101; shifting by 1 gives 1111, and shifting by 2 gives 0011 again.
    uint64_t drawn = uint64_t(hash) ^ 1;
    for (int shift = 1; shift < 64; shift *= 2)
        drawn ^= drawn << shift;
    // Two numbers of 31 bits leave the top bit of each half clear. Had the client not inverted the
    // last bit, flipping it here would spread through all the shifts and set both of these bits.
    constexpr uint64_t NeverSet = uint64_t(1) << 63 | uint64_t(1) << 31;
    return (drawn & NeverSet) == 0;
}

TEST(EventProcessor, ReportsWhoTouchesTheSamePlacesOverAndOver)
{
    const std::vector<Vector2> round {{100, 100}, {500, 100}, {500, 900}, {100, 900}};
    const std::vector<Vector2> sameButton {{100, 100}, {101, 100}, {101, 101}, {100, 101}};
    const KnownDevice device;
    std::vector<int64_t> hashes;
    // Polled by the test while the server's thread raises it, hence atomic. The hashes themselves
    // are read only after the block below has ended the game and the server.
    std::atomic<int> count = 0;
    {
        const ScriptedServer server([&](TlsStream& stream) {
            ScriptedSession session(stream);
            session.Welcome();
            while (true) {
                if (const auto state = session.Read().As<SyncStateRequest>()) {
                    hashes.push_back(state->Hash);
                    ++count;
                }
            }
        });
        RunningGame game(device, server.Port(), ScriptedServer::Certificate().Pin(),
            "ServerConnector CrashDetection OnboardingTracker LogEventTracker EventProcessor");
        game.Connector->OnAppIniCompleted();
        game.RunUntil([&] { return game.Connector->MainServiceConnected(); });
        auto& settings
            = QorCore::Registry::Instance().Get<ConfigurationManager>().ActiveConfigAndId()->Config->EventProcessor;
        settings = {.Enabled = true,
            .MatchLimit = 3,
            .EventsHistorySize = 100,
            .RecentEventsHistorySize = 4,
            .MinDistanceBetweenClicks = 40,
            .SyncPeriodMin = 1,
            .SyncPeriodMax = 2};
        const auto touch = [&](const std::vector<Vector2>& places, int rounds) {
            for (int i = 0; i < rounds; ++i) {
                for (const Vector2 place : places)
                    Engine::Finger(game.World).Tap(place);
            }
        };

        // These places lie about a pixel apart, far less than the minimum distance of 40, so they
        // are no pattern.
        touch(sameButton, 10);
        std::vector<Vector2> places;
        // Forty different places, such as (0, 0), (20, 900) and (40, 0), none of which comes
        // twice.
        for (int i = 0; i < 40; ++i)
            places.push_back({float(i * 20), float(i % 2 * 900)});
        touch(places, 1);
        // The same round that is reported below stays unreported with a recent history of one
        // event, and again while the processor is disabled.
        settings.RecentEventsHistorySize = 1;
        touch(round, 10);
        settings.RecentEventsHistorySize = 4;
        settings.Enabled = false;
        touch(round, 10);
        settings.Enabled = true;
        EXPECT_EQ(count, 0);
        touch(round, 10);
        game.RunUntil([&] { return count > 0; }, 0.05);
        // The pattern goes on after the report, and time passes for another one, yet a single hash
        // is expected.
        touch(round, 10);
        game.World.Frame(2);
        game.World.Frame();
    }
    ASSERT_EQ(hashes.size(), 1);
    EXPECT_TRUE(IsReport(hashes[0]));
}
