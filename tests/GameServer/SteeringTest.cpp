/*
 * Tests how the server behaves when it is steered by text commands or given new rules while
 * clients are connected. A test gives a command through Tell and reads what the player's
 * connection receives, or how the next Connect or Sync is answered. Rules reach the server through
 * Configure, and after Start the clients have to reconnect. Since TestClient keeps unsent
 * operations across connections, a client can play offline and the server must later repeat its
 * operations with the same result.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Tutorials/TutorialOperations.h"
#include "GameServer/Players/SeasonedPlayer.h"
#include "Networking/Messages/AccountMessages.h"
#include "Networking/Messages/LeaderboardMessages.h"
#include "Networking/Messages/NotificationMessages.h"
#include "ServerFixture.h"
#include "Support/Json/JsonHandler.h"

using namespace GameServer;

namespace {

class SteeringTest : public ServerFixture {
protected:
    SteeringTest() : Player(MakeClient()) { EXPECT_TRUE(Player.Connect(Port()).As<RegistrationResponse>()); }

    void Push(const List<Ref<PendingOperation>>& operations)
    {
        Tell("push " + ToJsonText(JsonHandler::Write(operations)));
    }
    List<Ref<PendingOperation>> Receive() { return Player.Wait().As<PendingOperationsNotification>()->Operations; }

    /// The error that ends the session, or what came instead.
    std::string LastWord()
    {
        const Ref<ServerToClientMessage> message = Player.Wait();
        const auto error = message.As<ErrorResponse>();
        return error ? error->Code : message->ToString();
    }

    TestClient Player;
};

TEST_F(SteeringTest, KeepsWhatItPushesUntilTheClientNamesIt)
{
    List<Ref<PendingOperation>> pushed = MakeMails(300);
    pushed.Add(New<ShowPopupPendingOperation>("", "popup"));
    Push(pushed);
    List<Ref<PendingOperation>> received;
    while (received.Count() < 301) {
        const List<Ref<PendingOperation>> portion = Receive();
        ASSERT_LE(portion.Count(), 100) << "Long lists are split";
        received.AddRange(portion);
    }

    // The popup was pushed last and has index 300. It is left out, so only the 300 mails are
    // confirmed and the popup has to come again after the next login.
    received.RemoveAt(300);
    Player.Apply(New<ApplyPendingOperationsOperation>(received));
    ASSERT_TRUE(Player.Sync().As<UpdateProgressOkResponse>());
    ASSERT_TRUE(Player.Connect(Port()).As<LoginResponse>());
    received = Receive();
    ASSERT_EQ(received.Count(), 1);
    EXPECT_TRUE(received[0]->TriggersUI());

    Player.Apply(New<ApplyPendingOperationsOperation>(received));
    Player.Apply(New<ApplyPendingOperationsOperation>(received));
    EXPECT_EQ(Player.Sync().As<UpdateProgressConflictResponse>()->Reason, UpdateProgressReason::Error)
        << "It was applied twice";
}

TEST_F(SteeringTest, SendsTheWholeProgressWithWhatNeedsNoScreen)
{
    List<Ref<PendingOperation>> pushed = MakeMails(2);
    pushed.Add(New<ShowPopupPendingOperation>("", "popup"));
    Push(pushed);
    ASSERT_EQ(Receive().Count(), 3);
    // The server applies the two mails itself before it sends the progress, as one step: the
    // version goes from 0 to 1. The popup needs a screen, so it can't be applied there and is sent
    // once more. Ask passes over that notification, and Receive finds it among the unread
    // messages.
    Player.TakeProgress();
    EXPECT_EQ(Player.BaseVersion, 1);
    EXPECT_EQ(Player.Progress->InboxState->GetMails().Count(), 2);
    EXPECT_EQ(Receive().Count(), 1) << "The client has discarded it";
    Player.Apply(OneGold());
    EXPECT_TRUE(Player.Sync().As<UpdateProgressOkResponse>());
}

TEST_F(SteeringTest, LetsAnAccountPlayOnOneDeviceOnly)
{
    TestClient second = MakeClient();
    second.DeviceId = Player.DeviceId;
    second.AuthToken = Player.AuthToken;
    ASSERT_TRUE(second.Connect(Port()).As<LoginResponse>());
    EXPECT_EQ(LastWord(), "server.concurrent_login");
    second.TakeProgress();
    second.Apply(OneGold());
    ASSERT_TRUE(second.Sync().As<UpdateProgressOkResponse>());

    ASSERT_TRUE(Player.Connect(Port()).As<LoginResponse>());
    // Player still stands at version 0 while second has brought the server to 1. Sync takes over
    // the progress sent with the conflict, which is why the gold is equal afterwards.
    EXPECT_EQ(Player.Sync().As<UpdateProgressConflictResponse>()->Reason, UpdateProgressReason::FastForward);
    EXPECT_EQ(Player.Progress->Gold(), second.Progress->Gold());
}

TEST_F(SteeringTest, BansForATimeAndForGood)
{
    // The mail is never confirmed, so the ban has to carry it.
    Push(MakeMails(1));
    ASSERT_TRUE(Player.Wait().As<PendingOperationsNotification>());
    Tell("ban 3600 server.rude");
    auto ban = Player.Wait().As<PlayerBannedResponse>();
    ASSERT_TRUE(ban);
    EXPECT_EQ(ban->ReasonKey, "server.rude");
    EXPECT_NEAR(double(ban->ExpiresAt - ban->ServerTime), 3600, 1);
    EXPECT_EQ(ban->IncomingMails->Count(), 1);
    // No answer may come to this: Ask would return it in place of the ping's.
    Player.Tell(GetProgressRequest());
    EXPECT_TRUE(Player.Ask(PingRequest()).As<PingResponse>()) << "Only pings are answered";

    EXPECT_TRUE(Player.Connect(Port()).As<PlayerBannedResponse>());
    Tell("time 3601");
    EXPECT_TRUE(Player.Connect(Port()).As<LoginResponse>());
    Tell("ban 0");
    // Connect drops unread messages, so this is the answer to a new login and not a notice that
    // the ban sent to the open connection.
    ban = Player.Connect(Port()).As<PlayerBannedResponse>();
    ASSERT_TRUE(ban);
    EXPECT_EQ(ban->ExpiresAt, 0);
    Tell("pardon");
    EXPECT_TRUE(Player.Connect(Port()).As<LoginResponse>());
}

TEST_F(SteeringTest, AsksClientsToRestartThatWereStartedBefore)
{
    Tell("restart");
    const auto notification = Player.Wait().As<ForcedAppRestartNotification>();
    ASSERT_TRUE(notification);
    // Only launches before the restart count, and 0 is exempt although it is smaller. If the
    // restart came at 1000, a client launched at 999 is asked and one launched at 1000 is not.
    for (const auto& [launchTime, isAsked] :
        {std::pair(int64_t(0), false), {notification->Time - 1, true}, {notification->Time, false}}) {
        Player.AppLaunchTime = launchTime;
        EXPECT_EQ(Player.Connect(Port()).As<LoginResponse>()->RestartRequested, isAsked);
    }
}

TEST_F(SteeringTest, DismissesSilentClients)
{
    Tell("time 900");
    // 900 seconds of silence are still allowed, and this ping starts the count anew. Without it
    // the next step would make 1801 seconds and prove little about the limit.
    EXPECT_TRUE(Player.Ask(PingRequest()).As<PingResponse>());
    Tell("time 901");
    EXPECT_EQ(LastWord(), "server.idle");
}

TEST_F(SteeringTest, MovesItsClockOnlyForDevelopers)
{
    EditServerTimeRequest edit;
    edit.TimeSeconds = Player.Progress->Time + 86400;
    edit.Persistent = true;
    // Sends the edit, which has no answer of its own, and reads the clock from the next response.
    // The tolerance of 20 seconds leaves room for the time the test itself takes.
    const auto timeAfter = [&](const char* isAllowed) {
        Tell(std::string("makers ") + isAllowed);
        Player.Tell(edit);
        return double(Player.Ask(GetProgressRequest()).As<GetProgressResponse>()->ServerTime);
    };
    EXPECT_NEAR(timeAfter("0"), double(Player.Progress->Time), 20);
    EXPECT_NEAR(timeAfter("1"), double(edit.TimeSeconds), 20);
    // Another game's clock is behind.
    edit.TimeSeconds -= 60;
    // The clock doesn't go back: the edit is 60 seconds early, so the expected time is the one set
    // before.
    EXPECT_NEAR(timeAfter("1"), double(edit.TimeSeconds + 60), 20);
    edit.TimeSeconds += 60;
    Start();
    EXPECT_NEAR(double(Player.Connect(Port()).As<LoginResponse>()->ServerTime), double(edit.TimeSeconds), 20);
}

TEST_F(SteeringTest, RefusesWhatOnlyDevelopersMayDo)
{
    Tell("makers 0");
    const int gold = Player.Progress->Gold();
    Player.Apply(OneGold());
    // The conflict makes Sync restore the server's progress and drop the refused operation, so the
    // gold is back at its old amount and the next update starts without it.
    EXPECT_EQ(Player.Sync().As<UpdateProgressConflictResponse>()->Reason, UpdateProgressReason::Error);
    EXPECT_EQ(Player.Progress->Gold(), gold);

    Player.Apply(New<StartTutorialOperation>(TutorialId::Onboarding));
    ASSERT_TRUE(Player.Sync().As<UpdateProgressOkResponse>());
    Player.Apply(New<AbortTutorialOperation>());
    EXPECT_FALSE(Player.Sync().As<UpdateProgressOkResponse>()) << "The lesson's gifts could be collected again";
}

TEST_F(SteeringTest, SendsThePlayersCountryAndTheAnnouncement)
{
    Tell("laws {\"underGdpr\": true}");
    Tell("announce Soup!");
    const auto announcement = Player.Wait().As<PinnedAnnouncementNotification>();
    ASSERT_TRUE(announcement);
    EXPECT_EQ(announcement->Label, "Soup!");
    const auto login = Player.Connect(Port()).As<LoginResponse>();
    ASSERT_TRUE(login);
    EXPECT_TRUE(login->ConnectionBasedConfig.UnderGdpr);
    EXPECT_FALSE(login->ConnectionBasedConfig.Embargoed);
    // The login sends the announcement again with its first timestamp, not a new one.
    EXPECT_EQ(Player.Wait().As<PinnedAnnouncementNotification>()->Timestamp, announcement->Timestamp);
    Tell("announce");
    EXPECT_TRUE(Player.Wait().As<DeletePinnedAnnouncementNotification>());
}

TEST_F(SteeringTest, RejectsOrIgnoresRequestsOfOneClass)
{
    // An ignored request gets no answer at all, so the ping's is the next to arrive. A rejected
    // one gets an error that names its class, and the connection stays open. Each command without
    // a class ends its effect.
    Tell("ignore GetPvpHistoryRequest");
    Player.Tell(GetPvpHistoryRequest());
    EXPECT_TRUE(Player.Ask(PingRequest()).As<PingResponse>());
    Tell("ignore");
    Tell("reject GetPvpHistoryRequest");
    EXPECT_EQ(Player.Ask(GetPvpHistoryRequest()).As<ErrorResponse>()->RequestFrame, "GetPvpHistoryRequest");
    EXPECT_TRUE(Player.Ask(PingRequest()).As<PingResponse>());
    Tell("reject");
    EXPECT_TRUE(Player.Ask(GetPvpHistoryRequest()).As<PvpHistoryResponse>());
}

TEST_F(SteeringTest, MisbehavesAsOftenAsItIsTold)
{
    // The number is how often the fault occurs. After the conflict Sync has dropped the operation,
    // so the second update is empty and merely shows that the count is used up.
    Tell("conflicting 1");
    Player.Apply(OneGold());
    EXPECT_EQ(Player.Sync().As<UpdateProgressConflictResponse>()->Reason, UpdateProgressReason::StateConflict);
    EXPECT_TRUE(Player.Sync().As<UpdateProgressOkResponse>());

    Tell("refusing 1");
    CheckPlayerNameRequest check;
    check.Name = PlayerName("Wren");
    EXPECT_TRUE(Player.Ask(check).As<CheckPlayerNameResponse>()->Error);
    EXPECT_FALSE(Player.Ask(check).As<CheckPlayerNameResponse>()->Error);

    Tell("deaf 1");
    Player.Tell(GetProgressRequest());
    EXPECT_TRUE(Player.Ask(PingRequest()).As<PingResponse>());

    Tell("disconnecting 1");
    Player.Apply(OneGold());
    // The connection closes before an answer comes, so Sync returns null and keeps the operation.
    // The later Sync sends it again, and the server must recognise it as already applied, which
    // brings the client to version 1.
    EXPECT_FALSE(Player.Sync());
    EXPECT_THAT(Player.Error(), testing::HasSubstr("IOException: "));
    Tell("deprecated 1");
    EXPECT_FALSE(Player.Connect(Port()));
    EXPECT_EQ(Player.Error(), "IncompatibleProtocolException: deprecated");
    ASSERT_TRUE(Player.Connect(Port()).As<LoginResponse>());
    ASSERT_TRUE(Player.Sync().As<UpdateProgressOkResponse>());
    EXPECT_EQ(Player.BaseVersion, 1) << "The operation was applied before the connection was closed";

    const auto start = std::chrono::steady_clock::now();
    Tell("slow 300");
    EXPECT_TRUE(Player.Ask(PingRequest()).As<PingResponse>());
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(300));
    for (const char* line : {"dance", "slow", "slow -1", "slow 1 2", "time soon", "push x", "send {}"})
        EXPECT_THROW(Tell(line), Exception) << line;
}

TEST_F(SteeringTest, RepeatsOperationsByTheRulesOfTheClient)
{
    // Returns what the level pays by the rules the client holds at this moment, without asking the
    // server. The operation carries a hash of the outcome, so the next Sync shows whether the
    // server reaches the same one.
    const auto completeLevel = [&] {
        const int before = Player.Progress->Gold();
        const auto gift = New<DonateOperation>();
        gift->CompleteMainLevel = true;
        Player.Apply(gift);
        return Player.Progress->Gold() - before;
    };
    const int oldReward = completeLevel();
    const Ref<ClientConfigAndId> news = MakeConfiguration();
    news->OtherConfigId = 5;
    // Seven more than before tells the two sets of rules apart: if the old reward was 50, the new
    // one is 57.
    for (const auto& [id, level] : news->OtherConfig->Logic->Progression->MainLevels)
        level->FixedRewards = Bag(CurrencyType::Gold, oldReward + 7);
    Configure(news);
    const auto notification = Player.Wait().As<ConfigChangedNotification>();
    ASSERT_TRUE(notification);
    EXPECT_EQ(notification->Config.OtherConfigId, 5);
    // Both configurations have language overrides with the id 3, so only the part that changed is
    // sent.
    EXPECT_FALSE(notification->Config.LanguageOverridesConfig);
    EXPECT_EQ(notification->RemainingNotifications, 0);

    EXPECT_EQ(completeLevel(), oldReward);
    ASSERT_TRUE(Player.Sync().As<UpdateProgressOkResponse>());
    // The switch is itself an operation, which marks for the server the point from which the new
    // reward counts.
    Player.Configure(news);
    EXPECT_EQ(completeLevel(), oldReward + 7);
    ASSERT_TRUE(Player.Sync().As<UpdateProgressOkResponse>());

    // The server gets other rules and is restarted.
    const Ref<ClientConfigAndId> next = MakeConfiguration();
    next->OtherConfigId = 6;
    Configure(next);
    Start();
    // The client has not reconnected and still plays by rules 5, while rules 6 pay the old reward
    // again. The server therefore has to have kept rules 5 across its restart to repeat this
    // level.
    EXPECT_EQ(completeLevel(), oldReward + 7);
    ASSERT_TRUE(Player.Connect(Port()).As<ConfigChangedNotification>());
    ASSERT_TRUE(Player.Wait().As<LoginResponse>());
    ASSERT_TRUE(Player.Sync().As<UpdateProgressOkResponse>());
}

TEST_F(SteeringTest, KeepsItsRulesWhenItCantTakeOthers)
{
    const Ref<ClientConfigAndId> news = MakeConfiguration();
    news->OtherConfigId = 5;
    const auto reasonAgainst = [](const std::function<void()>& action) {
        try {
            action();
        } catch (const Exception& failure) {
            return failure.Message();
        }
        return std::string("none");
    };
    const std::string reason = reasonAgainst([&] {
        // The exception comes after both changes, so neither the rules nor the clock may keep
        // them.
        Do([&](World& world) {
            world.Configure(news);
            world.Clock.MoveOnTo(Player.Progress->Time + 86400, true);
            throw Exception("The disk is full");
        });
    });
    EXPECT_EQ(reason, "The disk is full");
    // With new rules Connect would return a ConfigChangedNotification first. The clock was to jump
    // by 86400 seconds, so a difference within 3600 shows that it didn't.
    const auto login = Player.Connect(Port()).As<LoginResponse>();
    ASSERT_TRUE(login) << "There is no new configuration";
    EXPECT_NEAR(double(login->ServerTime), double(Player.Progress->Time), 3600);
    Configure(news);
    ASSERT_TRUE(Player.Wait().As<ConfigChangedNotification>());

    const Ref<ClientConfigAndId> next = MakeConfiguration();
    next->OtherConfigId = 6;
    LogicConfiguration& rules = *next->OtherConfig->Logic;
    const std::string missing
        = "quests.quests[" + rules.Quests->Quests.Keys()[0].ToString() + "], alliances.hordeLootByTier[";
    rules.Quests->Quests.RemoveAt(0);
    rules.Alliances->HordeLootByTier.RemoveAt(0);
    EXPECT_THAT(reasonAgainst([&] { Configure(next); }), testing::HasSubstr(missing));
    // The running server is stopped first because the next one is given the same folder.
    Stop();
    EXPECT_THAT(reasonAgainst([&] { Server(Folder, next, 0); }),
        testing::AllOf(testing::HasSubstr(missing), testing::HasSubstr("delete " + Folder.string())));
}

TEST_F(SteeringTest, KeepsRulesThatAClientTookOverOffline)
{
    const auto completeLevel = [&] {
        const int before = Player.Progress->Gold();
        const auto gift = New<DonateOperation>();
        gift->CompleteMainLevel = true;
        Player.Apply(gift);
        return Player.Progress->Gold() - before;
    };
    const int oldReward = completeLevel();
    ASSERT_TRUE(Player.Sync().As<UpdateProgressOkResponse>());
    const Ref<ClientConfigAndId> news = MakeConfiguration();
    news->OtherConfigId = 5;
    for (const auto& [id, level] : news->OtherConfig->Logic->Progression->MainLevels)
        level->FixedRewards = Bag(CurrencyType::Gold, oldReward + 7);
    Configure(news);
    ASSERT_TRUE(Player.Wait().As<ConfigChangedNotification>());
    // The link breaks, and the client switches to the new rules.
    Player.Configure(news);
    // Nothing is synced between this switch and the restart, so the server hasn't heard that the
    // client uses rules 5. It has to keep them just because it announced them.
    EXPECT_EQ(completeLevel(), oldReward + 7);

    const Ref<ClientConfigAndId> next = MakeConfiguration();
    next->OtherConfigId = 6;
    Configure(next);
    Start();
    ASSERT_TRUE(Player.Connect(Port()).As<ConfigChangedNotification>());
    ASSERT_TRUE(Player.Wait().As<LoginResponse>());
    ASSERT_TRUE(Player.Sync().As<UpdateProgressOkResponse>());
}

TEST_F(SteeringTest, ReplaysBattlesByTheRulesUnderWhichTheyBegan)
{
    const Ref<ClientConfigAndId> old = MakeConfiguration();
    old->OtherConfigId = 5;
    for (const auto& [id, level] : old->OtherConfig->Logic->Progression->MainLevels)
        level->FixedRewards = Bag(CurrencyType::Gold, 1234);
    Configure(old);
    TestClient fighter = MakeClient(old);
    ASSERT_TRUE(fighter.Connect(Port()).As<RegistrationResponse>());
    // The first lesson's battle completes a level even when it is lost.
    fighter.Apply(New<StartTutorialOperation>(TutorialId::Onboarding));
    const auto battle = New<StartTutorialLevelBattleOperation>();
    battle->ProgressVersion = fighter.NextVersion();
    fighter.ApplyWithInput(battle);
    ASSERT_TRUE(fighter.Sync().As<UpdateProgressOkResponse>());

    Start();
    // After the restart the server no longer runs rules 5, which the fighter still holds.
    ASSERT_TRUE(fighter.Connect(Port()).As<ConfigChangedNotification>());
    ASSERT_TRUE(fighter.Wait().As<LoginResponse>());
    const int gold = fighter.Progress->Gold();
    fighter.ApplyWithInput(fighter.PlayBattle());
    EXPECT_EQ(fighter.Progress->Gold(), gold + 1234);
    // The switch follows the battle in the same update. The server has to finish the battle by
    // rules 5 first and only then change over.
    fighter.Configure(MakeConfiguration());
    ASSERT_TRUE(fighter.Sync().As<UpdateProgressOkResponse>());

    const Ref<ClientConfigAndId> next = MakeConfiguration();
    // Offers twenty sets of rules with the ids 100 to 119. Fewer than 15 rows in the table then
    // prove that earlier ones were deleted.
    for (int i = 0; i < 20; ++i) {
        next->OtherConfigId = 100 + i;
        Configure(next);
    }
    const auto rulesKept = Database(Folder / "players.db").First<int>("SELECT count(*) FROM known_rules");
    EXPECT_LT(*rulesKept, 15) << "The oldest ones are deleted";
}

TEST_F(SteeringTest, MakesPlayersWhoCanDoEverything)
{
    Tell("seasoned 1");
    TestClient seasoned = MakeClient();
    ASSERT_TRUE(seasoned.Connect(Port()));
    for (const auto& [status, isFound] : {std::pair("0", true), {"3", false}}) {
        Tell(std::string("opponents ") + status);
        seasoned.Progress->BattlingState->PvpOpponent = nullptr;
        const auto request = New<RequestOpponentOperation>();
        // RequestInput sends the operation as a question without applying it, so the same player
        // can ask under both statuses.
        const auto answer = seasoned.RequestInput(request).As<OpponentDataResponse>();
        EXPECT_EQ(answer->Status == OpponentStatus::Ok, isFound);
        EXPECT_EQ(bool(answer->Data), isFound);
    }
    seasoned.ApplyWithInput(New<RequestOpponentOperation>());
    EXPECT_TRUE(seasoned.Sync().As<UpdateProgressOkResponse>());

    // The same with the game's own rules.
    GameProgress progress(Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules")),
        RulesHost::ServerTimeSeconds(), DeterministicRandom::WithSeed(1));
    MakeSeasoned(progress, true);
    EXPECT_EQ(progress.CardsState->TowerDeck.Count(), progress.CardsState->CurrentTowerDeckSize());
    EXPECT_TRUE(progress.CardsState->MonsterDeckFull());
    EXPECT_TRUE(progress.PvpEnabledAndUnlocked() && progress.FusionUnlocked() && progress.HasAcceptedCurrentTerms());
}

} // namespace
