#pragma once

#include "GameLogic/Battle/Simulation/MonsterEntity.h"

namespace GameLogic {

class Waypoint;

/// The start of a monster on its path.
struct PathStart {
    int PathIndex = 0;
    /// The lane, in steps to the side.
    int WaypointOffset = 0;
    /// The distance from its position in the formation.
    FixVector2 PositionOffset;
    /// Moves towards the middle lane, from waypoint to waypoint.
    bool NavigateTowardsCenter = false;
};

/// A monster that walks along a path to the castle, from waypoint to waypoint.
class PathingMonsterEntity final : public MonsterEntity {
public:
    PathingMonsterEntity(GameLogic::Suid suid, IEntitySimulation& entitySimulation, Ref<MonsterDefinition> definition,
        IMonsterView& view, IMonsterDataRecorder& recorder, FixVector2 position, const PathStart& start, bool isMinion,
        Fix energyPerShare);

    /// Finds the best waypoint for the current position.
    void SetToBestWaypoint();
    void Recover() override;

    int WaypointDistanceFromCastle() const override { return _waypoints->Count() - _waypointIndex; }
    Fix DistanceToNextWaypointSquared() const override;
    int PathIndex() const override { return _pathIndex; }
    int WaypointOffset() const override { return _offset; }
    bool NavigatesTowardsCenter() const override { return _navigateTowardsCenter; }
    FixVector2 EstimatedFuturePosition(int ticks) const override;
    void MoveBack(Fix distance) override;
    void MoveForward(Fix distance) override;

    void Tick() override;

private:
    void Walk();
    void CountDownToNextWaypoint(Fix distance);
    void IncreaseWaypoint();
    void MoveCloserToCenter();
    void MoveFurtherFromCenter();
    /// At the monster's speed without a slow.
    int GetTicksToWaypoint(Fix distance) const;

    /// The position of a waypoint in the monster's lane.
    FixVector2 LaneAt(int waypointIndex) const;
    FixVector2 Target() const { return LaneAt(_waypointIndex) + _positionOffset; }
    void ChooseWaypoint(int path, int waypoint);
    void PlaceBetween(FixVector2 from, int waypointIndex, Fix part);

    const List<List<Waypoint>>& _paths;
    /// The current path, and the next waypoint on it.
    const List<Waypoint>* _waypoints;
    int _pathIndex;
    int _waypointIndex = 0;
    int _offset;
    const FixVector2 _positionOffset;
    const bool _navigateTowardsCenter;

    /// Ticks until the waypoint counts as reached, or -1 while it is not near.
    int _ticksToMinWaypointRadius = -1;
    FixVector2 _lastPathingVelocity;

    /// Ticks until the monster gives up moving towards the middle lane.
    int _navigateToCenterFailTimerTicks = INT32_MAX;
    int _estimatedTicksToNextWaypoint = 0;
};

} // namespace GameLogic
