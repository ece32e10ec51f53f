/*
 * Maps the fusion settings to their JSON keys and answers the questions of cost and card count.
 * The price of a fusion is a fixed bag, while the card count and the cost by card are read from
 * the configured members.
 */
#include "GameLogic/Fusion/FusionConfiguration.h"

#include "GameLogic/Cards/CardInstance.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

Bag FusionConfiguration::GetFusionCost()
{
    return Bag(CurrencyType::FuseCoin, 1);
}

int FusionConfiguration::GetRequiredCardCount(FusionType type) const
{
    switch (type) {
    case FusionType::Single:
        return SingleFusionCardCount;
    case FusionType::Batch:
        return BatchFusionCardCount;
    }
    // Reached only by a value outside the enum, since both types return above.
    throw GameLogicException("Unknown fusion type");
}

int FusionConfiguration::GetFusionFuseCoinCost(const CardInstance& card, const LogicConfiguration& config) const
{
    // The number of the rarity is the index, so both lists need an entry for every rarity in use.
    // With a base of 10 and 2 per level, a card of level 3 costs 10 + 2 * 3 = 16.
    const int rarity = int(card.Definition.GetRarity(config));
    return BaseFuseCoinCostPerRarity[rarity] + LevelFuseCoinCostPerRarity[rarity] * card.Definition.Level;
}

JsonInfo FusionBonusRewardConfiguration::GetJsonInfo()
{
    // FusionConfiguration maps these rewards by this same key, so the name has to match in both
    // places.
    return Describe<FusionBonusRewardConfiguration, WeightedRewardConfiguration>("FusionBonusRewardConfiguration")
        .Member("fusionRarity", &FusionBonusRewardConfiguration::FusionRarity);
}

JsonInfo FusionConfiguration::GetJsonInfo()
{
    using Fusion = FusionConfiguration;
    return Describe<Fusion>("FusionConfiguration")
        .Member("enabled", &Fusion::Enabled)
        .Member("levelUnlocked", &Fusion::LevelUnlocked)
        .Member("upgradeProbabilityByRarity", &Fusion::UpgradeProbabilityByRarity)
        .Member("rerollProbabilityByRarity", &Fusion::RerollProbabilityByRarity)
        .Member("rarityDeltaModifier", &Fusion::RarityDeltaModifier)
        .Member("differentDamageTypeModifier", &Fusion::DifferentDamageTypeModifier)
        .Member("differentCardTypeModifier", &Fusion::DifferentCardTypeModifier)
        .Member("minLevelModifier", &Fusion::MinLevelModifier)
        .Member("averageLevelBonus", &Fusion::AverageLevelBonus)
        .Member("baseFuseCoinCostPerRarity", &Fusion::BaseFuseCoinCostPerRarity)
        .Member("levelFuseCoinCostPerRarity", &Fusion::LevelFuseCoinCostPerRarity)
        .Member("singleFusionCardCount", &Fusion::SingleFusionCardCount)
        .Member("batchFusionCardCount", &Fusion::BatchFusionCardCount)
        .Member("bonusRewardProbabilityOnSuccess", &Fusion::BonusRewardProbabilityOnSuccess)
        .Member("bonusRewardProbabilityOnFailure", &Fusion::BonusRewardProbabilityOnFailure)
        .Member("bonusRewardsByRarity", &Fusion::BonusRewardsByRarity, Optional | MappedBy("fusionRarity"));
}

} // namespace GameLogic
