/*
 * Works out how far monsters may walk beside a path point. The constructor finds the direction
 * across the path, then narrows the range of offsets around the obstacles, and GetPositionByOffset
 * clamps to that range.
 */
#include "GameLogic/Battle/Waypoint.h"

#include "GameLogic/Battle/Simulation/CollisionSolver.h"
#include "Support/MathSharedUtils.h"

namespace GameLogic {

namespace {

/// Obstacles are searched up to this offset on each side.
constexpr int MaxOffsetObstacleAvoidance = 5;
// Three steps of 0.4 allow 1.2 to each side of the last waypoint.
constexpr int MaxOffsetCastle = 3;

/// 0.4, the length of one step to the side.
constexpr Fix MinPivotDistance {1717986918};

/// The space that a monster needs: 1.4.
constexpr CircleColliderConfiguration PivotDangerAreaAvoidanceCollider(true, Fix(6012954214));

} // namespace

Waypoint::Waypoint(FixVector2 position, FixVector2 previousWaypoint, bool isFirst, FixVector2 nextWaypoint, bool isLast,
    const List<PathObstacle>& obstaclesClose)
    : Position(position)
{
    // Stays in use for a path of one point, which has no neighbour to give a direction.
    FixVector2 toNext = FixVector2::Down;
    if (!isLast)
        toNext = nextWaypoint - position;
    else if (!isFirst)
        toNext = position - previousWaypoint;
    const FixVector2 fromPrevious = isFirst ? toNext : position - previousWaypoint;
    DistanceToNextPoint = FixVector2::LengthExpensive(toNext);
    // The sum of both segments points along the bend, so its perpendicular is the side step. The
    // longer segment has more influence.
    _offsetVector = FixVector2::Perpendicular(FixVector2::NormalizeExpensive(toNext + fromPrevious)) * MinPivotDistance;
    // Must precede the obstacle search, which starts from these limits and narrows them.
    if (isLast) {
        _maxOffset = MaxOffsetCastle;
        _minOffset = -MaxOffsetCastle;
    }
    DetermineMinMaxIfTooCloseToObstacles(obstaclesClose);
}

FixVector2 Waypoint::GetPositionByOffset(int offset) const
{
    return Position + _offsetVector * Fix::FromInt(MathSharedUtils::Clamp(offset, _minOffset, _maxOffset));
}

bool Waypoint::IsTooCloseToObstacle(int offset, const PathObstacle& obstacle) const
{
    return CollisionSolver::DetermineCollision(
        obstacle.Collider, obstacle.Position, PivotDangerAreaAvoidanceCollider, GetPositionByOffset(offset))
        .has_value();
}

void Waypoint::DetermineMinMaxIfTooCloseToObstacles(const List<PathObstacle>& obstacles)
{
    for (const PathObstacle& obstacle : obstacles) {
        // The limit is read again in each round, so the first hit ends the loop: too close at 3
        // sets it to 2. Offset 0 is not tested and stays allowed.
        for (int offset = 1; offset <= std::min(MaxOffsetObstacleAvoidance, _maxOffset); ++offset) {
            if (IsTooCloseToObstacle(offset, obstacle))
                _maxOffset = offset - 1;
        }
        for (int offset = -1; offset >= std::max(-MaxOffsetObstacleAvoidance, _minOffset); --offset) {
            if (IsTooCloseToObstacle(offset, obstacle))
                _minOffset = offset + 1;
        }
    }
}

} // namespace GameLogic
