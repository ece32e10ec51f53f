#pragma once

#include "GameLogic/Battle/Simulation/CollisionGrid.h"
#include "GameLogic/Battle/Simulation/EntityCollider.h"
#include "GameLogic/Battle/Simulation/ICollisionTracker.h"

#include <deque>

namespace GameLogic {

/// All contacts in a battle. Overlapping bodies are pushed apart, and both sides are told.
///
/// Each contact moves its bodies at once, so the order of the pairs is part of the battle's result. A grid leaves out
/// pairs that can't touch, which changes nothing.
class CollisionSimulation final : public ICollisionTracker {
public:
    EntityCollider& CreateCollider(ICollidable& parent, const ColliderConfiguration& config) override;
    void Cast(const ColliderConfiguration& castCollider, FixVector2 position, EntityType entityType,
        CollisionLayers layers, List<MonsterEntity*>& found) const override;

    void Tick();

private:
    void SolveTriggers();
    void SolveBodies();
    static void SolveCollision(EntityCollider& first, EntityCollider& second, bool isTrigger);

    /// A battle keeps its colliders until it ends.
    std::deque<EntityCollider> _allColliders;
    /// Those that are not done, in the order of their creation.
    List<EntityCollider*> _triggers;
    List<EntityCollider*> _bodies;
    CollisionGrid _grid;
};

} // namespace GameLogic
