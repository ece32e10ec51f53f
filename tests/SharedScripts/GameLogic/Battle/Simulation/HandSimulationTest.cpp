/*
 * Checks how a hand of three cards is drawn from a deck and when a joker takes one of its places.
 * The fixture offers four tower cards and enabled jokers. Each test changes the configuration or
 * the battle data first and then creates the HandSimulation, whose Draw() gets the number of the
 * hand, counted from 1.
 */
#include "GameLogic/Battle/Simulation/HandSimulation.h"

#include "../../TestConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "Support/GLH.h"

#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

class Hands : public testing::Test {
protected:
    Hands()
    {
        const auto towers = Config->Battle->Towers.Keys();
        for (int i = 0; i < 4; ++i)
            Battle->Deck.Cards.Add({towers[i], 2});
        Battle->JokerData.JokersEnabled = true;
    }

    const Ref<LogicConfiguration> Config = ReadTestConfiguration();
    const Ref<BattleData> Battle = New<MainLevelBattleData>();
    DeterministicRandom Random = DeterministicRandom::WithSeed(4);
};

} // namespace

TEST_F(Hands, HoldTheSameJokerWheneverItIsFixed)
{
    Battle->JokerData.FixedJokerHands = {2, 3, 5};
    HandSimulation hand(Random, *Config, Battle);
    std::optional<CardDefinition> joker;
    for (int number = 1; number <= 6; ++number) {
        hand.Draw(number);
        ASSERT_EQ(hand.Cards.Count(), 3);
        EXPECT_EQ(hand.JokerIndex >= 0, number == 2 || number == 3 || number == 5);
        for (int slot = 0; slot < 3; ++slot) {
            const CardDefinition& card = hand.Cards[slot];
            EXPECT_EQ(hand.IsJoker(card), slot == hand.JokerIndex);
            // The joker is the one card in the hand that the deck does not contain.
            EXPECT_EQ(Battle->Deck.Cards.Contains(card), slot != hand.JokerIndex);
        }
        if (hand.JokerIndex >= 0) {
            // The first joker is compared with itself, and the later ones with the joker before
            // them.
            EXPECT_EQ(joker.value_or(hand.Cards[hand.JokerIndex]), hand.Cards[hand.JokerIndex]);
            joker = hand.Cards[hand.JokerIndex];
        }
    }
}

TEST_F(Hands, MakeAJokerMoreLikelyUntilItComes)
{
    Battle->JokerData.DrawChanceStartingValue = Fix::Ratio100(90);
    Config->Battle->Jokers->DrawChanceIncreasePerTurn = Fix::Ratio100(20);
    HandSimulation hand(Random, *Config, Battle);
    bool hadJoker = false;
    Fix chance = Fix::Ratio100(90);
    for (int number = 1; number <= 50; ++number) {
        hand.Draw(number);
        const bool hasJoker = hand.JokerIndex >= 0;
        // A joker never comes in two hands in a row.
        EXPECT_FALSE(hadJoker && hasJoker);
        // A joker sets the chance back to its base, and the hand right after it leaves the chance
        // as it is. Other hands without one raise it: 0.9 + 0.2 is capped at 1, so the next hand
        // must bring a joker.
        if (hasJoker)
            chance = Config->Battle->Jokers->BaseDrawChance;
        else if (!hadJoker)
            chance = Fix::Min(Fix::One, chance + Fix::Ratio100(20));
        EXPECT_EQ(Battle->JokerData.JokerDrawChance, chance);
        hadJoker = hasJoker;
    }
}

TEST_F(Hands, DoWithoutAJokerWhenThereIsNone)
{
    // With all towers excluded, not even a fixed joker hand can produce one, and the hand is
    // filled from the deck.
    for (const auto& [id, tower] : Config->Battle->Towers)
        Config->Battle->Jokers->BlackListedTowers.Add(id);
    Battle->JokerData.FixedJokerHands = {1};
    HandSimulation hand(Random, *Config, Battle);
    hand.Draw(1);
    EXPECT_EQ(hand.JokerIndex, -1);
    EXPECT_EQ(hand.Cards.Count(), 3);
}

TEST_F(Hands, GiveTheFirstCardLeftWhenTheForcedOneIsGone)
{
    Battle->JokerData.JokersEnabled = false;
    // Index 0 stands for the first hand, which is drawn as number 1. Card 2 is forced twice but
    // can be given once, so the second slot falls back to card 0, the first one left.
    Battle->Deck.ForcedCardsByHandIndex.emplace().Add(0, {0, {2, 2, 3}});
    HandSimulation hand(Random, *Config, Battle);
    hand.Draw(1);
    const List<CardDefinition>& deck = Battle->Deck.Cards;
    EXPECT_EQ(hand.Cards, (List<CardDefinition> {deck[2], deck[0], deck[3]}));
}
