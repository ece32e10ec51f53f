#include "GameLogic/Weapons/DirectionalArrowLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& DirectionalArrowLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = DirectionalArrowLikeWeaponConfiguration;
    static const JsonInfo info = Describe<Weapon, WeaponConfiguration>("DirectionalArrowLikeWeaponConfiguration")
                                     .Member("direction", &Weapon::Direction)
                                     .Member("ticksToMaxRange", &Weapon::TicksToMaxRange)
                                     .Member("angleDegrees", &Weapon::AngleDegrees, Optional)
                                     .Member("damage", &Weapon::Damage)
                                     .Member("criticalHitChance", &Weapon::CriticalHitChance)
                                     .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
                                     .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
                                     .Member("pushSpeed", &Weapon::PushSpeed, Optional);
    return info;
}

} // namespace GameLogic
