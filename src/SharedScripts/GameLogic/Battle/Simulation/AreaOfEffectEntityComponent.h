#pragma once

#include "GameLogic/Battle/Simulation/ICollisionTracker.h"
#include "GameLogic/Battle/Simulation/IHitSource.h"

namespace GameLogic {

/// Hits all monsters within a shape around an entity in every tick, and ends the status effects of those that have left
/// it.
class AreaOfEffectEntityComponent {
public:
    AreaOfEffectEntityComponent(const IEntity& parent, IHitSource& source, const ICollisionTracker& collisionTracker,
        const ColliderConfiguration& collider, const HitData& hitData, CollisionLayers layers)
        : _parent(parent),
          _source(source),
          _collisionTracker(collisionTracker),
          _collider(collider),
          _hitData(hitData),
          _layers(layers)
    {
    }

    const HitData& DamageData() const { return _hitData; }

    void Tick();
    /// Ends the effects on the monsters of the last tick.
    void RemovePreviousEffects();

private:
    const IEntity& _parent;
    IHitSource& _source;
    const ICollisionTracker& _collisionTracker;
    const ColliderConfiguration _collider;
    const HitData _hitData;
    const CollisionLayers _layers;
    FoundMonsters _lastCollisions;
    FoundMonsters _collisions;
};

} // namespace GameLogic
