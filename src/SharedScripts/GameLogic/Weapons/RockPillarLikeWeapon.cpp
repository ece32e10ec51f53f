#include "GameLogic/Weapons/RockPillarLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

RockPillarLikeWeaponDefinition::RockPillarLikeWeaponDefinition(
    const RockPillarLikeWeaponConfiguration& config, const WeaponOwner& owner)
    : HittingWeaponDefinition(config, config, owner, config.DamageIntervalTicks, config.PushType), Config(config)
{
}

void RockPillarLikeWeaponDefinition::RefreshValues()
{
    HittingWeaponDefinition::RefreshValues();
    MinimumDamageData = MakeMinimumHit(Config.MinimumDamageReduction);
    AttackingTicks = GetIntMergeRankStatValue(Config.AttackingTicks, StatType::Lifetime);
    WeaponCollider = Config.Collider->WithSize(Size);
}

void RockPillarLikeWeaponDefinition::CalculateLoadingAndShootingTicks(
    int fireRateTicks, int& loadingTicks, int& shootingTicks) const
{
    loadingTicks = fireRateTicks - AttackingTicks;
    shootingTicks = AttackingTicks;
}

void RockPillarLikeWeaponConfiguration::ValidateWithWeaponSpawningTower(
    const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig) const
{
    RequireSlowerTower(logicConfig, towerConfig, "attacking", AttackingTicks);
}

const JsonInfo& RockPillarLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = RockPillarLikeWeaponConfiguration;
    static const JsonInfo info = Describe<Weapon, WeaponConfiguration>("RockPillarLikeWeaponConfiguration")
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
    return info;
}

} // namespace GameLogic
