/*
 * Maps the configuration of the bee weapon to JSON; the speeds and tick counts are its own
 * members, while the damage, critical hit, status effect and push members are inherited and listed
 * here because the described base is only the general weapon configuration.
 */
#include "GameLogic/Weapons/BeeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo BeeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = BeeWeaponConfiguration;
    return Describe<Weapon, WeaponConfiguration>("BeeWeaponConfiguration")
        .Member("normalSpeed", &Weapon::NormalSpeed)
        .Member("attackingSpeed", &Weapon::AttackingSpeed)
        .Member("randomDestinationTicks", &Weapon::RandomDestinationTicks)
        .Member("damage", &Weapon::Damage)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("ticksAllowedOutOfRange", &Weapon::TicksAllowedOutOfRange, Optional)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional);
}

} // namespace GameLogic
