#pragma once

#include "GameLogic/Battle/Simulation/HittablesTracker.h"
#include "GameLogic/Battle/Simulation/IHitSource.h"

namespace GameLogic {

/// Calculations that several kinds of weapons share.
class WeaponHelper {
public:
    /// With a tolerance of a hundredth of a unit.
    static bool MaxTravelDistanceExceeded(
        FixVector2 startingPosition, FixVector2 currentPosition, Fix maxTravelDistance);

    /// The distance per tick; zero for 0 ticks.
    static FixVector2 CalculateVelocity(FixVector2 startPosition, FixVector2 endPosition, int ticksToEndPosition);

    // The push of a hit, by its type; zero for a speed of 0.

    static FixVector2 CalculateInertiaPushVelocityExpensive(FixVector2 pushingEntityVelocity, Fix pushSpeed);
    static FixVector2 CalculateAwayPushVelocityExpensive(
        FixVector2 pushingEntityPosition, FixVector2 hittableEntityPosition, Fix pushSpeed);
    /// Pushes a near monster exactly to the position.
    static FixVector2 CalculateTowardsPushVelocityExpensive(
        FixVector2 pushingEntityPosition, FixVector2 hittableEntityPosition, Fix pushSpeed);
    /// To the side and a little nearer.
    static FixVector2 CalculatePerpendicularPushVelocityExpensive(
        FixVector2 pushingEntityPosition, FixVector2 hittableEntityPosition, Fix pushSpeed);

    /// Hits all monsters within the shape, each with its own critical roll. They stay in the tracker. False when there
    /// was none.
    static bool TryDoSplashHit(IHitSource& hitSource, FixVector2 position, const ColliderConfiguration& splashCollider,
        HittablesTracker& hittablesTracker, const ICollisionTracker& collisionTracker, const HitData& hitData,
        CollisionLayers layers, IRandom* random);

    /// Hits all monsters in the tracker and clears it. One roll decides for all whether the hit is critical. Except for
    /// the main target, the hit weakens towards the edge, down to the minimum, if there is one. False when the main
    /// target was not hit.
    static bool DoSplashHitWithFalloff(IHitSource& hitSource, FixVector2 position, HittablesTracker& hittablesTracker,
        const MonsterEntity* mainTarget, const HitData& mainHitData, const std::optional<HitData>& minimumHitData,
        Fix range, IRandom& random);
};

} // namespace GameLogic
