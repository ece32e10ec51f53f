#pragma once

#include "GameLogic/Levels/LevelConfiguration.h"

namespace GameLogic {

class MixedRewardConfiguration;

/// What a full chest holds from a monster power on.
class MonsterLootTierConfiguration {
public:
    int MinPower = 0;
    Ref<MixedRewardConfiguration> FullRewards;
    LevelTheme Background {};

    static const JsonInfo& GetJsonInfo();
};

/// The chest that fills while time passes.
class MonsterLootChestConfiguration {
public:
    int MinCollectSeconds = 0;
    /// When it is full.
    int MaxCollectSeconds = 0;
    /// By ascending power.
    List<Ref<MonsterLootTierConfiguration>> RewardTiers;

    /// The first tier when none reaches that low.
    int GetTierIndex(int monsterPower) const;
    const Ref<MonsterLootTierConfiguration>& GetTier(int monsterPower) const
    {
        return RewardTiers[GetTierIndex(monsterPower)];
    }

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
