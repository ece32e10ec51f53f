/*
 * Refreshes the ray of the beam weapon for the current rank, checks the linger time against the
 * tower, and maps the configuration to JSON. The ray is a separate object that the entities pick
 * up when they aim.
 */
#include "GameLogic/Weapons/BeamLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void BeamLikeWeaponDefinition::RefreshValues()
{
    HittingWeaponDefinition::RefreshValues();
    // Existing beams keep the ray of the old rank.
    Ray = New<ColliderConfiguration>(Config.Collider->WithSize(Size));
}

// Only the linger time is passed to the check; the maximum shooting time plays no part in it.
void BeamLikeWeaponConfiguration::ValidateWithWeaponSpawningTower(
    const LogicConfiguration& logicConfig, const WeaponSpawningTowerConfiguration& towerConfig) const
{
    RequireSlowerTower(logicConfig, towerConfig, "linger", {List<int> {LingerTicks}});
}

// The hit members are inherited, but have to be listed because the described base does not stand
// for both base classes.
JsonInfo BeamLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = BeamLikeWeaponConfiguration;
    return Describe<Weapon, AbstractCheckTargetInRangeWeaponConfiguration>("BeamLikeWeaponConfiguration")
        .Member("collider", &Weapon::Collider)
        .Member("damage", &Weapon::Damage)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("damageIntervalTicks", &Weapon::DamageIntervalTicks)
        .Member("maxShootingTicks", &Weapon::MaxShootingTicks, Optional)
        .Member("lingerTicks", &Weapon::LingerTicks, Optional)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional)
        .Member("followTarget", &Weapon::FollowTarget, Optional)
        .Member("splashRadius", &Weapon::SplashRadius, Optional);
}

} // namespace GameLogic
