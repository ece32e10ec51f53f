#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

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

    void ValidateWithWeaponSpawningTower(
        const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig) const override;

    static const JsonInfo& GetJsonInfo();
};

class BeamLikeWeaponDefinition final : public HittingWeaponDefinition {
public:
    const BeamLikeWeaponConfiguration& Config;
    const std::optional<CircleColliderConfiguration> SplashCollider;
    /// All beams of the tower share it, so whoever aims last turns them all.
    Ref<ColliderConfiguration> Collider;

    BeamLikeWeaponDefinition(const BeamLikeWeaponConfiguration& config, const WeaponOwner& owner);

    GameLogic::ShootingDurationType ShootingDurationType() const override
    {
        return GameLogic::ShootingDurationType::WhileActiveWeaponExists;
    }
    void CalculateLoadingAndShootingTicks(int fireRateTicks, int& loadingTicks, int& shootingTicks) const override;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
