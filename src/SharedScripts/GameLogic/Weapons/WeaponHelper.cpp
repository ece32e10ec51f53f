/*
 * Shared geometry and hit handling for weapons: a range check, velocities for flights and pushes,
 * and two ways to hit a group of monsters. The push functions return early for a speed of zero and
 * otherwise scale a direction to the speed. TryDoSplashHit fills the tracker itself, whereas
 * DoSplashHitWithFalloff hits what the caller has already collected there.
 */
#include "GameLogic/Weapons/WeaponHelper.h"

#include "GameLogic/Battle/Simulation/MonsterEntity.h"

namespace GameLogic {

namespace {

/// 0.01
constexpr Fix DistanceCheckTolerance {42949672};

} // namespace

bool WeaponHelper::MaxTravelDistanceExceeded(
    FixVector2 startingPosition, FixVector2 currentPosition, Fix maxTravelDistance)
{
    // Comparing squares avoids a square root. The tolerance is added before squaring: for a
    // maximum of 5 the limit is 5.01, so a distance of 5.005 still passes.
    return FixVector2::DistanceSquared(startingPosition, currentPosition)
        > Fix::Square(maxTravelDistance + DistanceCheckTolerance);
}

FixVector2 WeaponHelper::CalculateVelocity(FixVector2 startPosition, FixVector2 endPosition, int ticksToEndPosition)
{
    // Dividing each component by an int is exact, unlike dividing the vector.
    const FixVector2 way = endPosition - startPosition;
    return {way.GetX() / ticksToEndPosition, way.GetY() / ticksToEndPosition};
}

FixVector2 WeaponHelper::CalculateInertiaPushVelocityExpensive(FixVector2 pushingEntityVelocity, Fix pushSpeed)
{
    // Skips the costly normalization when the result would be zero anyway.
    if (pushSpeed == Fix::Zero)
        return FixVector2::Zero;
    return FixVector2::NormalizeExpensive(pushingEntityVelocity) * pushSpeed;
}

FixVector2 WeaponHelper::CalculateAwayPushVelocityExpensive(
    FixVector2 pushingEntityPosition, FixVector2 hittableEntityPosition, Fix pushSpeed)
{
    // The way from the pushing entity to the monster stands in for a velocity. It is normalized,
    // so its length has no influence.
    return CalculateInertiaPushVelocityExpensive(hittableEntityPosition - pushingEntityPosition, pushSpeed);
}

FixVector2 WeaponHelper::CalculateTowardsPushVelocityExpensive(
    FixVector2 pushingEntityPosition, FixVector2 hittableEntityPosition, Fix pushSpeed)
{
    if (pushSpeed == Fix::Zero)
        return FixVector2::Zero;
    const FixVector2 way = pushingEntityPosition - hittableEntityPosition;
    const Fix length = FixVector2::LengthExpensive(way);
    // A monster nearer than one tick's push moves just the remaining way and doesn't overshoot: at
    // distance 2 and speed 3 it moves 2, at distance 6 it moves 3. For a positive speed this also
    // keeps a length of zero out of the division.
    return length < pushSpeed ? way : way / length * pushSpeed;
}

FixVector2 WeaponHelper::CalculatePerpendicularPushVelocityExpensive(
    FixVector2 pushingEntityPosition, FixVector2 hittableEntityPosition, Fix pushSpeed)
{
    // The square root of 2 for unit vectors, computed once at the first call.
    static const Fix PerpendicularVectorSumLength = FixVector2::LengthExpensive(FixVector2::Down + FixVector2::Right);
    if (pushSpeed == Fix::Zero)
        return FixVector2::Zero;
    const FixVector2 way = pushingEntityPosition - hittableEntityPosition;
    const Fix length = FixVector2::LengthExpensive(way);
    // Unlike the push towards the position, a monster this near is not moved at all.
    if (length < pushSpeed)
        return FixVector2::Zero;
    const FixVector2 direction = way / length;
    // Adds a sideways and an inward part of equal length and divides by the length of their sum,
    // so the push keeps the given speed. At speed 2 the sum is about 2.83 long and shrinks back to
    // 2. The sign of the speed chooses the side; Abs keeps the other part pointing to the pushing
    // entity.
    return (FixVector2::Perpendicular(direction) * pushSpeed + direction * Fix::Abs(pushSpeed))
        / PerpendicularVectorSumLength;
}

bool WeaponHelper::TryDoSplashHit(IHitSource& hitSource, FixVector2 position,
    const ColliderConfiguration& splashCollider, HittablesTracker& hittablesTracker,
    const ICollisionTracker& collisionTracker, const HitData& hitData, CollisionLayers layers, IRandom* random)
{
    // Drops monsters left from an earlier hit, which would otherwise be hit again wherever they
    // are.
    hittablesTracker.Clear();
    hittablesTracker.TryAddHittables(collisionTracker, splashCollider, position, EntityType::Weapon, layers);
    bool hasHit = false;
    // TryHit has to stand left of the ||. The other way round, the first success would stop the
    // remaining monsters from being hit.
    for (MonsterEntity* hittable : hittablesTracker.Hittables())
        hasHit = hittable->TryHit(hitSource, hitData, random) || hasHit;
    return hasHit;
}

bool WeaponHelper::DoSplashHitWithFalloff(IHitSource& hitSource, FixVector2 position,
    HittablesTracker& hittablesTracker, const MonsterEntity* mainTarget, const HitData& mainHitData,
    const std::optional<HitData>& minimumHitData, Fix range, IRandom& random)
{
    const bool isCritical = mainHitData.RollCriticalHit(random);
    const Fix rangeSquared = Fix::Square(range);
    bool hasHitMainTarget = false;
    for (MonsterEntity* hittable : hittablesTracker.Hittables()) {
        // Without a minimum, everyone takes the full hit, but only a hit on the main target counts
        // for the result. A null main target therefore always gives false.
        if (hittable == mainTarget || !minimumHitData) {
            const bool hasHit = hittable->TryHit(hitSource, mainHitData, isCritical);
            hasHitMainTarget = hasHitMainTarget || (hasHit && hittable == mainTarget);
            continue;
        }
        // Falls with the square of the distance, slowly at first: 3 units away at a range of 6, it
        // is 1 - 9/36 = 0.75, so the hit lies three quarters of the way from the minimum to the
        // main hit. The range is a divisor here and must not be 0.
        const Fix nearness = 1 - FixVector2::DistanceSquared(hittable->Position, position) / rangeSquared;
        hittable->TryHit(hitSource, HitData::Lerp(*minimumHitData, mainHitData, nearness), isCritical);
    }
    hittablesTracker.Clear();
    return hasHitMainTarget;
}

} // namespace GameLogic
