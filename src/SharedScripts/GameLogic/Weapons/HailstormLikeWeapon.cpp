#include "GameLogic/Weapons/HailstormLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

HailstormLikeWeaponDefinition::HailstormLikeWeaponDefinition(
    const HailstormLikeWeaponConfiguration& config, const WeaponOwner& owner)
    : HittingWeaponDefinition(config, config, owner, config.DamageIntervalTicks, config.PushType), Config(config)
{
}

void HailstormLikeWeaponDefinition::RefreshValues()
{
    HittingWeaponDefinition::RefreshValues();
    AttackingTicks = GetIntMergeRankStatValue(Config.AttackingTicks, StatType::Lifetime);
    SpawnRadius = GetFixMergeRankStatValue(Config.SpawnRadius, StatType::WeaponSize);
    WeaponCollider = Config.Collider->WithSize(Size);
}

void HailstormLikeWeaponDefinition::CalculateLoadingAndShootingTicks(
    int fireRateTicks, int& loadingTicks, int& shootingTicks) const
{
    loadingTicks = fireRateTicks - AttackingTicks;
    shootingTicks = AttackingTicks;
}

void HailstormLikeWeaponConfiguration::ValidateWithWeaponSpawningTower(
    const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig) const
{
    RequireSlowerTower(logicConfig, towerConfig, "attacking", AttackingTicks);
}

const JsonInfo& HailstormLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = HailstormLikeWeaponConfiguration;
    static const JsonInfo info = Describe<Weapon, WeaponConfiguration>("HailstormLikeWeaponConfiguration")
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
    return info;
}

} // namespace GameLogic
