#include "GameLogic/Weapons/ArrowLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

ArrowLikeWeaponDefinition::ArrowLikeWeaponDefinition(
    const ArrowLikeWeaponConfiguration& config, const WeaponOwner& owner)
    : HittingWeaponDefinition(config, config, owner),
      Config(config),
      SplashCollider(MakeSplashCollider(config.SplashRadius))
{
}

void ArrowLikeWeaponDefinition::RefreshValues()
{
    HittingWeaponDefinition::RefreshValues();
    HitTriggerCollider = MakeSizeCollider();
}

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
