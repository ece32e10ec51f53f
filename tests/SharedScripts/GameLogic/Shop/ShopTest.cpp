/*
 * Tests what the shop sells, at which price, how often, and what the buyer receives. The fixture
 * adds products with a placement to the configuration and then buys them through the same
 * operation the shop applies, with a fixed seed. Refusals are read from CanBuy, which gives the
 * reason, while Buy throws. Some tests look at the buckets of a card pack directly, as these
 * decide which cards can come and how likely they are.
 */
#include "../ProgressFixture.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Items/GameTimer.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Shop/CardPackRollConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "GameLogic/Shop/ShopState.h"

using namespace GameLogic;

class ShopTest : public ProgressFixture {
protected:
    ShopTest()
    {
        // Far longer than the 1000 seconds that the test of purchase limits looks back.
        Config->Shop->PurchaseDataKeepForDays = 7;
        Config->Shop->StarterOffer = New<StarterOfferConfiguration>();
        Config->Shop->StarterOffer->ProductId = ProductDefinitionId("starter");
        Config->Shop->StarterOffer->AvailableDurationHours = 1;
    }

    ShopState& Shop() { return *Progress().ShopState; }

    /// Adds a product for 10 gems that is always on sale.
    template <typename Product> Ref<Product> AddProduct(const std::string& id)
    {
        // The returned object is the one in the configuration, so tests adjust price or content
        // after adding it. The placement starts without a purchase limit.
        const auto product = New<Product>();
        product->Id = ProductDefinitionId(id);
        product->GemPrice = 10;
        Config->Shop->Products.Add(product->Id, product);
        const auto placement = New<ShopProductPlacementConfiguration>();
        placement->ProductId = product->Id;
        Config->Shop->ShopProductPlacements.Add(product->Id, placement);
        return product;
    }

    /// Adds a pack with one roll, paid with common tokens.
    Ref<CardPackRollConfiguration> AddPack(const std::string& id, int numberOfCards)
    {
        // The price of 10 gems stays in place beside the token: tokens pay first, and gems once
        // they are used up. The roll is returned, not the pack, as tests mostly shape the former.
        const auto pack = AddProduct<CardPackProductDefinition>(id);
        pack->Token = CurrencyType::BasicCommonCardToken;
        const auto roll = New<CardPackRollConfiguration>();
        roll->NumberOfCards = numberOfCards;
        pack->Rolls.Add(roll);
        return roll;
    }

    OperationResult CanBuy(const std::string& id) { return Shop().CanPurchaseProduct(ProductDefinitionId(id)); }

    Bag Buy(const std::string& id, int seed = 5)
    {
        PurchaseProductWithRandomOperation operation;
        operation.ProductId = ProductDefinitionId(id);
        // The seed decides the cards of a pack. A seed of 0 counts as none.
        operation.ServerInput = New<ServerRandom>(seed);
        Shop().PurchaseProductWithRandom(operation);
        return operation.EntitiesReceived;
    }
};

namespace {

// Writes the total weight, then each bucket as key=weight:cards. A part of the key that the roll
// does not restrict stays empty, as in "--".
std::string TextOf(const CardPackBuckets& buckets)
{
    std::string text = std::to_string(buckets.TotalWeights);
    for (const auto& [key, bucket] : buckets.Buckets) {
        text += " " + key + "=" + std::to_string(bucket.Weight) + ":";
        for (const CardConfigId& card : bucket.Cards)
            text += card.ToString();
    }
    return text;
}

} // namespace

TEST_F(ShopTest, CardPacksSortTheOwnableCardsIntoBuckets)
{
    Battle().Towers[TowerConfigId("t5")]->Rarity = RarityType::Rare;
    Battle().Towers[TowerConfigId("t6")]->Rarity = RarityType::Epic;
    CardPackRollConfiguration any;
    CardPackRollConfiguration rare;
    // Legendary has no tower here and Common weighs 0, so neither gets a bucket or adds to the
    // total, which is 2 + 3 = 5.
    rare.RarityWeights = {{RarityType::Epic, {RarityType::Epic, 2}}, {RarityType::Rare, {RarityType::Rare, 3}},
        {RarityType::Legendary, {RarityType::Legendary, 50}}, {RarityType::Common, {RarityType::Common, 0}}};
    CardPackRollConfiguration monsters;
    monsters.CardTypeWeights = {{CardType::Monster, {CardType::Monster, 1}}};
    CardPackRollConfiguration all = rare;
    all.CardTypeWeights = {{CardType::Tower, {CardType::Tower, 4}}};
    all.DamageTypeWeights = {{DamageType::Water, {DamageType::Water, 1}}, {DamageType::Fire, {DamageType::Fire, 5}}};

    const auto describe
        = [&](const CardPackRollConfiguration& roll) { return TextOf(CardPackBuckets(roll, *Config, Progress())); };
    EXPECT_EQ(describe(any), "1 --=1:t1t2t3t4t5t6");
    EXPECT_EQ(describe(rare), "5 -Rare-=3:t5 -Epic-=2:t6");
    // Weights multiply: tower 4 * rare 3 * fire 5 = 60, and 4 * 2 * 5 = 40 for epic. Water matches
    // no card and drops out.
    EXPECT_EQ(describe(all), "100 Tower-Rare-Fire=60:t5 Tower-Epic-Fire=40:t6");
    EXPECT_EQ(describe(monsters), "0") << "Monsters come with the battles against players";
    Config->Pvp->Enabled = true;
    EXPECT_EQ(describe(monsters), "1 Monster--=1:m1m2m3m4");
}

TEST_F(ShopTest, ACardIsDrawnAfterItsBucket)
{
    Battle().Towers[TowerConfigId("t6")]->Rarity = RarityType::Epic;
    CardPackRollConfiguration roll;
    roll.RarityWeights = {{RarityType::Common, {RarityType::Common, 3}}, {RarityType::Epic, {RarityType::Epic, 1}}};
    const CardPackBuckets buckets(roll, *Config, Progress());
    DeterministicRandom random = DeterministicRandom::WithSeed(5);
    DeterministicRandom expected = random.Copy();
    for (int i = 0; i < 20; ++i) {
        // The first number picks the bucket: 0 to 2 is Common, 3 is Epic. The second picks the
        // card inside it, so t6 comes once in four times although five common cards stand against
        // it. Both numbers must be taken in this order.
        const bool isCommon = expected.NextInt(4) < 3;
        const int card = expected.NextInt(isCommon ? 5 : 1);
        EXPECT_EQ(buckets.PickCard(random).ToString(), isCommon ? "t" + std::to_string(card + 1) : "t6");
    }
}

TEST_F(ShopTest, AnEmptyRollIsNotForSale)
{
    AddPack("pack", 1)->CardTypeWeights = {{CardType::Monster, {CardType::Monster, 1}}};
    // Enough for the price, so only the empty roll can be the reason for refusal.
    Progress().AddBag({CurrencyType::Gems, 10});
    EXPECT_EQ(CanBuy("pack"), OperationResult::ItemUnavailable);
    Config->Pvp->Enabled = true;
    EXPECT_EQ(CanBuy("pack"), OperationResult::Ok);
}

TEST_F(ShopTest, TheFirstPacksPaidWithTokensHoldForcedCardsToo)
{
    AddPack("pack", 2);
    const auto forced = New<ForcedCardPackResultConfiguration>();
    // Counts the tokens spent, so the pack paid with the second token is the one with the extra
    // cards.
    forced->TokenNumber = 2;
    forced->Cards = {TowerConfigId("t6"), TowerConfigId("t6")};
    Config->Shop->BasicCommonCardTokensForcedResults.Add(2, forced);
    Progress().AddBag(Bag(CurrencyType::BasicCommonCardToken, 2).Add(CurrencyType::Gems, 10));

    EXPECT_EQ(Buy("pack").Contents.Count(), 2);
    const Bag second = Buy("pack");
    // Two rolled and two forced cards. Equal cards stay separate entries.
    ASSERT_EQ(second.Contents.Count(), 4);
    EXPECT_EQ(second.Contents[1].Id.ToString(), "t6");
    EXPECT_EQ(Progress().Gems(), 10);
    EXPECT_EQ(Buy("pack").Contents.Count(), 2);
    EXPECT_EQ(Progress().Gems(), 0);
    // The player starts with 3 cards and gets 2 + 4 + 2 from the packs.
    EXPECT_EQ(Progress().CardsState->OwnedCards.Count(), 3 + 8);
    EXPECT_EQ(CanBuy("pack"), OperationResult::NotEnoughGems);
}

TEST_F(ShopTest, LimitsCountThePurchasesOfTheInterval)
{
    AddProduct<ResourcesProductDefinition>("gold")->Resources = {CurrencyType::Gold, 5};
    ShopProductPlacementConfiguration& placement = *Config->Shop->ShopProductPlacements[ProductDefinitionId("gold")];
    placement.LimitedPurchaseCount = 2;
    placement.LimitedPurchaseInterval = 1000;
    Progress().AddBag({CurrencyType::Gems, 100});

    Buy("gold");
    Progress().Time += 600;
    Buy("gold");
    EXPECT_EQ(CanBuy("gold"), OperationResult::SoldOut);
    EXPECT_THROW(Buy("gold"), GameLogicException);
    // The first purchase is now exactly 1000 seconds old and still counts; one second later it
    // does not.
    Progress().Time += 400;
    EXPECT_EQ(CanBuy("gold"), OperationResult::SoldOut);
    ++Progress().Time;
    Buy("gold");
    EXPECT_EQ(CanBuy("gold"), OperationResult::SoldOut);
    // These are the purchases at 600 and at 0, seen from 1001. The oldest no longer counts for the
    // limit but is still on record. Only the exact time matches.
    for (const int64_t secondsAgo : {401, 1001})
        EXPECT_TRUE(Shop().WasPurchasedAt(ProductDefinitionId("gold"), Progress().Time - secondsAgo));
    EXPECT_FALSE(Shop().WasPurchasedAt(ProductDefinitionId("gold"), Progress().Time - 1));
    EXPECT_FALSE(Shop().WasPurchasedAt(ProductDefinitionId("silver"), Progress().Time));
    EXPECT_EQ(Progress().Gold(), 15);
    EXPECT_EQ(Progress().Gems(), 70);
    Progress().RemoveBag({CurrencyType::Gems, 70});
    // Both reasons apply now, and the missing gems are reported first. IsSoldOut looks at the
    // limit alone.
    EXPECT_EQ(CanBuy("gold"), OperationResult::NotEnoughGems);
    EXPECT_TRUE(Shop().IsSoldOut(*Config->Shop->Products[ProductDefinitionId("gold")]));
}

TEST_F(ShopTest, OnlyGemsForRealMoneyArePaidOnes)
{
    const auto gems = AddProduct<ResourcesProductDefinition>("gems");
    gems->Resources = {CurrencyType::Gems, 50};
    // A product for money must have no gem price, so the default of 10 is taken back.
    gems->GemPrice = 0;
    gems->DollarValue = 1;
    AddPack("pack", 1);
    Buy("gems");
    EXPECT_EQ(Progress().FindProgressEvent<GemBalanceEvent>(GameProgressEventType::GemBalance)->PaidGems, 50);

    Config->Shop->Products[ProductDefinitionId("pack")]->DollarValue = 1;
    EXPECT_THROW(Buy("pack", 0), GameLogicException) << "Without a seed";
    // The mark must not outlive a purchase that failed with an exception.
    EXPECT_FALSE(Shop().ApplyingRealMoneyPurchase);
}

TEST_F(ShopTest, WhatWasPaidWithMoneyIsDeliveredThoughItIsNotSoldAnyMore)
{
    const auto gold = AddProduct<ResourcesProductDefinition>("gold");
    gold->Resources = {CurrencyType::Gold, 50};
    gold->Disabled = true;
    // Disabled stops a purchase with gems. With money the payment has already been made, so the
    // same product must still be handed over.
    EXPECT_THROW(Buy("gold"), GameLogicException);
    gold->GemPrice = 0;
    gold->DollarValue = 1;
    EXPECT_EQ(Buy("gold"), gold->Resources);
}

TEST_F(ShopTest, EnergyIsSoldOnlyWhenSomeIsMissing)
{
    AddProduct<EnergyRefillProductDefinition>("energy")->EnergyType = EnergyType::QuestEnergy;
    // The player has no gems yet either, so full energy is checked before the price.
    EXPECT_EQ(CanBuy("energy"), OperationResult::EnergyFull);
    // A negative amount takes 4 energy away, which is exactly what the refill then gives back.
    Progress().AddBag(Bag(CurrencyType::Gems, 10).Add(EnergyType::QuestEnergy, -4));
    EXPECT_EQ(Buy("energy"), Bag(EnergyType::QuestEnergy, 4));
    EXPECT_TRUE(Progress().QuestEnergy().IsFull());
}

TEST_F(ShopTest, TheStarterOfferIsBoughtOnce)
{
    AddProduct<BagProductDefinition>("starter")->GemPrice = 0;
    Shop().TriggerStarterOffer();
    // An assertion that ends the test, as the next line dereferences the timer.
    ASSERT_TRUE(Shop().ActiveStarterOfferTimer());
    EXPECT_EQ(Shop().ActiveStarterOfferTimer()->EndTime(), StartTime + 3600);
    Buy("starter");
    EXPECT_FALSE(Shop().ActiveStarterOfferTimer());
    // The placement has no limit; it is the offer itself that can be bought only once.
    EXPECT_EQ(CanBuy("starter"), OperationResult::SoldOut);
}
