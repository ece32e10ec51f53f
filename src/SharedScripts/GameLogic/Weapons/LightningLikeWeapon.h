#pragma once

#include "GameLogic/Weapons/WeaponConfiguration.h"

namespace GameLogic {

/// Strikes a monster and jumps on to others.
class LightningLikeWeaponConfiguration final
    : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::LightningLike>,
      public WeaponHitConfiguration {
public:
    /// The chance of each jump; the last one holds for all further jumps.
    List<Fix> JumpChances;
    int JumpDelayTicks = 0;
    Fix JumpRange;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
