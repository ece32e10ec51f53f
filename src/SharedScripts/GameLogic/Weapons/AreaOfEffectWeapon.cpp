#include "GameLogic/Weapons/AreaOfEffectWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void AreaOfEffectWeaponDefinition::RefreshValues()
{
    HittingWeaponDefinition::RefreshValues();
    LifetimeTicks = GetIntMergeRankStatValue(Config.LifetimeTicks, StatType::Lifetime);
    Collider = Config.Collider->WithSize(Size);
}

const JsonInfo& AreaOfEffectWeaponConfiguration::GetJsonInfo()
{
    using Weapon = AreaOfEffectWeaponConfiguration;
    static const JsonInfo info = Describe<Weapon, WeaponConfiguration>("AreaOfEffectWeaponConfiguration")
                                     .Member("damage", &Weapon::Damage)
                                     .Member("damageIntervalTicks", &Weapon::DamageIntervalTicks)
                                     .Member("criticalHitChance", &Weapon::CriticalHitChance)
                                     .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
                                     .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
                                     .Member("collider", &Weapon::Collider)
                                     .Member("lifetimeTicks", &Weapon::LifetimeTicks)
                                     .Member("pushSpeed", &Weapon::PushSpeed, Optional)
                                     .Member("pushType", &Weapon::PushType, Optional);
    return info;
}

} // namespace GameLogic
