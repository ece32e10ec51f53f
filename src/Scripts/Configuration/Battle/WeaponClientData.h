/*
 * Declares the hierarchy of weapon records. WeaponClientData holds the looks that all weapons
 * share, ShotWeaponClientData adds a trajectory and a shooting sound, and TurningWeaponClientData
 * adds the choice to turn to the target. The final classes derive from whichever of the three has
 * the fields they need, and add their own. Their defaults stand here, while the keys that fill
 * them are bound in the source file, so a new field has to be entered in both places.
 */
#pragma once

#include "Configuration/Battle/AnimationDurationType.h"
#include "Configuration/ClientData.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Curve.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Math/Vector2.h"
#include "QorCore/Audio/SoundReferences.h"

namespace Client {

using QorCore::RequiredBattleSfxVariantReference;

/// What a weapon looks like. Each kind of weapon has a class of its own, named after it, with its sounds.
class WeaponClientData : public ClientData {
    DESCRIBED_CLASS(WeaponClientData, ClientData);

public:
    /// Its figure on the battlefield.
    Engine::Handle<Engine::SceneObject> Template;
    /// Replaces the figure's own picture when it is set.
    Engine::Handle<Engine::Sprite> Picture;
    /// The height at its start. Above 0 it is drawn in the air.
    float StartingHeight = 0;
    // Both multiply the weapon's size.
    Engine::Vector2 Scale = {1, 1};
    Engine::Vector2 ShadowScale = {0.44f, 0.51f};
    bool HasShadow = true;

private:
    // Private here, yet StandIns can call it, since the call goes through ClientData, which names
    // it as a friend. As it is the override of a pure method, it also lets the derived classes be
    // instantiated, which TypedResourceCache::Get requires of the class it is asked for.
    void UseStandIns(const BattleClientConfiguration& configuration) override;
};

/// What is shot or thrown at a place.
class ShotWeaponClientData : public WeaponClientData {
    DESCRIBED_CLASS(ShotWeaponClientData, WeaponClientData);

public:
    /// The part of its height that it has lost, by the part of its way; linear without a curve.
    Engine::Curve TrajectoryCurve;
    RequiredBattleSfxVariantReference ShootSoundReference;
};

/// A shot that can point to its target.
class TurningWeaponClientData : public ShotWeaponClientData {
    DESCRIBED_CLASS(TurningWeaponClientData, ShotWeaponClientData);

public:
    // The default for arrows and lightning; the tomato and the rock switch it off in their
    // constructors.
    bool RotateTowardsTarget = true;
};

class ArrowLikeWeaponClientData final : public TurningWeaponClientData {
    DESCRIBED_CLASS(ArrowLikeWeaponClientData, TurningWeaponClientData);
};

class TomatoLikeWeaponClientData final : public TurningWeaponClientData {
    DESCRIBED_CLASS(TomatoLikeWeaponClientData, TurningWeaponClientData);

public:
    // Runs after the base has set its default of true. It has to be an assignment, as a
    // constructor can't initialise a member of its base in its own list.
    TomatoLikeWeaponClientData() { RotateTowardsTarget = false; }
};

// Derives from ShotWeaponClientData, so there is no choice to turn to the target, as there is for
// the tomato.
class BottleLikeWeaponClientData final : public ShotWeaponClientData {
    DESCRIBED_CLASS(BottleLikeWeaponClientData, ShotWeaponClientData);
};

class LightningLikeWeaponClientData final : public TurningWeaponClientData {
    DESCRIBED_CLASS(LightningLikeWeaponClientData, TurningWeaponClientData);
};

class BoulderLikeWeaponClientData final : public WeaponClientData {
    DESCRIBED_CLASS(BoulderLikeWeaponClientData, WeaponClientData);

public:
    float TravelDistanceBeforeHittingGround = 2;
    float HeightWhenOnGround = 1;
    // Its own field, not the RotateTowardsTarget of TurningWeaponClientData, and with the opposite
    // default.
    bool RotateTowardsDirection = false;
    RequiredBattleSfxVariantReference SlideSoundReference;
};

class BeamLikeWeaponClientData final : public WeaponClientData {
    DESCRIBED_CLASS(BeamLikeWeaponClientData, WeaponClientData);

public:
    float BeamStartingDistanceFromTower = 1;
    RequiredBattleSfxVariantReference BeamSound;
};

class SawbladeLikeWeaponClientData final : public WeaponClientData {
    DESCRIBED_CLASS(SawbladeLikeWeaponClientData, WeaponClientData);

public:
    RequiredBattleSfxVariantReference AttackSoundReference;
};

class RockPillarLikeWeaponClientData final : public WeaponClientData {
    DESCRIBED_CLASS(RockPillarLikeWeaponClientData, WeaponClientData);

public:
    // Starts as AnimationClip, whereas the animation durations of the towers start as
    // FitPerfectly.
    AnimationDurationType AttackingAnimationDuration = AnimationDurationType::AnimationClip;
    RequiredBattleSfxVariantReference SpawnSoundReference;
};

class HailstormLikeWeaponClientData final : public WeaponClientData {
    DESCRIBED_CLASS(HailstormLikeWeaponClientData, WeaponClientData);

public:
    AnimationDurationType AttackingAnimationDuration = AnimationDurationType::AnimationClip;
    RequiredBattleSfxVariantReference HailingSoundReference;
};

class BeeWeaponClientData final : public WeaponClientData {
    DESCRIBED_CLASS(BeeWeaponClientData, WeaponClientData);

public:
    RequiredBattleSfxVariantReference AggroSoundReference;
};

class TeleportWeaponClientData final : public WeaponClientData {
    DESCRIBED_CLASS(TeleportWeaponClientData, WeaponClientData);

public:
    RequiredBattleSfxVariantReference TargetSoundReference;
    RequiredBattleSfxVariantReference TeleportSoundReference;
};

// Has a shooting sound but no trajectory, which is why it doesn't derive from
// ShotWeaponClientData.
class BoomerangLikeWeaponClientData final : public WeaponClientData {
    DESCRIBED_CLASS(BoomerangLikeWeaponClientData, WeaponClientData);

public:
    RequiredBattleSfxVariantReference ShootSoundReference;
};

// Has the trajectory and the sound of a shot, but no field for turning.
class DirectionalArrowLikeWeaponClientData final : public ShotWeaponClientData {
    DESCRIBED_CLASS(DirectionalArrowLikeWeaponClientData, ShotWeaponClientData);
};

class RockLikeWeaponClientData final : public TurningWeaponClientData {
    DESCRIBED_CLASS(RockLikeWeaponClientData, TurningWeaponClientData);

public:
    // As for the tomato, replaces the true that the base has set.
    RockLikeWeaponClientData() { RotateTowardsTarget = false; }
};

class CactusLikeWeaponClientData final : public WeaponClientData {
    DESCRIBED_CLASS(CactusLikeWeaponClientData, WeaponClientData);

public:
    // While it grows.
    float MinScale = 0.25f;
    // The defaults span a quarter of the size to the full size. WeaponClientData::Scale exists
    // beside them.
    float MaxScale = 1;
};

class AreaOfEffectWeaponClientData final : public WeaponClientData {
    DESCRIBED_CLASS(AreaOfEffectWeaponClientData, WeaponClientData);

public:
    // Declared apart from the field of the same name in RockPillarLikeWeaponClientData; no common
    // base holds it.
    RequiredBattleSfxVariantReference SpawnSoundReference;
};

} // namespace Client
