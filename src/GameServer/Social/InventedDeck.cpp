/*
 * Turns a deck into a similar one by swapping each card for a random ownable card of the same type
 * and rarity, all at the towers' average level.
 */
#include "GameServer/Social/InventedDeck.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "Support/ListSharedUtils.h"

#include <algorithm>

namespace GameServer {

List<CardDefinition> InventDeck(
    List<CardDefinition> cards, const DeckData& towers, const LogicConfiguration& config, int64_t time, IRandom& random)
{
    const int level = std::max(1, towers.GetAverageCardLevelInDeck());
    List<CardDefinition> others;
    for (const TowerConfigId& tower : config.Battle->GetOwnableTowers(time)->Keys())
        others.Add(CardDefinition(CardConfigId(tower), level));
    for (const MonsterConfigId& monster : config.Battle->GetOwnableMonsters(time)->Keys())
        others.Add(CardDefinition(CardConfigId(monster), level));
    // The search below takes the first match, so this order makes the choice random.
    ListSharedUtils::Shuffle(others, random);
    ListSharedUtils::Shuffle(cards, random);
    for (CardDefinition& card : cards) {
        // Set first, since a card without a match stays in the deck and needs the level too.
        card.Level = level;
        const auto other = std::find_if(others.begin(), others.end(), [&](const CardDefinition& other) {
            return other.GetEntityType() == card.GetEntityType() && other.GetRarity(config) == card.GetRarity(config);
        });
        if (other == others.end())
            continue;
        card = *other;
        // A used card leaves the pool, so no replacement comes twice.
        others.erase(other);
    }
    return cards;
}

} // namespace GameServer
