/*
 * Covers fusion from the analysis of one pair up to the operation that spends cards and coins. The
 * fixture builds a small card set in which some rarities, elements and card types are missing on
 * purpose, so that the fallbacks for empty buckets are reached. Pairs are first analysed on their
 * own for results and chance, then piles are split into pairs, and at last a player's state checks
 * a selection and applies a batch. The expected names depend on the order in which cards are added
 * here, and the expected draws on the exact sequence in which the operation uses its random
 * numbers.
 */
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Fusion/FusionBucketData.h"
#include "GameLogic/Fusion/FusionState.h"
#include "GameLogic/Items/InventoryState.h"
#include "SharedScripts/GameLogic/ProgressFixture.h"
#include "Support/Text.h"

using namespace GameLogic;

namespace {

/// The common cards, monsters named after their rarity and element, and a rare tower of cold.
class FusionTest : public ProgressFixture {
protected:
    FusionTest()
    {
        using enum RarityType;
        // Four costs per rarity lead from level 1 up to level 5, which the cases with a rare card
        // of level 5 need. Init follows the loop so that it sees these entries.
        for (const RarityType rarity : {Uncommon, Rare, Epic, Legendary}) {
            for (int level = 1; level < 5; ++level) {
                const auto cost = New<LevelUpCostConfiguration>();
                cost->Rarity = rarity;
                Config->Progression->CardLevelUp->LevelUpCosts.Add(cost);
            }
        }
        Config->Progression->CardLevelUp->Init();
        // The buckets list cards in the order they are added, so moving these lines changes
        // expected texts such as "uncommonFire:1 uncommonCold:1". No epic card is added, which a
        // later test relies on.
        AddCard("commonCold", Common, DamageType::Cold);
        AddCard("uncommonFire", Uncommon, DamageType::Fire);
        AddCard("uncommonCold", Uncommon, DamageType::Cold);
        AddCard("rareFire", Rare, DamageType::Fire);
        AddCard("otherRareFire", Rare, DamageType::Fire);
        AddCard("rareCold", Rare, DamageType::Cold);
        AddCard("legendaryFire", Legendary, DamageType::Fire);
        AddCard("legendaryCold", Legendary, DamageType::Cold);
        const auto tower = New<ReactiveWeaponSpawningTowerConfiguration>();
        tower->Id = TowerConfigId("coldTower");
        tower->WeaponId = WeaponConfigId("arrow");
        // As the one rare tower, this card makes pairs of different card types possible above
        // Common. It must not turn up in results of two monsters, as "rareFire" with
        // "uncommonCold" shows.
        tower->Rarity = Rare;
        tower->MonsterDamageType = DamageType::Cold;
        Battle().Towers.Add(tower->Id, tower);
        for (const char* id : {"t1", "t2", "t3", "t4", "t5", "t6"})
            Battle().Towers[TowerConfigId(id)]->MonsterDamageType = DamageType::Fire;

        Fusion().Enabled = true;
        Fusion().SingleFusionCardCount = 2;
        Fusion().BatchFusionCardCount = 4;
        // Added to the average level of the pair before rounding down: levels 1 and 2 give 1.5 + 1
        // = 2.5, hence level 2.
        Fusion().AverageLevelBonus = 1;
        Fusion().UpgradeProbabilityByRarity = {Fix::Half, Fix::Half, Fix::Half, Fix::Half};
        // This list has five entries and the one above four, since a legendary card can still be
        // rerolled but has no higher rarity to reach.
        Fusion().RerollProbabilityByRarity = {Fix::Zero, Fix::Half, Fix::Ratio100(80), Fix::Half, Fix::Half};
        Fusion().RarityDeltaModifier = {Fix::One, Fix::Ratio100(70)};
        Fusion().DifferentDamageTypeModifier = Fix::Ratio100(90);
        Fusion().DifferentCardTypeModifier = Fix::Ratio100(55);
        Fusion().MinLevelModifier = Fix::Half;
    }

    FusionConfiguration& Fusion() { return *Config->FusionConfiguration; }

    void AddCard(const char* id, RarityType rarity, DamageType damageType)
    {
        const auto monster = AddMonster(id);
        monster->Rarity = rarity;
        monster->MonsterDamageType = damageType;
    }

    CardDefinition MakeCard(const std::string& name, int level)
    {
        const TowerConfigId tower(name);
        // The tower table decides the kind of card. A name that isn't in it is taken for a monster
        // without a further check, so a misspelt tower becomes an unknown monster.
        return Battle().Towers.ContainsKey(tower) ? CardDefinition(tower, level)
                                                  : CardDefinition(MonsterConfigId(name), level);
    }

    FusionBucketData Analyse(const std::string& card1, int level1, const std::string& card2, int level2)
    {
        return FusionBucketData({MakeCard(card1, level1), MakeCard(card2, level2)}, *Config, StartTime);
    }
};

// Writes cards as "id:level" with blanks between them, in bucket order, so one comparison covers
// ids, levels and order. An empty bucket gives an empty text.
std::string Names(const List<CardDefinition>& cards)
{
    std::vector<std::string> names;
    for (const CardDefinition& card : cards)
        names.push_back(card.ConfigId.ToString() + ":" + ToText(card.Level));
    return Join(names, " ");
}

} // namespace

TEST_F(FusionTest, APairYieldsTheRightCards)
{
    struct Case {
        std::string Card1;
        int Level1;
        std::string Card2;
        int Level2;
        std::string Success;
        std::string Failure;
    };
    // The level is the average plus one, rounded down and then bounded. Two cards of level 3 would
    // give 4 but stop at 3, the highest common level. "uncommonFire" 1 with "rareFire" 5 gives 3 +
    // 1 = 4 and is raised to 5, the level of the rarer card.
    const Case cases[] {
        // Upgrades: the next rarity at level 1, or another card of the same rarity.
        {"m1", 1, "m2", 2, "uncommonFire:1", "m3:2 m4:2"},
        {"m1", 3, "m2", 3, "uncommonFire:1", "m3:3 m4:3"},
        {"m1", 1, "commonCold", 1, "uncommonFire:1 uncommonCold:1", "m2:2 m3:2 m4:2"},
        {"t1", 1, "m1", 1, "uncommonFire:1", "t2:2 t3:2 t4:2 t5:2 t6:2 m2:2 m3:2 m4:2"},
        // Another element is used when the element has no card, and the fused cards when there is no other.
        {"t1", 1, "t2", 1, "", "t3:2 t4:2 t5:2 t6:2"},
        {"commonCold", 1, "commonCold", 1, "uncommonCold:1", "commonCold:2"},
        // Rerolls: another card of the higher rarity, or the higher card, never below its level.
        {"uncommonFire", 1, "rareFire", 5, "otherRareFire:5", "rareFire:5"},
        {"rareFire", 2, "uncommonCold", 2, "otherRareFire:3 rareCold:3", "rareFire:3"},
        {"legendaryFire", 2, "legendaryCold", 3, "legendaryCold:3", "legendaryFire:3"},
        {"legendaryFire", 1, "legendaryFire", 1, "legendaryCold:2", "legendaryFire:2"},
    };
    for (const Case& c : cases) {
        const FusionBucketData data = Analyse(c.Card1, c.Level1, c.Card2, c.Level2);
        EXPECT_EQ(Names(data.SuccessBucket()), c.Success) << c.Card1 << " " << c.Card2;
        EXPECT_EQ(Names(data.FailureBucket()), c.Failure) << c.Card1 << " " << c.Card2;
        // A pair without any card to win is invalid, even when its failure bucket is filled, as
        // for "t1" with "t2": there is no uncommon tower, and monsters don't count for two towers.
        EXPECT_EQ(data.IsValid(), !c.Success.empty());
    }
}

TEST_F(FusionTest, TheChanceIsRoundedAfterEachFactorInTheAgreedOrder)
{
    // The two cards differ by one rarity, in element and in card type, so all three modifiers of
    // the fixture come into play together.
    const FusionBucketData data = Analyse("uncommonFire", 2, "coldTower", 3);
    // The raw fixed-point number is compared, so multiplying in another order or rounding once at
    // the end may already fail here.
    EXPECT_EQ(data.SuccessChance, Fix(904829349));
    EXPECT_EQ(data.PairTotalSynergy, 2) << "Only the levels count, half-way up";
    // The rarer card is the reference although it was passed second.
    EXPECT_EQ(Names({data.ReferenceCard}), "coldTower:3");
}

TEST_F(FusionTest, TheRarestCardsArePairedAndEqualOnesStayInOrder)
{
    List<Ref<const CardInstance>> cards;
    // Rarities are mixed and the count is odd. After sorting, "m3" has no partner and drops out of
    // the pairs, while "m1" stays before "m2".
    for (const char* name : {"m1", "legendaryFire", "rareFire", "m2", "m3"})
        cards.Add(New<CardInstance>(CardInstanceId(cards.Count() + 1), MakeCard(name, 1)));
    std::string pairs;
    for (const FusionCardPair& pair : FusionCardPair::GroupCardPile(cards, *Config))
        pairs += Names({pair.Card1, pair.Card2}) + ", ";
    EXPECT_EQ(pairs, "legendaryFire:1 rareFire:1, m1:1 m2:1, ");
}

class FusionStateTest : public FusionTest {
protected:
    FusionStateTest()
    {
        Progress().AddBag(Bag(CurrencyType::FuseCoin, 2));
        // Six cards of level 1 get added beside the cards the player already has. The first four
        // differ and form two pairs for a batch.
        for (const char* name : {"m1", "m2", "m3", "m4", "m1", "m2"})
            Monsters.Add(Progress().CardsState->AddCard(MonsterConfigId(name), 1));
    }

    List<Ref<const CardInstance>> Monsters;
};

TEST_F(FusionStateTest, ChecksTheSelection)
{
    // The card with id 1 belongs to the player's deck, unlike the ones the fixture adds.
    const Ref<const CardInstance> deckCard = Progress().CardsState->OwnedCards[CardInstanceId(1)];
    const auto check = [&](List<Ref<const CardInstance>> cards, FusionType type = FusionType::Single) {
        return Progress().FusionState->CanFuse(cards, type);
    };
    using enum OperationResult;
    EXPECT_EQ(check({Monsters[0], Monsters[1]}), Ok);
    EXPECT_EQ(check({Monsters[0], Monsters[1]}, FusionType::Batch), InvalidNumberOfCardsSelected);
    EXPECT_EQ(check({Monsters[0], Monsters[0]}), InvalidNumberOfCardsSelected) << "One card can't be given up twice";
    EXPECT_EQ(check({Monsters[0], deckCard}), DeckCardSelected);
    // This is a rare card, so a pair of two such cards would have to rise to epic.
    const auto legendary = Progress().CardsState->AddCard(MonsterConfigId("rareFire"), 1);
    EXPECT_EQ(check({legendary, Progress().CardsState->AddCard(MonsterConfigId("rareCold"), 1)}),
        NoPossibleFuseResultsForSelectedCards)
        << "There is no epic card";
    // Three cards now match the configured count, yet they are still refused, as they don't split
    // into pairs.
    Fusion().SingleFusionCardCount = 3;
    EXPECT_EQ(check({Monsters[0], Monsters[1], Monsters[2]}), InvalidNumberOfCardsSelected);

    Progress().RemoveBag(Bag(CurrencyType::FuseCoin, 2));
    // An empty selection also has the wrong count, so this result shows that the coins are checked
    // first.
    EXPECT_EQ(check({}), NotEnoughFuseCoins);
}

TEST_F(FusionStateTest, FusesABatchWithOneSequenceOfDraws)
{
    const auto pool = New<RewardPoolConfiguration>();
    pool->Id = RewardPoolConfigId("pool");
    pool->Gold = 7;
    Config->Rewards->RewardPools.Add(pool->Id, pool);
    const auto bonus = New<FusionBonusRewardConfiguration>();
    bonus->GoldPoolId = pool->Id;
    bonus->GoldPoolWeight = 1;
    // The key is the rarity of the cards given up, not of the result: two common cards win an
    // uncommon one and get the bonus listed under Common.
    Fusion().BonusRewardsByRarity = {{RarityType::Common, bonus}};
    // With a probability of one, each successful pair gets the bonus, so the gold tells success
    // from failure.
    Fusion().BonusRewardProbabilityOnSuccess = Fix::One;

    FuseCardsOperation operation({Monsters[0], Monsters[1], Monsters[2], Monsters[3]}, FusionType::Batch);
    operation.ServerInput = New<ServerRandom>(3);
    EXPECT_EQ(Progress().Apply(operation), OperationResult::Ok);

    // With this seed the first pair succeeds, whose bonus takes a draw of its own, and the second fails.
    DeterministicRandom random = DeterministicRandom::WithSeed(3);
    for (int i = 0; i < 2; ++i) {
        const bool isSuccess = i == 0;
        // The chance of "m1" with "m2" also serves for the second pair, "m3" with "m4", which has
        // the same rarity, element, card type and levels.
        EXPECT_EQ(Fix::Random(random, Fix::Zero, Fix::One) < Analyse("m1", 1, "m2", 1).SuccessChance, isSuccess);
        // The draw that picks the card from the bucket. Its value doesn't matter here, but it has
        // to be taken to keep the sequence in step.
        random.NextInt();
        // The draw for the bonus is taken after a failure too, although no bonus can follow.
        Fix::Random(random, Fix::Zero, Fix::One);
        if (isSuccess)
            random.NextInt(bonus->GoldPoolWeight);
        const RarityType rarity = operation.Results[i]->Definition.GetRarity(*Config);
        EXPECT_EQ(rarity, isSuccess ? RarityType::Uncommon : RarityType::Common);
        EXPECT_EQ(operation.Bonuses[i], Bag(CurrencyType::Gold, isSuccess ? 7 : 0));
        EXPECT_TRUE(Progress().CardsState->OwnedCards.ContainsKey(operation.Results[i]->Id));
    }
    // Equal states prove that the operation took exactly these draws, no more and no fewer.
    EXPECT_EQ(operation.ServerInput->Random().GetState(), random.GetState());
    // One pair out of two is enough for the whole batch to count as a success.
    EXPECT_TRUE(operation.IsSuccess);
    EXPECT_EQ(Progress().Gold(), 7);
    // Both pairs together cost a single coin, 2 - 1 = 1.
    EXPECT_EQ(Progress().FuseCoins(), 1);
    EXPECT_FALSE(Progress().CardsState->OwnedCards.ContainsKey(Monsters[0]->Id));
}
