/*
 * Sets up a weapon that launches other weapons and holds the definition of the launched one inside
 * its own. The configuration resolves the id of the launched weapon and accepts three types;
 * validation and the constructor of the definition both go through this check. The inner
 * definition is created for the same owner.
 */
#include "GameLogic/Weapons/BottleLikeWeapon.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const WeaponConfiguration& BottleLikeWeaponConfiguration::GetSpawnedWeapon(const LogicConfiguration& logicConfig) const
{
    const WeaponConfiguration& weapon = *GLH::Resolve(SpawnedWeaponConfigId, logicConfig.Battle->Weapons);
    const WeaponType type = weapon.GetWeaponType();
    if (type != WeaponType::RockPillarLike && type != WeaponType::HailstormLike && type != WeaponType::AreaOfEffect) {
        throw GameLogicException("The bottle like weapon with id '" + Id.ToString() + "' cannot spawn weapon with id '"
            + SpawnedWeaponConfigId.ToString() + "'. BottleLike weapons are not compatible with weapons of type "
            + ToText(type) + ".");
    }
    return weapon;
}

BottleLikeWeaponDefinition::BottleLikeWeaponDefinition(
    const BottleLikeWeaponConfiguration& config, const WeaponOwner& owner)
    : WeaponDefinition(config, owner),
      Config(config),
      SpawningWeaponDefinition(config.GetSpawnedWeapon(owner.LogicConfig).CreateDefinition(owner))
{
    // The bottle makes no hits of its own, so the interval between its launches serves as the
    // damage interval.
    DamageIntervalTicks = config.SpawnInterval;
}

void BottleLikeWeaponDefinition::Merge()
{
    Init();
    // The launched weapon keeps its own values, so they would stay at the old rank if only the
    // outer definition were merged.
    SpawningWeaponDefinition->Merge();
}

JsonInfo BottleLikeWeaponConfiguration::GetJsonInfo()
{
    using Weapon = BottleLikeWeaponConfiguration;
    return Describe<Weapon, AbstractCheckTargetInRangeWeaponConfiguration>("BottleLikeWeaponConfiguration")
        .Member("spawnedWeaponConfigId", &Weapon::SpawnedWeaponConfigId)
        .Member("totalWeapons", &Weapon::TotalWeapons)
        .Member("spawnInterval", &Weapon::SpawnInterval, Optional);
}

} // namespace GameLogic
