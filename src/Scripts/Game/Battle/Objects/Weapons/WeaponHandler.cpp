#include "Game/Battle/Objects/Weapons/WeaponHandler.h"

#include "Game/Animation/AnimationId.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/Weapons/AreaOfEffectWeapon.h"
#include "GameLogic/Weapons/CactusLikeWeapon.h"
#include "GameLogic/Weapons/HailstormLikeWeapon.h"
#include "GameLogic/Weapons/LightningLikeWeapon.h"
#include "GameLogic/Weapons/RockPillarLikeWeapon.h"

namespace Client {

using namespace GameLogic;
using Engine::Quaternion;
using Engine::Vector2;

// ---- What all weapons do -------------------------------------------------------------------------------------------

WeaponHandler::WeaponHandler(WeaponObject& weaponObject, const IViewObjectsFinder& viewObjectsFinder,
    const WeaponDefinition& definition, const WeaponClientData&, Support::Ref<BattleTime> battleTime)
    : StartingPosition(weaponObject.Object().Position().XY()),
      TargetPosition(StartingPosition),
      _weaponObject(weaponObject),
      _viewObjectsFinder(viewObjectsFinder),
      _battleTime(std::move(battleTime)),
      _updateToken(weaponObject.OnUpdate.Subscribe([this] { OnFrame(); }))
{
    const int shootingTicks = definition.ParentShootingTicks();
    weaponObject.PlayAnimationState(AnimationId::Spawn, 1, {}, {}, AnimationDurationType::FitPerfectly,
        shootingTicks > 0 ? shootingTicks : BattleClientConfiguration::WeaponSpawningDefaultAnimationDurationTicks);
}

void WeaponHandler::Terminate()
{
    _loopingSound.End();
    if (const auto object = std::exchange(_weaponObject, nullptr)) {
        object->OnUpdate.Unsubscribe(_updateToken);
        object->Terminate();
    }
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
    _weaponObject->UpdateScale();
    OnMerge();
}

void WeaponHandler::UpdateTargetPosition(FixVector2 position)
{
    TargetPosition = position.ToVector2<Vector2>();
    if (_weaponObject)
        OnTargetPosition();
}

Vector2 WeaponHandler::TargetCenterOffset() const
{
    const BattleObject* const target = _viewObjectsFinder.GetObjectBySuid(_targetSuid);
    return target ? target->CenterOffset : Vector2();
}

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
    return length > 0 ? passed / length : 1;
}

/// Sinks to the ground over the range of its tower.
template <typename Data> class FlyingHandler : public WeaponHandler {
public:
    FlyingHandler(WeaponObject& object, const IViewObjectsFinder& finder, const WeaponDefinition& definition,
        const Data& data, Support::Ref<BattleTime> time)
        : WeaponHandler(object, finder, definition, data, std::move(time)),
          _data(data),
          _length(definition.ParentRange().Float())
    {
        data.ShootSoundReference.Play();
    }

protected:
    void OnFrame() override
    {
        // Without a range it keeps its height.
        const float part = _length > 0 ? Descent(_length) : 0;
        UpdateHeight(std::clamp(part, 0.f, 1.f));
    }

    /// The part of its height that it has lost on a way of this length.
    float Descent(float length) const
    {
        const float part = PartOfWay((Place() - StartingPosition).Length(), length);
        return _data.TrajectoryCurve.Keys().empty() ? part : _data.TrajectoryCurve.Evaluate(part);
    }
    void UpdateHeight(float descent)
    {
        _height = _data.StartingHeight * (1 - descent);
        Object().SetHeight(_height);
    }

    const Data& _data;
    float _height = _data.StartingHeight;

private:
    const float _length;
};

/// Points to where it flies.
template <typename Data> class ArrowHandler : public FlyingHandler<Data> {
public:
    using FlyingHandler<Data>::FlyingHandler;

protected:
    void OnFrame() override
    {
        FlyingHandler<Data>::OnFrame();
        Turn();
    }
    void OnTargetPosition() override { Turn(); }

    void Turn()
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
        this->UpdateHeight(this->Descent((this->TargetPosition - this->StartingPosition).Length()));
    }
    void OnTargetPosition() override
    {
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
        if (_isFlying)
            ThrownHandler::OnFrame();
    }
    void OnIdle() override { Land(AnimationId::Hit); }
    void OnAttack() override { Land(AnimationId::Attack); }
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

class DirectionalArrowLikeWeaponHandler final : public FlyingHandler<DirectionalArrowLikeWeaponClientData> {
public:
    using FlyingHandler::FlyingHandler;

private:
    void OnTargetPosition() override { RotateTowardsPosition(TargetPosition); }
};

/// Flies to the first target, then jumps to the next ones as a bolt.
class LightningLikeWeaponHandler final : public ArrowHandler<LightningLikeWeaponClientData> {
public:
    LightningLikeWeaponHandler(WeaponObject& object, const IViewObjectsFinder& finder,
        const WeaponDefinition& definition, const LightningLikeWeaponClientData& data, Support::Ref<BattleTime> time)
        : ArrowHandler(object, finder, definition, data, std::move(time)),
          _definition(static_cast<const LightningLikeWeaponDefinition&>(definition)),
          _lastAttackPosition(StartingPosition)
    {
    }

private:
    bool Stretches() const { return _definition.IsInstantaneous() || !_isFirstAttack; }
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
    void OnAttack() override
    {
        const Vector2 center = TargetPosition + TargetCenterOffset();
        if (Stretches()) {
            Object().WeaponTransform().SetRotation(Quaternion());
            Object().SetHeight(0);
            PlayFitted(AnimationId::Attack, AnimationDurationType::FitPerfectly, _definition.Config.JumpDelayTicks);
            Object().StretchStretchable(_lastAttackPosition, center);
        }
        _isFirstAttack = false;
        _lastAttackPosition = TargetPosition;
    }

    const LightningLikeWeaponDefinition& _definition;
    bool _isFirstAttack = true;
    Vector2 _lastAttackPosition;
};

class BoomerangLikeWeaponHandler final : public WeaponHandler {
public:
    BoomerangLikeWeaponHandler(WeaponObject& object, const IViewObjectsFinder& finder,
        const WeaponDefinition& definition, const BoomerangLikeWeaponClientData& data, Support::Ref<BattleTime> time)
        : WeaponHandler(object, finder, definition, data, std::move(time)), _data(data)
    {
        data.ShootSoundReference.Play();
    }

private:
    void OnFrame() override
    {
        const float length = (TargetPosition - StartingPosition).Length();
        const float part = std::clamp(PartOfWay((Place() - StartingPosition).Length(), length), 0.f, 1.f);
        Object().SetHeight(std::lerp(_data.StartingHeight, TargetCenterOffset().Y, part));
    }

    const BoomerangLikeWeaponClientData& _data;
};

/// Falls off its tower and slides on.
class BoulderLikeWeaponHandler final : public WeaponHandler {
public:
    BoulderLikeWeaponHandler(WeaponObject& object, const IViewObjectsFinder& finder, const WeaponDefinition& definition,
        const BoulderLikeWeaponClientData& data, Support::Ref<BattleTime> time)
        : WeaponHandler(object, finder, definition, data, std::move(time)), _data(data)
    {
        data.SlideSoundReference.Play();
    }

private:
    void OnFrame() override
    {
        const float part = PartOfWay((Place() - StartingPosition).Length(), _data.TravelDistanceBeforeHittingGround);
        if (part > 1 && !std::exchange(_isOnGround, true))
            Object().ChangeTransformHeightLayer(Object().WeaponTransform(), BattleObjectHeightLayer::AboveGround);
        Object().SetHeight(std::lerp(_data.StartingHeight, _data.HeightWhenOnGround, std::clamp(part, 0.f, 1.f)));
    }
    void OnTargetPosition() override
    {
        if (_data.RotateTowardsDirection)
            RotateTowardsPosition(TargetPosition);
    }

    const BoulderLikeWeaponClientData& _data;
    bool _isOnGround = false;
};

class BeeWeaponHandler final : public WeaponHandler {
public:
    BeeWeaponHandler(WeaponObject& object, const IViewObjectsFinder& finder, const WeaponDefinition& definition,
        const BeeWeaponClientData& data, Support::Ref<BattleTime> time)
        : WeaponHandler(object, finder, definition, data, std::move(time)), _data(data)
    {
    }

private:
    void OnIdle() override { Object().PlayAnimationState(AnimationId::Air); }
    void OnAttack() override
    {
        _data.AggroSoundReference.Play();
        WeaponHandler::OnAttack();
    }

    const BeeWeaponClientData& _data;
};

// ---- What stays where it is ----------------------------------------------------------------------------------------

class BeamLikeWeaponHandler final : public WeaponHandler {
public:
    BeamLikeWeaponHandler(WeaponObject& object, const IViewObjectsFinder& finder, const WeaponDefinition& definition,
        const BeamLikeWeaponClientData& data, Support::Ref<BattleTime> time)
        : WeaponHandler(object, finder, definition, data, std::move(time)),
          _data(data),
          _definition(definition),
          _source(object.WeaponTransform().Position().XY())
    {
        BeamLikeWeaponHandler::OnMerge();
        PlayLooping(data.BeamSound);
    }

private:
    void OnMerge() override
    {
        // Only the width depends on the size.
        Object().WeaponTransform().SetLocalScale(Engine::Vector3::One);
        Object().SetStretchableWidth(2 * _definition.Size.Float());
    }
    void OnFrame() override
    {
        if (!HasTarget())
            return;
        const Vector2 direction = (TargetPosition - _source).Normalized();
        Object().StretchStretchable(_source + direction * _data.BeamStartingDistanceFromTower, TargetPosition);
    }

    const BeamLikeWeaponClientData& _data;
    const WeaponDefinition& _definition;
    const Vector2 _source;
};

/// Its sound lasts as long as it keeps hitting.
class SawbladeLikeWeaponHandler final : public WeaponHandler {
public:
    SawbladeLikeWeaponHandler(WeaponObject& object, const IViewObjectsFinder& finder,
        const WeaponDefinition& definition, const SawbladeLikeWeaponClientData& data, Support::Ref<BattleTime> time)
        : WeaponHandler(object, finder, definition, data, std::move(time)), _data(data)
    {
    }

private:
    void OnAttack() override
    {
        _lastAttack = Time().Seconds();
        if (!LoopingSound().Active())
            PlayLooping(_data.AttackSoundReference);
    }
    void OnFrame() override
    {
        constexpr float SoundSeconds = 0.25f;
        if (LoopingSound().Active() && Time().Seconds() - _lastAttack >= SoundSeconds)
            LoopingSound().End();
    }

    const SawbladeLikeWeaponClientData& _data;
    float _lastAttack = 0;
};

class RockPillarLikeWeaponHandler final : public WeaponHandler {
public:
    RockPillarLikeWeaponHandler(WeaponObject& object, const IViewObjectsFinder& finder,
        const WeaponDefinition& definition, const RockPillarLikeWeaponClientData& data, Support::Ref<BattleTime> time)
        : WeaponHandler(object, finder, definition, data, std::move(time))
    {
        PlayFitted(AnimationId::Attack, data.AttackingAnimationDuration,
            static_cast<const RockPillarLikeWeaponDefinition&>(definition).AttackingTicks);
        data.SpawnSoundReference.Play();
    }
};

class HailstormLikeWeaponHandler final : public WeaponHandler {
public:
    HailstormLikeWeaponHandler(WeaponObject& object, const IViewObjectsFinder& finder,
        const WeaponDefinition& definition, const HailstormLikeWeaponClientData& data, Support::Ref<BattleTime> time)
        : WeaponHandler(object, finder, definition, data, std::move(time))
    {
        PlayFitted(AnimationId::Attack, data.AttackingAnimationDuration,
            static_cast<const HailstormLikeWeaponDefinition&>(definition).AttackingTicks);
        PlayLooping(data.HailingSoundReference);
    }

private:
    void OnIdle() override
    {
        Object().PlayAnimationState(AnimationId::Ground);
        LoopingSound().End();
    }
};

class AreaOfEffectWeaponHandler final : public WeaponHandler {
public:
    AreaOfEffectWeaponHandler(WeaponObject& object, const IViewObjectsFinder& finder,
        const WeaponDefinition& definition, const AreaOfEffectWeaponClientData& data, Support::Ref<BattleTime> time)
        : WeaponHandler(object, finder, definition, data, std::move(time))
    {
        data.SpawnSoundReference.Play();
        PlayFitted(AnimationId::Attack, AnimationDurationType::FitPerfectly,
            static_cast<const AreaOfEffectWeaponDefinition&>(definition).LifetimeTicks);
    }
};

class TeleportWeaponHandler final : public WeaponHandler {
public:
    TeleportWeaponHandler(WeaponObject& object, const IViewObjectsFinder& finder, const WeaponDefinition& definition,
        const TeleportWeaponClientData& data, Support::Ref<BattleTime> time)
        : WeaponHandler(object, finder, definition, data, std::move(time)), _data(data)
    {
        data.TargetSoundReference.Play();
    }

private:
    void OnHit() override { _data.TeleportSoundReference.Play(); }

    const TeleportWeaponClientData& _data;
};

/// Grows to its full size.
class CactusLikeWeaponHandler final : public WeaponHandler {
public:
    CactusLikeWeaponHandler(WeaponObject& object, const IViewObjectsFinder& finder, const WeaponDefinition& definition,
        const CactusLikeWeaponClientData& data, Support::Ref<BattleTime> time)
        : WeaponHandler(object, finder, definition, data, std::move(time)),
          _data(data),
          _definition(static_cast<const CactusLikeWeaponDefinition&>(definition)),
          _growthStart(float(Time().CurrentTick() + _definition.Config.SpawningTimeTicks))
    {
        CactusLikeWeaponHandler::OnFrame();
    }

private:
    void OnFrame() override
    {
        const float grown = float(Time().CurrentTick()) + Time().TickPhase() - _growthStart;
        const float part = std::clamp(PartOfWay(grown, float(_definition.GrowingTimeTicks)), 0.f, 1.f);
        Object().UpdateScale(std::lerp(_data.MinScale, _data.MaxScale, part));
    }

    const CactusLikeWeaponClientData& _data;
    const CactusLikeWeaponDefinition& _definition;
    const float _growthStart;
};

using ArrowLikeWeaponHandler = ArrowHandler<ArrowLikeWeaponClientData>;
using TomatoLikeWeaponHandler = ThrownHandler<TomatoLikeWeaponClientData>;
using BottleLikeWeaponHandler = ThrownHandler<BottleLikeWeaponClientData>;

} // namespace

std::unique_ptr<WeaponHandler> WeaponHandler::Create(WeaponObject& weaponObject,
    const IViewObjectsFinder& viewObjectsFinder, const WeaponDefinition& definition, const WeaponClientData& data,
    Support::Ref<BattleTime> battleTime)
{
    const auto make = [&]<typename Handler, typename Data>() -> std::unique_ptr<WeaponHandler> {
        return std::make_unique<Handler>(
            weaponObject, viewObjectsFinder, definition, static_cast<const Data&>(data), std::move(battleTime));
    };
#define HANDLED(Type)                                                                                                  \
    case WeaponType::Type:                                                                                             \
        return make.operator()<Type##WeaponHandler, Type##WeaponClientData>();
    switch (definition.Type()) {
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
    throw GameLogicException("Unsupported weapon type " + Support::ToText(definition.Type()));
}

} // namespace Client
