/*
 * Holds what the kinds of weapon share: marking a target, hitting and pushing monsters, and
 * moving. Init sets the target, whose marks stay until RemoveMainTarget takes them off, which
 * Dispose also calls. _mainTarget and _markingDamage change together, so that exactly what was
 * added to a monster can be taken off again. OnHit passes the amounts of a hit to the recorder.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"

#include "GameLogic/Battle/Simulation/DataRecorders.h"

namespace GameLogic {

WeaponEntity::WeaponEntity(const WeaponSpawn& spawn, WeaponDefinition& definition, WeaponStateType initialState)
    : IMoving(spawn.Suid, EntityType::Weapon, spawn.Position),
      BaseDefinition(definition),
      StartingPosition(spawn.Position),
      State(initialState),
      _entitySimulation(spawn.EntitySimulation),
      _view(spawn.View),
      _recorder(spawn.Recorder)
{
    if (definition.GroundOnly())
        Layers = CollisionLayers::Ground;
}

void WeaponEntity::Init(MonsterEntity* target)
{
    if (!target)
        BaseDefinition.Config.CheckWithoutTarget();
    SetMainTarget(target);
}

void WeaponEntity::Tick()
{
    _recorder.Ticked(State);
}

// Does not release a former target, so a switch needs RemoveMainTarget first, as in Merge. A null
// target leaves everything as it was.
void WeaponEntity::SetMainTarget(MonsterEntity* target)
{
    if (!target)
        return;
    _mainTarget = target;
    _markingDamage = BaseDefinition.GetMarkingDamage(*target);
    target->AddMarkingCount(HittableMarking::TargetedByWeapon, _markingDamage);
    if (BaseDefinition.ShowCrosshairOnTarget())
        target->AddMarking(HittableMarking::CrosshairTarget);
}

void WeaponEntity::RemoveMainTarget()
{
    if (!_mainTarget)
        return;
    // Subtracts the stored amount, not a fresh one. In Merge the definition has already changed,
    // so a mark of 10 that is now worth 15 would otherwise leave -5 on the monster.
    _mainTarget->AddMarkingCount(HittableMarking::TargetedByWeapon, -_markingDamage);
    if (BaseDefinition.ShowCrosshairOnTarget())
        _mainTarget->RemoveMarking(HittableMarking::CrosshairTarget);
    _markingDamage = 0;
    _mainTarget = nullptr;
}

void WeaponEntity::Merge()
{
    // The old damage is removed before the new one is added.
    MonsterEntity* const target = _mainTarget;
    RemoveMainTarget();
    SetMainTarget(target);
    _view.Merge();
}

// The marks on the target stay until RemoveMainTarget runs, for example from Dispose.
void WeaponEntity::Remove()
{
    _view.Remove();
    Done = true;
}

FixVector2 WeaponEntity::GetPushVelocity(const MonsterEntity& target, const HitData& hit) const
{
    // Inertia follows the weapon's own velocity; the last three depend on where the target stands
    // from the weapon.
    switch (hit.PushType) {
    case PushType::None:
        return FixVector2::Zero;
    case PushType::Inertia:
        return WeaponHelper::CalculateInertiaPushVelocityExpensive(Velocity, hit.PushSpeed);
    case PushType::Away:
        return WeaponHelper::CalculateAwayPushVelocityExpensive(Position, target.Position, hit.PushSpeed);
    case PushType::Towards:
        return WeaponHelper::CalculateTowardsPushVelocityExpensive(Position, target.Position, hit.PushSpeed);
    case PushType::Perpendicular:
        return WeaponHelper::CalculatePerpendicularPushVelocityExpensive(Position, target.Position, hit.PushSpeed);
    }
    throw GameLogicException("Unhandled push velocity type " + ToText(hit.PushType));
}

bool WeaponEntity::HitEverybody(HittablesTracker& hittables, const HitData& hitData)
{
    for (MonsterEntity* monster : hittables.Hittables())
        monster->TryHit(*this, hitData, &Random());
    // Read before Clear empties the tracker. It tells whether monsters were in there, even if
    // TryHit had no effect on them.
    const bool wasAnybodyThere = !hittables.IsEmpty();
    hittables.Clear();
    return wasAnybodyThere;
}

bool WeaponEntity::TrySplash(const std::optional<CircleColliderConfiguration>& collider, const HitData& hitData)
{
    return collider
        && WeaponHelper::TryDoSplashHit(*this, Position, *collider, _entitySimulation.FoundHittables,
            CollisionTracker(), hitData, Layers, &Random());
}

FixVector2 WeaponEntity::FlyToMeet(const MonsterEntity& target, int ticks)
{
    const FixVector2 place = target.EstimatedFuturePosition(ticks);
    _view.UpdateTargetPosition(place);
    Velocity = WeaponHelper::CalculateVelocity(Position, place, ticks);
    return place;
}

void WeaponEntity::MoveOnCircle(FixVector2 centre, Fix radius, Fix angle)
{
    // The sine a quarter turn ahead is the cosine, so angle 0 gives centre + (radius, 0).
    const FixVector2 position = centre + FixVector2(Fix::Sin(angle + Fix::PiHalf), Fix::Sin(angle)) * radius;
    // Taken before Position changes, or it would be zero. An Inertia push uses it too.
    Velocity = position - Position;
    Position = position;
}

void WeaponEntity::OnHit(GameLogic::Suid hitEntitySuid, int amount, int appliedAmount, HitSourceType damageSourceType)
{
    _recorder.Hit(hitEntitySuid, amount, appliedAmount, damageSourceType);
}

} // namespace GameLogic
