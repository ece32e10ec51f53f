/*
 * Plays a whole game client against a server process and checks what becomes of the player's
 * progress after lost links, kills, refusals and changes from another device. Server and Device
 * belong to the fixture, while games are local to a test, so a second game continues the same
 * account from what the first one stored. Many tests make numbered taps as operations that can be
 * counted later, disturb the link or the server, and play until Reasons grows. Its first entry
 * comes from the login, so a size of 2 means that the progress was set once more.
 */
#include "Debug/DebugManager.h"
#include "Engine/Files/SecretStore.h"
#include "Engine/Host/Input.h"
#include "Game/Pvp/PvpHistoryManager.h"
#include "GameLogic/Alliance/HordeResultPendingOperation.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Profile/ProfileOperations.h"
#include "GameLogic/Profile/ProfileState.h"
#include "GameServer/ServerProcess.h"
#include "GameServer/TestClient.h"
#include "Networking/GameTime.h"
#include "Scripts/Core/KilledPlayers.h"
#include "Scripts/Core/PlayedGame.h"
#include "Scripts/Core/ScriptedPlayer.h"

#include <gmock/gmock.h>

using namespace Client;
using namespace GameLogic;
using Engine::DataFolder;
using Networking::UpdateProgressReason;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class GameProgressManagerTest : public testing::Test {
protected:
    std::unique_ptr<PlayedGame> StartGame()
    {
        // Without managers that change the progress by themselves.
        const std::string managers = Support::ReplaceAll(AllManagers, "QuestManager HighlightManager ", "");
        return std::make_unique<PlayedGame>(Device, Server.Port(), Server.Pin(), managers);
    }

    /// The same account on another device.
    GameServer::TestClient MakeOtherDevice()
    {
        // Needs a game that has already logged in on Device, because the account is read from the
        // keys stored there.
        GameServer::TestClient other(GameServer::MakeConfiguration(), Server.Pin());
        std::istringstream account(*Engine::SecretStore(Device, Device.Path() / "keys").Read());
        std::string token;
        // The inner call reads the device id from the first line and returns the stream, from
        // which the outer one reads the token in the second line.
        std::getline(std::getline(account, other.DeviceId), token);
        other.AuthToken = Networking::AuthenticationToken(token);
        return other;
    }

    /// Each of these calls is one more operation, and tells whether it was kept.
    void Tap(PlayedGame& game) { game.Player.BlockPlayer(BsonObjectId(std::to_string(++_taps))); }
    // Looks for the ids from 1 to the last tap. A tap that throws has used up its number too, and
    // counts as not kept.
    int CountKeptTaps(const GameProgress& progress) const
    {
        int count = 0;
        for (int i = 1; i <= _taps; ++i)
            count += progress.ProfileState->IsPlayerBlocked(BsonObjectId(std::to_string(i)));
        return count;
    }

    static int CountRestarts(const std::string& log, const std::string& code)
    {
        int count = 0;
        // The line break at the end keeps a code from matching a longer one that begins with it.
        const std::string line = "Restarting. ErrorCode: " + code + "\n";
        for (size_t at = 0; (at = log.find(line, at)) != log.npos; ++at)
            ++count;
        return count;
    }

    void ExpectToSurviveKills(const std::string& deeds = "plays")
    {
        // The qualified name is needed: without it, the member would be found first and not the
        // free function that does the work. The callback lets two mails arrive during the play.
        Client::ExpectToSurviveKills(Server, deeds, [this] { Server.Push(GameServer::MakeMails(2)); });
    }

    GameServer::ServerProcess Server {*GameServer::MakeConfiguration(), {"--seasoned", "1", "--makers", "1"}};
    DataFolder Device {""};

private:
    int _taps = 0;
};

} // namespace

TEST_F(GameProgressManagerTest, KeepsWhatThePlayerDoesWhileTheLinkIsLost)
{
    const auto game = StartGame();
    GameProgressManager& player = game->Player;
    std::vector<bool> waits;
    player.OnWaitForServerInputStatusChanged.Subscribe([&](bool isWaiting) { waits.push_back(isWaiting); });
    std::vector<std::string> restarts;
    const int handler = Support::QorLog::AddHandler([&](const Support::QorLogEntry& entry) {
        if (entry.Message.starts_with("Restarting"))
            restarts.push_back(entry.Message);
    });

    const int version = player.ProgressVersion();
    Server.Link.Cut();
    for (int i = 0; i < 10; ++i) {
        // Ten taps, 0.3 seconds apart, keep the link cut for about three seconds, which must not
        // yet lead to a restart.
        Tap(*game);
        game->PlayFor(0.3);
    }
    bool isFused = false;
    const auto fusion = FindOperation<FuseCardsOperation>(player.CurrentProgress());
    // Unlike a tap, a fusion needs the server's answer. Until it comes, the progress is locked and
    // another tap throws.
    player.FuseCards(fusion->CardsToFuse, fusion->Type, [&](const auto&) { isFused = true; });
    EXPECT_FALSE(player.CanModifyProgress());
    EXPECT_THROW(Tap(*game), GameLogicException);
    Server.Link.Mend();
    game->PlayUntil([&] { return isFused; });
    game->PlayUntilSynced();
    EXPECT_THAT(waits, ElementsAre(true, false));
    EXPECT_THAT(restarts, ElementsAre());
    // Ten taps and the fusion make 11. The tap that threw has left no operation behind.
    EXPECT_EQ(player.ProgressVersion(), version + 11);

    Server.Link.Cut();
    Tap(*game);
    // This time the link stays cut until the game gives up and restarts. The tap must outlast
    // that, so the version grows by one more, to 12.
    game->PlayUntil([&] { return !restarts.empty(); });
    Server.Link.Mend();
    game->PlayUntil([&] { return game->Reasons.size() == 2; });
    game->PlayUntilSynced();
    EXPECT_THAT(restarts, ElementsAre("Restarting. ErrorCode: network"));
    EXPECT_EQ(game->Reasons.back(), UpdateProgressReason::NotChanged);
    EXPECT_EQ(player.ProgressVersion(), version + 12);

    // Only a battle can't wait so long.
    Server.Link.Cut();
    Tap(*game);
    // The battle also waits for an answer, but the restart gives it up: its callback must not run,
    // and the progress can be modified again.
    player.StartMainLevelBattle([](const auto&) { FAIL(); });
    game->PlayUntil([&] { return restarts.size() == 2; });
    Server.Link.Mend();
    game->PlayUntil([&] { return game->Reasons.size() == 3; });
    EXPECT_TRUE(player.CanModifyProgress());
    EXPECT_EQ(game->Reasons.back(), UpdateProgressReason::NotChanged);
    EXPECT_EQ(player.ProgressVersion(), version + 13) << "What came before it stays";
    // The second pair belongs to the battle. Its wait is reported as over although no answer came,
    // so a screen that blocks input is told to stop.
    EXPECT_THAT(waits, ElementsAre(true, false, true, false));
    // The handler holds a reference to the local list of restarts, so it must not stay registered
    // after the test.
    Support::QorLog::RemoveHandler(handler);
}

TEST_F(GameProgressManagerTest, KeepsWhatThePlayerDidWhileTheClockWasFast)
{
    const auto game = StartGame();
    game->PlayUntilSynced();
    Server.Link.Cut();
    Tap(*game);
    // Tells the client that the server's time is 60 seconds earlier than it believed, while the
    // tap was made at the later time. The progress is then about a minute ahead of the clock.
    Networking::GameTime::UpdateClientServerTimeDiff(Networking::GameTime::ServerTimeSeconds() - 60, false);
    game->PlayFor(1);
    Server.Link.Mend();
    game->PlayUntil([&] { return game->Reasons.size() == 2; });
    EXPECT_EQ(game->Reasons.back(), UpdateProgressReason::FastForward);
    EXPECT_EQ(CountKeptTaps(game->Player.CurrentProgress()), 1);
    // After the reconnection, the clock has caught up with the progress again, and the tap is
    // still in it.
    EXPECT_GE(Networking::GameTime::ServerTimeSeconds(), game->Player.CurrentProgress().Time);
    EXPECT_THAT(game->Log.Take(), HasSubstr("too much in the past"));
}

TEST_F(GameProgressManagerTest, FinishesAfterARestartWhatWaitedForTheServer)
{
    int version = 0;
    {
        const auto game = StartGame();
        Server.Link.Cut();
        Tap(*game);
        const auto fusion = FindOperation<FuseCardsOperation>(game->Player.CurrentProgress());
        game->PlayFor(1.5);
        // Taken after the tap but before the fusion, so the one version that is added after the
        // restart can only be the fusion.
        version = game->Player.ProgressVersion();
        game->Player.FuseCards(fusion->CardsToFuse, fusion->Type, nullptr);
        // The pause makes the game store its progress, with the fusion still waiting, before it is
        // destroyed.
        game->World.Part<Engine::Host>().SetPaused(true);
    }
    // The first versions didn't store the owner.
    const std::string saved = Device.Read("Progress").value();
    // Cuts the text at the last "Player" key and closes it with an empty owner. This relies on the
    // owner being the last field of the saved progress.
    Device.Write("Progress", saved.substr(0, saved.rfind(R"("Player")")) + R"("Player":""})");
    Server.Link.Mend();
    const auto game = StartGame();
    game->PlayUntilSynced();
    EXPECT_EQ(game->Player.ProgressVersion(), version + 1);
    EXPECT_THAT(game->Reasons, ElementsAre(UpdateProgressReason::NotChanged));
    // The new game has no callback for the fusion, so its answer goes to a fallback, which this
    // operation doesn't have. That is logged, but the fusion counts all the same.
    EXPECT_THAT(game->Log.Take(), HasSubstr("Fallback not implemented for FuseCards"));
}

TEST_F(GameProgressManagerTest, FinishesAfterARestartABattleThatWasFoughtToItsEnd)
{
    for (const bool isFought : {true, false}) {
        int energy = 0;
        {
            const auto game = StartGame();
            energy = game->Player.CurrentProgress().PveEnergy().GetCurrentAmount();
            // The server never hears that it began.
            bool hasBegun = false;
            game->Player.StartMainLevelBattle([&](const auto&) {
                // Cutting the link inside the callback leaves the client with a battle that has
                // begun, before it can send anything about it.
                Server.Link.Cut();
                hasBegun = true;
            });
            game->PlayUntil([&] { return hasBegun; });
            if (isFought)
                ScriptedPlayer(game->Player, 1).Flee();
            game->Player.PersistState();
        }
        Server.Link.Mend();
        const auto game = StartGame();
        game->PlayUntilSynced();
        const GameProgress& progress = game->Player.CurrentProgress();
        EXPECT_FALSE(progress.BattlingState->BattleData);
        // A battle that was fought to its end is kept and costs its energy. One that was only
        // begun is dropped, and the energy is back.
        EXPECT_EQ(progress.PveEnergy().GetCurrentAmount() < energy, isFought);
        EXPECT_EQ(game->Reasons.size(), 1u);
    }
}

TEST_F(GameProgressManagerTest, GoesOnFromWhatAnotherDeviceDid)
{
    const auto game = StartGame();
    Tap(*game);
    game->PlayUntilSynced();
    // Empties the log, so that only restarts caused by the other device are counted below.
    game->Log.Take();
    GameServer::TestClient other = MakeOtherDevice();
    ASSERT_TRUE(other.Connect(Server.Port())) << other.Error();
    other.TakeProgress();
    EXPECT_EQ(CountKeptTaps(*other.Progress), 1);
    const auto gift = New<DonateOperation>();
    gift->Bag = Bag(CurrencyType::Gold, 5);
    other.Apply(gift);
    other.Sync();

    game->PlayUntil([&] { return game->Reasons.size() == 2; });
    EXPECT_EQ(CountRestarts(game->Log.Take(), "server.concurrent_login"), 1);
    EXPECT_EQ(game->Player.CurrentProgress().Gold(), other.Progress->Gold());
    Tap(*game);
    game->PlayUntilSynced();
    // The tap after the restart is accepted without setting the progress again, so the client
    // really goes on from the other device's version.
    EXPECT_EQ(game->Reasons.size(), 2u);
}

/// New quests are due on the next day, but must wait for the server's answer.
TEST_F(GameProgressManagerTest, ChangesNothingBeforeItKnowsWhatAnotherDeviceDid)
{
    {
        const auto game = StartGame();
        Tap(*game);
        game->PlayUntilSynced();
        game->Player.PersistState();
    }
    // This is 25 hours in seconds, so the next day has come whatever the hour was before.
    constexpr int Day = 90'000;
    const auto playElsewhere = [this](const BsonObjectId& blocked, int wonLevels) {
        GameServer::TestClient other = MakeOtherDevice();
        ASSERT_TRUE(other.Connect(Server.Port())) << other.Error();
        other.TakeProgress();
        const auto deed = New<BlockPlayerOperation>();
        deed->PlayerId = blocked;
        other.Apply(deed);
        for (int level = 0; level < wonLevels; ++level) {
            const auto victory = New<DonateOperation>();
            victory->QuestSlotConfigId = QuestSlotConfigId("slot.Daily");
            other.Apply(victory);
        }
        other.Sync();
        // The time moves only after the sync, so what the other device did still belongs to the
        // day before.
        Server.Tell("time " + std::to_string(Day));
    };
    // The first quest ends only with its last level, the next one by itself.
    playElsewhere(BsonObjectId("1000"), 2);
    // Made without StartGame, which leaves out the QuestManager. Here its changes on the new day
    // are the very thing that could come too early.
    PlayedGame game(Device, Server.Port(), Server.Pin());
    game.PlayUntilSynced();
    // If the game had changed its progress before the answer, it would have left the server's line
    // of versions, and this would not be a plain fast forward.
    EXPECT_THAT(game.Reasons, ElementsAre(UpdateProgressReason::FastForward));
    EXPECT_TRUE(game.Player.CurrentProgress().ProfileState->IsPlayerBlocked(BsonObjectId("1000")));

    // The same after a long pause.
    auto& host = game.World.Part<Engine::Host>();
    host.SetPaused(true);
    playElsewhere(BsonObjectId("2000"), 0);
    // The game's own clock must skip the same 25 hours as the server's, so that new quests are due
    // on both sides when the pause ends.
    static_cast<Engine::TestClock&>(game.World.Clock().Source()).Sleep(Day);
    host.SetPaused(false);
    game.PlayUntil([&] { return game.Reasons.size() > 1; });
    EXPECT_EQ(game.Reasons.back(), UpdateProgressReason::FastForward);
    EXPECT_TRUE(game.Player.CurrentProgress().ProfileState->IsPlayerBlocked(BsonObjectId("2000")));
}

TEST_F(GameProgressManagerTest, AgreesWithTheServerAfterARefusal)
{
    const auto game = StartGame();
    game->PlayUntilSynced();
    game->Log.Take();
    // With this on, the log of a conflict also holds the hashes of the parts of the progress, such
    // as cardsState, which tells where the two sides differ.
    DebugManager::HashLoggingEnabled().SetValue(true);
    // The server will refuse the next update, although the tap in it is a proper one.
    Server.Tell("conflicting 1");
    Tap(*game);
    game->PlayUntil([&] { return game->Reasons.size() == 3; });
    Tap(*game);
    game->PlayUntilSynced();
    const std::string log = game->Log.Take();
    EXPECT_EQ(CountRestarts(log, "update.stateconflict"), 1);
    EXPECT_THAT(log, HasSubstr(" cardsState="));
    // The first entry is the login. The refusal then brings the server's progress, and the restart
    // after it finds both sides equal.
    EXPECT_THAT(game->Reasons,
        ElementsAre(
            UpdateProgressReason::FastForward, UpdateProgressReason::StateConflict, UpdateProgressReason::NotChanged));
    EXPECT_EQ(CountKeptTaps(game->Player.CurrentProgress()), 1) << "The refused one is gone";
}

/// Another build of the server may send numbers that have no name here.
TEST_F(GameProgressManagerTest, TakesTheServersProgressWhenItsOwnCannotBeReported)
{
    const auto game = StartGame();
    game->PlayUntilSynced();
    // Changes the balance behind the back of the operations, so the server can't arrive at the
    // same state. The number has no name in the enumeration, so describing this progress fails as
    // well.
    const_cast<GameProgress&>(game->Player.CurrentProgress()).InventoryState->SetBalance(CurrencyType(77), 1);
    Tap(*game);
    game->PlayUntil([&] { return game->Reasons.back() == UpdateProgressReason::StateConflict; });
    // The failure is noted among the errors, but it has not kept the server's progress from being
    // taken.
    EXPECT_NE(game->World.TakeErrors(), "");
}

TEST_F(GameProgressManagerTest, BringsMailsInBatchesOnceThePlayerIsThere)
{
    const auto game = StartGame();
    GameProgressManager& player = game->Player;
    // After six seconds without input, the player counts as away, and mails have to wait until
    // KeepAlive.
    game->PlayFor(6);
    const int before = player.CurrentProgress().InboxState->GetMails().Count();
    std::vector<std::pair<int, int64_t>> batches;
    player.OnInboxChanged.Subscribe([&] {
        const int count = player.CurrentProgress().InboxState->GetMails().Count() - before;
        // The event may come again with an unchanged inbox, so a batch is noted only when the
        // count differs from the last one.
        if (batches.empty() || batches.back().first != count)
            batches.emplace_back(count, player.CurrentProgress().Time);
    });
    Server.Push(GameServer::MakeMails(300));
    game->PlayFor(3);
    EXPECT_TRUE(batches.empty());
    EXPECT_TRUE(player.HasPendingOperationsOfType(PendingOperationType::IncomingMail));
    EXPECT_FALSE(player.HasPendingOperationsOfType(PendingOperationType::HordeResult));
    player.KeepAlive();
    game->PlayUntil([&] { return batches.size() == 2; });
    // A batch holds up to 256 mails. Of 300, the other 44 follow in a second batch, whose progress
    // time is one second later.
    EXPECT_EQ(batches[0].first, 256);
    EXPECT_EQ(batches[1].first, 300);
    EXPECT_EQ(batches[1].second, batches[0].second + 1);
    EXPECT_FALSE(player.HasPendingOperations());
}

TEST_F(GameProgressManagerTest, KeepsWhatCannotBeShownYet)
{
    const auto game = StartGame();
    std::string applied;
    game->Player.PendingOperationApplied.Subscribe(
        [&](const PendingOperation& operation) { applied += ToText(operation.GetOperationType()) + " "; });
    const auto horde = New<HordeResultPendingOperation>();
    horde->HordeConfigId = HordeConfigId("rats");
    // The mail comes last on purpose: the two operations before it can't be shown here, and must
    // not hold it up.
    Server.Push({horde, New<ShowPopupPendingOperation>("", "welcome"), GameServer::MakeMails(1).First()});
    game->PlayUntil([&] {
        // Repeated on each pass, so that the player doesn't count as away while the mail is on its
        // way.
        game->Player.KeepAlive();
        return applied.ends_with("IncomingMail ");
    });
    EXPECT_EQ(applied, "IncomingMail ");
    for (const auto type : {PendingOperationType::HordeResult, PendingOperationType::ShowPopup})
        EXPECT_TRUE(game->Player.HasPendingOperationsOfType(type)) << ToText(type);
}

TEST_F(GameProgressManagerTest, RemembersDuelsAsTheServerDoes)
{
    Server.Tell("seasoned 1");
    const auto game = StartGame();
    auto& history = game->Get<PvpHistoryManager>();
    const auto trophyChanges = [&] {
        // The history is empty until the server has sent it, so the request is repeated until
        // there is one.
        game->PlayUntil([&] { return bool(history.RequestHistory()); });
        std::vector<int> changes;
        for (const auto& result : history.RequestHistory()->GetAllResults(game->Player.CurrentProgress().Time))
            changes.push_back(result->TrophyDelta);
        return changes;
    };
    for (int duel = 0; duel < 2; ++duel) {
        game->PlayUntil([&] { return game->Player.CanModifyProgress(); });
        game->Player.RequestOpponent(false, nullptr);
        // Finding an opponent and starting the duel both wait for the server. Each step may begin
        // only when the progress can be modified again.
        game->PlayUntil([&] { return game->Player.CanModifyProgress(); });
        game->Player.StartPvpBattle(false, nullptr);
        game->PlayUntil([&] { return bool(game->Player.CurrentProgress().BattlingState->BattleData); });
        ScriptedPlayer(game->Player, duel).Flee();
        game->PlayUntilSynced();
        // Two duels never end in the same second.
        game->PlayFor(1);
    }
    // Trophies can't fall below 0.
    EXPECT_THAT(trophyChanges(), ElementsAre(-25, -15));

    bool isFetched = false;
    history.OnHistoryUpdated.Subscribe([&](const auto&) { isFetched = true; });
    // The conflict makes the game fetch the history anew, so the same numbers must now come from
    // the server and not from the client's own record.
    Server.Tell("conflicting 1");
    Tap(*game);
    game->PlayUntil([&] { return isFetched; });
    EXPECT_THAT(trophyChanges(), ElementsAre(-25, -15)) << "The server's";
}

TEST_F(GameProgressManagerTest, DropsAnswersThatNobodyAwaitsAnyMore)
{
    const auto game = StartGame();
    game->PlayUntilSynced();
    Server.Link.Hold();
    Tap(*game);
    // Long enough to send the update, whose answer is then held back on the link.
    game->PlayFor(0.05);
    ASSERT_EQ(game->Player.CurrentState(), ProgressSynchronizer::State::Syncing);
    // Two failures in a row, while the answer to the update is on its way.
    for (int i = 0; i < 2; ++i) {
        game->Player.Confuse();
        game->PlayFor(0.05);
        EXPECT_EQ(game->Player.CurrentState(), ProgressSynchronizer::State::Resyncing);
    }
    Server.Link.Hold(false);
    game->PlayUntil([&] { return game->Player.HasValidGameProgress(); });
    // Both failures together set the progress only once. The answers held back for the update and
    // for the first failure arrive as well, but change nothing.
    EXPECT_EQ(game->Reasons.size(), 2u);
    Tap(*game);
    game->PlayUntilSynced();
    EXPECT_EQ(game->Reasons.size(), 2u);
    EXPECT_EQ(CountKeptTaps(game->Player.CurrentProgress()), 2);
}

TEST_F(GameProgressManagerTest, DistrustsAProgressThatAFailureLeftHalfChanged)
{
    const auto game = StartGame();
    GameProgressManager& player = game->Player;
    game->PlayUntilSynced();
    // A failing screen must not affect others.
    const int screen
        = player.OnBlockedPlayersChanged.Subscribe([] { throw std::runtime_error("A screen has failed"); });
    Tap(*game);
    EXPECT_THAT(game->World.TakeErrors(), HasSubstr("A screen has failed"));
    player.OnBlockedPlayersChanged.Unsubscribe(screen);
    EXPECT_TRUE(player.HasValidGameProgress());

    // There is no such card, so the operation fails while it is being applied. Unlike the failing
    // screen above, this makes the progress invalid until the server has sent it again.
    EXPECT_THROW(player.LevelUpCard(CardInstanceId(1'000'000)), Exception);
    EXPECT_FALSE(player.HasValidGameProgress());
    game->PlayUntil([&] { return player.HasValidGameProgress(); });
    Tap(*game);
    game->PlayUntilSynced();
}

TEST_F(GameProgressManagerTest, SurvivesKillsInTheLessons)
{
    // Overrides the argument with which the fixture started the server, and must come before the
    // first login.
    Server.Tell("seasoned 0");
    ExpectToSurviveKills();
}

TEST_F(GameProgressManagerTest, SurvivesKillsAtAnyMoment)
{
    ExpectToSurviveKills();
}

TEST_F(GameProgressManagerTest, SurvivesKillsWhileTheAccountChanges)
{
    ExpectToSurviveKills("moves");
}
