#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"

#include <optional>

namespace GameLogic {

/// How two shapes overlap.
struct Collision {
    /// From the second shape to the first.
    FixVector2 DistanceVector;
    Fix DistanceSquared;
    Fix MinDistance;

    /// Half of the way that separates them, for the first shape.
    FixVector2 CalculateDisplacement() const;
};

/// The overlap tests of the battle. Shapes that only touch don't collide, except for two rays.
class CollisionSolver {
public:
    /// None when the shapes do not overlap.
    static std::optional<Collision> DetermineCollision(const ColliderConfiguration& collider1, FixVector2 position1,
        const ColliderConfiguration& collider2, FixVector2 position2)
    {
        // Nearly all are circles.
        if (collider1.Type == ColliderType::Circle && collider2.Type == ColliderType::Circle)
            return SolveCirclesIntersection(position1 - position2, collider1.Radius, collider2.Radius);
        return SolveShapesIntersection(collider1, position1, collider2, position2);
    }

    static std::optional<Collision> SolveCirclesIntersection(FixVector2 distanceVector, Fix radius1, Fix radius2)
    {
        const Fix distanceSquared = FixVector2::LengthSquared(distanceVector);
        const Fix minDistance = radius1 + radius2;
        if (distanceSquared >= Fix::Square(minDistance))
            return std::nullopt;
        return Collision {distanceVector, distanceSquared, minDistance};
    }

    static std::optional<Collision> SolveCircleBoxIntersection(FixVector2 distanceVector, FixVector2 boxPosition,
        FixVector2 circlePosition, FixVector2 halfDimensions, Fix radius);
    static std::optional<Collision> SolveCircleRayIntersection(Fix radius, FixVector2 circlePosition,
        const ColliderConfiguration& ray, FixVector2 rayPosition, bool isCircleFirst);
    static std::optional<Collision> SolveBoxesIntersection(
        FixVector2 distanceVector, const ColliderConfiguration& box1, const ColliderConfiguration& box2);
    static std::optional<Collision> SolveBoxRayIntersection(const ColliderConfiguration& box, FixVector2 boxPosition,
        const ColliderConfiguration& ray, FixVector2 rayPosition, bool isBoxFirst);
    static std::optional<Collision> SolveRaysIntersection(const ColliderConfiguration& ray1, FixVector2 position1,
        const ColliderConfiguration& ray2, FixVector2 position2);

private:
    static std::optional<Collision> SolveShapesIntersection(const ColliderConfiguration& collider1,
        FixVector2 position1, const ColliderConfiguration& collider2, FixVector2 position2);
};

} // namespace GameLogic
