#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/HitData.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "Support/Ref.h"

namespace GameLogic {

/// Rises from the ground under a monster.
class RockPillarLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::RockPillarLike>,
                                                public WeaponHitConfiguration {
public:
    IntMergeRankStat AttackingTicks;
    int PostAttackIdleTicks = 0;
    Ref<ColliderConfiguration> Collider;
    /// The part of the damage that is missing at the edge.
    Fix MinimumDamageReduction;
    /// Between two hits on the same monster.
    int DamageIntervalTicks = 0;
    GameLogic::PushType PushType {};

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
