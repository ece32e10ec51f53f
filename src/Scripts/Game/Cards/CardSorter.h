#pragma once

#include "CardStatus.h"
#include "GameLogic/Cards/CardInstance.h"
#include "Support/Fix.h"

namespace Client {

/// Only for sorting numbers, rarities and levels; all else stays in its order.
enum class CardSortingMode { BestFirst, WorstFirst };
ENUM_NAMES(CardSortingMode, BestFirst, WorstFirst)

/// What a card's place in a list follows from.
struct CardSortingInfo {
    GameLogic::CardConfigId CardConfigId;
    GameLogic::RarityType Rarity {};
    GameLogic::DamageType DamageType {};
    int Level = 0;
    Client::CardStatus CardStatus {};
    /// What the list is about, like a chance; the highest comes first.
    Support::Fix SortingNumber;
};

/// The order of cards in all lists. Recommended ones come first, then those of the deck, the rare, the strong.
///
/// It has circles where cards of a deck meet those that are not allowed because they are in it: sort with
/// std::stable_sort.
class CardSorter {
public:
    /// Negative when the first card comes first.
    static int CompareCards(const CardSortingInfo& card1, const CardSortingInfo& card2, CardSortingMode mode);
    static int CompareCardDefinitions(const GameLogic::CardDefinition& card1, const GameLogic::CardDefinition& card2,
        const GameLogic::LogicConfiguration& logicConfiguration);
};

} // namespace Client
