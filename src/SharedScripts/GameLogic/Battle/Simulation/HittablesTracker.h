#pragma once

#include "GameLogic/Battle/Simulation/ICollisionTracker.h"

namespace GameLogic {

class TargetingConfiguration;

/// The monsters that a tower or weapon can hit now. Its owner clears it and fills it anew, so that it needs no memory
/// of its own; a monster that was found twice is in it twice.
class HittablesTracker {
public:
    const List<MonsterEntity*>& Hittables() const { return _hittables; }
    bool IsEmpty() const { return _hittables.IsEmpty(); }

    /// False for who is no monster or can't be targeted.
    bool TryAddHittable(IEntity& entity);
    /// Adds whoever is within the shape, in the order in which they appeared.
    void TryAddHittables(const ICollisionTracker& collisionTracker, const ColliderConfiguration& collider,
        FixVector2 position, EntityType entityType, CollisionLayers layers);
    /// Keeps only those for whom the function answers true.
    template <typename Function> void Filter(Function function)
    {
        std::erase_if(_hittables, [&](const MonsterEntity* monster) { return !function(*monster); });
    }
    void Clear() { _hittables.Clear(); }

    /// The monster that a tower prefers, or null. It may be a dead one when nobody else is there.
    MonsterEntity* TryGetBestTarget(const TargetingConfiguration& targeting) const;
    /// Of two at the same distance the first; null when nobody is there.
    MonsterEntity* GetClosestHittable(FixVector2 position) const;

private:
    FoundMonsters _hittables;
};

} // namespace GameLogic
