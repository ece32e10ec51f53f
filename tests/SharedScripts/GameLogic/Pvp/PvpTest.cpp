/*
 * Tests the chest that fills with loot over time, the tiers, waves and history of battles between
 * players, and the trophies that an attack costs. The chest tests arrange the loot first, because
 * Chest() starts the progress and with it the time that the chest counts from. Then they move
 * Progress().Time by hand and look at the rewards.
 */
#include "../ProgressFixture.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Pvp/MonsterLootChestState.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Pvp/PvpResult.h"

using namespace GameLogic;

class PvpTest : public ProgressFixture {
protected:
    PvpTest()
    {
        Config->Pvp->Enabled = true;
        Loot().MinCollectSeconds = 10;
        Loot().MaxCollectSeconds = 100;
        Loot().RewardTiers[0]->FullRewards->FixedRewards = {CurrencyType::Gold, 5};
    }

    MonsterLootChestConfiguration& Loot() { return *Config->Pvp->MonsterLoot; }
    MonsterLootChestState& Chest() { return *Progress().MonsterLootChestState; }
};

// Five gold spread over 100 seconds are rounded down: 50 seconds give 2.5, so 2, and 99 give 4.95,
// so 4. After 100 seconds nothing is added. The chest opens at 10 seconds, even though its gold is
// still 0. Collecting restarts the time, so a second try at once throws.
TEST_F(PvpTest, TheChestGivesTheShareOfTimeThatPassed)
{
    struct Case {
        int Seconds;
        bool CanCollect;
        int Gold;
    };
    for (const Case& c : std::initializer_list<Case> {{0, false, 0}, {9, false, 0}, {10, true, 0}, {50, true, 2},
             {99, true, 4}, {100, true, 5}, {1000, true, 5}}) {
        SCOPED_TRACE(c.Seconds);
        Progress().Time = StartTime + c.Seconds;
        EXPECT_EQ(Chest().CanCollect(), c.CanCollect);
        Bag rewards = Chest().GetCurrentRewards();
        EXPECT_EQ(rewards.TotalGoldAmount(), c.Gold);
    }
    CollectMonsterLootOperation collect;
    Chest().Collect(collect);
    EXPECT_EQ(collect.Rewards, Bag(CurrencyType::Gold, 5));
    EXPECT_EQ(Progress().Gold(), 5);
    EXPECT_THROW(Chest().Collect(collect), GameLogicException);
}

TEST_F(PvpTest, FixedLootFollowsThePresentMonstersAndDrawnLootThoseFromTheStart)
{
    const auto pool = New<RewardPoolConfiguration>();
    pool->Id = RewardPoolConfigId("pool");
    pool->Gold = 100;
    Config->Rewards->RewardPools.Add(pool->Id, pool);
    const auto strong = New<MonsterLootTierConfiguration>();
    strong->MinPower = 102;
    strong->FullRewards = New<MixedRewardConfiguration>();
    strong->FullRewards->FixedRewards = {CurrencyType::Gold, 6};
    strong->FullRewards->GoldPoolId = pool->Id;
    Loot().RewardTiers.Add(strong);

    // Starts the chest while there are no monsters, so nothing is drawn from the strong tier's
    // pool. The fixed gold still rises to 6 once two monsters reach power 102. After collecting,
    // the chest starts anew with them and gives 6 + 100 = 106.
    Chest();
    Progress().Time += 100;
    Progress().CardsState->AddMonsterCard(MonsterConfigId("m1"));
    EXPECT_EQ(Chest().GetCurrentRewards().TotalGoldAmount(), 5);
    Progress().CardsState->AddMonsterCard(MonsterConfigId("m1"));
    EXPECT_EQ(Chest().GetCurrentRewards().TotalGoldAmount(), 6);
    CollectMonsterLootOperation collect;
    Chest().Collect(collect);
    Progress().Time += 100;
    EXPECT_EQ(Chest().GetCurrentRewards(), Bag(CurrencyType::Gold, 106));
}

TEST_F(PvpTest, TheChestKeepsItsGeneratorWhenTheProgressGetsAnother)
{
    Chest();
    StartAutomaticTestingOperation testing;
    Progress().Apply(testing);
    Progress().Time += 10;
    CollectMonsterLootOperation collect;
    Progress().Apply(collect);
    // The state is still that of a fresh generator, so collecting drew nothing from the new one.
    EXPECT_EQ(Progress().Random->GetState(), DeterministicRandom::WithSeed(0).GetState());
}

TEST_F(PvpTest, EquallyStrongMonstersGoByTheTextOfTheirIds)
{
    Battle().MonsterDeckSize = 8;
    Config->Pvp->WaveSizes = {8};
    // The starting towers have ids 1 to 3, so the monsters get 4 to 12, and the stronger m2 is 11.
    // The others compare as text, where 10 comes before 4, and 9 no longer fits into the eight
    // places.
    for (int i = 0; i < 9; ++i)
        Progress().CardsState->AddCard(MonsterConfigId(i == 7 ? "m2" : "m1"), i == 7 ? 2 : 1);
    std::string ids;
    for (const MonsterLootMember& monster : Chest().GetTopMonsters())
        ids += monster.Card->Id.ToString() + " ";
    EXPECT_EQ(ids, "11 10 12 4 5 6 7 8 ");
}

TEST_F(PvpTest, TiersAndWavesAreFoundByTheirLimits)
{
    PvpConfiguration pvp;
    for (const int trophies : {100, 200}) {
        const auto tier = New<PvpTierConfiguration>();
        tier->Id = PvpTierConfigId(std::to_string(trophies));
        tier->MinTrophies = trophies;
        pvp.Tiers.Add(tier->Id, tier);
    }
    // Below the lowest limit the lowest tier holds, so 0 trophies still find the tier of 100.
    for (const auto& [trophies, tier] :
        std::initializer_list<std::pair<int, int>> {{0, 100}, {199, 100}, {200, 200}, {999, 200}})
        EXPECT_EQ(pvp.GetTier(trophies)->MinTrophies, tier);

    EXPECT_EQ(pvp.GetHealthMultiplierForDeckIndex(0), Fix::One);
    // Indexes 0 to 2 fall into the first wave, 3 and 4 into the second, 5 and 6 into the third. An
    // index past the end, such as 7, gets the last multiplier.
    pvp.WaveSizes = {3, 2, 2};
    pvp.WaveMonsterHealthMultiplier = {Fix::FromInt(1), Fix::FromInt(2), Fix::FromInt(3)};
    for (const auto& [index, multiplier] : std::initializer_list<std::pair<int, int>> {{2, 1}, {3, 2}, {6, 3}, {7, 3}})
        EXPECT_EQ(pvp.GetHealthMultiplierForDeckIndex(index), multiplier);
}

TEST_F(PvpTest, TheHistoryKeepsTheNewestResultsForSomeTime)
{
    const auto makeResult = [](int64_t time) {
        const auto result = New<PvpResult>();
        result->ServerTime = time;
        return result;
    };
    PvpHistory history;
    EXPECT_THROW(history.AddResult(makeResult(1)), GameLogicException);
    history.Init(2, 60);
    for (const int64_t time : {1, 2, 3})
        history.AddResult(makeResult(time));
    // There are two places, so the result of time 1 is gone. At 62 that of time 2 is 60 seconds
    // old and no longer counts, but at 61 it does, so the earlier question has removed nothing.
    const List<Ref<PvpResult>> results = history.GetAllResults(62);
    ASSERT_EQ(results.Count(), 1);
    EXPECT_EQ(results[0]->ServerTime, 3);
    EXPECT_EQ(history.GetAllResults(61).Count(), 2);
}

TEST_F(PvpTest, AnAttackCostsTrophiesOfThoseThatThePlayerHasByNow)
{
    Progress().AddTrophies(30);
    ApplyAsyncPvpResultOperation attack;
    attack.Trophies = 5;
    attack.Result = New<PvpResult>();
    attack.Result->TrophyDelta = -20;
    // The loss is taken from the 30 trophies of the progress, not from the 5 in the operation: 30
    // - 20 = 10, and then 0 instead of -10.
    attack.Apply(Progress());
    EXPECT_EQ(Progress().Trophies, 10);
    attack.Apply(Progress());
    EXPECT_EQ(Progress().Trophies, 0);
}
