#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Rolls along the path and then stays as an obstacle.
class BoulderLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::BoulderLike>,
                                             public WeaponRepeatedHitConfiguration {
public:
    int LifetimeTicks = 0;
    int DamageTicks = 0;
    Fix LaunchSpeed;
    Fix DecelerationMultiplierPerTick;
    Ref<ColliderConfiguration> Collider;
    bool ApplyStatusEffectOnlyToSmallerEnemies = false;
    int MaxDamageTicks = 0;
    /// The part of the damage that is lost in the end.
    Fix MinimumDamageReduction;
    Fix ObstacleDrag;
    Fix ObstacleMass;

    static JsonInfo GetJsonInfo();
};

class BoulderLikeWeaponDefinition final : public HittingWeaponDefinitionOf<BoulderLikeWeaponConfiguration> {
public:
    const int LifetimeTicks = Config.LifetimeTicks + GetIntStatLevelIncrease(StatType::Lifetime);
    /// The hit when it has nearly stopped.
    std::optional<HitData> MinimumHitData;
    HitData OnlyStatusEffectHitData;

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    /// It marks no target, since the monsters that it will hit are not known.
    int GetMarkingDamage(const MonsterEntity&) const override { return 0; }
    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
