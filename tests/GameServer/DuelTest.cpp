#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "Networking/Messages/LeaderboardMessages.h"
#include "ServerFixture.h"

using namespace GameServer;

namespace {

class DuelTest : public ServerFixture {
protected:
    DuelTest() { Tell("seasoned 1"); }

    TestClient MakePlayer() const
    {
        TestClient player = MakeClient();
        EXPECT_TRUE(player.Connect(Port()).As<RegistrationResponse>());
        return player;
    }
    /// Requests opponents until the wanted one comes.
    static void Find(TestClient& player, const TestClient& wanted)
    {
        do {
            const auto search = New<RequestOpponentOperation>();
            search->Reroll = true;
            player.ApplyWithInput(search);
        } while (player.Progress->BattlingState->PvpOpponent->Id != wanted.PlayerId);
    }
    /// The rarities of the cards, in ascending order.
    static List<RarityType> RaritiesOf(const TestClient& player, const List<CardDefinition>& deck)
    {
        List<RarityType> rarities;
        for (const CardDefinition& card : deck)
            rarities.Add(card.GetRarity(*player.Progress->GetConfig()));
        std::sort(rarities.begin(), rarities.end());
        return rarities;
    }
    static List<Ref<PvpResult>> HistoryOf(TestClient& player)
    {
        const Ref<PvpHistory> history = player.Ask(GetPvpHistoryRequest()).As<PvpHistoryResponse>()->History;
        history->Init(30, 1000);
        return history->GetAllResults(player.Progress->Time);
    }
};

TEST_F(DuelTest, ChangesTheTrophiesOfBoth)
{
    TestClient attacker = MakePlayer();
    TestClient defender = MakePlayer();
    Find(attacker, defender);
    const auto start = New<StartPvpBattleOperation>();
    start->ProgressVersion = attacker.NextVersion();
    attacker.ApplyWithInput(start);
    const int before = attacker.Progress->Trophies;
    attacker.ApplyWithInput(attacker.PlayBattle());
    ASSERT_TRUE(attacker.Sync().As<UpdateProgressOkResponse>());
    const int delta = attacker.Progress->Trophies - before;
    ASSERT_NE(delta, 0);

    const List<Ref<PendingOperation>> news = defender.Wait().As<PendingOperationsNotification>()->Operations;
    defender.Apply(New<ApplyPendingOperationsOperation>(news));
    ASSERT_TRUE(defender.Sync().As<UpdateProgressOkResponse>());
    EXPECT_EQ(defender.Progress->Trophies, before - delta);
    EXPECT_EQ(HistoryOf(attacker)[0]->TrophyDelta, delta);
    const List<Ref<PvpResult>> suffered = HistoryOf(defender);
    ASSERT_EQ(suffered.Count(), 1);
    EXPECT_TRUE(suffered[0]->IsAsync);
    EXPECT_EQ(suffered[0]->Opponent->Id, attacker.PlayerId);

    const auto ranks = attacker.Ask(GetPvpLeaderboardRequest()).As<LeaderboardResponse>();
    ASSERT_TRUE(ranks);
    ASSERT_EQ(ranks->TopPlayers.Count(), 2);
    EXPECT_EQ(ranks->TopPlayers[0]->Id, (delta > 0 ? attacker : defender).PlayerId);
    EXPECT_EQ(ranks->MyRankingPosition, delta > 0 ? 1 : 2);
    EXPECT_GT(ranks->CacheExpirationTimestamp, attacker.Progress->Time);
}

TEST_F(DuelTest, FindsNoOpponentWithRarerCards)
{
    MakePlayer();
    Tell("seasoned 0");
    TestClient novice = MakePlayer();
    while (!novice.Progress->PvpEnabledAndUnlocked()) {
        const auto level = Gift(Bag(CurrencyType::Gold, 100));
        level->CompleteMainLevel = true;
        novice.Apply(level);
    }
    Bag monsters;
    for (const std::string id : {"m.Fire.Common", "m.Nature.Common", "m.Cold.Common"})
        monsters.Add(CardConfigId(MonsterConfigId(id)), 1);
    novice.Apply(Gift(monsters));
    novice.Apply(New<UpdateMonsterDeckOperation>(novice.Progress->CardsState->OwnedMonsters().Keys().ToList()));
    for (int i = 0; i < 10; ++i) {
        const auto search = New<RequestOpponentOperation>();
        search->Reroll = true;
        novice.ApplyWithInput(search);
        EXPECT_EQ(RaritiesOf(novice, novice.Progress->BattlingState->PvpOpponent->MonsterDeck),
            List<RarityType>(3, RarityType::Common));
    }
}

TEST_F(DuelTest, SimulatesAttacksOfInventedPlayers)
{
    Tell("invented 1");
    TestClient player = MakePlayer();
    Tell("attack");
    Tell("mail 4");
    const auto attack
        = player.Wait().As<PendingOperationsNotification>()->Operations[0].As<ApplyAsyncPvpResultOperation>();
    ASSERT_TRUE(attack);
    EXPECT_EQ(RaritiesOf(player, *attack->Result->TowerDeck),
        RaritiesOf(player, player.Progress->CardsState->GetTowerDeckAsCardDefinitions(false)));
    EXPECT_EQ(attack->Trophies, player.Progress->Trophies + attack->Result->TrophyDelta);
    player.Apply(New<ApplyPendingOperationsOperation>(List<Ref<PendingOperation>> {attack}));
    player.Apply(New<ApplyPendingOperationsOperation>(player.Wait().As<PendingOperationsNotification>()->Operations));
    EXPECT_TRUE(player.Sync().As<UpdateProgressOkResponse>());
    EXPECT_EQ(player.Ask(GetPvpLeaderboardRequest()).As<LeaderboardResponse>()->TopPlayers.Count(), 41);
}

} // namespace
