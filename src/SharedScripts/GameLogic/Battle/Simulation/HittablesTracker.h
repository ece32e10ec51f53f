#pragma once

#include "GameLogic/Battle/Simulation/ICollisionTracker.h"

namespace GameLogic {

class TargetingConfiguration;

/// The monsters that a tower or weapon can hit now. Its owner clears and refills it, which saves allocations. A monster
/// that was found twice is in it twice.
class HittablesTracker {
public:
    const List<MonsterEntity*>& Hittables() const { return _hittables; }
    bool IsEmpty() const { return _hittables.IsEmpty(); }

    /// False for other entities and for monsters that can't be targeted.
    bool TryAddHittable(IEntity& entity);
    /// Adds the monsters within the shape, in the order of their creation.
    void TryAddHittables(const ICollisionTracker& collisionTracker, const ColliderConfiguration& collider,
        FixVector2 position, EntityType entityType, CollisionLayers layers);
    /// Keeps the monsters for which the function returns true.
    template <typename Function> void Filter(Function function)
    {
        std::erase_if(_hittables, [&](const MonsterEntity* monster) { return !function(*monster); });
    }
    void Clear() { _hittables.Clear(); }

    /// The preferred monster, or null. It may be a dead one when there is no other.
    MonsterEntity* TryGetBestTarget(const TargetingConfiguration& targeting) const;
    /// The first of equally near ones; null when there is none.
    MonsterEntity* GetClosestHittable(FixVector2 position) const;

private:
    FoundMonsters _hittables;
};

} // namespace GameLogic
