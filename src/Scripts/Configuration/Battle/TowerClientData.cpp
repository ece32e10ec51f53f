/*
 * Binds the fields of the tower records to their keys and gives out the weapon's picture and the
 * shape of a tower's range. The shape isn't part of the record: it is worked out from the game's
 * own definition of the tower and of the weapon that it spawns.
 */
#include "Configuration/Battle/TowerClientData.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Towers/WeaponSpawningTowerDefinition.h"
#include "GameLogic/Weapons/DirectionalArrowLikeWeapon.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(TowerClientData)
{
    describe.Field("template", &TowerClientData::Template)
        .Field("weapon", &TowerClientData::_weaponPreviewObject)
        .Field("resetDelay", &TowerClientData::AdditionalResetDelaySeconds)
        .Field("hiddenStats", &TowerClientData::HiddenStats);
}

DESCRIBE_CLASS(WeaponSpawningTowerClientData)
{
    describe.Field("loading", &WeaponSpawningTowerClientData::LoadingAnimationDuration)
        .Field("shooting", &WeaponSpawningTowerClientData::ShootingAnimationDuration)
        .Field("cooldown", &WeaponSpawningTowerClientData::CooldownAnimationDuration);
}

// Adds no keys to those of its base, but stays a class of its own, since TypedResourceCache::Get
// checks a record's class.
DESCRIBE_CLASS(PassiveWeaponSpawningTowerClientData) { }

DESCRIBE_CLASS(ProactiveWeaponSpawningTowerClientData) { }

DESCRIBE_CLASS(ReactiveWeaponSpawningTowerClientData)
{
    describe.Field("startingRotation", &ReactiveWeaponSpawningTowerClientData::StartingRotation)
        .Field("turnsTo", &ReactiveWeaponSpawningTowerClientData::RotateTowardsTargetType);
}

Engine::SceneObject& TowerClientData::WeaponPreviewObject() const
{
    return _weaponPreviewObject ? *_weaponPreviewObject
                                : IconsConfiguration::GetMissingGraphicsObject("No preview weapon set for " + Name());
}

void TowerClientData::UseStandIns(const BattleClientConfiguration& configuration)
{
    Template = configuration.MissingTowerTemplate;
    _weaponPreviewObject = IconsConfiguration::GetMissingGraphicsObject();
}

RangePreviewConfiguration WeaponSpawningTowerClientData::GetRangePreview(const TowerDefinition& towerDefinition) const
{
    const float range = towerDefinition.Range.Float();
    // A cast to a reference throws std::bad_cast for another kind of tower, so the caller must
    // pass the definition of a weapon-spawning one.
    const auto& tower = dynamic_cast<const WeaponSpawningTowerDefinition&>(towerDefinition);
    // A cast of a pointer gives null instead, both for another kind of weapon and for a missing
    // one; the range is then a full circle.
    if (const auto* const weapon
        = dynamic_cast<const DirectionalArrowLikeWeaponDefinition*>(tower.SpawningWeaponDefinition.get()))
        return DirectionalRangePreview(range, weapon->Config.Direction, weapon->Config.AngleDegrees);
    return CircleRangePreview(range);
}

} // namespace Client
