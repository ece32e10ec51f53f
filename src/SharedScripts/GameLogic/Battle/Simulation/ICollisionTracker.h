#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/Simulation/Entity.h"
#include "Support/List.h"

namespace GameLogic {

class EntityCollider;
class MonsterEntity;

/// A list that is refilled in each tick. It has room from the start, so that running battles do not allocate.
class FoundMonsters : public List<MonsterEntity*> {
public:
    FoundMonsters() { reserve(16); }
};

/// The part of the collision simulation that entities use.
class ICollisionTracker {
public:
    virtual ~ICollisionTracker() = default;

    /// Gives an entity a body or a trigger, which lasts until the entity is done.
    virtual EntityCollider& CreateCollider(ICollidable& parent, const ColliderConfiguration& config) = 0;

    /// Adds the monsters within a shape to the list, in the order of their creation. The entity type is that of the
    /// caller.
    virtual void Cast(const ColliderConfiguration& castCollider, FixVector2 position, EntityType entityType,
        CollisionLayers layers, List<MonsterEntity*>& found) const = 0;
};

} // namespace GameLogic
