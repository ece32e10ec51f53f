/*
 * Derives the hits and the obstacle's shape of a rock from its configuration and size, and maps
 * the JSON keys to the configuration's fields.
 */
#include "GameLogic/Weapons/RockLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void RockLikeWeaponDefinition::RefreshValues()
{
    // Has to run first, because it computes the DamageData that is copied below.
    HittingWeaponDefinition::RefreshValues();
    HitDataWithoutStatusEffect = DamageData.CopyWithoutStatusEffect();
    OnlyStatusEffectHitData = MakeStatusEffectHit();
    // Kept apart from the inherited Collider, which serves the strike on landing, so the shape
    // that blocks the path can differ from the one that hits.
    ObstacleCollider = Config.Collider->WithSize(Size);
}

JsonInfo RockLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = RockLikeWeaponConfiguration;
    return Describe<Weapon, AbstractCheckTargetInRangeWeaponConfiguration>("RockLikeWeaponConfiguration")
        .Member("damage", &Weapon::Damage)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("obstacleLifetimeTicks", &Weapon::ObstacleLifetimeTicks)
        .Member("collider", &Weapon::Collider)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("applyStatusEffectOnlyToSmallerEnemies", &Weapon::ApplyStatusEffectOnlyToSmallerEnemies, Optional)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional)
        .Member("obstacleDrag", &Weapon::ObstacleDrag)
        .Member("obstacleMass", &Weapon::ObstacleMass);
}

} // namespace GameLogic
