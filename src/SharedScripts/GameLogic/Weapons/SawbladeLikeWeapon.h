/*
 * Describes a blade by two independent motions, the round about the tower and an optional swing of
 * the radius.
 */
#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Circles around its tower.
class SawbladeLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::SawbladeLike>,
                                              public WeaponRepeatedHitConfiguration {
public:
    // The inner radius as a part of the outer one: 0.5 with an outer radius of 4 lets the blade
    // swing between 2 and 4.
    Fix LinearMoveMultiplier;
    /// Ticks of one round.
    IntMergeRankStat AngularPeriod;
    // Ticks of one full swing of the radius; 0 keeps the radius fixed.
    int LinearPeriod = 0;
    Ref<CircleColliderConfiguration> Collider;

    static JsonInfo GetJsonInfo();
};

class SawbladeLikeWeaponDefinition final : public HittingWeaponDefinitionOf<SawbladeLikeWeaponConfiguration> {
public:
    /// Ticks of one round.
    int AngularPeriod = 0;

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
