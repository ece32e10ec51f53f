/*
 * Tests pairs of circles, axis-aligned boxes and rays for overlap, and turns an overlap into the
 * push that separates the shapes. SolveShapesIntersection picks the test for the two types; tests
 * for mixed pairs exist once and take the shapes in a fixed order, so the caller's order has to be
 * carried along. This matters because the resulting vector must point from the second shape to the
 * first, and CalculateDisplacement pushes along it. Rays have a width and are reduced to their
 * nearest point, which is then treated as the centre of a circle. Nothing here keeps state.
 */
#include "GameLogic/Battle/Simulation/CollisionSolver.h"

#include "Support/Exception.h"

namespace GameLogic {

namespace {

// Projects the position onto the ray and limits the result to the ray's two ends. The dot product
// is used as a distance, so Direction must have length one. With a range of 10, a projection of 12
// gives the far end, and one of -3 gives the origin.
FixVector2 ClosestRayPointToPosition(const ColliderConfiguration& ray, FixVector2 origin, FixVector2 position)
{
    const Fix along = FixVector2::Dot(position - origin, ray.Direction);
    if (along > ray.Range)
        return origin + ray.Direction * ray.Range;
    if (along < Fix::Zero)
        return origin;
    return origin + ray.Direction * along;
}

} // namespace

FixVector2 Collision::CalculateDisplacement() const
{
    const Fix length = FixVector2::LengthExpensive(DistanceVector);
    // Shapes at the same point have no direction between them, and dividing by their zero length
    // would fail. A fixed direction keeps the result the same in each run.
    const FixVector2 direction = DistanceSquared > Fix::Zero ? DistanceVector / length : FixVector2::FromRawAngle(0);
    // With a MinDistance of 5 and centres 3 apart, 2 are missing and the first shape gets 1.
    return direction * ((MinDistance - length) / 2);
}

std::optional<Collision> CollisionSolver::SolveShapesIntersection(const ColliderConfiguration& collider1,
    FixVector2 position1, const ColliderConfiguration& collider2, FixVector2 position2)
{
    using enum ColliderType;
    const auto isPair
        = [&](ColliderType first, ColliderType second) { return collider1.Type == first && collider2.Type == second; };
    const FixVector2 distance = position1 - position2;

    // Both box and circle cases pass the same distance, which already points from the second shape
    // to the first. Only the other arguments are swapped into the order that the test expects.
    if (isPair(Circle, Box)) {
        return SolveCircleBoxIntersection(distance, position2, position1, collider2.HalfDimensions(), collider1.Radius);
    }
    if (isPair(Box, Circle)) {
        return SolveCircleBoxIntersection(distance, position1, position2, collider1.HalfDimensions(), collider2.Radius);
    }
    // The flag tells whether the circle comes first, as the test has to find the vector itself and
    // needs to know its sign.
    if (isPair(Circle, Ray))
        return SolveCircleRayIntersection(collider1.Radius, position1, collider2, position2, true);
    if (isPair(Ray, Circle))
        return SolveCircleRayIntersection(collider2.Radius, position2, collider1, position1, false);
    if (isPair(Box, Box))
        return SolveBoxesIntersection(distance, collider1, collider2);
    if (isPair(Box, Ray))
        return SolveBoxRayIntersection(collider1, position1, collider2, position2, true);
    if (isPair(Ray, Box))
        return SolveBoxRayIntersection(collider2, position2, collider1, position1, false);
    if (isPair(Ray, Ray))
        return SolveRaysIntersection(collider1, position1, collider2, position2);
    // Two circles are handled in DetermineCollision, so this is reached only by a type that has no
    // test here.
    throw GameLogicException(
        "Invalid collider model combination. " + ToText(collider1.Type) + " with " + ToText(collider2.Type));
}

std::optional<Collision> CollisionSolver::SolveCircleBoxIntersection(
    FixVector2 distanceVector, FixVector2 boxPosition, FixVector2 circlePosition, FixVector2 halfDimensions, Fix radius)
{
    // Runs from the box to the circle whatever the order of the pair, so it serves the test only
    // and is not returned.
    const FixVector2 fromBox = circlePosition - boxPosition;
    // Clamping gives the point of the box that is nearest to the circle's centre. For half
    // dimensions of (2, 1) and a centre at (4, 0) it is (2, 0), so a circle overlaps when its
    // radius is above 2. A centre inside the box is its own nearest point, at distance zero.
    const FixVector2 nearestBoxPoint = FixVector2::Clamp(fromBox, -halfDimensions, halfDimensions);
    if (FixVector2::DistanceSquared(fromBox, nearestBoxPoint) >= Fix::Square(radius))
        return std::nullopt;
    // For the push the box counts as the circle through its corners, so the full distance clears
    // the box from any side.
    return Collision {distanceVector, FixVector2::LengthSquared(distanceVector),
        FixVector2::LengthExpensive(halfDimensions) + radius};
}

std::optional<Collision> CollisionSolver::SolveCircleRayIntersection(
    Fix radius, FixVector2 circlePosition, const ColliderConfiguration& ray, FixVector2 rayPosition, bool isCircleFirst)
{
    const FixVector2 fromRay = circlePosition - ClosestRayPointToPosition(ray, rayPosition, circlePosition);
    return SolveCirclesIntersection(isCircleFirst ? fromRay : -fromRay, radius, ray.HalfWidth);
}

std::optional<Collision> CollisionSolver::SolveBoxesIntersection(
    FixVector2 distanceVector, const ColliderConfiguration& box1, const ColliderConfiguration& box2)
{
    // Boxes overlap only if they do so on both axes. Widths of 4 and 2 with centres 2 apart in x
    // give 2 + 1 - 2 = 1; at 3 apart they only touch and the overlap is zero.
    const Fix overlapX = box1.Width / 2 + box2.Width / 2 - Fix::Abs(distanceVector.GetX());
    const Fix overlapY = box1.Height / 2 + box2.Height / 2 - Fix::Abs(distanceVector.GetY());
    if (overlapX <= Fix::Zero || overlapY <= Fix::Zero)
        return std::nullopt;
    return Collision {distanceVector, FixVector2::LengthSquared(distanceVector), Fix::Min(overlapX, overlapY)};
}

std::optional<Collision> CollisionSolver::SolveBoxRayIntersection(const ColliderConfiguration& box,
    FixVector2 boxPosition, const ColliderConfiguration& ray, FixVector2 rayPosition, bool isBoxFirst)
{
    const FixVector2 halfDimensions = box.HalfDimensions();
    // The ray is represented by its point nearest to the box's centre, tested like a circle with
    // the radius HalfWidth.
    const FixVector2 fromBox = ClosestRayPointToPosition(ray, rayPosition, boxPosition) - boxPosition;
    const FixVector2 nearestBoxPoint = FixVector2::Clamp(fromBox, -halfDimensions, halfDimensions);
    if (FixVector2::DistanceSquared(fromBox, nearestBoxPoint) >= Fix::Square(ray.HalfWidth))
        return std::nullopt;
    // fromBox points to the ray, so it has to be reversed when the box is the first shape.
    return Collision {isBoxFirst ? -fromBox : fromBox, FixVector2::LengthSquared(fromBox),
        FixVector2::LengthExpensive(halfDimensions) + ray.HalfWidth};
}

std::optional<Collision> CollisionSolver::SolveRaysIntersection(
    const ColliderConfiguration& ray1, FixVector2 position1, const ColliderConfiguration& ray2, FixVector2 position2)
{
    // The closest points of two segments, each as a part of its segment from 0 to 1.
    const FixVector2 segment1 = ray1.Direction * ray1.Range;
    const FixVector2 segment2 = ray2.Direction * ray2.Range;
    const FixVector2 offset = position1 - position2;
    const Fix a = FixVector2::Dot(segment1, segment1);
    const Fix b = FixVector2::Dot(segment1, segment2);
    const Fix c = FixVector2::Dot(segment1, offset);
    const Fix e = FixVector2::Dot(segment2, segment2);
    const Fix f = FixVector2::Dot(segment2, offset);
    const Fix denominator = a * e - b * b;
    // The denominator is zero for parallel rays, where no single pair of points is closest, so the
    // start of the first ray is taken. Otherwise, segments (4, 0) from (0, 0) and (0, 4) from (2,
    // -1) give 128 / 256 = 0.5 here and 4 / 16 = 0.25 for part2: both are the point (2, 0).
    Fix part1 = denominator == Fix::Zero ? Fix::Zero : Fix::Clamp01((b * f - c * e) / denominator);
    Fix part2 = (b * part1 + f) / e;
    // part2 lies outside its segment, so it is moved to the nearer end. part1 belonged to the old
    // point and must be found again for that end.
    if (part2 < Fix::Zero) {
        part2 = Fix::Zero;
        part1 = Fix::Clamp01(-c / a);
    } else if (part2 > Fix::One) {
        part2 = Fix::One;
        part1 = Fix::Clamp01((b - c) / a);
    }

    const FixVector2 distance = position1 + segment1 * part1 - (position2 + segment2 * part2);
    const Fix distanceSquared = FixVector2::LengthSquared(distance);
    const Fix minDistance = ray1.HalfWidth + ray2.HalfWidth;
    if (distanceSquared > Fix::Square(minDistance))
        return std::nullopt;
    return Collision {distance, distanceSquared, minDistance};
}

} // namespace GameLogic
