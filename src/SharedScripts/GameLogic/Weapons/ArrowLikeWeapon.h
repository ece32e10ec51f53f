#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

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

class ArrowLikeWeaponDefinition final : public HittingWeaponDefinitionOf<ArrowLikeWeaponConfiguration> {
public:
    const std::optional<CircleColliderConfiguration> SplashCollider = MakeSplashCollider(Config.SplashRadius);

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    bool ShowCrosshairOnTarget() const override { return Config.ShowCrosshairOnTarget; }

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;
};

} // namespace GameLogic
