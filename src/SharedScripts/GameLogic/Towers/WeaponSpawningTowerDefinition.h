#pragma once

#include "GameLogic/Towers/TowerDefinition.h"

#include <memory>

namespace GameLogic {

class WeaponDefinition;

/// A tower with its weapon and the timing of its shots.
class WeaponSpawningTowerDefinition final : public TowerDefinition {
public:
    const WeaponSpawningTowerConfiguration& Config;
    const std::unique_ptr<WeaponDefinition> SpawningWeaponDefinition;

    // 0 or less for no limit.
    int MaxActiveWeapons = 0;
    int MaxLifetimeWeapons = 0;

    int WeaponsPerShot = 0;
    int FireRateTicks = 0;
    int LoadingTicks = 0;
    int ShootingTicks = 0;
    int CooldownTicks = 0;
    int WeaponsPerBatchBeforeCooldown = 0;

    WeaponSpawningTowerDefinition(const WeaponSpawningTowerConfiguration& towerConfig, int level,
        Ref<LogicConfiguration> logicConfig, int mergeRankIndex);
    ~WeaponSpawningTowerDefinition() override;

    int BaseDamage() const;
    /// Ticks between two hits, or else between two shots.
    int BaseSpeed() const;
    Fix DamagePerTickEstimate() const override;

    int WeaponAmountAtRank(int rank) const;
    int WeaponAmountAtCurrentRank() const { return WeaponAmountAtRank(MergeRankIndex); }
    int WeaponAmountAtMaxRank() const;

    void Init() override;
    void Merge(int additionalRank) override;
};

} // namespace GameLogic
