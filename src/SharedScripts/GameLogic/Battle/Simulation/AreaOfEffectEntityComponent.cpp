/*
 * Each tick hits the monsters inside the shape, then compares them with those of the tick before
 * to find which have left.
 */
#include "GameLogic/Battle/Simulation/AreaOfEffectEntityComponent.h"

#include "GameLogic/Battle/Simulation/MonsterEntity.h"

namespace GameLogic {

void AreaOfEffectEntityComponent::Tick()
{
    _collisions.Clear();
    _collisionTracker.Cast(_collider, _parent.Position, EntityType::DangerArea, _layers, _collisions);
    for (MonsterEntity* monster : _collisions) {
        monster->TryHit(_source, _hitData, nullptr);
        // Whoever was hit again is taken out, so RemovePreviousEffects reaches only those that
        // left.
        _lastCollisions.Remove(monster);
    }
    RemovePreviousEffects();
    std::swap(_lastCollisions, _collisions);
}

void AreaOfEffectEntityComponent::RemovePreviousEffects()
{
    for (MonsterEntity* monster : _lastCollisions) {
        if (monster->IsAlive())
            monster->RemoveEffects(_source, _hitData);
    }
}

} // namespace GameLogic
