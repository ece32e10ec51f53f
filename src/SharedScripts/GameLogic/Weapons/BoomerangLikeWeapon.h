#pragma once

#include "GameLogic/Weapons/WeaponConfiguration.h"

namespace GameLogic {

/// Flies out and comes back.
class BoomerangLikeWeaponConfiguration final
    : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::BoomerangLike>,
      public WeaponHitConfiguration {
public:
    /// Between two hits on the same monster.
    int DamageIntervalTicks = 0;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
