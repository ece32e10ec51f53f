#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Rises from the ground under a monster.
class RockPillarLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::RockPillarLike>,
                                                public WeaponRepeatedHitConfiguration {
public:
    IntMergeRankStat AttackingTicks;
    int PostAttackIdleTicks = 0;
    Ref<ColliderConfiguration> Collider;
    /// The part of the damage that is lost at the edge.
    Fix MinimumDamageReduction;
    GameLogic::PushType PushType {};

    void ValidateWithWeaponSpawningTower(
        const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig) const override;

    static JsonInfo GetJsonInfo();
};

class RockPillarLikeWeaponDefinition final : public HittingWeaponDefinitionOf<RockPillarLikeWeaponConfiguration> {
public:
    /// The hit at the edge.
    std::optional<HitData> MinimumDamageData;
    int AttackingTicks = 0;

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    std::optional<int> GetBusyTicks() const override { return AttackingTicks; }

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
