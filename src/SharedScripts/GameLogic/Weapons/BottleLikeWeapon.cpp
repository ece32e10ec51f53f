#include "GameLogic/Weapons/BottleLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& BottleLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = BottleLikeWeaponConfiguration;
    static const JsonInfo info
        = Describe<Weapon, AbstractCheckTargetInRangeWeaponConfiguration>("BottleLikeWeaponConfiguration")
              .Member("spawnedWeaponConfigId", &Weapon::SpawnedWeaponConfigId)
              .Member("totalWeapons", &Weapon::TotalWeapons)
              .Member("spawnInterval", &Weapon::SpawnInterval, Optional);
    return info;
}

} // namespace GameLogic
