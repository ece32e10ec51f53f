#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/Simulation/Entity.h"
#include "Support/List.h"

namespace GameLogic {

class EntityCollider;
class MonsterEntity;

/// Whom somebody finds anew in each tick. There is room from the beginning, for battles allocate nothing as they run.
class FoundMonsters : public List<MonsterEntity*> {
public:
    FoundMonsters() { reserve(16); }
};

/// What the entities of a battle ask of the collision simulation.
class ICollisionTracker {
public:
    virtual ~ICollisionTracker() = default;

    /// Gives an entity a body or a trigger, which is there until the entity is done.
    virtual EntityCollider& CreateCollider(ICollidable& parent, const ColliderConfiguration& config) = 0;

    /// Adds the monsters within a shape to the list, in the order in which they appeared. The entity type is that of
    /// whoever asks.
    virtual void Cast(const ColliderConfiguration& castCollider, FixVector2 position, EntityType entityType,
        CollisionLayers layers, List<MonsterEntity*>& found) const = 0;
};

} // namespace GameLogic
