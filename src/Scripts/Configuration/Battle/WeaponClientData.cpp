/*
 * Binds the fields of the weapon records to the keys of their data, class by class along the
 * hierarchy in the header. Each block lists just the fields that its own class declares, so a
 * field that is added to a class needs its line in that class's block. The one method with logic
 * fills in the figure of a record that StandIns makes.
 */
#include "Configuration/Battle/WeaponClientData.h"

#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(WeaponClientData)
{
    describe.Field("template", &WeaponClientData::Template)
        .Field("picture", &WeaponClientData::Picture)
        .Field("startingHeight", &WeaponClientData::StartingHeight)
        .Field("scale", &WeaponClientData::Scale)
        .Field("hasShadow", &WeaponClientData::HasShadow)
        .Field("shadowScale", &WeaponClientData::ShadowScale);
}

DESCRIBE_CLASS(ShotWeaponClientData)
{
    describe.Field("trajectory", &ShotWeaponClientData::TrajectoryCurve)
        .Field("shootSound", &ShotWeaponClientData::ShootSoundReference);
}

DESCRIBE_CLASS(TurningWeaponClientData)
{
    // BoulderLikeWeaponClientData uses the key "turns" too, but for a different field that starts
    // as false.
    describe.Field("turns", &TurningWeaponClientData::RotateTowardsTarget);
}

// Has no fields of its own to list. The same holds for the other empty blocks below.
DESCRIBE_CLASS(ArrowLikeWeaponClientData) { }

DESCRIBE_CLASS(TomatoLikeWeaponClientData) { }

DESCRIBE_CLASS(BottleLikeWeaponClientData) { }

DESCRIBE_CLASS(LightningLikeWeaponClientData) { }

DESCRIBE_CLASS(BoulderLikeWeaponClientData)
{
    // These keys belong to the boulder alone; it has no trajectory, as it doesn't derive from
    // ShotWeaponClientData.
    describe.Field("distanceInAir", &BoulderLikeWeaponClientData::TravelDistanceBeforeHittingGround)
        .Field("heightOnGround", &BoulderLikeWeaponClientData::HeightWhenOnGround)
        .Field("turns", &BoulderLikeWeaponClientData::RotateTowardsDirection)
        .Field("slideSound", &BoulderLikeWeaponClientData::SlideSoundReference);
}

DESCRIBE_CLASS(BeamLikeWeaponClientData)
{
    describe.Field("distanceFromTower", &BeamLikeWeaponClientData::BeamStartingDistanceFromTower)
        .Field("beamSound", &BeamLikeWeaponClientData::BeamSound);
}

DESCRIBE_CLASS(SawbladeLikeWeaponClientData)
{
    describe.Field("attackSound", &SawbladeLikeWeaponClientData::AttackSoundReference);
}

DESCRIBE_CLASS(RockPillarLikeWeaponClientData)
{
    describe.Field("attacking", &RockPillarLikeWeaponClientData::AttackingAnimationDuration)
        .Field("spawnSound", &RockPillarLikeWeaponClientData::SpawnSoundReference);
}

DESCRIBE_CLASS(HailstormLikeWeaponClientData)
{
    describe.Field("attacking", &HailstormLikeWeaponClientData::AttackingAnimationDuration)
        .Field("hailingSound", &HailstormLikeWeaponClientData::HailingSoundReference);
}

DESCRIBE_CLASS(BeeWeaponClientData)
{
    describe.Field("aggroSound", &BeeWeaponClientData::AggroSoundReference);
}

DESCRIBE_CLASS(TeleportWeaponClientData)
{
    describe.Field("targetSound", &TeleportWeaponClientData::TargetSoundReference)
        .Field("teleportSound", &TeleportWeaponClientData::TeleportSoundReference);
}

DESCRIBE_CLASS(BoomerangLikeWeaponClientData)
{
    // The same key as in ShotWeaponClientData, but a field of this class, which derives from
    // WeaponClientData directly.
    describe.Field("shootSound", &BoomerangLikeWeaponClientData::ShootSoundReference);
}

DESCRIBE_CLASS(DirectionalArrowLikeWeaponClientData) { }

DESCRIBE_CLASS(RockLikeWeaponClientData) { }

DESCRIBE_CLASS(CactusLikeWeaponClientData)
{
    // Both are separate from the "scale" that WeaponClientData describes.
    describe.Field("minScale", &CactusLikeWeaponClientData::MinScale)
        .Field("maxScale", &CactusLikeWeaponClientData::MaxScale);
}

DESCRIBE_CLASS(AreaOfEffectWeaponClientData)
{
    describe.Field("spawnSound", &AreaOfEffectWeaponClientData::SpawnSoundReference);
}

void WeaponClientData::UseStandIns(const BattleClientConfiguration& configuration)
{
    // Picture isn't touched, so a new record shows the replacement figure with its own picture.
    // Fields of the derived classes keep their defaults.
    Template = configuration.MissingWeaponTemplate;
}

} // namespace Client
