#include "GameLogic/Weapons/WeaponConfiguration.h"

#include "GameLogic/Weapons/AreaOfEffectWeapon.h"
#include "GameLogic/Weapons/ArrowLikeWeapon.h"
#include "GameLogic/Weapons/BeamLikeWeapon.h"
#include "GameLogic/Weapons/BeeWeapon.h"
#include "GameLogic/Weapons/BoomerangLikeWeapon.h"
#include "GameLogic/Weapons/BottleLikeWeapon.h"
#include "GameLogic/Weapons/BoulderLikeWeapon.h"
#include "GameLogic/Weapons/CactusLikeWeapon.h"
#include "GameLogic/Weapons/DirectionalArrowLikeWeapon.h"
#include "GameLogic/Weapons/HailstormLikeWeapon.h"
#include "GameLogic/Weapons/LightningLikeWeapon.h"
#include "GameLogic/Weapons/RockLikeWeapon.h"
#include "GameLogic/Weapons/RockPillarLikeWeapon.h"
#include "GameLogic/Weapons/SawbladeLikeWeapon.h"
#include "GameLogic/Weapons/TeleportWeapon.h"
#include "GameLogic/Weapons/TomatoLikeWeapon.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& WeaponConfiguration::GetJsonInfo()
{
    using Weapon = WeaponConfiguration;
    static const JsonInfo info
        = Describe<Weapon>("WeaponConfiguration")
              .TypeTag<&Weapon::GetWeaponType>("weaponType",
                  {{WeaponType::ArrowLike, ArrowLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::TomatoLike, TomatoLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::BottleLike, BottleLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::LightningLike, LightningLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::BoulderLike, BoulderLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::BeamLike, BeamLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::SawbladeLike, SawbladeLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::RockPillarLike, RockPillarLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::HailstormLike, HailstormLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::Bee, BeeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::Teleport, TeleportWeaponConfiguration::GetJsonInfo},
                      {WeaponType::BoomerangLike, BoomerangLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::DirectionalArrowLike, DirectionalArrowLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::RockLike, RockLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::CactusLike, CactusLikeWeaponConfiguration::GetJsonInfo},
                      {WeaponType::AreaOfEffect, AreaOfEffectWeaponConfiguration::GetJsonInfo}})
              .Member("id", &Weapon::Id)
              .Member("size", &Weapon::Size)
              .Member("damageType", &Weapon::DamageType, Optional)
              .Member("groundOnly", &Weapon::GroundOnly, Optional);
    return info;
}

const JsonInfo& AbstractCheckTargetInRangeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = AbstractCheckTargetInRangeWeaponConfiguration;
    static const JsonInfo info = Describe<Weapon, WeaponConfiguration>("AbstractCheckTargetInRangeWeaponConfiguration")
                                     .Member("ticksToTargetPosition", &Weapon::TicksToTargetPosition, Optional);
    return info;
}

} // namespace GameLogic
