#pragma once

#include "GameLogic/Weapons/WeaponConfiguration.h"

namespace GameLogic {

/// Is thrown in an arc and leaves other weapons where it breaks.
class BottleLikeWeaponConfiguration final : public CheckTargetInRangeWeaponConfigurationOf<WeaponType::BottleLike> {
public:
    WeaponConfigId SpawnedWeaponConfigId;
    int TotalWeapons = 0;
    /// Ticks between two of them.
    int SpawnInterval = 0;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
