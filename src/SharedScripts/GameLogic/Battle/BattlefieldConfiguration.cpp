/*
 * Turns the corners of each monster path into waypoints and notes at each one the obstacles near
 * it. Init starts the calculation, which reads the paths, danger areas and tower slots, so these
 * must be loaded before. The waypoints are not part of the JSON and have to be calculated again
 * after loading or after a change to those lists.
 */
#include "GameLogic/Battle/BattlefieldConfiguration.h"

#include "GameLogic/Battle/Simulation/CollisionSolver.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

namespace {

/// The approximate distance between two waypoints.
constexpr int WaypointSparsity = 2;

/// Obstacles that are farther away don't narrow a waypoint.
constexpr CircleColliderConfiguration WaypointObstacleAvoidanceCollider(true, Fix::FromInt(3));

/// A danger area is smaller than its rectangle by this, both sides together.
constexpr Fix SafeZone = Fix::One;

} // namespace

// From (0, 0) to (4, 3) the sizes are 3 and 2. A rectangle must be longer than SafeZone in both
// directions for them to stay positive.
BoxColliderConfiguration DangerAreaInstanceConfiguration::Collider() const
{
    return BoxColliderConfiguration(true, Max.GetX() - Min.GetX() - SafeZone, Max.GetY() - Min.GetY() - SafeZone);
}

// Clearing first lets a repeated call replace the waypoints instead of adding them twice.
void BattlefieldConfiguration::CalculateWaypointData()
{
    WaypointsByPath.Clear();
    for (const List<FixVector2>& path : Paths)
        WaypointsByPath.Add(CalculateWaypoints(path));
}

// Each segment adds its start but not its end, so a shared corner appears once. For the corners
// (0, 0), (6, 0), (6, 4) the first segment has 3 steps and gives x = 0, 2, 4; the second has 2 and
// gives (6, 0), (6, 2); the end (6, 4) follows.
List<Waypoint> BattlefieldConfiguration::CalculateWaypoints(const List<FixVector2>& path) const
{
    List<Waypoint> waypoints;
    const auto lastPosition = [&] { return waypoints.IsEmpty() ? FixVector2::Zero : waypoints.Last().Position; };
    for (int i = 0; i < path.Count() - 1; ++i) {
        const FixVector2 from = path[i];
        const FixVector2 to = path[i + 1];
        // A segment shorter than one unit gets no waypoint of its own.
        const Fix steps = Fix::Round(FixVector2::DistanceExpensive(from, to) / WaypointSparsity);
        // Called only inside the loop below, where steps is at least one, so equal corners cause
        // no division by zero.
        const auto at = [&](int step) { return FixVector2::Lerp(from, to, step / steps); };
        for (int step = 0; step < steps; ++step) {
            // At a corner the waypoint before belongs to an earlier segment, so it is taken from
            // the list.
            const FixVector2 previous = step == 0 ? lastPosition() : at(step - 1);
            const FixVector2 position = at(step);
            waypoints.Add(Waypoint(position, previous, i == 0, at(step + 1), false, GetObstaclesCloseTo(position)));
        }
    }
    // The segments stop short of the path's end, so it is added here, with no next position and no
    // obstacles. An empty path gets no waypoints.
    if (!path.IsEmpty())
        waypoints.Add(Waypoint(path.Last(), lastPosition(), path.Count() == 1, FixVector2::Zero, true, {}));
    return waypoints;
}

// Tower slots count whether or not a tower stands on them, since only the configuration is known
// here.
List<PathObstacle> BattlefieldConfiguration::GetObstaclesCloseTo(FixVector2 waypoint) const
{
    List<PathObstacle> obstacles;
    const auto addIfClose = [&](const ColliderConfiguration& collider, FixVector2 position) {
        if (CollisionSolver::DetermineCollision(collider, position, WaypointObstacleAvoidanceCollider, waypoint))
            obstacles.Add({collider, position});
    };
    for (const DangerAreaInstanceConfiguration& area : DangerAreas)
        addIfClose(area.Collider(), area.Position());
    for (const TowerSlotConfiguration& slot : TowerSlots)
        addIfClose(TowerSlotConfiguration::TowerCollider, slot.Position);
    return obstacles;
}

JsonInfo TowerSlotConfiguration::GetJsonInfo()
{
    return Describe<TowerSlotConfiguration>("TowerSlotConfiguration")
        .Member("position", &TowerSlotConfiguration::Position);
}

JsonInfo DangerAreaInstanceConfiguration::GetJsonInfo()
{
    return Describe<DangerAreaInstanceConfiguration>("DangerAreaInstanceConfiguration")
        .Member("min", &DangerAreaInstanceConfiguration::Min)
        .Member("max", &DangerAreaInstanceConfiguration::Max);
}

JsonInfo BattlefieldConfiguration::GetJsonInfo()
{
    using Battlefield = BattlefieldConfiguration;
    return Describe<Battlefield>("BattlefieldConfiguration")
        .Member("id", &Battlefield::Id)
        .Member("paths", &Battlefield::Paths)
        .Member("towerSlots", &Battlefield::TowerSlots)
        .Member("dangerAreas", &Battlefield::DangerAreas);
}

} // namespace GameLogic
