/*
 * Holds the data of a weapon that hits an area repeatedly. The configuration keeps the values for
 * the merge ranks, and the definition keeps those that its refresh computes from them.
 */
#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Hits an area again and again.
class HailstormLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::HailstormLike>,
                                               public WeaponRepeatedHitConfiguration {
public:
    IntMergeRankStat AttackingTicks;
    int PostAttackIdleTicks = 0;
    Ref<ColliderConfiguration> Collider;
    FixMergeRankStat SpawnRadius;
    GameLogic::PushType PushType {};

    void ValidateWithWeaponSpawningTower(
        const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig) const override;

    static JsonInfo GetJsonInfo();
};

class HailstormLikeWeaponDefinition final : public HittingWeaponDefinitionOf<HailstormLikeWeaponConfiguration> {
public:
    // Zero until the first refresh, like the radius below. It must not be read before that.
    int AttackingTicks = 0;
    Fix SpawnRadius;

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    // Only the attack counts as busy time, without PostAttackIdleTicks. The value changes when a
    // refresh computes a new attacking time.
    std::optional<int> GetBusyTicks() const override { return AttackingTicks; }

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
