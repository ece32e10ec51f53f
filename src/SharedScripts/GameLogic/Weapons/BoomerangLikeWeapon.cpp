/*
 * Maps the configuration of the boomerang weapon to JSON; all members listed here are inherited,
 * and the base that checks the target range is described separately.
 */
#include "GameLogic/Weapons/BoomerangLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo BoomerangLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = BoomerangLikeWeaponConfiguration;
    return Describe<Weapon, AbstractCheckTargetInRangeWeaponConfiguration>("BoomerangLikeWeaponConfiguration")
        .Member("damage", &Weapon::Damage)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("damageIntervalTicks", &Weapon::DamageIntervalTicks)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional);
}

} // namespace GameLogic
