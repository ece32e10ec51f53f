#pragma once

#include "GameLogic/Rewards/RewardConfiguration.h"

namespace GameLogic {

class CardInstance;

/// A single fusion uses a few cards, a batch many at once.
DEFINE_ENUM(FusionType, Single, Batch);

/// A reward that a pair of cards can bring besides the new card.
class FusionBonusRewardConfiguration final : public WeightedRewardConfiguration {
public:
    /// The lower rarity of the pair.
    RarityType FusionRarity {};

    static JsonInfo GetJsonInfo();
};

/// The chances and costs of fusing cards. Chances are from 0 to 1.
class FusionConfiguration {
public:
    bool Enabled = false;
    /// Main level index.
    int LevelUnlocked = 0;

    // The chance of success. Each list is read at the number of a rarity, or of a difference of two.

    List<Fix> UpgradeProbabilityByRarity;
    List<Fix> RerollProbabilityByRarity;
    List<Fix> RarityDeltaModifier;
    Fix DifferentDamageTypeModifier;
    Fix DifferentCardTypeModifier;
    /// The modifier at the lowest card levels; it grows to 1 with them.
    Fix MinLevelModifier;

    /// Added to the average level of the two cards for the new card.
    int AverageLevelBonus = 0;

    List<int> BaseFuseCoinCostPerRarity;
    List<int> LevelFuseCoinCostPerRarity;
    int SingleFusionCardCount = 0;
    int BatchFusionCardCount = 0;

    Fix BonusRewardProbabilityOnSuccess;
    Fix BonusRewardProbabilityOnFailure;
    std::optional<IndexedDictionary<RarityType, Ref<FusionBonusRewardConfiguration>>> BonusRewardsByRarity;

    /// One fuse coin, however many cards are fused.
    static Bag GetFusionCost();
    int GetRequiredCardCount(FusionType type) const;
    /// The cost of a card by its rarity and level. The rules charge GetFusionCost instead.
    int GetFusionFuseCoinCost(const CardInstance& card, const LogicConfiguration& config) const;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
