#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// A ray from the tower that lasts for some time.
class BeamLikeWeaponConfiguration final : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::BeamLike>,
                                          public WeaponRepeatedHitConfiguration {
public:
    Ref<RayColliderConfiguration> Collider;
    int MaxShootingTicks = 0;
    int LingerTicks = 0;
    bool FollowTarget = false;
    Fix SplashRadius;

    void ValidateWithWeaponSpawningTower(
        const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig) const override;

    static JsonInfo GetJsonInfo();
};

class BeamLikeWeaponDefinition final : public HittingWeaponDefinitionOf<BeamLikeWeaponConfiguration> {
public:
    const std::optional<CircleColliderConfiguration> SplashCollider = MakeSplashCollider(Config.SplashRadius);
    /// All beams of the tower share it, so each new aim turns all of them.
    Ref<ColliderConfiguration> Ray;

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    std::optional<int> GetBusyTicks() const override { return Config.LingerTicks; }

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
