#include "GameLogic/Weapons/ArrowLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& ArrowLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = ArrowLikeWeaponConfiguration;
    static const JsonInfo info
        = Describe<Weapon, AbstractCheckTargetInRangeWeaponConfiguration>("ArrowLikeWeaponConfiguration")
              .Member("damage", &Weapon::Damage)
              .Member("criticalHitChance", &Weapon::CriticalHitChance)
              .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
              .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
              .Member("pushSpeed", &Weapon::PushSpeed, Optional)
              .Member("splashRadius", &Weapon::SplashRadius, Optional)
              .Member("showCrosshairOnTarget", &Weapon::ShowCrosshairOnTarget, Optional);
    return info;
}

} // namespace GameLogic
