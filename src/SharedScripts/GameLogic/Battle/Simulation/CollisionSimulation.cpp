#include "GameLogic/Battle/Simulation/CollisionSimulation.h"

#include "GameLogic/Battle/Simulation/CollisionSolver.h"
#include "GameLogic/Battle/Simulation/MonsterEntity.h"

namespace GameLogic {

namespace {

/// Whether a collider reacts to entities of the type and layers.
bool CollidesWith(const EntityCollider& collider, EntityType otherType, CollisionLayers layers)
{
    if (!ShareLayer(collider.Layers, layers))
        return false;
    switch (collider.ParentCollidable.EntityType) {
    case EntityType::Monster:
        return true;
    case EntityType::Weapon:
        return otherType == EntityType::Monster || otherType == EntityType::Weapon;
    default:
        return otherType == EntityType::Monster;
    }
}

/// The part of the displacement that a body gets.
Fix ShareOf(const ICollidable& body, const ICollidable& other, Fix totalMass)
{
    return Fix::Max(Fix::Zero, other.Mass - body.CollisionDrag) / totalMass;
}

} // namespace

EntityCollider& CollisionSimulation::CreateCollider(ICollidable& parent, const ColliderConfiguration& config)
{
    EntityCollider& collider = _allColliders.emplace_back(parent, config);
    (collider.IsTrigger ? _triggers : _bodies).Add(&collider);
    return collider;
}

void CollisionSimulation::Cast(const ColliderConfiguration& castCollider, FixVector2 position, EntityType entityType,
    CollisionLayers layers, List<MonsterEntity*>& found) const
{
    for (const EntityCollider* body : _bodies) {
        if (body->ParentCollidable.EntityType != EntityType::Monster || body->Done()
            || !CollidesWith(*body, entityType, layers))
            continue;
        if (CollisionSolver::DetermineCollision(body->Config(), body->Position(), castCollider, position))
            found.Add(static_cast<MonsterEntity*>(&body->ParentCollidable));
    }
}

void CollisionSimulation::Tick()
{
    SolveTriggers();
    SolveBodies();
}

void CollisionSimulation::SolveTriggers()
{
    std::erase_if(_triggers, [](const EntityCollider* trigger) { return trigger->Done(); });

    // From the last to the first on both sides. Nothing moves here, but a contact can kill monsters, also some that
    // have not been visited yet, and new entities may be added.
    _grid.Clear();
    for (int i = _bodies.Count() - 1; i >= 0; --i) {
        EntityCollider& body = *_bodies[i];
        if (body.Done()) {
            _bodies.RemoveAt(i);
            continue;
        }
        while (_grid.Count() < _triggers.Count())
            _grid.Insert(*_triggers[_grid.Count()]);
        for (int j = _grid.Count(); (j = _grid.FindTouching(body, j)) >= 0;) {
            if (!_grid[j].Done())
                SolveCollision(body, _grid[j], true);
        }
    }
}

void CollisionSimulation::SolveBodies()
{
    // Each body is tested against all that follow it, from the last but one to the first.
    _grid.Clear();
    for (int i = _bodies.Count() - 1; i >= 0; --i) {
        EntityCollider& body = *_bodies[i];
        for (int j = _grid.Count(); (j = _grid.FindTouching(body, j)) >= 0;) {
            SolveCollision(body, _grid[j], false);
            _grid.Update(j);
        }
        _grid.Insert(body);
    }
}

void CollisionSimulation::SolveCollision(EntityCollider& first, EntityCollider& second, bool isTrigger)
{
    ICollidable& a = first.ParentCollidable;
    ICollidable& b = second.ParentCollidable;
    if (!CollidesWith(first, b.EntityType, b.Layers))
        return;
    const std::optional<Collision> collision
        = CollisionSolver::DetermineCollision(first.Config(), a.Position, second.Config(), b.Position);
    if (!collision)
        return;
    if (isTrigger) {
        a.OnCollision(b, FixVector2::Zero);
        b.OnCollision(a, FixVector2::Zero);
        return;
    }
    const FixVector2 displacement = collision->CalculateDisplacement();
    const Fix totalMass = a.Mass + b.Mass;
    const Fix shareOfA = ShareOf(a, b, totalMass);
    const Fix shareOfB = ShareOf(b, a, totalMass);
    a.OnCollision(b, displacement * shareOfA);
    b.OnCollision(a, -displacement * shareOfB);
}

} // namespace GameLogic
