#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Circles around its tower.
class SawbladeLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::SawbladeLike>,
                                              public WeaponHitConfiguration {
public:
    Fix LinearMoveMultiplier;
    /// Ticks of one round.
    IntMergeRankStat AngularPeriod;
    int LinearPeriod = 0;
    Ref<CircleColliderConfiguration> Collider;
    /// Between two hits on the same monster.
    int DamageIntervalTicks = 0;

    static const JsonInfo& GetJsonInfo();
};

class SawbladeLikeWeaponDefinition final : public HittingWeaponDefinition {
public:
    const SawbladeLikeWeaponConfiguration& Config;
    /// Ticks of one round.
    int AngularPeriod = 0;
    ColliderConfiguration Collider;

    SawbladeLikeWeaponDefinition(const SawbladeLikeWeaponConfiguration& config, const WeaponOwner& owner);

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
