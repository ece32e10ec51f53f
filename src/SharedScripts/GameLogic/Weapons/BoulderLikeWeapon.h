#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Rolls along and then lies in the way.
class BoulderLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::BoulderLike>,
                                             public WeaponHitConfiguration {
public:
    int LifetimeTicks = 0;
    int DamageTicks = 0;
    Fix LaunchSpeed;
    Fix DecelerationMultiplierPerTick;
    Ref<ColliderConfiguration> Collider;
    /// Between two hits on the same monster.
    int DamageIntervalTicks = 0;
    bool ApplyStatusEffectOnlyToSmallerEnemies = false;
    int MaxDamageTicks = 0;
    /// The part of the damage that is missing in the end.
    Fix MinimumDamageReduction;
    Fix ObstacleDrag;
    Fix ObstacleMass;

    static const JsonInfo& GetJsonInfo();
};

class BoulderLikeWeaponDefinition final : public HittingWeaponDefinition {
public:
    const BoulderLikeWeaponConfiguration& Config;
    const int LifetimeTicks;
    /// When it hardly rolls any more.
    std::optional<HitData> MinimumHitData;
    HitData OnlyStatusEffectHitData;
    ColliderConfiguration Collider;

    BoulderLikeWeaponDefinition(const BoulderLikeWeaponConfiguration& config, const WeaponOwner& owner);

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
