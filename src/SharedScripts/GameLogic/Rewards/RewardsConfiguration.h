#pragma once

#include "GameLogic/Enums.h"
#include "Support/Fix.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

/// How much of each kind a reward draws, and how rare it is. The first weight of each list is that of drawing nothing.
class RewardPoolConfiguration {
public:
    RewardPoolConfigId Id;
    int Gold = 0;
    /// The amount of gold varies by up to this part of it.
    Fix GoldMargin;
    int EmblemAmount = 0;
    /// By rarity, from position 1 on.
    List<Fix> EmblemRarityWeights;
    int CardAmount = 0;
    /// By rarity, from position 1 on.
    List<Fix> CardRarityWeights;
    int CardPackTokenAmount = 0;
    /// By token currency, from position 1 on.
    List<Fix> CardPackTokenRarityWeights;

    /// The currencies that buy card packs, from common to rare.
    static const List<CurrencyType>& CardPackTokenCurrencyTypes();

    static JsonInfo GetJsonInfo();
};

class RewardsConfiguration {
public:
    IndexedDictionary<RewardPoolConfigId, Ref<RewardPoolConfiguration>> RewardPools;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
