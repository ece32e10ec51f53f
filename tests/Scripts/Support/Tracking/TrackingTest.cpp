/*
 * Starts a game with the tracking managers against scripted servers and compares the calls that
 * the local services have recorded. The server's scripts cover what only the network shows: laws
 * that come with the login, a ban, answers about AppsFlyer and the steps of a purchase. TakeCalls
 * removes what it returns, so a test empties a service's calls before an action and then sees only
 * what that action caused. What the scripts collect is compared after the block with the server
 * has ended.
 */
#include "Commerce/InAppPurchase.h"
#include "Core/Conductor.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Files/PreferenceStore.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/MainLevelEvents.h"
#include "GameLogic/Tutorials/TutorialEvents.h"
#include "Networking/Messages/TrackingMessages.h"
#include "Scripts/Core/RunningGame.h"
#include "Scripts/Networking/ScriptedSession.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"
#include "Support/Tracking/AnalyticsManager.h"
#include "Support/Tracking/AppleTrackingHelper.h"
#include "Support/Tracking/AppsflyerManager.h"
#include "Support/Tracking/TrackingManager.h"

#include <gmock/gmock.h>

using namespace Client;
using namespace Networking;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// A game that records the calls of its services, on a device with an account.
class TrackedGame : public RunningGame {
public:
    // Returns only after the first login, so a test begins with a connected game, and the first
    // script of its server is already in use.
    TrackedGame(const KnownDevice& device, const ScriptedServer& server)
        : RunningGame(device, server.Port(), ScriptedServer::Certificate().Pin(),
            std::string(AllManagers) + " TrackingManager FirebaseManager",
            "Attribution + AppsflyerManager devKey=key appleAppId=1")
    {
        SetProgress(GameLogic::GameProgress(GameLogic::ReadTestConfiguration(), ScriptedSession::ServerTime,
            Support::DeterministicRandom::WithSeed(1)));
        Connector->OnAppIniCompleted();
        AwaitLogin();
    }

    // Each new connection is served by the next script in the server's list, so a test can't log
    // in more often than it has scripts.
    void LoginAgain()
    {
        Connector->CloseMainConnection();
        Connector->ReconnectIfNeeded(false);
        AwaitLogin();
    }
    void AwaitLogin()
    {
        RunUntil([&] { return Connector->MainServiceConnected(); });
        // One more frame lets the managers react to the login before the test looks at the calls.
        World.Frame();
    }

    /// The calls of that service since the last time, without its name.
    std::vector<std::string> TakeCalls(const std::string& service)
    {
        // The predicate collects while it erases, which works because erase_if asks it once for
        // each call. Calls of other services stay for a later look. For "analytics", the call
        // "analytics.collect yes" is returned as "collect yes".
        std::vector<std::string> taken;
        std::erase_if(World.Part<Engine::LocalServices>().Calls, [&](const std::string& call) {
            const bool isMeant = call.starts_with(service + ".");
            if (isMeant)
                taken.push_back(call.substr(service.size() + 1));
            return isMeant;
        });
        return taken;
    }
};

ScriptedServer::Script Welcome(const ConnectionBasedConfig& config = {})
{
    // The configuration is captured by value: the script runs after this function has returned,
    // when a default argument no longer exists.
    return [config](TlsStream& stream) {
        ScriptedSession(stream).Welcome(config);
        ScriptedServer::Drain(stream);
    };
}

} // namespace

TEST(TrackingManager, LetsServicesCollectWhatLawAndPlayerAllow)
{
    ConnectionBasedConfig video;
    video.UnderVideoPrivacyProtectionAct = true;
    const KnownDevice device;
    // Repeats the video law of the login before, so that the ban is the only news in this session.
    const auto ban = [&](TlsStream& stream) {
        ScriptedSession session(stream);
        session.Welcome(video);
        PlayerBannedResponse response;
        response.PlayerId = Support::BsonObjectId("player");
        response.AllowReadMails = true;
        session.Send(response);
        ScriptedServer::Drain(stream);
    };
    // The game's constructor uses the first script, the two calls of LoginAgain the next two, and
    // the reconnection by hand the last.
    const ScriptedServer server({Welcome(), Welcome(), Welcome(video), ban});
    TrackedGame game(device, server);
    auto& manager = game.Get<TrackingManager>();
    int changes = 0;
    manager.TrackingChanged.Subscribe([&] { ++changes; });
    // Leaves only the decisions about collecting; other analytics calls are taken and dropped.
    const auto takeDecisions = [&] {
        auto calls = game.TakeCalls("analytics");
        std::erase_if(calls, [](const std::string& call) { return !call.starts_with("collect"); });
        return calls;
    };
    // Only the last decision of the start counts, as there may be several before it.
    EXPECT_EQ(takeDecisions().back(), "collect yes");

    game.LoginAgain();
    // A login with the same configuration is no change, so nobody is notified.
    EXPECT_EQ(changes, 0);
    game.LoginAgain();
    EXPECT_EQ(changes, 1);
    EXPECT_THAT(takeDecisions(), ElementsAre("collect no"));
    game.Connector->CloseMainConnection();
    game.Connector->ReconnectIfNeeded(false);
    // Waits for the ban and not for a connection, which is why LoginAgain isn't used here.
    game.RunUntil([] { return Conductor::HasBan(); });
    EXPECT_THAT(takeDecisions(), IsEmpty());
    // Here true lets the services collect again, although the same law in the login's
    // configuration had stopped them. Repeating the value doesn't notify again. For the
    // Californian law below, true has the opposite effect and forbids collecting.
    manager.UpdateVideoPrivacyProtectionAct(true);
    manager.UpdateVideoPrivacyProtectionAct(true);
    EXPECT_EQ(changes, 2);
    EXPECT_THAT(takeDecisions(), ElementsAre("collect yes"));

    game.TakeCalls("attribution");
    manager.UpdateCaliforniaConsumerPrivacyAct(true);
    EXPECT_THAT(takeDecisions(), ElementsAre("collect no"));
    EXPECT_THAT(game.TakeCalls("attribution"), ElementsAre("stop"));
    // Takes the ban on collecting back, so that the refusal at the end comes from Apple's status
    // alone.
    manager.UpdateCaliforniaConsumerPrivacyAct(false);

    // On platforms that ask.
    bool isAnswered = false;
    // Makes the local service answer the request for permission with a refusal.
    game.World.Part<Engine::LocalServices>().Answers = Engine::LocalServices::Outcome::Fail;
    game.Get<AppleTrackingHelper>().RequestTrackingAuthorization([&] { isAnswered = true; });
    game.RunUntil([&] { return isAnswered; });
    EXPECT_EQ(manager.AppleTrackingStatus(), AppTrackingStatus::Denied);
    EXPECT_FALSE(manager.CanBeTracked());
}

TEST(AppsflyerManager, TellsTheServerOnceHowItsServiceKnowsThePlayer)
{
    std::vector<std::string> keys;
    std::atomic<int> count = 0;
    // Builds a script that answers each request with the given key, or with the request's own key
    // if none is given. The key is copied into the script, since the parameter is gone by the time
    // a client connects.
    const auto answerWith = [&](std::optional<std::string> key) {
        return [&, key](TlsStream& stream) {
            ScriptedSession session(stream);
            session.Welcome();
            while (true) {
                const auto request = session.Read().As<TrackAppsFlyerRequest>();
                // Other messages arrive on the same connection and are skipped.
                if (!request)
                    continue;
                keys.push_back(request->PlayerPrefsKey);
                TrackAppsFlyerResponse answer;
                answer.PlayerPrefsKey = key.value_or(request->PlayerPrefsKey);
                session.Send(answer);
                ++count;
            }
        };
    };
    const std::string key = "appsflyer key-player-local-install";
    const KnownDevice device;
    {
        // The first answer names a preference that isn't the manager's own, so nothing may be
        // stored and the next login has to ask again. The second answer is right and gets stored,
        // and the third login must then stay silent.
        const ScriptedServer server({answerWith("PinnedAnnouncement"), answerWith({}), answerWith({})});
        TrackedGame game(device, server);
        const auto& preferences = game.World.Part<Engine::PreferenceStore>();
        game.RunUntil([&] { return count == 1; });
        game.RunUntil([&] { return game.Log.Take().find("PinnedAnnouncement") != std::string::npos; });
        EXPECT_FALSE(preferences.HasKey("PinnedAnnouncement")) << "It is none of its keys";
        game.LoginAgain();
        game.RunUntil([&] { return preferences.HasKey(key); });
        game.LoginAgain();
        // Nothing marks a request that isn't sent, so a few frames give it the chance to appear.
        for (int frame = 0; frame < 10; ++frame)
            game.World.Frame();
        // Three logins start the attribution service only once.
        EXPECT_THAT(game.TakeCalls("attribution"), Contains("start").Times(1));
    }
    EXPECT_THAT(keys, ElementsAre(key, key));
}

TEST(AnalyticsManager, ReportsMilestonesOfThePlayersWay)
{
    const KnownDevice device;
    const ScriptedServer server(Welcome());
    TrackedGame game(device, server);
    auto& player = game.Get<GameProgressManager>();
    game.TakeCalls("analytics");
    game.TakeCalls("attribution");
    std::vector<std::string> expected;
    // Every fifth level counts up to 100, and after that only 150 and 200.
    for (const int level : {5, 10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 80, 85, 90, 95, 100, 150, 200})
        expected.push_back("event main_level_completed_" + std::to_string(level));
    // Goes beyond the last milestone. As the whole list is compared, an event for a level between
    // or after them would fail the test.
    for (int index = 0; index < 250; ++index)
        player.OnMainLevelCompleted.Fire(GameLogic::MainLevelCompletedEvent(index));
    EXPECT_EQ(game.TakeCalls("analytics"), expected);
    EXPECT_EQ(game.TakeCalls("attribution").back(), "event af_main_level_completed_200");

    // Both resets are fired, but only the one that wasn't aborted counts as a completion.
    for (const bool isAborted : {true, false}) {
        player.OnTutorialReset.Fire(GameLogic::TutorialResetEvent(GameLogic::TutorialId::Onboarding, 1, {}, isAborted));
    }
    EXPECT_THAT(game.TakeCalls("attribution"), ElementsAre("event af_tutorial_completion_onboarding"));
}

TEST(AnalyticsManager, FollowsPurchasesToTheirEnd)
{
    std::vector<std::string> steps;
    std::set<std::string> flows;
    std::atomic<int> count = 0;
    const KnownDevice device;
    {
        const ScriptedServer server([&](TlsStream& stream) {
            ScriptedSession session(stream);
            session.Welcome();
            while (true) {
                if (const auto step = session.Read().As<TrackPurchaseFunnelRequest>()) {
                    steps.push_back(step->ProductId.ToString() + " " + step->Step + " " + step->Details.value_or("-"));
                    // The set keeps each flow's id once, so its size tells how many separate
                    // purchases the server could distinguish.
                    flows.insert(step->FlowId);
                    ++count;
                }
            }
        });
        TrackedGame game(device, server);
        auto& analytics = game.Get<AnalyticsManager>();
        game.TakeCalls("attribution");
        const GameLogic::ProductDefinitionId gems("gems");
        const InAppPurchase offer {gems, "A bag of gems", "", "100.000 ₫", 100'000, "VND"};
        const GameLogic::TransactionId transaction("secret");

        analytics.TrackPurchaseStart(gems);
        // The step's details join the reason and the message with a colon, so an empty message
        // leaves "UserCancelled: ".
        analytics.TrackPurchaseFailure(gems, "UserCancelled", "", false);
        analytics.TrackPurchaseStart(gems);
        // With false as its last argument, the purchase is told to the server as "Ignored" and not
        // to the attribution service.
        analytics.TrackPurchase(offer, transaction, transaction, false);
        EXPECT_THAT(game.TakeCalls("attribution"), IsEmpty());
        analytics.TrackPurchaseStart(gems);
        analytics.TrackPurchase(offer, transaction, transaction, true);
        EXPECT_THAT(game.TakeCalls("attribution"),
            ElementsAre("event af_purchase af_currency=VND af_revenue=100000 af_quantity=1 af_content_id=lark_gems"));
        EXPECT_THAT(
            game.TakeCalls("analytics"), Contains(HasSubstr("iap_purchase currency=VND price=100000.00 success=1")));
        // The purchase that follows is for gems, not for the product started here, so it can't
        // join this flow.
        analytics.TrackPurchaseStart(GameLogic::ProductDefinitionId("pack"));
        analytics.TrackPurchase(offer, transaction, transaction, false);
        // All eight steps must have arrived before the game and the server go away.
        game.RunUntil([&] { return count == 8; });
    }
    EXPECT_THAT(steps,
        ElementsAre("gems Started -", "gems Failed UserCancelled: ", "gems Started -", "gems Ignored -",
            "gems Started -", "gems Completed -", "pack Started -", "gems Ignored -"));
    // Three attempts with gems make three flows of two steps each. The start of "pack" is the
    // fourth, and the gems bought without a start of their own get a fifth.
    EXPECT_EQ(flows.size(), 5) << "The last purchase has lost its flow";
}
