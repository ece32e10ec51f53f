#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Rolls along and then lies in the way.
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
    /// The part of the damage that is missing in the end.
    Fix MinimumDamageReduction;
    Fix ObstacleDrag;
    Fix ObstacleMass;

    static const JsonInfo& GetJsonInfo();
};

class BoulderLikeWeaponDefinition final : public HittingWeaponDefinitionOf<BoulderLikeWeaponConfiguration> {
public:
    const int LifetimeTicks = Config.LifetimeTicks + GetIntStatLevelIncrease(StatType::Lifetime);
    /// When it hardly rolls any more.
    std::optional<HitData> MinimumHitData;
    HitData OnlyStatusEffectHitData;

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    /// Nobody knows whom it will hit.
    int GetMarkingDamage(const MonsterEntity&) const override { return 0; }
    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
