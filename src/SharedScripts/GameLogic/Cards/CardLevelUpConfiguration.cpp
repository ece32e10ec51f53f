/*
 * Answers what a card level costs and how much it adds to a stat, from lists read as JSON. Once
 * they are read, Init groups the flat cost list by rarity. GetMaxLevel and GetLevelUpCost then
 * work purely by position in those groups, so the order of the list is part of the data. Stat
 * increases do not use the groups: they are resolved by id and summed.
 */
#include "GameLogic/Cards/CardLevelUpConfiguration.h"

#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo LevelUpCostConfiguration::GetJsonInfo()
{
    return Describe<LevelUpCostConfiguration>("LevelUpCostConfiguration")
        .Member("rarity", &LevelUpCostConfiguration::Rarity)
        .Member("goldCost", &LevelUpCostConfiguration::GoldCost)
        .Member("emblemCost", &LevelUpCostConfiguration::EmblemCost);
}

Fix LevelStatIncreaseConfiguration::GetFactorForLevel(int level) const
{
    // Level 1 reads index 0. With 3 factors, level 5 gives min(3, 5) - 1 = 2, the last one. An
    // empty list has no valid index.
    return LevelFactors[std::min(LevelFactors.Count(), level) - 1];
}

JsonInfo LevelStatIncreaseConfiguration::GetJsonInfo()
{
    return Describe<LevelStatIncreaseConfiguration>("LevelStatIncreaseConfiguration")
        .Member("id", &LevelStatIncreaseConfiguration::Id)
        .Member("statType", &LevelStatIncreaseConfiguration::StatType)
        .Member("levelFactors", &LevelStatIncreaseConfiguration::LevelFactors);
}

void CardLevelUpConfiguration::Init()
{
    // Without this, a second call would double the costs and so raise the highest level.
    _levelUpCostsByRarity.Clear();
    for (const Ref<LevelUpCostConfiguration>& cost : LevelUpCosts) {
        if (!_levelUpCostsByRarity.ContainsKey(cost->Rarity))
            _levelUpCostsByRarity.Add(cost->Rarity, {});
        _levelUpCostsByRarity[cost->Rarity].Add(cost);
    }
}

int CardLevelUpConfiguration::GetMaxLevel(RarityType rarity) const
{
    // A cost is a step between two levels, so 4 costs allow levels 1 to 5.
    return _levelUpCostsByRarity[rarity].Count() + 1;
}

const Ref<LevelUpCostConfiguration>& CardLevelUpConfiguration::GetLevelUpCost(RarityType rarity, int level) const
{
    return _levelUpCostsByRarity[rarity][level - 1];
}

Fix CardLevelUpConfiguration::GetFixStatLevelIncrease(
    const List<LevelStatIncreaseConfigId>& levelStatIncreases, StatType statType, int level) const
{
    Fix sum;
    for (const LevelStatIncreaseConfigId& id : levelStatIncreases) {
        const Ref<LevelStatIncreaseConfiguration>& increase = GLH::Resolve(id, LevelStatIncreaseConfigurations);
        if (increase->StatType == statType)
            sum += increase->GetFactorForLevel(level);
    }
    return sum;
}

JsonInfo CardLevelUpConfiguration::GetJsonInfo()
{
    using Self = CardLevelUpConfiguration;
    return Describe<Self>("CardLevelUpConfiguration")
        .Member("enabled", &Self::Enabled)
        .Member("levelUnlocked", &Self::LevelUnlocked)
        .Member("levelUpCosts", &Self::LevelUpCosts)
        .Member("levelStatIncreaseConfigurations", &Self::LevelStatIncreaseConfigurations, MappedBy("id"))
        .AfterRead<&Self::Init>();
}

} // namespace GameLogic
