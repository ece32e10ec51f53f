/*
 * Joins tower records to the weapons they launch. Init looks the weapon up by its id, and Validate
 * and ToDefinition then work on the stored reference, so Init has to run before both. Validate
 * rejects a weapon whose type is missing from the list that the concrete tower class returns.
 * ToDefinition turns the record into a tower at a given level and merge rank. The rest describes
 * the JSON form of the records.
 */
#include "GameLogic/Towers/TowerConfiguration.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Towers/WeaponSpawningTowerDefinition.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

void WeaponSpawningTowerConfiguration::Init(const LogicConfiguration& logicConfig)
{
    // Validate and the constructor of the tower definition dereference this reference without a
    // check.
    WeaponConfiguration = GLH::Resolve(WeaponId, logicConfig.Battle->Weapons);
    MonsterDamageType = WeaponConfiguration->DamageType;
}

void WeaponSpawningTowerConfiguration::Validate(const LogicConfiguration& logicConfig) const
{
    WeaponConfiguration->ValidateWithWeaponSpawningTower(logicConfig, *this);
    const WeaponType weaponType = WeaponConfiguration->GetWeaponType();
    // The virtual call picks the list of the concrete class. HailstormLike passes for a passive
    // and for a reactive tower, while ArrowLike on a passive tower throws.
    if (!CompatibleWeapons().Contains(weaponType)) {
        throw GameLogicException("The tower with id '" + Id.ToString() + "' and weapon id '" + WeaponId.ToString()
            + "' is misconfigured. Towers of type " + ToText(GetTowerType())
            + " are not compatible with weapons of type " + ToText(weaponType) + ".");
    }
}

Ref<TowerDefinition> WeaponSpawningTowerConfiguration::ToDefinition(
    int level, const Ref<LogicConfiguration>& logicConfig, int mergeRankIndex) const
{
    // The constructor leaves the range, amounts and ticks unset, so Init must follow before the
    // definition is handed out. The definition keeps a reference to this record, not a copy.
    const auto definition = New<WeaponSpawningTowerDefinition>(*this, level, logicConfig, mergeRankIndex);
    definition->Init();
    return definition;
}

const List<WeaponType>& PassiveWeaponSpawningTowerConfiguration::CompatibleWeapons() const
{
    using enum WeaponType;
    // Built once on the first call, so the returned reference stays valid.
    static const List<WeaponType> weapons = {SawbladeLike, HailstormLike, CactusLike};
    return weapons;
}

const List<WeaponType>& ReactiveWeaponSpawningTowerConfiguration::CompatibleWeapons() const
{
    using enum WeaponType;
    static const List<WeaponType> weapons = {ArrowLike, TomatoLike, DirectionalArrowLike, BottleLike, AreaOfEffect,
        LightningLike, BoulderLike, RockPillarLike, Teleport, BeamLike, BoomerangLike, RockLike, HailstormLike};
    return weapons;
}

const List<WeaponType>& ProactiveWeaponSpawningTowerConfiguration::CompatibleWeapons() const
{
    static const List<WeaponType> weapons = {WeaponType::Bee};
    return weapons;
}

// The class is abstract, so the tag "towerType" tells which of the three concrete classes a record
// belongs to. A new tower class has to be added to this list too.
JsonInfo TowerConfiguration::GetJsonInfo()
{
    using Tower = TowerConfiguration;
    return Describe<Tower>("TowerConfiguration")
        .TypeTag<&Tower::GetTowerType, PassiveWeaponSpawningTowerConfiguration,
            ReactiveWeaponSpawningTowerConfiguration, ProactiveWeaponSpawningTowerConfiguration>("towerType")
        .Member("id", &Tower::Id)
        .Member("canBeReceivedDate", &Tower::CanBeReceivedDate, Optional)
        .Member("properties", &Tower::Properties)
        .Member("rarity", &Tower::Rarity)
        .Member("levelStatIncreases", &Tower::LevelStatIncreases);
}

// Naming TowerConfiguration as the base brings in its members, so only the weapon values are
// listed here.
JsonInfo WeaponSpawningTowerConfiguration::GetJsonInfo()
{
    using Tower = WeaponSpawningTowerConfiguration;
    return Describe<Tower, TowerConfiguration>("WeaponSpawningTowerConfiguration")
        .Member("weaponId", &Tower::WeaponId)
        .Member("fireRateTicks", &Tower::FireRateTicks)
        .Member("maxActiveWeapons", &Tower::MaxActiveWeapons)
        .Member("maxLifetimeWeapons", &Tower::MaxLifetimeWeapons)
        .Member("weaponsPerShot", &Tower::WeaponsPerShot)
        .Member("cooldownTicks", &Tower::CooldownTicks)
        .Member("weaponsPerBatchBeforeCooldown", &Tower::WeaponsPerBatchBeforeCooldown);
}

JsonInfo PassiveWeaponSpawningTowerConfiguration::GetJsonInfo()
{
    return Describe<PassiveWeaponSpawningTowerConfiguration, WeaponSpawningTowerConfiguration>(
        "PassiveWeaponSpawningTowerConfiguration");
}

JsonInfo ReactiveWeaponSpawningTowerConfiguration::GetJsonInfo()
{
    return Describe<ReactiveWeaponSpawningTowerConfiguration, WeaponSpawningTowerConfiguration>(
        "ReactiveWeaponSpawningTowerConfiguration");
}

JsonInfo ProactiveWeaponSpawningTowerConfiguration::GetJsonInfo()
{
    return Describe<ProactiveWeaponSpawningTowerConfiguration, WeaponSpawningTowerConfiguration>(
        "ProactiveWeaponSpawningTowerConfiguration");
}

} // namespace GameLogic
