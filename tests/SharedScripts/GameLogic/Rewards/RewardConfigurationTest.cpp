/*
 * Checks what a reward configuration draws, how many random steps that takes and which items it
 * can announce beforehand. The fixture puts one pool into the configuration and makes rewards that
 * draw everything from it, so a test shapes the outcome mostly through that pool. Results are
 * compared as text, in the order of the bag. A second generator with the same seed follows the
 * first to count its steps.
 */
#include "GameLogic/Rewards/RewardConfiguration.h"

#include "SharedScripts/GameLogic/ProgressFixture.h"

#include <gmock/gmock.h>

using namespace GameLogic;
using testing::ElementsAre;

namespace {

class RewardTest : public ProgressFixture {
protected:
    RewardTest()
    {
        // The configuration shares this object, so what a test sets on Pool later reaches the
        // rewards without adding it again.
        Pool->Id = RewardPoolConfigId("pool");
        Config->Rewards->RewardPools.Add(Pool->Id, Pool);
    }

    /// A reward that draws everything from the one pool.
    template <typename Reward = RewardConfiguration> Reward MakeReward()
    {
        Reward reward;
        reward.GoldPoolId = reward.EmblemPoolId = reward.CardPoolId = reward.CardPackTokenPoolId = Pool->Id;
        reward.EmblemElements = {DamageType::Fire};
        reward.CardElements = {DamageType::Fire};
        return reward;
    }

    List<std::string> Draw(const RewardConfiguration& reward)
    {
        return Describe(reward.Draw(Random, *Config, Progress()));
    }
    static List<std::string> Describe(const Bag& bag)
    {
        List<std::string> entries;
        for (const BagEntry& entry : bag.Contents)
            entries.Add(std::to_string(entry.Amount) + " " + entry.Id.ToString());
        return entries;
    }

    /// The number of draws since the last call.
    int CountDraws()
    {
        // Steps the second generator until its state matches. The limit of 100 ends the loop if
        // they do not meet; the two are then out of step and later counts mean nothing.
        int count = 0;
        for (; _expected.GetState() != Random.GetState() && count < 100; ++count)
            _expected.NextInt();
        return count;
    }

    Ref<RewardPoolConfiguration> Pool = New<RewardPoolConfiguration>();
    DeterministicRandom Random = DeterministicRandom::WithSeed(5);

private:
    DeterministicRandom _expected = DeterministicRandom::WithSeed(5);
};

} // namespace

TEST_F(RewardTest, DrawsNoMoreThanItMust)
{
    // A range of fixed-point numbers takes two steps of the generator, one of integers a single step.
    RewardConfiguration reward = MakeReward();
    reward.GiveTowers = true;
    Pool->Gold = 100;
    EXPECT_THAT(Draw(reward), ElementsAre("100 Gold"));
    EXPECT_EQ(CountDraws(), 0);

    Pool->EmblemAmount = Pool->CardAmount = Pool->CardPackTokenAmount = 2;
    // Index 0 is the weight for nothing, 1 for Common, 2 for Uncommon, 3 for Rare. Three kinds,
    // two rolls each and two steps a roll make 12.
    Pool->EmblemRarityWeights = Pool->CardRarityWeights = Pool->CardPackTokenRarityWeights = {Fix::One, Fix::Zero};
    EXPECT_THAT(Draw(reward), ElementsAre("100 Gold"));
    EXPECT_EQ(CountDraws(), 3 * 2 * 2) << "A roll of nothing takes its draw";

    Pool->EmblemRarityWeights = {Fix::Zero, Fix::Zero, Fix::One};
    EXPECT_THAT(Draw(reward), ElementsAre("100 Gold", "2 Fire.Uncommon"));
    // Each emblem now takes a third step to choose the item, 2 * 3 = 6; cards and tokens still
    // roll nothing in 8.
    EXPECT_EQ(CountDraws(), 2 * 3 + 2 * 2 * 2);

    Pool->GoldMargin = Fix::Ratio10(1);
    for (int i = 0; i < 50; ++i) {
        const int gold = reward.DrawGold(Random, *Config).Contents.First().Amount;
        EXPECT_TRUE(gold >= 90 && gold <= 110) << gold;
    }
}

TEST_F(RewardTest, DrawsCardsThatThePlayerCanOwnNow)
{
    RewardConfiguration reward = MakeReward();
    Pool->CardAmount = 30;
    Pool->CardRarityWeights = {Fix::Zero, Fix::One};
    reward.GiveMonsters = true;
    EXPECT_THAT(Draw(reward), ElementsAre()) << "Monsters come only once the player may fight others";
    EXPECT_FALSE(reward.IsEmpty(*Config, Progress())) << "The gold pool counts, whatever it holds";

    // Only t2 can be received at StartTime, so all 30 draws merge into one entry.
    for (const auto& [id, tower] : Config->Battle->Towers)
        tower->CanBeReceivedDate = id.ToString() == "t2" ? StartTime : StartTime + 1;
    reward.GiveTowers = true;
    EXPECT_THAT(Draw(reward), ElementsAre("30 t2"));
    EXPECT_THAT(Describe(reward.GetPossibleRandomItems(*Config, Progress(), false)), ElementsAre("1 t2"));
    // Now t2 is too early as well, and a rolled card without a candidate throws instead of
    // shrinking the bag.
    Progress().Time = StartTime - 1;
    EXPECT_THROW(Draw(reward), GameLogicException);
}

TEST_F(RewardTest, AddsTheFixedPart)
{
    auto reward = MakeReward<MixedRewardConfiguration>();
    Pool->Gold = 100;
    reward.FixedRewards = Bag(CurrencyType::Gems, 1).Add(CurrencyType::Gold, 50);
    // Gold from both parts is one entry, 50 + 100, and keeps its place after the fixed gems.
    EXPECT_THAT(Draw(reward), ElementsAre("1 Gems", "150 Gold"));
}

TEST_F(RewardTest, ChoosesOnePoolByWeight)
{
    auto reward = MakeReward<WeightedRewardConfiguration>();
    Pool->Gold = 100;
    Pool->CardPackTokenAmount = 1;
    Pool->CardPackTokenRarityWeights = {Fix::Zero, Fix::Zero, Fix::One};
    // No weight is set yet, so no pool is chosen and the generator stays untouched.
    EXPECT_THAT(Draw(reward), ElementsAre());
    EXPECT_EQ(CountDraws(), 0);
    reward.CardPackTokenPoolWeight = 1;
    EXPECT_THAT(Draw(reward), ElementsAre("1 BasicUncommonCardToken"));
    reward.CardPackTokenPoolWeight = 0;
    reward.GoldPoolWeight = 3;
    EXPECT_THAT(Draw(reward), ElementsAre("100 Gold"));
}

TEST_F(RewardTest, ShowsTheHighestRarityThatCanCome)
{
    RewardConfiguration reward = MakeReward();
    reward.EmblemElements = {DamageType::Fire, DamageType::Cold};
    Pool->EmblemAmount = 1;
    Pool->EmblemRarityWeights = {Fix::One, Fix::One, Fix::Zero, Fix::One, Fix::Zero};
    // Lists by rarity first and by element second; Uncommon has weight 0 and is left out.
    EXPECT_THAT(Describe(reward.GetPossibleRandomItems(*Config, Progress(), false)),
        ElementsAre("1 Fire.Common", "1 Cold.Common", "1 Fire.Rare", "1 Cold.Rare"));
    EXPECT_THAT(
        Describe(reward.GetPossibleRandomItems(*Config, Progress(), true)), ElementsAre("1 Fire.Rare", "1 Cold.Rare"));
    Pool->EmblemRarityWeights = {Fix::One, Fix::Zero};
    EXPECT_THAT(Describe(reward.GetPossibleRandomItems(*Config, Progress(), true)), ElementsAre());
}
