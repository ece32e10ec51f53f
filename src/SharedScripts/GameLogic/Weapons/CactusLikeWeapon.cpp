#include "GameLogic/Weapons/CactusLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& CactusLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = CactusLikeWeaponConfiguration;
    static const JsonInfo info = Describe<Weapon, WeaponConfiguration>("CactusLikeWeaponConfiguration")
                                     .Member("minDamage", &Weapon::MinDamage)
                                     .Member("minCriticalHitChance", &Weapon::MinCriticalHitChance)
                                     .Member("minCriticalHitDamage", &Weapon::MinCriticalHitDamage)
                                     .Member("minDamageRange", &Weapon::MinDamageRange)
                                     .Member("maxDamage", &Weapon::MaxDamage)
                                     .Member("maxCriticalHitChance", &Weapon::MaxCriticalHitChance)
                                     .Member("maxCriticalHitDamage", &Weapon::MaxCriticalHitDamage)
                                     .Member("maxDamageRange", &Weapon::MaxDamageRange)
                                     .Member("spawningTimeTicks", &Weapon::SpawningTimeTicks)
                                     .Member("growingTimeTicks", &Weapon::GrowingTimeTicks)
                                     .Member("pushSpeed", &Weapon::PushSpeed, Optional)
                                     .Member("statusEffectId", &Weapon::StatusEffectId, Optional);
    return info;
}

} // namespace GameLogic
