#pragma once

#include "GameLogic/Enums.h"
#include "Support/Fix.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

/// How much of each kind a reward draws, and how rare it is. Each list of weights begins with that of drawing nothing.
class RewardPoolConfiguration {
public:
    RewardPoolConfigId Id;
    int Gold = 0;
    /// The part of the gold by which it is more or less at most.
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

    static const JsonInfo& GetJsonInfo();
};

class RewardsConfiguration {
public:
    IndexedDictionary<RewardPoolConfigId, Ref<RewardPoolConfiguration>> RewardPools;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
