/*
 * Runs AllianceManager inside a played game against a server process and checks that chat, member
 * list, events and bans follow what the server sends. Callbacks write their results as text into
 * Answers, successes and failures alike, so one list shows what came back and in which order.
 * Nothing arrives while a test merely computes: each wait plays the game on until a condition
 * holds.
 */
#include "Game/Alliance/AllianceManager.h"

#include "Core/UserSettings.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/AllianceEvent.h"
#include "GameLogic/Profile/ProfileOperations.h"
#include "GameServer/ServerProcess.h"
#include "GameServer/TestClient.h"
#include "Networking/Messages/AllianceMessages.h"
#include "Scripts/Core/PlayedGame.h"
#include "Scripts/Game/Alliance/SampleAlliance.h"

using namespace Client;
using namespace GameLogic;

namespace {

class AllianceManagerTest : public testing::Test {
protected:
    // Expects Answers to be empty, because the wait ends with the first entry. A failure ends it
    // too and stays in the list as "failed: ...".
    void CreateAlliance()
    {
        Manager.CreateAlliance(
            *SampleAlliance::Own(), [this](const auto& alliance) { Answers.push_back(alliance->Name); }, Fail());
        AwaitAnswers(1);
    }
    std::function<void(const std::string&)> Fail()
    {
        return [this](const std::string& code) { Answers.push_back("failed: " + code); };
    }
    void AwaitAnswers(size_t count)
    {
        Game.PlayUntil([&] { return Answers.size() >= count; });
    }

    /// Asks for the members until the condition holds.
    void AwaitMembers(const std::function<bool()>& isSo)
    {
        bool isAnswerDue = false;
        Game.PlayUntil([&] {
            // Sends a request only when none is outstanding, as the exchange sets the flag and
            // returns its old value. If the answer comes between two rounds, the next round asks
            // again before it looks at the condition. The loop therefore ends only in a round
            // where the callback runs within the call itself. That also means no callback is left
            // holding a reference to the local flag.
            if (!std::exchange(isAnswerDue, true))
                Manager.GetMembersForCurrentAlliance([&](const auto&) { isAnswerDue = false; });
            return !isAnswerDue && isSo();
        });
    }

    /// The chat's messages in order.
    std::vector<std::string> Chat() const
    {
        std::vector<std::string> lines;
        for (const ChatMessage& message : Manager.AllianceChatHistory().Messages())
            lines.push_back(message.PlayerId ? message.Text : "event");
        return lines;
    }
    void AwaitChat(const std::string& lastLine)
    {
        // The emptiness check has to come first, since back() on an empty vector is undefined.
        Game.PlayUntil([&] { return !Chat().empty() && Chat().back() == lastLine; });
    }

    // The order of these members matters: Game needs the port and pin of a constructed Server, and
    // Manager is a reference into Game. Destruction runs the other way, so the game ends before
    // its server.
    GameServer::ServerProcess Server {*GameServer::MakeConfiguration(), {"--seasoned", "1", "--invented", "1"}};
    Engine::DataFolder Device {""};
    PlayedGame Game {Device, Server.Port(), Server.Pin()};
    AllianceManager& Manager = Game.Get<AllianceManager>();
    std::vector<std::string> Answers;
};

} // namespace

TEST_F(AllianceManagerTest, KnowsWhatHappenedWhileTheLinkWasAway)
{
    CreateAlliance();
    Server.Tell("join");
    Server.Tell("say Hello");
    AwaitChat("Hello");
    // A later answer would set the player online again.
    AwaitMembers([&] { return Manager.CachedMembers().Count() == 2; });
    Networking::AlliancePlayerOnlineNotification absence;
    absence.PlayerId = Manager.PlayerId();
    Server.Send(absence);
    Game.PlayUntil([&] { return !Manager.TryGetMemberFromId(Manager.PlayerId())->IsOnline; });
    const std::vector<std::string> before = Chat();

    Server.Link.Cut();
    // Lets the game run without its link before anything new happens, so the join and the message
    // cannot reach it in the usual way.
    Game.PlayFor(0.5);
    Server.Tell("join");
    Server.Tell("say Hello again");
    Server.Link.Mend();
    AwaitChat("Hello again");
    AwaitMembers([&] { return Manager.CachedMembers().Count() == 3; });
    std::vector<std::string> after = before;
    // The outage adds exactly two lines, the join and the text. Comparing the whole chat catches a
    // lost, repeated or misplaced line, which a look at the last one would miss.
    after.insert(after.end(), {"event", "Hello again"});
    EXPECT_EQ(Chat(), after) << "Each message once";
}

TEST_F(AllianceManagerTest, AsksForMembersWhenTheyHaveChangedAndSomebodyLooks)
{
    GameServer::TestClient leader(GameServer::MakeConfiguration(), Server.Pin());
    ASSERT_TRUE(leader.Connect(Server.Port()));
    Networking::CreateAllianceRequest foundation;
    foundation.Name = "Soup";
    const auto founded = leader.Ask(foundation).As<Networking::CreateAllianceResponse>();
    ASSERT_TRUE(founded);
    Manager.JoinAlliance(*founded->Alliance, nullptr, Fail());
    // No success callback was given, so the join shows by the leader turning up among the members.
    Game.PlayUntil([&] { return Manager.TryGetMemberFromId(leader.PlayerId) != nullptr; });
    const auto naming = New<UpdateProfileNameOperation>();
    naming->Name = PlayerName("Mira");
    leader.Apply(naming);
    ASSERT_TRUE(leader.Sync().As<Networking::UpdateProgressOkResponse>());
    // The leader's name in the alliance data changes without a request, while the member list
    // keeps the old name until somebody asks for it.
    Game.PlayUntil([&] { return Manager.CurrentAlliance->LeaderName.Unwrap() == "Mira"; });
    // Gives an unasked refresh half a second to show itself before the check that there was none.
    Game.PlayFor(0.5);
    EXPECT_NE(Manager.GetMemberName(leader.PlayerId), "Mira") << "Nobody has asked";
    AwaitMembers([&] { return Manager.GetMemberName(leader.PlayerId) == "Mira"; });
    Game.Player.UpdateProfileName("Otto");
    AwaitMembers([&] { return Manager.GetMemberName(Manager.PlayerId()) == "Otto"; });
}

TEST_F(AllianceManagerTest, GivesMembersToEachCaller)
{
    AllianceManager::AllianceList others;
    Manager.FetchRecommendedAlliances([&](const auto& alliances) { others = alliances; }, Fail());
    Game.PlayUntil([&] { return !others.IsEmpty(); });
    CreateAlliance();
    const auto answer = [this](const auto& alliance, const auto& members) {
        // Appends "1" if the list is as long as the alliance says and "0" if not, so the test need
        // not know the number of members.
        Answers.push_back(alliance->Name + " " + std::to_string(members.Count() == alliance->MembersCount));
    };
    // Removes the entry that CreateAlliance() left, so that the counts below start from zero.
    Answers.clear();
    Manager.MarkAllianceMembersAsDirty();
    Manager.GetMembersForCurrentAlliance(
        [this](const auto& members) { Answers.push_back("own " + std::to_string(members.Count())); });
    // Follows without playing in between, so both calls are made before either answer can come in
    // from the server, and each callback must still get its own list.
    Manager.GetAllianceDataAndMembers(others[0]->Id, answer, Fail());
    AwaitAnswers(2);
    Manager.GetAllianceDataAndMembers(-1, answer, Fail());
    AwaitAnswers(3);
    EXPECT_EQ(Answers, (std::vector<std::string> {"own 1", others[0]->Name + " 1", "failed: unknown_alliance"}));

    // A request fails with its link, and the known members stay.
    Answers.clear();
    Server.Tell("deaf 1");
    Manager.MarkAllianceMembersAsDirty();
    Manager.GetMembersForCurrentAlliance(
        [this](const auto& members) { Answers.push_back("own " + std::to_string(members.Count())); });
    Game.PlayFor(0.1);
    Server.Link.Cut();
    AwaitAnswers(1);
    // The failed request still calls back, with an empty list. An empty list therefore does not
    // mean that the alliance has no members, and the cached one keeps its single entry.
    EXPECT_EQ(Answers.back(), "own 0");
    EXPECT_EQ(Manager.CachedMembers().Count(), 1);
}

TEST_F(AllianceManagerTest, KeepsAKickedPlayerOutOfThatAllianceOnly)
{
    CreateAlliance();
    // Only reports a kick to the game by a notification built here; the test then waits until an
    // event with that target is in the manager's list. Events may lack a target, hence the null
    // check before its Id is compared.
    const auto kick = [&](const BsonObjectId& target) {
        Networking::UpdateAllianceEventsNotification news;
        const auto event = New<AllianceEvent>();
        news.Events.Add(event);
        event->Type = AllianceEventType::KickedFromAlliance;
        event->Timestamp = 5'000'000'000;
        event->TargetPlayer = New<PlayerData>();
        event->TargetPlayer->Id = target;
        event->TargetPlayer->AvatarId = AvatarConfigId("avatar_mage");
        Server.Send(news);
        // More messages may still come.
        Game.PlayUntil([&] {
            const auto& events = Manager.CurrentAllianceEvents();
            return std::any_of(events.begin(), events.end(),
                [&](const auto& other) { return other->TargetPlayer && other->TargetPlayer->Id == target; });
        });
    };
    // Somebody else's kick has to come first: after the player's own there would be a ban already,
    // and the empty list would prove nothing.
    kick(BsonObjectId::Debug());
    EXPECT_TRUE(UserSettings::AllianceBans().IsEmpty());
    kick(Manager.PlayerId());
    ASSERT_EQ(UserSettings::AllianceBans().Count(), 1);
    EXPECT_EQ(UserSettings::AllianceBans()[0].AllianceId, Manager.CurrentAlliance->Id);
    // The ban counts from the event's timestamp and not from the moment the game hears of it.
    EXPECT_EQ(UserSettings::AllianceBans()[0].BanExpirationTime,
        5'000'000'000 + Manager.AllianceConfig().BanTimeAfterKickSeconds);
}
