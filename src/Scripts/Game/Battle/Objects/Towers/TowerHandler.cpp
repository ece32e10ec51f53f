/*
 * Plays a tower's animations and sounds as the simulation takes it through loading, shooting and
 * cooldown, and turns reactive towers towards their target. UpdateTarget only stores the target
 * and the time until the shot; the turning happens in RotateIfNeeded, which runs on the object's
 * updates and also from Load. Idle, Load and Shoot share a flag that lets the load animation start
 * once per shot.
 */
#include "Game/Battle/Objects/Towers/TowerHandler.h"

#include "Game/Animation/AnimationId.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"

namespace Client {

using GameLogic::BattleSimulation;

// The subscription captures this, so the handler must live until Remove unsubscribes it.
TowerHandler::TowerHandler(TowerObject& towerObject, const WeaponSpawningTowerClientData& data,
    const BattleClientConfiguration& battleClientConfig, const IViewObjectsFinder& viewObjectsFinder)
    : _towerObject(towerObject),
      _data(data),
      _reactiveData(dynamic_cast<const ReactiveWeaponSpawningTowerClientData*>(&data)),
      _battleClientConfig(battleClientConfig),
      _viewObjectsFinder(viewObjectsFinder),
      _updateToken(towerObject.OnUpdate.Subscribe([this] { RotateIfNeeded(); })),
      _targetSuid(GameLogic::NoSuid),
      _lastRotatingTime(towerObject.Time()->Seconds())
{
    _battleClientConfig.TowerPlaceSoundReference.Play();
    if (_reactiveData)
        towerObject.Rotate(_reactiveData->StartingRotation);
}

const GameLogic::WeaponSpawningTowerDefinition& TowerHandler::Definition() const
{
    // The cast is unchecked: the object must have been initialized with a definition of this type.
    return static_cast<const GameLogic::WeaponSpawningTowerDefinition&>(*_towerObject->Definition());
}

void TowerHandler::PlayLoadAnimationIfNeeded(std::function<void()> onDone)
{
    // The flag is set when the animation starts, not when it ends, so a second call during loading
    // runs onDone at once.
    if (!std::exchange(_loaded, true)) {
        _towerObject->PlayAnimationState(
            AnimationId::Load, 0, std::move(onDone), {}, _data->LoadingAnimationDuration, Definition().LoadingTicks);
    } else if (onDone) {
        onDone();
    }
}

void TowerHandler::PlayIdle()
{
    if (_towerObject)
        _towerObject->PlayAnimationState(AnimationId::Idle);
}

void TowerHandler::Idle()
{
    if (!_towerObject)
        return;
    // Reactive towers idle when they have turned back.
    if (_reactiveData)
        PlayLoadAnimationIfNeeded();
    else
        PlayLoadAnimationIfNeeded([this] { PlayIdle(); });
}

void TowerHandler::Load()
{
    if (!_towerObject)
        return;
    PlayLoadAnimationIfNeeded();
    RotateIfNeeded();
}

void TowerHandler::Shoot()
{
    if (!_towerObject)
        return;
    _loaded = false;
    _towerObject->PlayAnimationState(
        AnimationId::Shoot, 0, {}, {}, _data->ShootingAnimationDuration, Definition().ShootingTicks);
}

void TowerHandler::Cooldown()
{
    if (_towerObject) {
        _towerObject->PlayAnimationState(
            AnimationId::Cooldown, 0, {}, {}, _data->CooldownAnimationDuration, Definition().CooldownTicks);
    }
}

void TowerHandler::Merge()
{
    if (!_towerObject)
        return;
    _towerObject->Merge();
    _towerObject->PlayAnimationState(AnimationId::Merge, 1);
    _battleClientConfig.TowerMergeSoundReference.Play();
}

void TowerHandler::ActivateTowerSkill()
{
    if (_towerObject)
        _towerObject->ActivateTowerSkill();
}

void TowerHandler::Remove()
{
    if (const auto object = std::exchange(_towerObject, nullptr)) {
        // Must come before the handler is left with an empty handle during an update, as
        // RotateIfNeeded uses the handle without a check.
        object->OnUpdate.Unsubscribe(_updateToken);
        object->Terminate();
    }
}

void TowerHandler::UpdateTarget(GameLogic::Suid targetSuid, int loadingTicks)
{
    _targetSuid = targetSuid;
    _availableSecondsLeftForRotation = float(loadingTicks) / BattleSimulation::TicksPerSecond;
}

void TowerHandler::RotateIfNeeded()
{
    const BattleTime& time = *_towerObject->Time();
    const float now = time.Seconds();
    // With a target, this allows one turn per moment of battle time, although both Load and the
    // update come here.
    if (!_reactiveData || now == _lastRotatingTime
        || _reactiveData->RotateTowardsTargetType == RotateTowardsTargetType::NoRotation)
        return;
    const BattleObject* target = _viewObjectsFinder.GetObjectBySuid(_targetSuid);
    const float resetDelay = _reactiveData->AdditionalResetDelaySeconds
        + float(Definition().LoadingTicks) / BattleSimulation::TicksPerSecond;
    // Without a target the tower keeps its angle for a while, counted from the last turn towards
    // one. With 1 second of loading and 0.5 of additional delay, it starts to turn back after 1.5
    // seconds.
    if (target)
        _lastRotatingTime = now;
    else if (now - _lastRotatingTime < resetDelay)
        return;
    const bool isBack = _towerObject->RotateTowardsTarget(target, _availableSecondsLeftForRotation,
        _reactiveData->RotateTowardsTargetType, _reactiveData->StartingRotation);
    // Counts down between calls of UpdateTarget. When no more than one frame is left,
    // RotateTowardsTarget drops its speed limit.
    _availableSecondsLeftForRotation -= time.DeltaTimeSeconds();
    // Doesn't cut off a cooldown, nor restart idle in every frame that the tower stays at its
    // starting angle.
    if (isBack && !_towerObject->IsPlayingAnimationState(AnimationId::Idle)
        && !_towerObject->IsPlayingAnimationState(AnimationId::Cooldown))
        PlayIdle();
}

} // namespace Client
