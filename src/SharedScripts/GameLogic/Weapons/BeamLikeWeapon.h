#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "Support/Ref.h"

namespace GameLogic {

/// A ray from the tower that stays for a while.
class BeamLikeWeaponConfiguration final : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::BeamLike>,
                                          public WeaponHitConfiguration {
public:
    Ref<RayColliderConfiguration> Collider;
    /// Between two hits on the same monster.
    int DamageIntervalTicks = 0;
    int MaxShootingTicks = 0;
    int LingerTicks = 0;
    bool FollowTarget = false;
    Fix SplashRadius;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
