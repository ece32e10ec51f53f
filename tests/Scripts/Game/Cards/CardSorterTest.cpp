/*
 * Pins down the order of cards in both sorting modes and the statuses that can be touched. Cards
 * have ids of one letter, so a sorted list reads as a word.
 */
#include "Game/Cards/CardSorter.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace Client;
using namespace GameLogic;

namespace {

CardSortingInfo Make(const char* id, RarityType rarity, DamageType damageType, int level, CardStatus status)
{
    return {TowerConfigId(id), rarity, damageType, level, status};
}

std::string Sorted(std::vector<CardSortingInfo> cards, CardSortingMode mode)
{
    // A negative comparison puts the first card ahead; equal cards would keep their given order.
    std::stable_sort(cards.begin(), cards.end(),
        [&](const auto& a, const auto& b) { return CardSorter::CompareCards(a, b, mode) < 0; });
    std::string ids;
    for (const CardSortingInfo& card : cards)
        ids += card.CardConfigId.ToString();
    return ids;
}

} // namespace

TEST(CardSorter, PutsWhatThePlayerNeedsFirst)
{
    using enum RarityType;
    const std::vector<CardSortingInfo> cards = {
        Make("a", Common, DamageType::Fire, 3, CardStatus::Ok),
        Make("b", Common, DamageType::Metal, 1, CardStatus::Ok),
        Make("c", Legendary, DamageType::Fire, 1, CardStatus::Error),
        Make("d", Common, DamageType::Fire, 5, CardStatus::Ok),
        Make("e", Common, DamageType::Water, 1, CardStatus::InDeck),
        Make("f", Common, DamageType::Water, 1, CardStatus::OkRecommended),
    };
    // In both modes the recommended f and then e from the deck lead. After them rarity and level
    // turn round: legendary c moves from third to last, and d with level 5 changes places with a
    // with level 3. The metal card b stays ahead of both despite its level 1.
    EXPECT_EQ(Sorted(cards, CardSortingMode::BestFirst), "fecbda");
    EXPECT_EQ(Sorted(cards, CardSortingMode::WorstFirst), "febadc");
}

TEST(CardSorter, KnowsWhatCanBeTouched)
{
    std::string touchable;
    for (const auto& status : EnumInfoOf(CardStatus()).Members())
        touchable += CanInteract(CardStatus(status.Value)) ? "x" : "-";
    // One letter for each of the ten statuses, so 10 is the first value outside the enum and must
    // throw.
    EXPECT_EQ(touchable, "xx-xx--x--");
    EXPECT_THROW(CanInteract(CardStatus(10)), Support::GameLogicException);
}
