/*
 * Derives the round time and the shape of a blade from its configuration, and maps the JSON keys
 * to the fields.
 */
#include "GameLogic/Weapons/SawbladeLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void SawbladeLikeWeaponDefinition::RefreshValues()
{
    HittingWeaponDefinition::RefreshValues();
    // The entity divides a full turn by this on every move, so it must not be 0. A smaller value
    // makes the blade faster.
    AngularPeriod = GetIntMergeRankStatValue(Config.AngularPeriod, StatType::AngularPeriod);
    // Replaces the collider that the base call has just set, so it has to come after it.
    Collider = Config.Collider->WithSize(Size);
}

JsonInfo SawbladeLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = SawbladeLikeWeaponConfiguration;
    // The multiplier has an effect only together with a linearPeriod other than 0.
    return Describe<Weapon, WeaponConfiguration>("SawbladeLikeWeaponConfiguration")
        .Member("linearMoveMultiplier", &Weapon::LinearMoveMultiplier, Optional)
        .Member("angularPeriod", &Weapon::AngularPeriod)
        .Member("linearPeriod", &Weapon::LinearPeriod, Optional)
        .Member("collider", &Weapon::Collider)
        .Member("damage", &Weapon::Damage)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("damageIntervalTicks", &Weapon::DamageIntervalTicks)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional);
}

} // namespace GameLogic
