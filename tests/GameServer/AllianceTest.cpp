/*
 * Tests alliances through real connections: clients send requests to a server, and the tests
 * compare the answers and the news that come back. TextOf turns each message into a short text,
 * and NewsOf takes a given number of them from a client's queue, so a test must account for news
 * in the order they arrive. MakePlayer and CreateAlliance already take the news they cause. Tell
 * on the fixture gives the server commands, such as a new time, while Tell on a client sends a
 * message without waiting for an answer.
 */
#include "GameLogic/Alliance/HordeResultPendingOperation.h"
#include "GameLogic/Battle/BattleResult.h"
#include "Networking/Messages/AllianceMessages.h"
#include "ServerFixture.h"

using namespace GameServer;
using testing::ElementsAre;

namespace {

/// A message as a line of text.
std::string TextOf(const Ref<ServerToClientMessage>& message)
{
    if (const auto error = message.As<ErrorResponse>())
        return "error " + error->Code;
    if (const auto data = message.As<UpdateAllianceDataNotification>()) {
        return data->Alliance
            ? "data " + ToText(data->Alliance->Rank) + " of " + std::to_string(data->Alliance->MembersCount)
            : "no alliance";
    }
    if (const auto events = message.As<UpdateAllianceEventsNotification>()) {
        std::string text = "events";
        for (const Ref<AllianceEvent>& event : events->Events)
            text += " " + event->Type;
        return text;
    }
    if (const auto chat = message.As<RefreshAllianceChatMessagesNotification>())
        return "chat of " + std::to_string(chat->Messages.Count());
    if (const auto chat = message.As<AllianceChatMessageNotification>())
        return "says " + chat->Message.Text;
    if (const auto presence = message.As<AlliancePlayerOnlineNotification>())
        return presence->Online ? "comes" : "goes";
    // Messages without a case above go by the name of their frame, such as
    // "UpdateAllianceResponse", and an empty one means that the connection ended.
    return message ? std::string(message->Frame()) : "hangs up";
}

class AllianceTest : public ServerFixture {
protected:
    // Without this, new players find alliances locked, as the end of RefusesInvalidRequests shows.
    AllianceTest() { Tell("seasoned 1"); }

    TestClient MakePlayer() const
    {
        TestClient player = MakeClient();
        EXPECT_TRUE(player.Connect(Port()).As<RegistrationResponse>());
        EXPECT_THAT(NewsOf(player, 2), ElementsAre("no alliance", "events"));
        return player;
    }
    // The count must fit what the server sends: news left over here turn up in the next call.
    static std::vector<std::string> NewsOf(TestClient& player, int count)
    {
        std::vector<std::string> news;
        for (int i = 0; i < count; ++i)
            news.push_back(TextOf(player.WaitForNews()));
        return news;
    }

    static Ref<AllianceDataForOwnAlliance> CreateAlliance(TestClient& player)
    {
        CreateAllianceRequest request;
        request.Name = "Soup";
        request.RequiredTrophiesToJoin = 40;
        const auto answer = player.Ask(request).As<CreateAllianceResponse>();
        EXPECT_TRUE(answer);
        EXPECT_THAT(NewsOf(player, 3), ElementsAre("data Leader of 1", "events horde_created", "chat of 0"));
        // Creating an alliance costs gems.
        player.Apply(
            New<ApplyPendingOperationsOperation>(player.Wait().As<PendingOperationsNotification>()->Operations));
        EXPECT_TRUE(player.Sync().As<UpdateProgressOkResponse>());
        return answer->Alliance;
    }
    static std::string Join(TestClient& player, int allianceId)
    {
        JoinAllianceRequest request;
        request.AllianceId = allianceId;
        return TextOf(player.Ask(request));
    }
    // Serves promotions and demotions alike, as both requests have the same fields. The known rank
    // is what the sender believes the target to have, and the server refuses the request if it's
    // outdated.
    template <typename Request>
    static std::string Change(TestClient& player, const TestClient& target, AllianceRank knownRank)
    {
        Request request;
        request.MemberId = target.PlayerId;
        request.CurrentRank = knownRank;
        return TextOf(player.Ask(request));
    }
    static constexpr auto Promote = Change<PromoteAllianceMemberRequest>;
    static constexpr auto Demote = Change<DemoteAllianceMemberRequest>;

    static void Say(TestClient& player, const std::string& text)
    {
        SendAllianceChatMessageNotification message;
        message.Text = text;
        player.Tell(message);
    }
};

TEST_F(AllianceTest, SendsAllMembersTheSameNewsInTheSameOrder)
{
    TestClient leader = MakePlayer();
    TestClient friendly = MakePlayer();
    const int id = CreateAlliance(leader)->Id;
    EXPECT_EQ(friendly.Ask(GetRecommendedAlliancesRequest()).As<GetAlliancesResponse>()->Alliances[0]->Id, id);
    EXPECT_EQ(Join(friendly, id), "UpdateAllianceResponse");
    // A new member gets the whole history, while those already there hear just of the new event.
    EXPECT_THAT(NewsOf(friendly, 3), ElementsAre("data Member of 2", "events horde_created join", "chat of 0"));
    EXPECT_THAT(NewsOf(leader, 2), ElementsAre("data Leader of 2", "events join"));

    Say(friendly, "Soup!");
    Say(friendly, "Soup!");
    // A line break isn't allowed in chat, so this line must not arrive. The news after the first
    // two lines are those of the promotions, and later the chat counts 2.
    Say(friendly, "Sou\np!");
    int64_t last = 0;
    for (TestClient* const player : {&leader, &friendly}) {
        const int64_t first = player->WaitForNews().As<AllianceChatMessageNotification>()->Message.Time;
        const int64_t second = player->WaitForNews().As<AllianceChatMessageNotification>()->Message.Time;
        EXPECT_LT(first, second) << "Clients tell lines apart by their seconds";
        // Both players must get the same time for the second line. In the first pass there's
        // nothing to compare with yet.
        EXPECT_TRUE(last == 0 || last == second);
        last = second;
    }

    // Each step names the rank reached by the one before: Member to Elder, Elder to Coleader,
    // Coleader to Leader.
    EXPECT_EQ(Promote(leader, friendly, AllianceRank::Member), "AllianceAckResponse");
    EXPECT_EQ(Promote(leader, friendly, AllianceRank::Elder), "AllianceAckResponse");
    EXPECT_EQ(Promote(leader, friendly, AllianceRank::Coleader), "AllianceAckResponse");
    EXPECT_THAT(NewsOf(friendly, 6),
        ElementsAre("data Elder of 2", "events promote", "data Coleader of 2", "events promote", "data Leader of 2",
            "events promote"));
    // Each promotion brings two news, so index 4 is the alliance's data after the third. There the
    // old leader has stepped down.
    EXPECT_EQ(NewsOf(leader, 6)[4], "data Coleader of 2") << "An alliance has one leader";

    // From here on the clients log in again. Ranks, events and both chat lines must still be
    // there.
    Start();
    ASSERT_TRUE(leader.Connect(Port()).As<LoginResponse>());
    EXPECT_THAT(NewsOf(leader, 3),
        ElementsAre("data Coleader of 2", "events horde_created join promote promote promote", "chat of 2"));
    ASSERT_TRUE(friendly.Connect(Port()).As<LoginResponse>());
    EXPECT_THAT(NewsOf(leader, 1), ElementsAre("comes"));
    friendly.Tell(LeaveAllianceRequest());
    // The first three news belong to the login, the fourth to the leaving.
    EXPECT_EQ(NewsOf(friendly, 4)[3], "no alliance");
    // The leader has left, so the remaining member gets the rank back by an election.
    EXPECT_THAT(NewsOf(leader, 3), ElementsAre("data Leader of 1", "events leave", "events inactive_leader_election"));
    leader.Tell(LeaveAllianceRequest());
    // Leaving has no answer to wait for. The answer to a ping on the same connection shows that
    // the server is past it, before the other client tries to join.
    ASSERT_TRUE(leader.Ask(PingRequest()));
    EXPECT_EQ(Join(friendly, id), "error unknown_alliance") << "It ends with its last member";
    EXPECT_EQ(Database(Folder / "players.db").First<int>("SELECT count(*) FROM lines"), 0);
}

TEST_F(AllianceTest, NotifiesAKickedMemberFirst)
{
    TestClient leader = MakePlayer();
    TestClient rude = MakePlayer();
    const int id = CreateAlliance(leader)->Id;
    Join(rude, id);
    NewsOf(rude, 3);
    // The target is a Member and not an Elder, so the request rests on an outdated rank and must
    // change nothing.
    EXPECT_EQ(Demote(leader, rude, AllianceRank::Elder), "error outdated_rank");
    EXPECT_EQ(Demote(rude, leader, AllianceRank::Leader), "error rank_too_low");
    // There's no rank below Member, so this demotion is a kick.
    EXPECT_EQ(Demote(leader, rude, AllianceRank::Member), "AllianceAckResponse");
    EXPECT_THAT(NewsOf(rude, 2), ElementsAre("events kick", "no alliance"));
    const auto popup = rude.Wait().As<PendingOperationsNotification>()->Operations[0].As<ShowPopupPendingOperation>();
    EXPECT_EQ(popup->Key, "alliance.popup.kicked");
    EXPECT_EQ(Join(rude, id), "error kicked");
    // One second more than an hour, enough for the ban to end.
    Tell("time 3601");
    ASSERT_TRUE(rude.Connect(Port()).As<LoginResponse>());
    EXPECT_TRUE(rude.Wait().As<PendingOperationsNotification>());
    EXPECT_EQ(Join(rude, id), "UpdateAllianceResponse") << "The ban is over";
}

TEST_F(AllianceTest, RefusesInvalidRequests)
{
    TestClient leader = MakePlayer();
    const int id = CreateAlliance(leader)->Id;
    EXPECT_EQ(Join(leader, id), "error already_in_alliance");
    UpdateAllianceRequest edit;
    edit.Name = "A name that is too long for it";
    EXPECT_EQ(TextOf(leader.Ask(edit)), "error invalid_text");
    edit.Name = "Stew";
    // Five lines are one too many; the four below are accepted.
    edit.Description = "1\n2\n3\n4\n5";
    EXPECT_EQ(TextOf(leader.Ask(edit)), "error invalid_text");
    edit.Description = "1\n2\n3\n4";
    EXPECT_EQ(TextOf(leader.Ask(edit)), "UpdateAllianceResponse");

    TestClient poor = MakePlayer();
    CreateAllianceRequest request;
    request.Name = "Soup";
    int founded = 0;
    // The costs are awaited but never applied, so the client's gems stay as they were while the
    // server adds up what is owed. At 50 gems each, 120 gems would allow two alliances and refuse
    // the third.
    for (; TextOf(poor.Ask(request)) == "CreateAllianceResponse"; ++founded) {
        poor.Tell(LeaveAllianceRequest());
        EXPECT_TRUE(poor.Wait().As<PendingOperationsNotification>());
    }
    EXPECT_EQ(founded, poor.Progress->Gems() / 50) << "Gems that are owed can't be spent again";
    // Tries to spend all gems on something else, though most or all of them are already promised
    // for the alliances.
    poor.Apply(Gift(Bag(CurrencyType::Gems, -poor.Progress->Gems())));
    EXPECT_FALSE(poor.Sync().As<UpdateProgressOkResponse>()) << "The gems are owed";

    // These expect no answer.
    poor.Tell(LeaveAllianceRequest());
    Say(poor, "Hello?");
    // The next answer must be that of the ping, so the two messages before it were passed over in
    // silence.
    EXPECT_TRUE(poor.Ask(PingRequest()).As<PingResponse>());
    Tell("seasoned 0");
    TestClient beginner = MakePlayer();
    EXPECT_EQ(Join(beginner, id), "error locked");
}

TEST_F(AllianceTest, LimitsTheLinesOfEachPlayer)
{
    TestClient leader = MakePlayer();
    TestClient loud = MakePlayer();
    const int id = CreateAlliance(leader)->Id;
    // All these joins must succeed: the limit holds back the lines that others see, not the
    // joining itself.
    for (int i = 0; i < 30; ++i) {
        EXPECT_EQ(Join(loud, id), "UpdateAllianceResponse");
        loud.Tell(LeaveAllianceRequest());
    }
    EXPECT_EQ(Join(loud, id), "UpdateAllianceResponse");
    for (int i = 0; i < 30; ++i)
        Say(loud, "Soup!");
    // Makes sure that the server has handled all of the loud player's lines, so the leader's line
    // below comes last and can end the count.
    ASSERT_TRUE(loud.Ask(PingRequest()).As<PingResponse>());
    Say(leader, "Hello?");
    int lines = 0;
    while (true) {
        const Ref<ServerToClientMessage> news = leader.WaitForNews();
        const auto chat = news.As<AllianceChatMessageNotification>();
        if (chat && chat->Message.Text == "Hello?") {
            // Lines get seconds of their own, so many at once could push the time ahead of the
            // clock. Ten seconds are the most allowed.
            EXPECT_LE(chat->Message.Time, RulesHost::ServerTimeSeconds() + 10);
            break;
        }
        // Chat and events share one limit, so both count, while updates of the alliance's data
        // don't.
        lines += chat || news.As<UpdateAllianceEventsNotification>();
    }
    // 61 joins and leaves and 30 chat lines were sent, but 20 lines in all may reach the leader.
    EXPECT_EQ(lines, 20);
}

TEST_F(AllianceTest, SharesTheLootOfAHorde)
{
    Tell("invented 1");
    TestClient player = MakePlayer();
    const Ref<HordeState> horde = CreateAlliance(player)->HordeState;
    ASSERT_TRUE(horde);
    // Starts a battle against the horde as it was when the alliance was created, and syncs it. A
    // failed assertion leaves just this lambda, so the test itself goes on.
    const auto startFor = [&](TestClient& fighter) {
        const auto battle = New<StartHordeBattleOperation>();
        battle->HordeInstanceId = horde->InstanceId;
        battle->Horde = horde;
        battle->ProgressVersion = fighter.NextVersion();
        fighter.ApplyWithInput(battle);
        ASSERT_TRUE(fighter.Sync().As<UpdateProgressOkResponse>());
    };
    const auto start = [&] { startFor(player); };
    // This player isn't in the alliance. The battle is accepted all the same, but the damage
    // checked further down must be the member's alone.
    TestClient stranger = MakePlayer();
    startFor(stranger);
    EXPECT_TRUE(stranger.Wait().As<PendingOperationsNotification>()->Operations[0].As<ApplyCostPendingOperation>());
    stranger.ApplyWithInput(stranger.PlayBattle());
    ASSERT_TRUE(stranger.Sync().As<UpdateProgressOkResponse>()) << "The battle counts for nothing";

    start();
    const Ref<FinishBattleOperation> finish = player.PlayBattle();
    const int kills = finish->BattleResult->MonstersKilled;
    ASSERT_GT(kills, 0);
    player.ApplyWithInput(finish);
    ASSERT_TRUE(player.Sync().As<UpdateProgressOkResponse>());
    const auto hurt = player.WaitForNews().As<UpdateAllianceDataNotification>()->Alliance->HordeState;
    // Each monster killed is one point of damage to the horde.
    EXPECT_EQ(hurt->DamageReceived, kills);
    EXPECT_EQ(hurt->PlayerDamage, kills);
    EXPECT_EQ(hurt->TopPlayers[0].PlayerId, player.PlayerId);

    // A battle that began before the horde's death counts; one that begins after it doesn't.
    start();
    Tell("join");
    // Damage as high as the horde's full health kills it for certain, while the player's battle is
    // still open.
    Tell("hunt " + std::to_string(horde->MaxHealth));
    EXPECT_THAT(NewsOf(player, 5),
        ElementsAre("data Leader of 2", "events join", "comes", "data Leader of 2", "events horde_killed"));
    player.ApplyWithInput(player.PlayBattle());
    ASSERT_TRUE(player.Sync().As<UpdateProgressOkResponse>());
    const auto result
        = player.Wait().As<PendingOperationsNotification>()->Operations[0].As<HordeResultPendingOperation>();
    ASSERT_TRUE(result);
    // The damage of the first battle is included, so the sum can't be below it.
    EXPECT_GE(result->PlayerDamage, kills);
    EXPECT_FALSE(result->Escaped());
    player.Apply(New<ApplyPendingOperationsOperation>(List<Ref<PendingOperation>> {result}));
    EXPECT_FALSE(result->Rewards.IsEmpty());
    start();
    const auto refund = player.Wait().As<PendingOperationsNotification>()->Operations;
    // Read after the start and before the refund, so that the difference is exactly the one energy
    // given back.
    const int energy = player.Progress->HordeEnergy().GetCurrentAmount();
    player.Apply(New<ApplyPendingOperationsOperation>(refund));
    EXPECT_EQ(player.Progress->HordeEnergy().GetCurrentAmount(), energy + 1);
    EXPECT_TRUE(player.Sync().As<UpdateProgressOkResponse>());

    Tell("time 200000");
    ASSERT_TRUE(player.Connect(Port()).As<LoginResponse>());
    Ref<HordeState> next = horde;
    // News may still show the old horde, so this reads on until one with another id appears.
    while (next->InstanceId == horde->InstanceId) {
        if (const auto news = player.WaitForNews().As<UpdateAllianceDataNotification>())
            next = news->Alliance->HordeState;
    }
    EXPECT_EQ(next->Level, horde->Level + 1) << "The last one was killed";
}

TEST_F(AllianceTest, HasInventedPlayers)
{
    Tell("invented 2");
    TestClient player = MakePlayer();
    EXPECT_TRUE(player.Wait().As<PendingOperationsNotification>()) << "A welcome mail";
    GetRecommendedAlliancesRequest request;
    request.Language = LanguageType::German;
    const auto offers = player.Ask(request).As<GetAlliancesResponse>()->Alliances;
    ASSERT_GE(offers.Count(), 4);
    EXPECT_EQ(offers[0]->Language, LanguageType::German);
    EXPECT_EQ(Join(player, offers[0]->Id), "UpdateAllianceResponse");
    // The offer was made before the player joined, hence one member more.
    EXPECT_EQ(NewsOf(player, 3)[0], "data Member of " + std::to_string(offers[0]->MembersCount + 1));
    Tell("time 5");
    // Skips all other news up to the next chat line.
    const auto hear = [&] {
        std::string text;
        while (!text.starts_with("says "))
            text = TextOf(player.WaitForNews());
        return text;
    };
    // Takes the line said after the change of time, so that the loop below hears those it asks
    // for.
    hear();
    std::set<std::string> jokes;
    for (int i = 0; i < 8; ++i) {
        Tell("say");
        // The set refuses a text it already holds, so eight different ones are needed.
        EXPECT_TRUE(jokes.insert(hear()).second) << "The text was said recently";
    }

    // A returning player gets mails and was attacked.
    Tell("time 50000");
    ASSERT_TRUE(player.Connect(Port()).As<LoginResponse>());
    // A type that didn't arrive reads as 0 here, so a missing operation fails the comparison and
    // not the lookup.
    std::map<PendingOperationType, int> waiting;
    const auto news = player.Wait().As<PendingOperationsNotification>();
    for (const Ref<PendingOperation>& operation : news->Operations)
        ++waiting[operation->GetOperationType()];
    EXPECT_EQ(waiting[PendingOperationType::IncomingMail], 2);
    EXPECT_EQ(waiting[PendingOperationType::ApplyAsyncPvpResult], 1);
}

} // namespace
