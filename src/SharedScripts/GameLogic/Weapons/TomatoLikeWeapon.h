#pragma once

#include "GameLogic/Weapons/WeaponConfiguration.h"

namespace GameLogic {

/// Is thrown in an arc and bursts where it comes down.
class TomatoLikeWeaponConfiguration final : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::TomatoLike>,
                                            public WeaponHitConfiguration {
public:
    /// The part of the damage that is missing at the edge.
    Fix MinimumDamageReduction;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
