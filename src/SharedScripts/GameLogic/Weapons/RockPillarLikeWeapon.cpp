/*
 * Derives the hits, duration and shape of a pillar from its configuration, checks the duration
 * against the tower that spawns it, and maps the JSON keys to the fields.
 */
#include "GameLogic/Weapons/RockPillarLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void RockPillarLikeWeaponDefinition::RefreshValues()
{
    // Has to run first: it sets a circular collider, which the last line replaces with the
    // configured shape. A later call would undo that.
    HittingWeaponDefinition::RefreshValues();
    MinimumDamageData = MakeMinimumHit(Config.MinimumDamageReduction);
    // GetBusyTicks returns this value, so whatever lengthens the attack also lengthens the busy
    // time.
    AttackingTicks = GetIntMergeRankStatValue(Config.AttackingTicks, StatType::Lifetime);
    Collider = Config.Collider->WithSize(Size);
}

void RockPillarLikeWeaponConfiguration::ValidateWithWeaponSpawningTower(
    const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig) const
{
    // Passes the stat itself, not the value computed for one definition. The idle ticks after the
    // attack are left out, as they are in GetBusyTicks.
    RequireSlowerTower(logicConfig, towerConfig, "attacking", AttackingTicks);
}

JsonInfo RockPillarLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = RockPillarLikeWeaponConfiguration;
    return Describe<Weapon, WeaponConfiguration>("RockPillarLikeWeaponConfiguration")
        .Member("attackingTicks", &Weapon::AttackingTicks)
        .Member("postAttackIdleTicks", &Weapon::PostAttackIdleTicks, Optional)
        .Member("collider", &Weapon::Collider)
        .Member("damage", &Weapon::Damage)
        .Member("minimumDamageReduction", &Weapon::MinimumDamageReduction, Optional)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("damageIntervalTicks", &Weapon::DamageIntervalTicks)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional)
        .Member("pushType", &Weapon::PushType, Optional);
}

} // namespace GameLogic
