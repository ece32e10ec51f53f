/*
 * Checks how a Bag adds up, scales, serves as a price and is read from JSON, including forms that
 * it no longer writes.
 */
#include "GameLogic/Bag.h"

#include "Support/Json/JsonHandler.h"

#include <gtest/gtest.h>

using namespace GameLogic;
using enum CurrencyType;

TEST(Bag, MergesOnlyWhenAsked)
{
    Bag bag;
    // Six additions leave five entries: an amount of 0 is skipped, but -1 is kept.
    bag.Add(Gold, 3).Add(Gems, 2).Add(Gems, 0).Add(Gold, 4).Add(FuseCoin, 1).Add(FuseCoin, -1);
    EXPECT_EQ(bag.Contents.Count(), 5);
    EXPECT_EQ(bag.TotalGoldAmount(), 7);
    EXPECT_EQ(bag.TotalGemAmount(), 2);

    bag.Normalize();
    // Merged entries keep the order of their first appearance. The coins cancel out to 0 and stay
    // until Times drops them.
    EXPECT_EQ(bag.Contents, (List<BagEntry> {{Gold, 7}, {Gems, 2}, {FuseCoin, 0}}));
    EXPECT_EQ(bag.Times(2).Contents, (List<BagEntry> {{Gold, 14}, {Gems, 4}}));
    // Half of 7 is 3.5, which Times rounds to 4 and TimesFloor to 3.
    EXPECT_EQ(bag.Times(Fix::Half).Contents, (List<BagEntry> {{Gold, 4}, {Gems, 1}}));
    EXPECT_EQ(bag.TimesFloor(Fix::Half).Contents, (List<BagEntry> {{Gold, 3}, {Gems, 1}}));
}

TEST(Bag, APriceIsOneCurrency)
{
    EXPECT_EQ(Bag(Gold, 5).AsCurrency(Gold), 5);
    EXPECT_EQ(Bag(Gold, 5).AsAnyCurrency(), std::pair(Gold, 5));
    EXPECT_THROW(Bag(Gems, 5).AsCurrency(Gold), GameLogicException);
    // Two entries of one currency are no price until they are merged.
    EXPECT_THROW(Bag(Gold, 5).Add(Gold, 1).AsAnyCurrency(), GameLogicException);
    EXPECT_THROW(Bag(EnergyType::PveEnergy, 5).AsAnyCurrency(), GameLogicException);
    EXPECT_THROW(Bag().AsAnyCurrency(), GameLogicException);
}

TEST(Bag, IsReadFromItsOlderForms)
{
    const auto read = [](const char* text) { return JsonHandler::Read<Bag>(ParseJson(text)); };
    const Bag gold(Gold, 5);
    EXPECT_EQ(ToJsonText(JsonHandler::Write(gold)), R"({"c":[{"id":{"cur":"Gold"},"n":5}]})");
    EXPECT_EQ(read(R"({"c":[{"id":{"cur":"Gold"},"amount":5}]})"), gold);
    // If both names are there, "n" wins over "amount".
    EXPECT_EQ(read(R"([{"id":{"cur":"Gold"},"n":5,"amount":6}])"), gold);
    EXPECT_EQ(read(R"({"gold":5})"), gold);
    // In the oldest form gems displace the gold.
    EXPECT_EQ(read(R"({"gold":5,"gems":3})"), Bag(Gems, 3));
    EXPECT_THROW(read("{}"), Support::Exception);
}
