#pragma once

#include "GameLogic/Cards/CardInstance.h"
#include "Support/IndexedSet.h"

namespace GameLogic {

/// Cards that are fixed for one hand.
class ForcedCardsData {
public:
    /// From 0 on.
    int HandIndex = 0;
    /// Positions in the deck, by the hand's slots.
    List<int> CardIndexes;

    static JsonInfo GetJsonInfo();
};

/// The tower cards that a battle is played with.
class DeckData {
public:
    List<CardDefinition> Cards;
    std::optional<IndexedDictionary<int, ForcedCardsData>> ForcedCardsByHandIndex;

    /// The card with the id, which the deck must hold.
    const CardDefinition& GetDefinition(const CardConfigId& id) const;
    /// Null for a hand that is drawn at random.
    const ForcedCardsData* TryGetForcedCards(int handIndex) const;

    /// Legendary for an empty deck.
    RarityType GetLowestRarityInDeck(const LogicConfiguration& config) const;
    /// Common for an empty deck.
    RarityType GetHighestRarityInDeck(const LogicConfiguration& config) const;
    /// Rounded down; 0 for an empty deck.
    int GetAverageCardLevelInDeck() const;
    /// Of its towers; spells have none.
    IndexedSet<TowerConfigId> GetTowerIds() const;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
