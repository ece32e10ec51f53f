#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/HitData.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "Support/Ref.h"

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

} // namespace GameLogic
