#pragma once

#include "GameLogic/Weapons/WeaponConfiguration.h"

namespace GameLogic {

/// Flies straight to where its target will be.
class ArrowLikeWeaponConfiguration final : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::ArrowLike>,
                                           public WeaponHitConfiguration {
public:
    /// 0: hits only who stands in its way.
    Fix SplashRadius;
    bool ShowCrosshairOnTarget = false;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
