#include "GameLogic/Pvp/MonsterLootChestConfiguration.h"

#include "GameLogic/Rewards/RewardConfiguration.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& MonsterLootTierConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<MonsterLootTierConfiguration>("MonsterLootTierConfiguration")
                                     .Member("minPower", &MonsterLootTierConfiguration::MinPower)
                                     .Member("fullRewards", &MonsterLootTierConfiguration::FullRewards)
                                     .Member("background", &MonsterLootTierConfiguration::Background);
    return info;
}

const JsonInfo& MonsterLootChestConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<MonsterLootChestConfiguration>("MonsterLootChestConfiguration")
                                     .Member("minCollectSeconds", &MonsterLootChestConfiguration::MinCollectSeconds)
                                     .Member("maxCollectSeconds", &MonsterLootChestConfiguration::MaxCollectSeconds)
                                     .Member("rewardTiers", &MonsterLootChestConfiguration::RewardTiers);
    return info;
}

int MonsterLootChestConfiguration::GetTierIndex(int monsterPower) const
{
    for (int i = RewardTiers.Count() - 1; i > 0; --i) {
        if (RewardTiers[i]->MinPower <= monsterPower)
            return i;
    }
    return 0;
}

} // namespace GameLogic
