#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "Support/Ref.h"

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

} // namespace GameLogic
