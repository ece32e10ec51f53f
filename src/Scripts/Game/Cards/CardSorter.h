#pragma once

#include "CardStatus.h"
#include "GameLogic/Cards/CardInstance.h"
#include "Support/Fix.h"

namespace Client {

/// Turns the order of sorting numbers, rarities and levels; damage types and ids keep theirs.
DEFINE_ENUM(CardSortingMode, BestFirst, WorstFirst);

/// What cards are sorted by.
struct CardSortingInfo {
    GameLogic::CardConfigId CardConfigId;
    GameLogic::RarityType Rarity {};
    GameLogic::DamageType DamageType {};
    int Level = 0;
    Client::CardStatus CardStatus {};
    /// A value of the list, such as a chance; the highest comes first.
    Support::Fix SortingNumber;
};

/// The order of cards in all lists. Recommended ones come first, then those of the deck, the rare, the strong.
///
/// Cards of a deck and cards that are not allowed because they are in it have no consistent order: sort with
/// std::stable_sort, which copes with that.
class CardSorter {
public:
    /// Negative when the first card comes first.
    static int CompareCards(const CardSortingInfo& card1, const CardSortingInfo& card2, CardSortingMode mode);
    static int CompareCardDefinitions(const GameLogic::CardDefinition& card1, const GameLogic::CardDefinition& card2,
        const GameLogic::LogicConfiguration& logicConfiguration);
};

} // namespace Client
