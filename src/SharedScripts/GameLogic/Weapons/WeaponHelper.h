#pragma once

#include "GameLogic/Battle/Simulation/HittablesTracker.h"
#include "GameLogic/Battle/Simulation/IHitSource.h"

namespace GameLogic {

/// What weapons of several kinds compute alike.
class WeaponHelper {
public:
    /// Forgives a hundredth of a unit.
    static bool MaxTravelDistanceExceeded(
        FixVector2 startingPosition, FixVector2 currentPosition, Fix maxTravelDistance);

    /// The way of one tick; none for 0 ticks.
    static FixVector2 CalculateVelocity(FixVector2 startPosition, FixVector2 endPosition, int ticksToEndPosition);

    // The push that a hit gives, by its type. No speed is no push.

    static FixVector2 CalculateInertiaPushVelocityExpensive(FixVector2 pushingEntityVelocity, Fix pushSpeed);
    static FixVector2 CalculateAwayPushVelocityExpensive(
        FixVector2 pushingEntityPosition, FixVector2 hittableEntityPosition, Fix pushSpeed);
    /// Brings who is near exactly there.
    static FixVector2 CalculateTowardsPushVelocityExpensive(
        FixVector2 pushingEntityPosition, FixVector2 hittableEntityPosition, Fix pushSpeed);
    /// To the side and a little nearer.
    static FixVector2 CalculatePerpendicularPushVelocityExpensive(
        FixVector2 pushingEntityPosition, FixVector2 hittableEntityPosition, Fix pushSpeed);

    /// Hits everybody within the shape, each with a critical roll of its own. The tracker keeps who was there. False
    /// when nobody was hit.
    static bool TryDoSplashHit(IHitSource& hitSource, FixVector2 position, const ColliderConfiguration& splashCollider,
        HittablesTracker& hittablesTracker, const ICollisionTracker& collisionTracker, const HitData& hitData,
        CollisionLayers layers, IRandom* random);

    /// Hits everybody in the tracker and empties it. One roll decides for all whether it is critical. Besides the main
    /// target the hit weakens towards the edge, down to the minimum, if there is one. False when the main target was
    /// not hit.
    static bool DoSplashHitWithFalloff(IHitSource& hitSource, FixVector2 position, HittablesTracker& hittablesTracker,
        const MonsterEntity* mainTarget, const HitData& mainHitData, const std::optional<HitData>& minimumHitData,
        Fix range, IRandom& random);
};

} // namespace GameLogic
