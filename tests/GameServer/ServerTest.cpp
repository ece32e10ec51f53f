#include "CuttingRelay.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Profile/ProfileOperations.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "Networking/Messages/NotificationMessages.h"
#include "Networking/Messages/TrackingMessages.h"
#include "ServerFixture.h"
#include "Support/Json/JsonHandler.h"

#include <fstream>
#include <poll.h>

using namespace GameServer;

namespace {

using ServerTest = ServerFixture;

TEST_F(ServerTest, RemembersWhatItAcknowledged)
{
    TestClient client = MakeClient();
    ASSERT_TRUE(client.Connect(Port()).As<RegistrationResponse>());
    const int gold = client.Progress->Gold();
    client.Apply(OneGold());
    client.Apply(OneGold());
    ASSERT_TRUE(client.Sync().As<UpdateProgressOkResponse>());
    EXPECT_EQ(client.BaseVersion, 2);

    Start();
    const auto login = client.Connect(Port()).As<LoginResponse>();
    ASSERT_TRUE(login);
    EXPECT_NEAR(double(login->ServerTime), double(RulesHost::ServerTimeSeconds()), 60);
    client.Apply(OneGold());
    ASSERT_TRUE(client.Sync().As<UpdateProgressOkResponse>());
    const auto progress = client.Ask(GetProgressRequest()).As<GetProgressResponse>();
    ASSERT_TRUE(progress);
    EXPECT_EQ(progress->Version, 3);
    EXPECT_EQ(progress->Progress->Gold(), gold + 3);
}

TEST_F(ServerTest, ReportsEachKindOfConflict)
{
    using enum UpdateProgressReason;
    TestClient client = MakeClient();
    ASSERT_TRUE(client.Connect(Port()));
    List<int> hashes {int(JsonHandler::Hash(*client.Progress))};
    for (int i = 0; i < 2; ++i) {
        client.Apply(OneGold());
        hashes.Add(client.Operations.Last()->Hash);
    }
    ASSERT_TRUE(client.Sync().As<UpdateProgressOkResponse>());

    struct Case {
        const char* Copy;
        int Version;
        int Hash;
        std::optional<UpdateProgressReason> Reason;
        int ConflictVersion = 0;
    };
    for (const Case& its : {Case {"the same", 2, hashes[2]}, Case {"behind", 1, hashes[1], FastForward},
             Case {"ahead", 3, hashes[2], HistoryConflict}, Case {"unknown", 1, hashes[0], StateConflict, 1}}) {
        SCOPED_TRACE(its.Copy);
        UpdateProgressRequest update;
        update.BaseVersion = its.Version;
        update.BaseHash = its.Hash;
        const Ref<ServerToClientMessage> answer = client.Ask(update);
        if (!its.Reason) {
            EXPECT_TRUE(answer.As<UpdateProgressOkResponse>());
            continue;
        }
        const auto conflict = answer.As<UpdateProgressConflictResponse>();
        ASSERT_TRUE(conflict);
        EXPECT_EQ(conflict->Reason, *its.Reason);
        EXPECT_EQ(conflict->ConflictVersion, its.ConflictVersion);
        EXPECT_EQ(conflict->Version, 2);
        EXPECT_EQ(conflict->Progress->Gold(), client.Progress->Gold());
    }
}

TEST_F(ServerTest, GoesOnFromWhereTheClockOnceRanAhead)
{
    static constexpr int Day = 86400;
    TestClient client = MakeClient();
    ClockShift = Day;
    ASSERT_TRUE(client.Connect(Port()));
    ClockShift = 0;
    Start();
    const auto login = client.Connect(Port()).As<LoginResponse>();
    ASSERT_TRUE(login);
    EXPECT_EQ(login->ServerTime, client.Progress->Time);

    ClockShift = 100;
    const int64_t later = client.Progress->Time + 100;
    client.Progress->CatchUp(later);
    client.Apply(OneGold());
    EXPECT_TRUE(client.Sync().As<UpdateProgressOkResponse>());
    EXPECT_NEAR(double(client.Ask(GetProgressRequest()).As<GetProgressResponse>()->ServerTime), double(later), 50);
}

TEST_F(ServerTest, ClosesConnectionsWithoutALogin)
{
    std::list<TcpSocket> strangers;
    const auto call = [&] { strangers.emplace_back().Connect("127.0.0.1", Port(), false, 4096, 4096); };
    const auto hasEnded = [](const TcpSocket& stranger) { return stranger.IsReadyWithin(30'000, POLLIN); };
    for (int i = 0; i < 65; ++i)
        call();
    EXPECT_TRUE(hasEnded(strangers.front())) << "Too many connections";
    EXPECT_FALSE(strangers.back().IsReadyWithin(0, POLLIN));
    TestClient client = MakeClient();
    ASSERT_TRUE(client.Connect(Port()));
    ClockShift = 10;
    EXPECT_TRUE(hasEnded(strangers.back()));
    EXPECT_TRUE(client.Ask(PingRequest()).As<PingResponse>());
}

TEST_F(ServerTest, ContinuesWithItsCopyWhenTheDatabaseIsDamaged)
{
    using std::filesystem::perms;
    const auto file = Folder / "players.db";
    const auto copy = Folder / "players.db.copy";
    const auto damage = [&](const std::filesystem::path& path) {
        std::filesystem::resize_file(path, std::filesystem::file_size(path) - 5000);
    };
    TestClient client = MakeClient();
    ASSERT_TRUE(client.Connect(Port()));
    client.Apply(OneGold());
    ASSERT_TRUE(client.Sync().As<UpdateProgressOkResponse>());
    while (!std::filesystem::exists(copy)
        || Database(copy).First<int>("SELECT version FROM players") != client.BaseVersion)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    Stop();
    std::filesystem::permissions(Folder, perms::owner_all | perms::others_read);

    damage(file);
    Start();
    EXPECT_TRUE(std::filesystem::exists(file.string() + ".damaged"));
    ASSERT_TRUE(client.Connect(Port()).As<LoginResponse>()) << "The player is still known";
    EXPECT_TRUE(client.Sync().As<UpdateProgressOkResponse>());

    Stop();
    damage(file);
    damage(copy);
    Start();
    EXPECT_TRUE(MakeClient().Connect(Port()).As<RegistrationResponse>()) << "The database is new";
    EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);
    EXPECT_EQ(std::filesystem::status(Folder).permissions(), perms::owner_all | perms::others_read);
}

TEST_F(ServerTest, StartsWithADamagedCertificate)
{
    Stop();
    Database(Folder / "players.db").Run("UPDATE server SET certificate = replace(certificate, 'M', 'N')");
    Start();
    EXPECT_TRUE(MakeClient().Connect(Port()).As<RegistrationResponse>());
}

TEST_F(ServerTest, DisconnectsAClientThatNeverReads)
{
    TestClient client = MakeClient();
    ASSERT_TRUE(client.Connect(Port()));
    // Messages are delayed by an hour.
    Tell("slow 3600000");
    const ShowLightweightNotification notice("", List<std::string>(8, std::string(60'000, 'x')));
    for (int i = 0; i < 40; ++i)
        Tell("send " + ToJson(notice));
    EXPECT_FALSE(client.Wait());
}

TEST_F(ServerTest, AcceptsOnlyNamesOfOneLine)
{
    TestClient client = MakeClient();
    ASSERT_TRUE(client.Connect(Port()));
    for (const auto& [name, isGood] : {std::pair("Wren", true), {"Wren\nWren", false}}) {
        const auto naming = New<UpdateProfileNameOperation>();
        naming->Name = PlayerName(name);
        client.Apply(naming);
        EXPECT_EQ(bool(client.Sync().As<UpdateProgressOkResponse>()), isGood);
    }
}

TEST_F(ServerTest, LogsReportedEvents)
{
    TestClient client = MakeClient();
    ASSERT_TRUE(client.Connect(Port()));
    ClientEventsRequest report;
    report.Events.Add(ClientEvent("app", "Error", 1, 0, "The soup\nis cold", "Soup.cpp:7", {}, {}));
    ASSERT_TRUE(client.Ask(report).As<ClientEventsResponse>());
    std::ifstream log(Folder / "events.log");
    std::string line;
    std::getline(log, line);
    EXPECT_THAT(line, testing::EndsWith(" Error Soup.cpp:7 The soup\\x0Ais cold"));
}

TEST_F(ServerTest, AnswersOnlyPlayers)
{
    TestClient client = MakeClient();
    ASSERT_TRUE(client.Connect(Port()));
    TestClient stranger = MakeClient();
    stranger.DeviceId = client.DeviceId;
    stranger.AuthToken = AuthenticationToken("guessed");
    const auto refusal = stranger.Connect(Port()).As<ErrorResponse>();
    ASSERT_TRUE(refusal);
    EXPECT_EQ(refusal->Code, "login.failed");
    EXPECT_EQ(refusal->RequestFrame, "LoginRequest");
    // The request before the ping gets no answer.
    stranger.Tell(GetProgressRequest());
    EXPECT_TRUE(stranger.Ask(PingRequest()).As<PingResponse>());
}

TEST_F(ServerTest, ReplaysBattles)
{
    TestClient client = MakeClient();
    ASSERT_TRUE(client.Connect(Port()));
    for (const bool isHonest : {true, false}) {
        const auto start = New<StartMainLevelBattleOperation>();
        start->ProgressVersion = client.NextVersion();
        client.ApplyWithInput(start);
        ASSERT_TRUE(client.Sync().As<UpdateProgressOkResponse>());

        const Ref<FinishBattleOperation> finish = client.PlayBattle();
        finish->BattleResult->IsVictory ^= !isHonest;
        client.ApplyWithInput(finish);

        const int level = client.Progress->MainLevelsState->CurrentLevelIndex();
        const Ref<ServerToClientMessage> answer = client.Sync();
        if (isHonest) {
            EXPECT_TRUE(answer.As<UpdateProgressOkResponse>());
            continue;
        }
        const auto conflict = answer.As<UpdateProgressConflictResponse>();
        ASSERT_TRUE(conflict);
        EXPECT_EQ(conflict->Reason, UpdateProgressReason::StateConflict);
        EXPECT_EQ(conflict->ConflictVersion, conflict->Version);
        EXPECT_NE(client.Progress->MainLevelsState->CurrentLevelIndex(), level);
    }
}

TEST_F(ServerTest, FindsOpponents)
{
    TestClient client = MakeClient();
    ASSERT_TRUE(client.Connect(Port()));
    for (const char* monster : {"m.Fire.Common", "m.Nature.Common", "m.Cold.Common"}) {
        const Ref<DonateOperation> gift = Gift(Bag(CardConfigId(MonsterConfigId(monster)), 1));
        gift->CompleteMainLevel = true;
        client.Apply(gift);
    }
    List<CardInstanceId> deck;
    for (const CardInstanceId& card : client.Progress->CardsState->OwnedMonsters().Keys())
        deck.Add(card);
    client.Apply(New<UpdateMonsterDeckOperation>(deck));
    client.ApplyWithInput(New<RequestOpponentOperation>());
    ASSERT_TRUE(client.Sync().As<UpdateProgressOkResponse>());
    const auto rewardSeed = [&] { return client.Progress->BattlingState->PvpOpponent->RewardSeed; };
    const int first = rewardSeed();
    EXPECT_EQ(client.Progress->BattlingState->PvpOpponent->MonsterDeck.Count(), 3);
    const auto reroll = New<RequestOpponentOperation>();
    reroll->Reroll = true;
    reroll->ServerInput = client.RequestInput(reroll).As<OpponentDataResponse>();
    EXPECT_NE(reroll->ServerInput->Data->RewardSeed, first);
    client.ApplyWithInput(New<RequestOpponentOperation>());
    EXPECT_EQ(rewardSeed(), first) << "Another opponent has to be paid for";
    reroll->Reroll = false;
    client.Apply(reroll);
    EXPECT_FALSE(client.Sync().As<UpdateProgressOkResponse>()) << "Another opponent has to be paid for";

    const auto start = New<StartPvpBattleOperation>();
    start->ProgressVersion = client.NextVersion();
    client.ApplyWithInput(start);
    client.ApplyWithInput(client.PlayBattle());
    client.ApplyWithInput(New<RequestOpponentOperation>());
    EXPECT_NE(rewardSeed(), first) << "The first opponent was fought";
    EXPECT_TRUE(client.Sync().As<UpdateProgressOkResponse>());
}

TEST_F(ServerTest, AppliesNothingTwiceWhereverTheLinkIsCut)
{
    TestClient client = MakeClient();
    ASSERT_TRUE(client.Connect(Port()));
    const int gold = client.Progress->Gold();
    int gifts = 0;
    for (const auto direction : {CuttingRelay::ToServer, CuttingRelay::ToClient}) {
        int acknowledged = 0;
        // Each stage of the exchange takes more bytes than a step.
        for (int bytes = 0; acknowledged < 3; bytes += 89) {
            SCOPED_TRACE(std::to_string(bytes) + (direction == CuttingRelay::ToServer ? " to server" : " to client"));
            CuttingRelay relay(Port());
            relay.CutAfter(bytes, direction);
            client.Apply(OneGold());
            ++gifts;
            if (client.Connect(relay.Port()) && client.Sync()) {
                ++acknowledged;
                continue;
            }
            EXPECT_THAT(client.Error(),
                testing::AnyOf(testing::StartsWith("IOException: "), testing::StartsWith("SocketException: "),
                    testing::StartsWith("ProtocolException: Interrupted message of type ServerToClientMessage")));

            ASSERT_TRUE(client.Connect(Port()).As<LoginResponse>());
            ASSERT_TRUE(client.Sync().As<UpdateProgressOkResponse>());
            ASSERT_EQ(client.BaseVersion, gifts);
        }
    }
    ASSERT_TRUE(client.Connect(Port()));
    EXPECT_EQ(client.Ask(GetProgressRequest()).As<GetProgressResponse>()->Progress->Gold(), gold + gifts);
}

TEST_F(ServerTest, GivesTheSameSeedUntilItIsUsed)
{
    TestClient client = MakeClient();
    ASSERT_TRUE(client.Connect(Port()));
    const auto start = New<StartMainLevelBattleOperation>();
    const auto first = client.RequestInput(start).As<ServerRandom>();
    ASSERT_TRUE(client.Connect(Port()));
    EXPECT_EQ(client.RequestInput(start).As<ServerRandom>()->Seed, first->Seed);
    client.Apply(OneGold());
    EXPECT_EQ(client.RequestInput(start).As<ServerRandom>()->Seed, first->Seed) << "Other operations don't change it";
    start->ProgressVersion = client.NextVersion();
    client.ApplyWithInput(start);
    EXPECT_NE(client.RequestInput(New<StartMainLevelBattleOperation>()).As<ServerRandom>()->Seed, first->Seed);
}

TEST_F(ServerTest, SendsTheConfigurationThatAClientLacks)
{
    const Ref<ClientConfigAndId> old = MakeConfiguration();
    old->LanguageOverridesConfigId = old->OtherConfigId = 1;
    TestClient client = MakeClient(old);
    const auto first = client.Connect(Port()).As<ConfigChangedNotification>();
    ASSERT_TRUE(first);
    EXPECT_EQ(first->RemainingNotifications, 1);
    EXPECT_EQ(first->Config.LanguageOverridesConfigId, 3);
    const auto second = client.Wait().As<ConfigChangedNotification>();
    ASSERT_TRUE(second);
    EXPECT_EQ(second->RemainingNotifications, 0);
    EXPECT_TRUE(second->Config.OtherConfig->Logic);
    EXPECT_TRUE(client.Wait().As<RegistrationResponse>());
}

} // namespace
