#pragma once

#include "GameLogic/Battle/Simulation/CollisionGrid.h"
#include "GameLogic/Battle/Simulation/EntityCollider.h"
#include "GameLogic/Battle/Simulation/ICollisionTracker.h"

#include <deque>

namespace GameLogic {

/// All contact in a battle. Bodies that overlap are pushed apart, and both sides learn of every contact.
///
/// Each contact moves its bodies at once, so the order of the pairs is part of the battle's result. Which pairs are
/// looked at is not: a grid leaves out those that can't touch.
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
