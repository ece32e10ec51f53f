/*
 * Shows each kind of weapon in a battle by animating, turning, raising and sounding its view
 * object. Create picks a handler by the definition's type. The base class takes the simulation's
 * calls, checks that the object still exists and passes control to virtual hooks that the handlers
 * override. Between those calls the object's update event drives OnFrame, which works from the
 * positions stored last. Hit and Ground play a last animation whose end calls Terminate, and
 * Terminate empties _weaponObject, on which the checks rely.
 */
#include "Game/Battle/Objects/Weapons/WeaponHandler.h"

#include "Engine/Core/World.h"
#include "Game/Animation/AnimationId.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/Weapons/AreaOfEffectWeapon.h"
#include "GameLogic/Weapons/CactusLikeWeapon.h"
#include "GameLogic/Weapons/HailstormLikeWeapon.h"
#include "GameLogic/Weapons/LightningLikeWeapon.h"
#include "GameLogic/Weapons/RockPillarLikeWeapon.h"
#include "Support/QorLog.h"

namespace Client {

using namespace GameLogic;
using Engine::Quaternion;
using Engine::Vector2;

// ---- What all weapons do -------------------------------------------------------------------------------------------

WeaponHandler::WeaponHandler(const Setup& setup)
    : BaseDefinition(setup.Definition),
      StartingPosition(setup.WeaponObject.Object().Position().XY()),
      TargetPosition(StartingPosition),
      _weaponObject(setup.WeaponObject),
      _viewObjectsFinder(setup.ViewObjectsFinder),
      _updateToken(_weaponObject->OnUpdate.Subscribe([this] { OnFrame(); }))
{
    // Spawn plays in layer 1, so it can run beside a state that a subclass constructor starts in
    // layer 0 right after this.
    const int shootingTicks = BaseDefinition.ParentShootingTicks();
    _weaponObject->PlayAnimationState(AnimationId::Spawn, 1, {}, {}, AnimationDurationType::FitPerfectly,
        shootingTicks > 0 ? shootingTicks : BattleClientConfiguration::WeaponSpawningDefaultAnimationDurationTicks);
}

void WeaponHandler::Terminate()
{
    // The handle is emptied first, so a call that comes back here while the object ends finds null
    // and only logs.
    const auto object = std::exchange(_weaponObject, nullptr);
    if (!object) {
        // No error: the times of a beam can end together.
        return Support::QorLog::Warn(
            "Trying to terminate already terminated weapon " + BaseDefinition.Id().ToString() + ".");
    }
    _loopingSound.End();
    // Must happen before the object returns to its pool, or its next use would still call OnFrame
    // on this ended handler.
    object->OnUpdate.Unsubscribe(_updateToken);
    object->Terminate();
}

void WeaponHandler::UpdatePosition(FixVector2 position)
{
    if (_weaponObject)
        _weaponObject->UpdatePosition(position);
}

void WeaponHandler::Idle()
{
    if (_weaponObject)
        OnIdle();
}

void WeaponHandler::Attack()
{
    if (_weaponObject)
        OnAttack();
}

void WeaponHandler::OnAttack()
{
    _weaponObject->PlayAnimationState(AnimationId::Attack);
}

// _weaponObject stays set until the animation's callback runs, so frames and calls that arrive
// during the last state still reach the subclass.
void WeaponHandler::PlayLastState(int state)
{
    _weaponObject->ShowShadow(false);
    _weaponObject->PlayAnimationState(state, 0, [this] { Terminate(); });
}

void WeaponHandler::Hit()
{
    if (!_weaponObject)
        return;
    OnHit();
    PlayLastState(AnimationId::Hit);
}

void WeaponHandler::Ground()
{
    if (!_weaponObject)
        return;
    _weaponObject->ChangeTransformHeightLayer(_weaponObject->WeaponTransform(), BattleObjectHeightLayer::OnGround);
    PlayLastState(AnimationId::Ground);
}

void WeaponHandler::Merge()
{
    if (!_weaponObject)
        return;
    // Must come before OnMerge, because the beam's override replaces the scale that is set here.
    _weaponObject->UpdateScale();
    OnMerge();
}

void WeaponHandler::UpdateTargetPosition(FixVector2 position)
{
    // Stored even after the end, but the hook needs the object, since overrides use Object()
    // without a check.
    TargetPosition = position.ToVector2<Vector2>();
    if (_weaponObject)
        OnTargetPosition();
}

Vector2 WeaponHandler::TargetCenterOffset() const
{
    const BattleObject* const target = _viewObjectsFinder.GetObjectBySuid(_targetSuid);
    return target ? target->CenterOffset : Vector2();
}

// The angle is in degrees and starts from StartingPosition, not from where the weapon is now. A
// way of (0, 3) gives 90, (-2, 0) gives 180, and a way without length gives 0.
void WeaponHandler::RotateTowardsPosition(Vector2 target) const
{
    const Vector2 way = target - StartingPosition;
    _weaponObject->WeaponTransform().SetRotation(
        Quaternion::AroundZ(std::atan2(way.Y, way.X) * 180 / std::numbers::pi_v<float>));
}

void WeaponHandler::PlayFitted(int state, AnimationDurationType type, int ticks) const
{
    _weaponObject->PlayAnimationState(state, 0, {}, {}, type, ticks);
}

// ---- What flies ----------------------------------------------------------------------------------------------------

namespace {

/// 1 for a way without length.
float PartOfWay(float passed, float length)
{
    // The result can exceed 1, as 6 passed of a length of 4 gives 1.5. Callers that need an upper
    // end clamp it themselves.
    return length > 0 ? passed / length : 1;
}

template <typename Data> class HandlerOf : public WeaponHandler {
public:
    // The cast is unchecked, so the data must belong to the definition's type, by which Create
    // chooses the class. Only a reference is kept, so the data must outlive the handler.
    explicit HandlerOf(const Setup& setup) : WeaponHandler(setup), _data(static_cast<const Data&>(setup.Data)) { }

protected:
    const Data& _data;
};

/// Sinks to the ground over the range of its tower.
template <typename Data> class FlyingHandler : public HandlerOf<Data> {
public:
    explicit FlyingHandler(const WeaponHandler::Setup& setup) : HandlerOf<Data>(setup)
    {
        _data.ShootSoundReference.Play();
    }

protected:
    using HandlerOf<Data>::_data;

    void OnFrame() override
    {
        // Without a range it keeps its height.
        const float range = this->BaseDefinition.ParentRange().Float();
        // The clamp stops a weapon that flies past the range from sinking below 0. With a starting
        // height of 2, a range of 8 and no curve keys, 4 units of way give a descent of 0.5 and a
        // height of 1.
        UpdateHeight(std::clamp(range > 0 ? Descent(range) : 0, 0.f, 1.f));
    }

    /// The part of its height that it has lost on a way of this length.
    float Descent(float length) const
    {
        // Uses the straight distance from the start, not the path flown. A curve without keys
        // means an even descent.
        const float part = PartOfWay((this->Place() - this->StartingPosition).Length(), length);
        return _data.TrajectoryCurve.Keys().empty() ? part : _data.TrajectoryCurve.Evaluate(part);
    }
    // A negative descent lifts the weapon above its start: with a starting height of 2, a descent
    // of -0.5 gives 3.
    void UpdateHeight(float descent)
    {
        _height = _data.StartingHeight * (1 - descent);
        this->Object().SetHeight(_height);
    }

    // Has a value before the first frame, because ArrowHandler reads it when a target position
    // arrives.
    float _height = _data.StartingHeight;
};

/// Points to where it flies.
template <typename Data> class ArrowHandler : public FlyingHandler<Data> {
public:
    using FlyingHandler<Data>::FlyingHandler;

protected:
    void OnFrame() override
    {
        // Must run first, since the angle depends on _height. The height changes in flight, so the
        // turn is redone even for a target that stands still.
        FlyingHandler<Data>::OnFrame();
        OnTargetPosition();
    }
    void OnTargetPosition() override
    {
        if (this->_data.RotateTowardsTarget)
            this->RotateTowardsPosition(this->TargetPosition + Vector2(0, this->_height));
    }
};

/// Lands at its target, and may rise on the way.
template <typename Data> class ThrownHandler : public FlyingHandler<Data> {
public:
    using FlyingHandler<Data>::FlyingHandler;

protected:
    void OnFrame() override
    {
        // Measures against the current distance to the target instead of the range. The descent is
        // not clamped, so curve values below 0 make the weapon rise.
        this->UpdateHeight(this->Descent((this->TargetPosition - this->StartingPosition).Length()));
    }
    void OnTargetPosition() override
    {
        // Decided at compile time, so data that does not derive from TurningWeaponClientData needs
        // no RotateTowardsTarget field.
        if constexpr (std::derived_from<Data, TurningWeaponClientData>) {
            if (this->_data.RotateTowardsTarget)
                this->RotateTowardsPosition(this->TargetPosition);
        }
    }
};

/// Stays where it lands, and hits monsters that pass.
class RockLikeWeaponHandler final : public ThrownHandler<RockLikeWeaponClientData> {
public:
    using ThrownHandler::ThrownHandler;

private:
    void OnFrame() override
    {
        // Once landed, the height must stay at 0, so the flight's calculation no longer runs.
        if (_isFlying)
            ThrownHandler::OnFrame();
    }
    void OnIdle() override { Land(AnimationId::Hit); }
    void OnAttack() override { Land(AnimationId::Attack); }
    // The first Idle or Attack ends the flight, and later ones only play their state. Idle plays
    // Hit without the callback of PlayLastState, so the rock stays in place afterwards.
    void Land(int state)
    {
        if (std::exchange(_isFlying, false)) {
            Object().ChangeTransformHeightLayer(Object().WeaponTransform(), BattleObjectHeightLayer::AboveGround);
            Object().SetHeight(0);
        }
        Object().PlayAnimationState(state);
    }

    bool _isFlying = true;
};

// Turns whenever a target position arrives, without a switch in the data, while the height still
// follows the range as in FlyingHandler.
class DirectionalArrowLikeWeaponHandler final : public FlyingHandler<DirectionalArrowLikeWeaponClientData> {
public:
    using FlyingHandler::FlyingHandler;

private:
    void OnTargetPosition() override { RotateTowardsPosition(TargetPosition); }
};

/// Flies to the first target, then jumps to the next ones as a bolt.
class LightningLikeWeaponHandler final : public ArrowHandler<LightningLikeWeaponClientData> {
public:
    using ArrowHandler::ArrowHandler;

private:
    const LightningLikeWeaponDefinition& Definition() const
    {
        return static_cast<const LightningLikeWeaponDefinition&>(BaseDefinition);
    }
    // False only for a weapon that is not instantaneous and has not attacked yet. Until then it
    // behaves as an arrow; afterwards OnFrame and OnTargetPosition do nothing and only attacks
    // move the bolt.
    bool Stretches() const { return Definition().IsInstantaneous() || !_isFirstAttack; }
    void OnFrame() override
    {
        if (!Stretches())
            ArrowHandler::OnFrame();
    }
    void OnTargetPosition() override
    {
        if (!Stretches())
            ArrowHandler::OnTargetPosition();
    }
    // With targets A, then B, a flying bolt shows nothing new at A and only remembers its
    // position, then stretches from A to B. An instantaneous one already stretches from
    // StartingPosition to A.
    void OnAttack() override
    {
        if (Stretches()) {
            // Clears the turn and height left from the flight. This comes before the stretching,
            // because moving the parent afterwards would move the bolt with it.
            Object().WeaponTransform().SetRotation(Quaternion());
            Object().SetHeight(0);
            PlayFitted(AnimationId::Attack, AnimationDurationType::FitPerfectly, Definition().Config.JumpDelayTicks);
            Object().StretchStretchable(_lastAttackPosition, TargetPosition + TargetCenterOffset());
        }
        // Must follow the check above, or the first attack of a flying bolt would already stretch.
        _isFirstAttack = false;
        _lastAttackPosition = TargetPosition;
    }

    bool _isFirstAttack = true;
    Vector2 _lastAttackPosition = StartingPosition;
};

class BoomerangLikeWeaponHandler final : public HandlerOf<BoomerangLikeWeaponClientData> {
public:
    explicit BoomerangLikeWeaponHandler(const Setup& setup) : HandlerOf(setup) { _data.ShootSoundReference.Play(); }

private:
    void OnFrame() override
    {
        const float length = (TargetPosition - StartingPosition).Length();
        const float part = std::clamp(PartOfWay((Place() - StartingPosition).Length(), length), 0.f, 1.f);
        // Depends only on the distance from the start, so the height goes back up as the weapon
        // returns. From a starting height of 3 to a target centre at 1, halfway gives 2. Without a
        // target the lower end is 0.
        Object().SetHeight(std::lerp(_data.StartingHeight, TargetCenterOffset().Y, part));
    }
};

/// Falls off its tower and slides on.
class BoulderLikeWeaponHandler final : public HandlerOf<BoulderLikeWeaponClientData> {
public:
    explicit BoulderLikeWeaponHandler(const Setup& setup) : HandlerOf(setup) { _data.SlideSoundReference.Play(); }

private:
    void OnFrame() override
    {
        const float part = PartOfWay((Place() - StartingPosition).Length(), _data.TravelDistanceBeforeHittingGround);
        // The exchange runs only once part exceeds 1, so the layer changes a single time. At 3
        // units of a fall distance of 2, part is 1.5, and the clamp below holds the height at
        // HeightWhenOnGround.
        if (part > 1 && !std::exchange(_isOnGround, true))
            Object().ChangeTransformHeightLayer(Object().WeaponTransform(), BattleObjectHeightLayer::AboveGround);
        Object().SetHeight(std::lerp(_data.StartingHeight, _data.HeightWhenOnGround, std::clamp(part, 0.f, 1.f)));
    }
    void OnTargetPosition() override
    {
        if (_data.RotateTowardsDirection)
            RotateTowardsPosition(TargetPosition);
    }

    bool _isOnGround = false;
};

class BeeWeaponHandler final : public HandlerOf<BeeWeaponClientData> {
public:
    using HandlerOf::HandlerOf;

private:
    void OnIdle() override { Object().PlayAnimationState(AnimationId::Air); }
    void OnAttack() override
    {
        _data.AggroSoundReference.Play();
        WeaponHandler::OnAttack();
    }
};

// ---- What stays where it is ----------------------------------------------------------------------------------------

class BeamLikeWeaponHandler final : public HandlerOf<BeamLikeWeaponClientData> {
public:
    explicit BeamLikeWeaponHandler(const Setup& setup)
        : HandlerOf(setup), _source(Object().WeaponTransform().Position().XY())
    {
        // Sets the width for the initial size, since Merge runs only when the size changes later.
        BeamLikeWeaponHandler::OnMerge();
        PlayLooping(_data.BeamSound);
    }

private:
    void OnMerge() override
    {
        // Only the width depends on the size.
        Object().WeaponTransform().SetLocalScale(Engine::Vector3::One);
        // The size counts as half the width, so a size of 0.5 gives a beam 1 unit wide. The scale
        // of one above keeps the size from being applied twice.
        Object().SetStretchableWidth(2 * BaseDefinition.Size.Float());
    }
    void OnFrame() override
    {
        // Without a target the beam keeps its last stretch.
        if (!HasTarget())
            return;
        const Vector2 direction = (TargetPosition - _source).Normalized();
        Object().StretchStretchable(_source + direction * _data.BeamStartingDistanceFromTower, TargetPosition);
    }

    const Vector2 _source;
};

/// Its sound lasts as long as it keeps hitting.
class SawbladeLikeWeaponHandler final : public HandlerOf<SawbladeLikeWeaponClientData> {
public:
    using HandlerOf::HandlerOf;

private:
    static double Now() { return Engine::World::Current().Clock().Time(); }
    // Replaces the base version, so no Attack state is played. Each hit renews the time, and a
    // running sound is not started again.
    void OnAttack() override
    {
        _lastAttack = Now();
        if (!LoopingSound().Active())
            PlayLooping(_data.AttackSoundReference);
    }
    void OnFrame() override
    {
        constexpr double SoundSeconds = 0.25;
        // A gap of 0.2 seconds between hits keeps the sound going, while one of 0.3 ends it. The
        // next attack starts it anew.
        if (LoopingSound().Active() && Now() - _lastAttack >= SoundSeconds)
            LoopingSound().End();
    }

    double _lastAttack = 0;
};

class RockPillarLikeWeaponHandler final : public HandlerOf<RockPillarLikeWeaponClientData> {
public:
    explicit RockPillarLikeWeaponHandler(const Setup& setup) : HandlerOf(setup)
    {
        PlayFitted(AnimationId::Attack, _data.AttackingAnimationDuration,
            static_cast<const RockPillarLikeWeaponDefinition&>(BaseDefinition).AttackingTicks);
        _data.SpawnSoundReference.Play();
    }
};

class HailstormLikeWeaponHandler final : public HandlerOf<HailstormLikeWeaponClientData> {
public:
    explicit HailstormLikeWeaponHandler(const Setup& setup) : HandlerOf(setup)
    {
        PlayFitted(AnimationId::Attack, _data.AttackingAnimationDuration,
            static_cast<const HailstormLikeWeaponDefinition&>(BaseDefinition).AttackingTicks);
        PlayLooping(_data.HailingSoundReference);
    }

private:
    // Ends the hail and its sound but not the weapon, which stays until Terminate.
    void OnIdle() override
    {
        Object().PlayAnimationState(AnimationId::Ground);
        LoopingSound().End();
    }
};

class AreaOfEffectWeaponHandler final : public HandlerOf<AreaOfEffectWeaponClientData> {
public:
    explicit AreaOfEffectWeaponHandler(const Setup& setup) : HandlerOf(setup)
    {
        _data.SpawnSoundReference.Play();
        PlayFitted(AnimationId::Attack, AnimationDurationType::FitPerfectly,
            static_cast<const AreaOfEffectWeaponDefinition&>(BaseDefinition).LifetimeTicks);
    }
};

class TeleportWeaponHandler final : public HandlerOf<TeleportWeaponClientData> {
public:
    explicit TeleportWeaponHandler(const Setup& setup) : HandlerOf(setup) { _data.TargetSoundReference.Play(); }

private:
    void OnHit() override { _data.TeleportSoundReference.Play(); }
};

/// Grows to its full size.
class CactusLikeWeaponHandler final : public HandlerOf<CactusLikeWeaponClientData> {
public:
    // Growth starts after the spawning time: created at tick 100 with 20 spawning ticks, it starts
    // at 120.
    explicit CactusLikeWeaponHandler(const Setup& setup)
        : HandlerOf(setup), _growthStart(float(Object().Time()->CurrentTick() + Definition().Config.SpawningTimeTicks))
    {
        // Replaces the full scale set by WeaponObject::Initialize, so the plant doesn't appear at
        // that size before its first frame.
        CactusLikeWeaponHandler::OnFrame();
    }

private:
    const CactusLikeWeaponDefinition& Definition() const
    {
        return static_cast<const CactusLikeWeaponDefinition&>(BaseDefinition);
    }
    void OnFrame() override
    {
        const BattleTime& time = *Object().Time();
        // TickPhase makes the growth smooth between ticks. With a start at 120 and 40 growing
        // ticks, tick 140 at phase 0 gives 20 / 40, halfway between the scales. Earlier values are
        // negative and clamp to MinScale, and a growing time of 0 gives MaxScale.
        const float grown = float(time.CurrentTick()) + time.TickPhase() - _growthStart;
        const float part = std::clamp(PartOfWay(grown, float(Definition().GrowingTimeTicks)), 0.f, 1.f);
        Object().UpdateScale(std::lerp(_data.MinScale, _data.MaxScale, part));
    }

    const float _growthStart;
};

using ArrowLikeWeaponHandler = ArrowHandler<ArrowLikeWeaponClientData>;
using TomatoLikeWeaponHandler = ThrownHandler<TomatoLikeWeaponClientData>;
using BottleLikeWeaponHandler = ThrownHandler<BottleLikeWeaponClientData>;

} // namespace

std::unique_ptr<WeaponHandler> WeaponHandler::Create(const Setup& setup)
{
// The name of the type is pasted into the name of the class, so a new kind needs a class or alias
// called by its enum value plus WeaponHandler.
#define HANDLED(Type)                                                                                                  \
    case WeaponType::Type:                                                                                             \
        return std::make_unique<Type##WeaponHandler>(setup);
    switch (setup.Definition.Type()) {
        HANDLED(ArrowLike)
        HANDLED(TomatoLike)
        HANDLED(BottleLike)
        HANDLED(LightningLike)
        HANDLED(BoulderLike)
        HANDLED(BeamLike)
        HANDLED(SawbladeLike)
        HANDLED(RockPillarLike)
        HANDLED(HailstormLike)
        HANDLED(Bee)
        HANDLED(Teleport)
        HANDLED(BoomerangLike)
        HANDLED(DirectionalArrowLike)
        HANDLED(RockLike)
        HANDLED(CactusLike)
        HANDLED(AreaOfEffect)
    }
#undef HANDLED
    // Reached only by a type without a case above, since each case returns.
    throw GameLogicException("Unsupported weapon type " + Support::ToText(setup.Definition.Type()));
}

} // namespace Client
