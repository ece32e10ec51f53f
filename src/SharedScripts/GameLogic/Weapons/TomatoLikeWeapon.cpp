/*
 * Derives the weaker hit at the edge of a burst from the configuration, and maps the JSON keys to
 * the fields.
 */
#include "GameLogic/Weapons/TomatoLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void TomatoLikeWeaponDefinition::RefreshValues()
{
    // Has to run first, since the hit for the edge is the hit computed here with less damage. The
    // circular collider it sets is kept for the burst.
    HittingWeaponDefinition::RefreshValues();
    MinimumDamageData = MakeMinimumHit(Config.MinimumDamageReduction);
}

JsonInfo TomatoLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = TomatoLikeWeaponConfiguration;
    return Describe<Weapon, AbstractCheckTargetInRangeWeaponConfiguration>("TomatoLikeWeaponConfiguration")
        .Member("damage", &Weapon::Damage)
        .Member("criticalHitChance", &Weapon::CriticalHitChance)
        .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
        .Member("minimumDamageReduction", &Weapon::MinimumDamageReduction, Optional)
        .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
        .Member("pushSpeed", &Weapon::PushSpeed, Optional);
}

} // namespace GameLogic
