/*
 * Recomputes the rank-dependent values of an area weapon and maps its configuration to JSON.
 * RefreshValues fills the lifetime and collider that each new entity is built from.
 */
#include "GameLogic/Weapons/AreaOfEffectWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void AreaOfEffectWeaponDefinition::RefreshValues()
{
    // The base refresh comes first, so the collider below is built from up-to-date values.
    HittingWeaponDefinition::RefreshValues();
    LifetimeTicks = GetIntMergeRankStatValue(Config.LifetimeTicks, StatType::Lifetime);
    // Scales the configured collider, not the current one, so repeated refreshes do not add up.
    Collider = Config.Collider->WithSize(Size);
}

JsonInfo AreaOfEffectWeaponConfiguration::GetJsonInfo()
{
    using Weapon = AreaOfEffectWeaponConfiguration;
    return Describe<Weapon, WeaponConfiguration>("AreaOfEffectWeaponConfiguration")
        .Member("damage", &Weapon::Damage)
        .Member("damageIntervalTicks", &Weapon::DamageIntervalTicks)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("collider", &Weapon::Collider)
        .Member("lifetimeTicks", &Weapon::LifetimeTicks)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional)
        .Member("pushType", &Weapon::PushType, Optional);
}

} // namespace GameLogic
