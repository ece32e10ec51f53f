#pragma once

#include "GameLogic/Weapons/WeaponConfiguration.h"

namespace GameLogic {

/// Grows beside a path until somebody touches it.
class CactusLikeWeaponConfiguration final : public WeaponConfigurationOf<WeaponType::CactusLike> {
public:
    /// When it begins to grow.
    IntMergeRankStat MinDamage;
    FixMergeRankStat MinCriticalHitChance;
    IntMergeRankStat MinCriticalHitDamage;
    Fix MinDamageRange;
    /// When it is grown.
    IntMergeRankStat MaxDamage;
    FixMergeRankStat MaxCriticalHitChance;
    IntMergeRankStat MaxCriticalHitDamage;
    Fix MaxDamageRange;
    int SpawningTimeTicks = 0;
    int GrowingTimeTicks = 0;
    Fix PushSpeed;
    GameLogic::StatusEffectConfigId StatusEffectId;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
