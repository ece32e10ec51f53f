/*
 * Sorts selected cards by rarity, cuts the list into pairs, and computes a level average and a
 * level percentage for a pair.
 */
#include "GameLogic/Fusion/FusionCardPair.h"

#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"

#include <algorithm>

namespace GameLogic {

List<FusionCardPair> FusionCardPair::GroupCardPile(
    const List<Ref<const CardInstance>>& cards, const LogicConfiguration& config)
{
    List<CardDefinition> definitions;
    for (const Ref<const CardInstance>& card : cards)
        definitions.Add(card->Definition);
    // The sort must be stable, since the selection order decides which cards of one rarity are
    // paired.
    std::stable_sort(definitions.begin(), definitions.end(),
        [&](const CardDefinition& a, const CardDefinition& b) { return a.GetRarity(config) > b.GetRarity(config); });

    List<FusionCardPair> pairs;
    for (int i = 0; i + 1 < definitions.Count(); i += 2)
        pairs.Add({definitions[i], definitions[i + 1]});
    return pairs;
}

int FusionCardPair::AverageLevelWithBonus(const LogicConfiguration& config) const
{
    // Integer division drops the half: levels 2 and 5 with a bonus of 1 give 4.
    return config.FusionConfiguration->AverageLevelBonus + (Card1.Level + Card2.Level) / 2;
}

Fix FusionCardPair::GetLevelPercentage(const LogicConfiguration& config) const
{
    int levels = 0;
    int maxLevels = 0;
    // Level 3 of 10 at rarity 0 and level 5 of 20 at rarity 1 give (3 + 10) / (10 + 40) = 0.26.
    for (const CardDefinition* const card : {&Card1, &Card2}) {
        const RarityType rarity = card->GetRarity(config);
        const int weight = int(rarity) + 1;
        levels += card->Level * weight;
        maxLevels += config.Progression->CardLevelUp->GetMaxLevel(rarity) * weight;
    }
    return Fix::FromInt(levels) / maxLevels;
}

} // namespace GameLogic
