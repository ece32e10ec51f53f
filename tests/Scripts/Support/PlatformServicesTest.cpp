/*
 * Tests support code, mostly managers in a running game that is started with the list of names
 * below. A KnownDevice keeps the saved preferences, so a second RunningGame on it is a restart.
 * Where a server takes part, its script runs beside the game and records what arrives in variables
 * of the test. Atomic flags tell the game's side when to go on, and the records are checked after
 * the inner block has ended the server.
 */
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Screen.h"
#include "Networking/Messages/NotificationMessages.h"
#include "Networking/Messages/TrackingMessages.h"
#include "QorCore/Language/Language.h"
#include "Scripts/Core/RunningGame.h"
#include "Scripts/Networking/ScriptedSession.h"
#include "Support/DeviceInfo.h"
#include "Support/GameServicesManager.h"
#include "Support/NotificationHelper.h"
#include "Support/PinnedAnnouncementManager.h"
#include "Support/Tracking/OnboardingTracker.h"

#include <gmock/gmock.h>

using namespace Client;
using namespace Networking;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// The adjacent literals join into one list, so the space at the end of the first one keeps two
// names apart.
static constexpr const char* Managers
    = "ServerConnector CrashDetection OnboardingTracker LogEventTracker TrackingManager FirebaseManager "
      "GameServicesManager PinnedAnnouncementManager NotificationHelper";

TEST(DeviceInfo, KnowsTablets)
{
    Engine::TestWorld world;
    const auto isTablet = [&](Engine::Vector2 size, float dpi) {
        world.Part<Engine::Screen>().SetSize(size);
        world.Part<Engine::Screen>().SetDpi(dpi);
        return DeviceInfo::IsTablet();
    };
    // A diagonal of 2560 pixels: 9.7 inches at 264 dpi, but 6.4 at 400.
    EXPECT_TRUE(isTablet({1536, 2048}, 264));
    EXPECT_FALSE(isTablet({1536, 2048}, 400)) << "It is small";
    // Ten inches of diagonal, but more than twice as long as wide.
    EXPECT_FALSE(isTablet({1080, 2400}, 264)) << "It is long";
    // With 0 dpi no size in inches can be worked out, yet this screen counts as a tablet.
    EXPECT_TRUE(isTablet({600, 800}, 0));
}

TEST(GameServicesManager, IsReadyWhereThereAreServices)
{
    const KnownDevice device;
    RunningGame game(device, 1, "", Managers);
    const auto& manager = game.Get<GameServicesManager>();
    EXPECT_FALSE(manager.IsReady());
    game.RunUntil([&] { return manager.IsReady(); });
    EXPECT_THAT(game.World.Part<Engine::LocalServices>().Calls, Contains("games.start production"));
}

TEST(NotificationHelper, KeepsRemindersOverARestart)
{
    const KnownDevice device;
    // Plays one run on the same device and returns the calls to the notification service that use
    // and the pause caused, without their prefix. Calls from the start of the game are cleared
    // first.
    const auto start = [&](const std::function<void(NotificationHelper&)>& use) {
        RunningGame game(device, 1, "", Managers);
        auto& calls = game.World.Part<Engine::LocalServices>().Calls;
        calls.clear();
        use(game.Get<NotificationHelper>());
        game.World.Part<Engine::Host>().SetPaused(true);
        std::vector<std::string> notifications;
        for (const std::string& call : calls) {
            if (call.starts_with("notifications."))
                notifications.push_back(call.substr(call.find('.') + 1));
        }
        return notifications;
    };
    const auto text = QorCore::Language::Literal("Come back!");
    // The first call comes before notifications are enabled and has no effect. Of the other three,
    // 60 and 3'888'000 are accepted, while 3'888'001 is over the limit and dropped.
    EXPECT_THAT(start([&](NotificationHelper& helper) {
        helper.ScheduleNotification(text, 60);
        helper.EnableNotifications(true);
        helper.ScheduleNotification(text, 60);
        helper.ScheduleNotification(text, 3'888'000);
        helper.ScheduleNotification(text, 3'888'001);
    }),
        ElementsAre(HasSubstr("Come back!"), HasSubstr("Come back!")));
    // The new run knows the two reminders by the ids 1 and 2 from the saved list. Clearing also
    // empties that list, so the run after it has nothing but cancelAll to do.
    EXPECT_THAT(start([](NotificationHelper& helper) { helper.CancelAndClearNotifications(); }),
        ElementsAre("cancel 1", "cancel 2", "cancelAll"));
    EXPECT_THAT(
        start([](NotificationHelper& helper) { helper.CancelAndClearNotifications(); }), ElementsAre("cancelAll"));

    // A cut-off array, an entry without its fields and a value that is no array. Each must read as
    // an empty list, and the numbering starts at 1 again.
    for (const char* damaged : {"[1,", "[{}]", "7"}) {
        Engine::PreferenceStore preferences(device);
        preferences.SetString("scheduled_notifications_android", damaged);
        preferences.Save();
        EXPECT_THAT(start([&](NotificationHelper& helper) {
            helper.CancelAndClearNotifications();
            helper.EnableNotifications(true);
            helper.ScheduleNotification(text, 60);
        }),
            ElementsAre("cancelAll", HasSubstr("Come back!")));
        EXPECT_THAT(start([](NotificationHelper& helper) { helper.CancelAndClearNotifications(); }),
            ElementsAre("cancel 1", "cancelAll"));
    }
}

TEST(NotificationHelper, RegistersForPushesWhileThePlayerAllowsThem)
{
    std::vector<std::string> told;
    std::atomic<bool> isRegistered = false;
    std::atomic<bool> isRemoved = false;
    const KnownDevice device;
    {
        // Ends with the inner block, before told is read without a lock.
        const ScriptedServer server([&](TlsStream& stream) {
            ScriptedSession session(stream);
            session.Welcome();
            while (true) {
                const auto message = session.Read();
                if (const auto token = message.As<SetPushDataRequest>()) {
                    told.push_back(token->Token + " " + token->Language);
                    // Set after the push, so the entry is there when the game's side sees the
                    // flag.
                    isRegistered = true;
                } else if (message.As<RemovePushDataRequest>()) {
                    told.push_back("removed");
                    isRemoved = true;
                }
            }
        });
        RunningGame game(device, server.Port(), ScriptedServer::Certificate().Pin(), Managers);
        auto& helper = game.Get<NotificationHelper>();
        helper.EnableNotifications(true);
        game.RunUntil([&] { return !helper.PushToken().empty(); });
        // This sends no message.
        helper.EnableNotifications(false);
        helper.EnableNotifications(true);
        game.Connector->OnAppIniCompleted();
        game.RunUntil([&] { return isRegistered.load(); });
        helper.EnableNotifications(false);
        game.RunUntil([&] { return isRemoved.load(); });
    }
    EXPECT_EQ(told.front(), "local-token English");
    EXPECT_EQ(std::count(told.begin(), told.end(), "removed"), 1);
    EXPECT_EQ(told.back(), "removed");
}

TEST(PinnedAnnouncementManager, TellsTheServerWhichOneThePlayerHas)
{
    std::vector<int64_t> timestamps;
    const auto send = [&](std::function<void(ScriptedSession&)> doMore) {
        // doMore is captured by value because the script runs after send has returned.
        return [&timestamps, doMore](TlsStream& stream) {
            ScriptedSession session(stream);
            timestamps.push_back(session.Welcome()->PinnedAnnouncementTimestamp);
            doMore(session);
            ScriptedServer::Drain(stream);
        };
    };
    const auto pin = [](ScriptedSession& session) {
        PinnedAnnouncementNotification announcement;
        announcement.Label = "News";
        announcement.Timestamp = 7;
        session.Send(announcement);
    };
    const auto remove = [](ScriptedSession& session) { session.Send(DeletePinnedAnnouncementNotification()); };
    const KnownDevice device;
    {
        // One script for each of the three runs. The first login brings 0 and gets announcement 7,
        // the second brings 7 and has it removed, the third brings 0 again.
        const ScriptedServer server({send(pin), send(remove), send([](ScriptedSession&) {})});
        for (const int64_t expected : {7, 0, 0}) {
            RunningGame game(device, server.Port(), ScriptedServer::Certificate().Pin(), Managers);
            game.Connector->OnAppIniCompleted();
            // In the third run the timestamp is 0 from the start, so the condition on the
            // connection is what makes the run last until the login.
            game.RunUntil([&] {
                return game.Connector->MainServiceConnected()
                    && PinnedAnnouncementManager::PinnedAnnouncementTimestamp() == expected;
            });
        }
    }
    EXPECT_THAT(timestamps, ElementsAre(0, 7, 0));
}

TEST(OnboardingTracker, ReportsStepsWithThePlayTimeOfAllRuns)
{
    const KnownDevice device;
    {
        Engine::PreferenceStore preferences(device);
        // An onboarding under way, with 100 seconds from earlier runs.
        preferences.SetInt("OnboardingTrackingActive", 1);
        preferences.SetInt("OnboardingSeconds", 100);
        preferences.Save();
    }
    std::string steps;
    std::atomic<bool> isDone = false;
    {
        const ScriptedServer server([&](TlsStream& stream) {
            ScriptedSession session(stream);
            session.Welcome();
            while (!steps.ends_with("lifecycle.focus_gained 105\n")) {
                if (const auto step = session.Read().As<OnboardingStepRequest>())
                    steps += step->Step + " " + std::to_string(step->Seconds) + "\n";
            }
            isDone = true;
            ScriptedServer::Drain(stream);
        });
        RunningGame game(device, server.Port(), ScriptedServer::Certificate().Pin(), Managers);
        game.Connector->OnAppIniCompleted();
        game.RunUntil([&] { return game.Connector->MainServiceConnected(); });
        // One frame of five seconds takes the total from 100 to at least 105, which the pause must
        // save.
        game.World.Frame(5);
        game.World.Part<Engine::Host>().SetPaused(true);
        EXPECT_GE(game.World.Part<Engine::PreferenceStore>().GetInt("OnboardingSeconds"), 105);
        game.World.Part<Engine::Host>().SetPaused(false);
        game.RunUntil([&] { return isDone.load(); });
    }
    // Matches as a prefix, so totals from 100 to 109 pass.
    EXPECT_THAT(steps, HasSubstr("lifecycle.login_completed 10"));
    EXPECT_THAT(steps, HasSubstr("lifecycle.focus_lost 105\nlifecycle.paused 105\n"));
}
