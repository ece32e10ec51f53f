/*
 * Maps the configuration of the arrow weapon to JSON; the damage, critical hit, status effect and
 * push members are inherited but listed here, because the described base is only the one that
 * checks the target range.
 */
#include "GameLogic/Weapons/ArrowLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo ArrowLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = ArrowLikeWeaponConfiguration;
    return Describe<Weapon, AbstractCheckTargetInRangeWeaponConfiguration>("ArrowLikeWeaponConfiguration")
        .Member("damage", &Weapon::Damage)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional)
        .Member("splashRadius", &Weapon::SplashRadius, Optional)
        .Member("showCrosshairOnTarget", &Weapon::ShowCrosshairOnTarget, Optional);
}

} // namespace GameLogic
