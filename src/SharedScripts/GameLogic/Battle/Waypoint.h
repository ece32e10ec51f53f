#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "Support/List.h"

namespace GameLogic {

/// Something beside a path that monsters keep clear of.
struct PathObstacle {
    ColliderConfiguration Collider;
    FixVector2 Position;
};

/// A point of a monster path. Monsters that walk side by side pass it at offsets, which are whole steps to the side.
class Waypoint {
public:
    FixVector2 Position;
    /// Of the last waypoint: from the one before.
    Fix DistanceToNextPoint;

    Waypoint(FixVector2 position, FixVector2 previousWaypoint, bool isFirst, FixVector2 nextWaypoint, bool isLast,
        const List<PathObstacle>& obstaclesClose);

    /// The position at an offset, or the last one on that side that is clear of obstacles.
    FixVector2 GetPositionByOffset(int offset) const;
    bool IsTooCloseToObstacle(int offset, const PathObstacle& obstacle) const;

private:
    void DetermineMinMaxIfTooCloseToObstacles(const List<PathObstacle>& obstacles);

    /// One step to the side.
    FixVector2 _offsetVector;
    int _maxOffset = INT32_MAX;
    int _minOffset = INT32_MIN;
};

} // namespace GameLogic
