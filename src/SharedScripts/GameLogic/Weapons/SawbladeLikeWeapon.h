#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "Support/Ref.h"

namespace GameLogic {

/// Circles around its tower.
class SawbladeLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::SawbladeLike>,
                                              public WeaponHitConfiguration {
public:
    Fix LinearMoveMultiplier;
    /// Ticks of one round.
    IntMergeRankStat AngularPeriod;
    int LinearPeriod = 0;
    Ref<CircleColliderConfiguration> Collider;
    /// Between two hits on the same monster.
    int DamageIntervalTicks = 0;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
