#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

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

class BoomerangLikeWeaponDefinition final : public HittingWeaponDefinition {
public:
    const BoomerangLikeWeaponConfiguration& Config;
    CircleColliderConfiguration HitTriggerCollider;

    BoomerangLikeWeaponDefinition(const BoomerangLikeWeaponConfiguration& config, const WeaponOwner& owner);

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
