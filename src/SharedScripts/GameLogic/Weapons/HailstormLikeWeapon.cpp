/*
 * Computes the values of a weapon that hits an area for some time, checks that time against the
 * tower that launches it, and describes the configuration for JSON. Attacking time and spawn
 * radius depend on the merge rank, so they are computed in the same refresh as the hit.
 */
#include "GameLogic/Weapons/HailstormLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void HailstormLikeWeaponDefinition::RefreshValues()
{
    HittingWeaponDefinition::RefreshValues();
    AttackingTicks = GetIntMergeRankStatValue(Config.AttackingTicks, StatType::Lifetime);
    SpawnRadius = GetFixMergeRankStatValue(Config.SpawnRadius, StatType::WeaponSize);
    // Replaces the circle that the base refresh has set, so it has to come after that call.
    Collider = Config.Collider->WithSize(Size);
}

void HailstormLikeWeaponConfiguration::ValidateWithWeaponSpawningTower(
    const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig) const
{
    // Only the attacking time is checked against the tower. The idle ticks that follow are not
    // passed on.
    RequireSlowerTower(logicConfig, towerConfig, "attacking", AttackingTicks);
}

JsonInfo HailstormLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = HailstormLikeWeaponConfiguration;
    return Describe<Weapon, WeaponConfiguration>("HailstormLikeWeaponConfiguration")
        .Member("attackingTicks", &Weapon::AttackingTicks)
        .Member("postAttackIdleTicks", &Weapon::PostAttackIdleTicks, Optional)
        .Member("collider", &Weapon::Collider)
        .Member("damage", &Weapon::Damage)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("damageIntervalTicks", &Weapon::DamageIntervalTicks)
        .Member("spawnRadius", &Weapon::SpawnRadius)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional)
        .Member("pushType", &Weapon::PushType, Optional);
}

} // namespace GameLogic
