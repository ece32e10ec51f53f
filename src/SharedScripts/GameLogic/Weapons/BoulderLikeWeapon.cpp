/*
 * Derives the hits and the collider of a rolling weapon from its configuration and describes that
 * configuration for JSON.
 */
#include "GameLogic/Weapons/BoulderLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void BoulderLikeWeaponDefinition::RefreshValues()
{
    // This has to come first. The minimum hit below starts as a copy of the damage data made here,
    // and the circle set here is replaced by the configured collider.
    HittingWeaponDefinition::RefreshValues();
    // Empty if the reduction is zero or less. With 200 damage and a reduction of 0.75 the weakest
    // hit does 50.
    MinimumHitData = MakeMinimumHit(Config.MinimumDamageReduction);
    OnlyStatusEffectHitData = MakeStatusEffectHit();
    Collider = Config.Collider->WithSize(Size);
}

JsonInfo BoulderLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = BoulderLikeWeaponConfiguration;
    // With maxDamageTicks left at 0 and a reduction set, the damage starts to fall at once.
    return Describe<Weapon, WeaponConfiguration>("BoulderLikeWeaponConfiguration")
        .Member("lifetimeTicks", &Weapon::LifetimeTicks)
        .Member("damageTicks", &Weapon::DamageTicks)
        .Member("launchSpeed", &Weapon::LaunchSpeed)
        .Member("decelerationMultiplierPerTick", &Weapon::DecelerationMultiplierPerTick)
        .Member("collider", &Weapon::Collider)
        .Member("damage", &Weapon::Damage)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("damageIntervalTicks", &Weapon::DamageIntervalTicks)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("applyStatusEffectOnlyToSmallerEnemies", &Weapon::ApplyStatusEffectOnlyToSmallerEnemies, Optional)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional)
        .Member("maxDamageTicks", &Weapon::MaxDamageTicks, Optional)
        .Member("minimumDamageReduction", &Weapon::MinimumDamageReduction, Optional)
        .Member("obstacleDrag", &Weapon::ObstacleDrag)
        .Member("obstacleMass", &Weapon::ObstacleMass);
}

} // namespace GameLogic
