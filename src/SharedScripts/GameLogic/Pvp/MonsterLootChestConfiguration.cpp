/*
 * Describes the chest and its reward tiers for JSON and finds the tier that a monster power
 * reaches.
 */
#include "GameLogic/Pvp/MonsterLootChestConfiguration.h"

#include "GameLogic/Rewards/RewardConfiguration.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo MonsterLootTierConfiguration::GetJsonInfo()
{
    return Describe<MonsterLootTierConfiguration>("MonsterLootTierConfiguration")
        .Member("minPower", &MonsterLootTierConfiguration::MinPower)
        .Member("fullRewards", &MonsterLootTierConfiguration::FullRewards)
        .Member("background", &MonsterLootTierConfiguration::Background);
}

JsonInfo MonsterLootChestConfiguration::GetJsonInfo()
{
    return Describe<MonsterLootChestConfiguration>("MonsterLootChestConfiguration")
        .Member("minCollectSeconds", &MonsterLootChestConfiguration::MinCollectSeconds)
        .Member("maxCollectSeconds", &MonsterLootChestConfiguration::MaxCollectSeconds)
        .Member("rewardTiers", &MonsterLootChestConfiguration::RewardTiers);
}

// Searches from the highest tier down, which needs the tiers in ascending order. With minimum
// powers 0, 100 and 300, a power of 250 fails at index 2 and stops at 1. Index 0 is returned
// untested.
int MonsterLootChestConfiguration::GetTierIndex(int monsterPower) const
{
    for (int i = RewardTiers.Count() - 1; i > 0; --i) {
        if (RewardTiers[i]->MinPower <= monsterPower)
            return i;
    }
    return 0;
}

} // namespace GameLogic
