/*
 * Looks up cards and forced hands in a battle deck and sums up its rarities, levels and towers.
 * Each query walks the card list anew and caches nothing, so changes to the deck show at once.
 */
#include "GameLogic/Battle/DeckData.h"

#include "Support/Division.h"
#include "Support/Exception.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const CardDefinition& DeckData::GetDefinition(const CardConfigId& id) const
{
    for (const CardDefinition& card : Cards) {
        if (card.ConfigId == id)
            return card;
    }
    throw GameLogicException("No card definition with config id: " + id.ToString());
}

// Null covers two cases: a deck without any forced hands, and one whose table has no entry for
// this hand.
const ForcedCardsData* DeckData::TryGetForcedCards(int handIndex) const
{
    return ForcedCardsByHandIndex ? ForcedCardsByHandIndex->TryGetValue(handIndex) : nullptr;
}

RarityType DeckData::GetLowestRarityInDeck(const LogicConfiguration& config) const
{
    // Starts at the top rarity so that any card can lower it; this relies on the enum running from
    // Common up to Legendary.
    RarityType lowest = RarityType::Legendary;
    for (const CardDefinition& card : Cards)
        lowest = std::min(lowest, card.GetRarity(config));
    return lowest;
}

RarityType DeckData::GetHighestRarityInDeck(const LogicConfiguration& config) const
{
    RarityType highest = RarityType::Common;
    for (const CardDefinition& card : Cards)
        highest = std::max(highest, card.GetRarity(config));
    return highest;
}

int DeckData::GetAverageCardLevelInDeck() const
{
    int sum = 0;
    for (const CardDefinition& card : Cards)
        sum += card.Level;
    // Levels 3, 4 and 6 add up to 13, which gives 4.
    return Quotient(sum, Cards.Count());
}

IndexedSet<TowerConfigId> DeckData::GetTowerIds() const
{
    // A set, so a tower that is in the deck twice is listed once.
    IndexedSet<TowerConfigId> ids;
    for (const CardDefinition& card : Cards) {
        if (const TowerConfigId& tower = card.ConfigId.AsTowerConfigId())
            ids.Add(tower);
    }
    return ids;
}

JsonInfo ForcedCardsData::GetJsonInfo()
{
    return Describe<ForcedCardsData>("ForcedCardsData")
        .Member("handIndex", &ForcedCardsData::HandIndex)
        .Member("cardIndexes", &ForcedCardsData::CardIndexes);
}

JsonInfo DeckData::GetJsonInfo()
{
    // The dictionary is keyed by each entry's own hand index, so the key is not described
    // separately.
    return Describe<DeckData>("DeckData")
        .Member("cards", &DeckData::Cards)
        .Member("forcedCardsByHandIndex", &DeckData::ForcedCardsByHandIndex, Optional | MappedBy("handIndex"));
}

} // namespace GameLogic
