#include "GameLogic/Weapons/TeleportWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& TeleportWeaponConfiguration::GetJsonInfo()
{
    using Weapon = TeleportWeaponConfiguration;
    static const JsonInfo info = Describe<Weapon, WeaponConfiguration>("TeleportWeaponConfiguration")
                                     .Member("timeToTeleportTicks", &Weapon::TimeToTeleportTicks)
                                     .Member("teleportDistance", &Weapon::TeleportDistance)
                                     .Member("allowedCategories", &Weapon::AllowedCategories);
    return info;
}

} // namespace GameLogic
