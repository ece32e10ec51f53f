#pragma once

#include "GameLogic/Levels/LevelConfiguration.h"

namespace GameLogic {

class MixedRewardConfiguration;

/// The content of a full chest, from a monster power on.
class MonsterLootTierConfiguration {
public:
    int MinPower = 0;
    Ref<MixedRewardConfiguration> FullRewards;
    LevelTheme Background {};

    static JsonInfo GetJsonInfo();
};

/// The chest that fills with time.
class MonsterLootChestConfiguration {
public:
    int MinCollectSeconds = 0;
    /// The time until it is full.
    int MaxCollectSeconds = 0;
    /// By ascending power.
    List<Ref<MonsterLootTierConfiguration>> RewardTiers;

    /// The first tier when the power is below all of them.
    int GetTierIndex(int monsterPower) const;
    const Ref<MonsterLootTierConfiguration>& GetTier(int monsterPower) const
    {
        return RewardTiers[GetTierIndex(monsterPower)];
    }

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
