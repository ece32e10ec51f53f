#pragma once

#include "GameLogic/Weapons/HittingWeaponDefinition.h"

namespace GameLogic {

/// Covers the ground for a while.
class AreaOfEffectWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::AreaOfEffect>,
                                              public WeaponHitConfiguration {
public:
    /// Between two hits on the same monster.
    int DamageIntervalTicks = 0;
    Ref<ColliderConfiguration> Collider;
    IntMergeRankStat LifetimeTicks;
    GameLogic::PushType PushType {};

    static const JsonInfo& GetJsonInfo();
};

class AreaOfEffectWeaponDefinition final : public HittingWeaponDefinition {
public:
    const AreaOfEffectWeaponConfiguration& Config;
    int LifetimeTicks = 0;
    ColliderConfiguration Collider;

    AreaOfEffectWeaponDefinition(const AreaOfEffectWeaponConfiguration& config, const WeaponOwner& owner);

    std::unique_ptr<WeaponEntity> CreateWeapon(const WeaponSpawn& spawn) override;

private:
    void RefreshValues() override;
};

} // namespace GameLogic
