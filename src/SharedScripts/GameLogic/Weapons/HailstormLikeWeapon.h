#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/HitData.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "Support/Ref.h"

namespace GameLogic {

/// Rains down on an area.
class HailstormLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::HailstormLike>,
                                               public WeaponHitConfiguration {
public:
    IntMergeRankStat AttackingTicks;
    int PostAttackIdleTicks = 0;
    Ref<ColliderConfiguration> Collider;
    /// Between two hits on the same monster.
    int DamageIntervalTicks = 0;
    FixMergeRankStat SpawnRadius;
    GameLogic::PushType PushType {};

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
