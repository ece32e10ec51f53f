#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "GameLogic/Battle/Waypoint.h"
#include "GameLogic/Ids.h"

namespace GameLogic {

/// The place for one tower.
class TowerSlotConfiguration {
public:
    /// The room that a tower takes.
    static constexpr CircleColliderConfiguration TowerCollider {false, Fix::One};

    /// The slot's centre.
    FixVector2 Position;

    static JsonInfo GetJsonInfo();
};

/// A rectangle of the ground that hurts the monsters on it when the level names a danger area.
class DangerAreaInstanceConfiguration {
public:
    FixVector2 Min;
    FixVector2 Max;

    FixVector2 Position() const { return (Min + Max) / 2; }
    /// The part that hurts. It is smaller than the drawn rectangle.
    BoxColliderConfiguration Collider() const;

    static JsonInfo GetJsonInfo();
};

/// The ground of a battle: where the monsters walk and the towers stand.
class BattlefieldConfiguration {
public:
    BattlefieldConfigId Id;
    /// The corners of each monster path, from where they appear to the castle.
    List<List<FixVector2>> Paths;
    List<TowerSlotConfiguration> TowerSlots;
    List<DangerAreaInstanceConfiguration> DangerAreas;

    /// The paths as the monsters walk them, a waypoint about every two units.
    List<List<Waypoint>> WaypointsByPath;

    void Init() { CalculateWaypointData(); }
    void CalculateWaypointData();

    static JsonInfo GetJsonInfo();

private:
    List<Waypoint> CalculateWaypoints(const List<FixVector2>& path) const;
    List<PathObstacle> GetObstaclesCloseTo(FixVector2 waypoint) const;
};

} // namespace GameLogic
