#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Flies straight to the expected position of its target.
class ArrowLikeWeaponConfiguration final : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::ArrowLike>,
                                           public WeaponHitConfiguration {
public:
    /// 0 when it only hits monsters in its way.
    Fix SplashRadius;
    bool ShowCrosshairOnTarget = false;

    static JsonInfo GetJsonInfo();
};

class ArrowLikeWeaponDefinition final : public HittingWeaponDefinitionOf<ArrowLikeWeaponConfiguration> {
public:
    const std::optional<CircleColliderConfiguration> SplashCollider = MakeSplashCollider(Config.SplashRadius);

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    bool ShowCrosshairOnTarget() const override { return Config.ShowCrosshairOnTarget; }

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;
};

} // namespace GameLogic
