/*
 * Declares the configuration of a weapon that covers an area, and the definition that turns it
 * into values for the current merge rank and creates the entities.
 */
#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Covers an area for some time.
class AreaOfEffectWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::AreaOfEffect>,
                                              public WeaponRepeatedHitConfiguration {
public:
    Ref<ColliderConfiguration> Collider;
    IntMergeRankStat LifetimeTicks;
    // The type needs its namespace here because the member has the same name.
    GameLogic::PushType PushType {};

    static JsonInfo GetJsonInfo();
};

class AreaOfEffectWeaponDefinition final : public HittingWeaponDefinitionOf<AreaOfEffectWeaponConfiguration> {
public:
    int LifetimeTicks = 0;

    using HittingWeaponDefinitionOf::HittingWeaponDefinitionOf;

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
