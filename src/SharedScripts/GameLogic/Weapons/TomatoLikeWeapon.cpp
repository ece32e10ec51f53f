#include "GameLogic/Weapons/TomatoLikeWeapon.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

TomatoLikeWeaponDefinition::TomatoLikeWeaponDefinition(
    const TomatoLikeWeaponConfiguration& config, const WeaponOwner& owner)
    : HittingWeaponDefinition(config, config, owner), Config(config)
{
}

void TomatoLikeWeaponDefinition::RefreshValues()
{
    HittingWeaponDefinition::RefreshValues();
    MinimumDamageData = MakeMinimumHit(Config.MinimumDamageReduction);
    HitTriggerCollider = MakeSizeCollider();
}

const JsonInfo& TomatoLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = TomatoLikeWeaponConfiguration;
    static const JsonInfo info
        = Describe<Weapon, AbstractCheckTargetInRangeWeaponConfiguration>("TomatoLikeWeaponConfiguration")
              .Member("damage", &Weapon::Damage)
              .Member("criticalHitChance", &Weapon::CriticalHitChance)
              .Member("criticalHitDamage", &Weapon::CriticalHitDamage)
              .Member("minimumDamageReduction", &Weapon::MinimumDamageReduction, Optional)
              .Member("statusEffectId", &Weapon::StatusEffectId, Optional)
              .Member("pushSpeed", &Weapon::PushSpeed, Optional);
    return info;
}

} // namespace GameLogic
