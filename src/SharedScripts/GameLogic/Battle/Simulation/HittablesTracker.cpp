/*
 * Collects monsters as possible targets and chooses one of them. Both ways of adding refuse
 * monsters that can't be targeted at that moment, but a monster's state can change afterwards, so
 * the choice checks it again. The order of the list matters, since it decides ties and fallbacks.
 */
#include "GameLogic/Battle/Simulation/HittablesTracker.h"

#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/Battle/TargetingConfiguration.h"

#include <algorithm>

namespace GameLogic {

bool HittablesTracker::TryAddHittable(IEntity& entity)
{
    if (entity.EntityType != EntityType::Monster)
        return false;
    // The cast relies on the type check above.
    MonsterEntity& monster = static_cast<MonsterEntity&>(entity);
    if (!monster.CanBeTargeted())
        return false;
    _hittables.Add(&monster);
    return true;
}

void HittablesTracker::TryAddHittables(const ICollisionTracker& collisionTracker, const ColliderConfiguration& collider,
    FixVector2 position, EntityType entityType, CollisionLayers layers)
{
    // Kept as a number, because Cast can make the list grow and iterators would become invalid.
    // Only the monsters from this position on are checked; earlier ones stay.
    const auto found = _hittables.end() - _hittables.begin();
    collisionTracker.Cast(collider, position, entityType, layers, _hittables);
    const auto isRefused = [](const MonsterEntity* monster) { return !monster->CanBeTargeted(); };
    _hittables.erase(std::remove_if(_hittables.begin() + found, _hittables.end(), isRefused), _hittables.end());
}

MonsterEntity* HittablesTracker::TryGetBestTarget(const TargetingConfiguration& targeting) const
{
    MonsterEntity* best = nullptr;
    // Each candidate is compared with the best so far, so one pass is enough.
    for (MonsterEntity* candidate : _hittables) {
        if (targeting.IsTargetAlive(*candidate))
            best = best ? &targeting.GetPreferredTarget(*candidate, *best) : candidate;
    }
    if (best)
        return best;
    // All of them will die of the hits on their way. An unneeded shot is better than none.
    if (targeting.UseEstimatedHealthForAliveCheck) {
        for (MonsterEntity* candidate : _hittables) {
            if (candidate->IsAlive())
                return candidate;
        }
    }
    // The last resort looks at the first monster only, even if it is dead.
    return !_hittables.IsEmpty() && _hittables.First()->CanBeTargeted() ? _hittables.First() : nullptr;
}

MonsterEntity* HittablesTracker::GetClosestHittable(FixVector2 position) const
{
    MonsterEntity* closest = nullptr;
    Fix closestDistance;
    for (MonsterEntity* candidate : _hittables) {
        const Fix distance = FixVector2::DistanceSquared(candidate->Position, position);
        // The distance has no meaning until a first monster was taken, hence the check of closest.
        if (closest && distance >= closestDistance)
            continue;
        closest = candidate;
        closestDistance = distance;
    }
    return closest;
}

} // namespace GameLogic
