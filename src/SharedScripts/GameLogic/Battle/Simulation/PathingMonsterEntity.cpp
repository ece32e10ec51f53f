/*
 * Walks a monster along the waypoints of a path, in a lane given by its offset from the center.
 * While the state is Pathing, Tick sets the velocity towards the target and counts down to the
 * next waypoint; pushes and halts are left to the base class. Monsters that navigate towards the
 * center move one lane inwards at each new waypoint and one outwards when they take too long.
 * After a push or resurrection, Recover may choose a new waypoint or even another path. MoveBack
 * and MoveForward place the monster directly on the path.
 */
#include "GameLogic/Battle/Simulation/PathingMonsterEntity.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "Support/IntSharedUtils.h"

namespace GameLogic {

namespace {

/// How many waypoints behind the current one the search for the best one begins.
constexpr int PathingPreviousWaypointsChecked = 2;
/// A waypoint this near on the own path is good enough.
constexpr Fix PathingCloseByWaypointDistanceSquared = Fix::FromInt(9);
/// Farther lanes are not chosen on the way round a crowd.
constexpr int MaxDynamicOffset = 8;

} // namespace

PathingMonsterEntity::PathingMonsterEntity(GameLogic::Suid suid, IEntitySimulation& entitySimulation,
    Ref<MonsterDefinition> definition, IMonsterView& view, IMonsterDataRecorder& recorder, FixVector2 position,
    const PathStart& start, bool isMinion, Fix energyPerShare)
    : MonsterEntity(suid, entitySimulation, std::move(definition), view, recorder, position, isMinion, energyPerShare),
      _paths(entitySimulation.BattlefieldConfig->WaypointsByPath),
      _waypoints(&_paths[start.PathIndex]),
      _pathIndex(start.PathIndex),
      _offset(start.WaypointOffset),
      _positionOffset(start.PositionOffset),
      _navigateTowardsCenter(start.NavigateTowardsCenter)
{
}

FixVector2 PathingMonsterEntity::LaneAt(int waypointIndex) const
{
    return (*_waypoints)[waypointIndex].GetPositionByOffset(_offset);
}

Fix PathingMonsterEntity::DistanceToNextWaypointSquared() const
{
    return FixVector2::DistanceSquared(Position, LaneAt(_waypointIndex));
}

// Walking.

void PathingMonsterEntity::Tick()
{
    // Runs before the base tick, so a push that ends there leads to walking only in the next tick.
    // A dead monster that waits for its resurrection stands still.
    if (State() == MonsterStateType::Pathing) {
        if (IsAlive())
            Walk();
        else
            Velocity = FixVector2::Zero;
    }
    MonsterEntity::Tick();
}

void PathingMonsterEntity::Walk()
{
    const FixVector2 way = Target() - Position;
    const Fix distance = FixVector2::LengthExpensive(way);
    // A slow of 0.25 leaves 0.75 of the speed, so a monster with speed 0.4 moves 0.3 in a tick.
    const Fix slowMultiplier = 1 - StatusEffectRegistry.GetAttributeValue(StatusEffectAttributeType::Slow);
    _lastPathingVelocity = way / distance * BaseDefinition->MovementSpeed * slowMultiplier;
    View().UpdateSlowMultiplier(slowMultiplier);
    Velocity = _lastPathingVelocity;

    // The timer restarts at each new waypoint. If 20 ticks were estimated, the 21st walked tick
    // without reaching the next one counts as being stuck and changes the lane.
    if (_navigateTowardsCenter && --_navigateToCenterFailTimerTicks < 0) {
        MoveFurtherFromCenter();
        _navigateToCenterFailTimerTicks = _estimatedTicksToNextWaypoint;
    }
    CountDownToNextWaypoint(distance);
}

void PathingMonsterEntity::CountDownToNextWaypoint(Fix distance)
{
    // Below 0, no countdown is running. It starts once the monster is near and is then fixed, so a
    // crowd that holds the monster off the exact point can't keep it from moving on.
    if (_ticksToMinWaypointRadius < 0) {
        if (distance >= BattleConfig().WaypointAlmostReachedRadius)
            return;
        _ticksToMinWaypointRadius = GetTicksToWaypoint(distance);
        if (_ticksToMinWaypointRadius < 0)
            return;
    }
    // The decrement happens in any case and leaves -1 after the last tick, ready for the next
    // countdown. A count of 2 advances the waypoint two ticks after it was set. At the last
    // waypoint, the index stays.
    if (_ticksToMinWaypointRadius-- == 0 && _waypointIndex + 1 < _waypoints->Count())
        IncreaseWaypoint();
}

void PathingMonsterEntity::IncreaseWaypoint()
{
    ++_waypointIndex;
    if (!_navigateTowardsCenter)
        return;
    // The lane changes before the estimate, so that the time is measured for the new target.
    MoveCloserToCenter();
    _estimatedTicksToNextWaypoint = GetTicksToWaypoint(FixVector2::DistanceExpensive(Position, Target()));
    _navigateToCenterFailTimerTicks = _estimatedTicksToNextWaypoint;
}

void PathingMonsterEntity::MoveCloserToCenter()
{
    // Offset 3 becomes 2 and -3 becomes -2; a monster in the center stays there.
    _offset -= IntSharedUtils::Compare(_offset, 0);
}

void PathingMonsterEntity::MoveFurtherFromCenter()
{
    // A monster in the center has no side to move to and keeps its lane. One that started beyond
    // the limit is not brought back, only kept from going farther.
    if (std::abs(_offset) < MaxDynamicOffset)
        _offset += IntSharedUtils::Compare(_offset, 0);
}

int PathingMonsterEntity::GetTicksToWaypoint(Fix distance) const
{
    // Inside the reached radius, the result is 0. Slow effects are not counted: 1 unit outside it
    // at speed 0.4 gives 2 ticks.
    const Fix way = Fix::Max(Fix::Zero, distance - BattleConfig().WaypointReachedRadius);
    return Fix::FloorToInt(way / BaseDefinition->MovementSpeed);
}

// Finding back to a path.

void PathingMonsterEntity::Recover()
{
    // TickPush and Resurrect come here through the virtual call. Dumb monsters keep the waypoint
    // they had.
    if (BaseDefinition->PathingType != PathingType::Dumb)
        SetToBestWaypoint();
    MonsterEntity::Recover();
}

void PathingMonsterEntity::SetToBestWaypoint()
{
    // A smart monster looks at all paths, beginning with its own; the others stay on theirs.
    const int pathsCount = BaseDefinition->PathingType == PathingType::Smart ? _paths.Count() : 1;
    int bestPath = _pathIndex;
    int bestWaypoint = _waypointIndex;
    std::optional<Fix> best;
    for (int i = 0; i < pathsCount; ++i) {
        const int path = (_pathIndex + i) % _paths.Count();
        const List<Waypoint>& waypoints = _paths[path];
        for (int j = 0; j < waypoints.Count(); ++j) {
            // Begins a little behind and wraps round: at waypoint 5 of 8, the order is 3, 4, 5, 6,
            // 7, 0, 1, 2. The remainder also keeps the index valid on shorter paths.
            const int candidate = std::max(0, j + _waypointIndex - PathingPreviousWaypointsChecked) % waypoints.Count();
            const Fix distance
                = FixVector2::DistanceSquared(Position, waypoints[candidate].GetPositionByOffset(_offset));
            const bool isCloseBy = best && *best <= PathingCloseByWaypointDistanceSquared;
            // Stops early on the own path, so that a later bend passing nearby is not taken as a
            // shortcut. If waypoint 4 was close by, the monster heads for 5, and the search ends
            // at 7 unless that is nearer.
            if (i == 0 && isCloseBy && candidate > bestWaypoint + 1 && distance >= *best)
                return ChooseWaypoint(bestPath, bestWaypoint);
            // Equal distances keep the earlier find. Once the best is within 3 units, no other
            // path replaces it.
            if (best && (distance >= *best || (i > 0 && isCloseBy)))
                continue;
            best = distance;
            bestPath = path;
            // The closest waypoint may lie behind the monster, so it heads for the one after.
            bestWaypoint = std::min(candidate + 1, waypoints.Count() - 1);
        }
    }
    ChooseWaypoint(bestPath, bestWaypoint);
}

void PathingMonsterEntity::ChooseWaypoint(int path, int waypoint)
{
    _pathIndex = path;
    _waypoints = &_paths[path];
    _waypointIndex = waypoint;
    // A countdown that was running belonged to the old waypoint and would skip the new one too
    // early.
    _ticksToMinWaypointRadius = -1;
}

// What others ask and do.

FixVector2 PathingMonsterEntity::EstimatedFuturePosition(int ticks) const
{
    // Assumes that the monster keeps its last walking velocity, so turns at waypoints are not
    // foreseen.
    if (!IsBeingPushed())
        return Position + _lastPathingVelocity * ticks;
    const Fix decay = BattleConfig().DefaultPushSpeedDecay;
    // A push of speed 1 with a decay of 0.25 lasts 4 ticks. Of 10 ticks asked for, the other 6 are
    // walked towards the target at the speed without slow effects.
    const int pushTicks = std::min(Fix::FloorToInt(PushSpeed() / decay), ticks);
    const FixVector2 pushed = Position + PushDirection() * Fix::Max(Fix::Zero, pushTicks * (PushSpeed() - decay));
    if (ticks <= pushTicks)
        return pushed;
    return pushed
        + FixVector2::NormalizeExpensive(Target() - pushed) * BaseDefinition->MovementSpeed * (ticks - pushTicks);
}

void PathingMonsterEntity::MoveBack(Fix distance)
{
    // The first leg is measured towards the waypoint ahead, but the monster then heads for the one after the leg's end.
    // The server does the same, so this must stay.
    Velocity = FixVector2::Zero;
    // Uses up the distance leg by leg. With 5 to go and a first leg of 3, 2 remain; on a next leg
    // of 4, the monster lands halfway.
    for (int i = _waypointIndex; i >= 0; --i) {
        const bool isFirst = i == _waypointIndex;
        const Waypoint& waypoint = (*_waypoints)[i];
        const Fix leg
            = isFirst ? FixVector2::DistanceExpensive(Position, waypoint.Position) : waypoint.DistanceToNextPoint;
        if (distance < leg)
            return PlaceBetween(isFirst ? Position : LaneAt(i + 1), i, distance / leg);
        distance -= leg;
    }
    // The distance reaches beyond the path, so the monster starts again at its beginning.
    Position = LaneAt(0);
    _waypointIndex = 0;
}

void PathingMonsterEntity::MoveForward(Fix distance)
{
    // The jump replaces the step, so a MoveTick that follows adds no old velocity.
    Velocity = FixVector2::Zero;
    for (int i = _waypointIndex; i < _waypoints->Count(); ++i) {
        const bool isFirst = i == _waypointIndex;
        const Waypoint& waypoint = (*_waypoints)[i];
        const Fix leg
            = isFirst ? FixVector2::DistanceExpensive(Position, waypoint.Position) : waypoint.DistanceToNextPoint;
        if (distance < leg)
            return PlaceBetween(isFirst ? Position : LaneAt(i - 1), i, distance / leg);
        distance -= leg;
    }
}

void PathingMonsterEntity::PlaceBetween(FixVector2 from, int waypointIndex, Fix part)
{
    Position = FixVector2::Lerp(from, LaneAt(waypointIndex), part);
    // The limit keeps the index valid when the monster is placed at the last waypoint's leg.
    _waypointIndex = std::min(waypointIndex + 1, _waypoints->Count() - 1);
}

} // namespace GameLogic
