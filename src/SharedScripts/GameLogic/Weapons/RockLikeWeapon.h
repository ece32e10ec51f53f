#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "Support/Ref.h"

namespace GameLogic {

/// Is thrown onto the path and stays there as an obstacle.
class RockLikeWeaponConfiguration final : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::RockLike>,
                                          public WeaponHitConfiguration {
public:
    int ObstacleLifetimeTicks = 0;
    Ref<ColliderConfiguration> Collider;
    bool ApplyStatusEffectOnlyToSmallerEnemies = false;
    Fix ObstacleDrag;
    Fix ObstacleMass;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
