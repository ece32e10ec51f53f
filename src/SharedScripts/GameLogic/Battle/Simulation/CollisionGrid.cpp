/*
 * Keeps circles in linked lists, one for each grid cell, and colliders that are too large or not
 * circles in a separate list. Numbers follow the order of insertion, and every list is sorted by
 * them. A caller that passes each result of FindTouching back as the next limit therefore visits
 * the touching colliders from the highest number to the lowest. Positions are copies, so Update
 * must follow each move.
 */
#include "GameLogic/Battle/Simulation/CollisionGrid.h"

#include "GameLogic/Battle/Simulation/CollisionSolver.h"
#include "GameLogic/Battle/Simulation/EntityCollider.h"

namespace GameLogic {

namespace {

constexpr int NoCell = -1;

} // namespace

void CollisionGrid::Clear()
{
    _entries.Clear();
    _others.Clear();
    _cells.fill(NoNumber);
    _largestRadius = Fix::Zero;
}

void CollisionGrid::Insert(EntityCollider& collider)
{
    const int number = _entries.Count();
    const bool isCircle = collider.Config().Type == ColliderType::Circle;
    // Other shapes are tested against every collider.
    const Fix radius = isCircle ? collider.Config().Radius : Fix::MaxValue;
    _entries.Add({&collider, collider.Position(), radius, NoCell, NoNumber});
    // A circle in a cell has a radius of at most 2, which keeps the search area small.
    if (radius > Fix::FromInt(CellWidth / 2))
        return _others.Add(number);
    _largestRadius = Fix::Max(_largestRadius, radius);
    Link(number, CellOf(collider.Position()));
}

void CollisionGrid::Update(int number)
{
    Entry& entry = _entries[number];
    entry.Position = entry.Collider->Position();
    if (entry.Cell == NoCell)
        return;
    if (const int cell = CellOf(entry.Position); cell != entry.Cell) {
        Unlink(number);
        Link(number, cell);
    }
}

void CollisionGrid::Link(int number, int cell)
{
    // Walks to the first lower number, so that the cell stays sorted from high to low. The end
    // mark -1 is below every number and stops the walk.
    int* link = &_cells[size_t(cell)];
    while (*link > number)
        link = &_entries[*link].Next;
    _entries[number].Cell = cell;
    _entries[number].Next = *link;
    *link = number;
}

// The number must be in the list of its cell, as the search has no other end.
void CollisionGrid::Unlink(int number)
{
    int* link = &_cells[size_t(_entries[number].Cell)];
    while (*link != number)
        link = &_entries[*link].Next;
    *link = _entries[number].Next;
}

int CollisionGrid::FindTouching(const EntityCollider& collider, int below) const
{
    const FixVector2 position = collider.Position();
    const bool isCircle = collider.Config().Type == ColliderType::Circle;
    const Fix radius = collider.Config().Radius;
    const auto touches = [&](const Entry& entry) {
        return !isCircle || entry.Radius == Fix::MaxValue
            || CollisionSolver::SolveCirclesIntersection(position - entry.Position, radius, entry.Radius);
    };

    int found = NoNumber;
    // This list ascends, so the first match from the back is the highest.
    for (int i = _others.Count() - 1; i >= 0 && found == NoNumber; --i) {
        if (_others[i] < below && touches(_entries[_others[i]]))
            found = _others[i];
    }

    const Fix reach = radius + _largestRadius;
    // From a reach of 60 on, all cells are searched. Below that, the area spans at most 31 of the
    // 32 lines, so no cell comes up twice though the grid repeats.
    const bool isEverywhere = !isCircle || reach >= Fix::FromInt(CellWidth * (CellsPerSide / 2 - 1));
    // With x = 5 and a reach of 3, the columns of 2 to 8 are searched, which are 0 to 2.
    const int left = isEverywhere ? 0 : LineOf(position.GetX() - reach);
    const int right = isEverywhere ? CellsPerSide - 1 : LineOf(position.GetX() + reach);
    const int bottom = isEverywhere ? 0 : LineOf(position.GetY() - reach);
    const int top = isEverywhere ? CellsPerSide - 1 : LineOf(position.GetY() + reach);
    for (int row = bottom; row <= top; ++row) {
        for (int column = left; column <= right; ++column) {
            int number = _cells[size_t(CellAt(column, row))];
            while (number >= below)
                number = _entries[number].Next;
            // Numbers only fall along the list, so the walk can stop at the best one found so far.
            while (number > found && !touches(_entries[number]))
                number = _entries[number].Next;
            found = std::max(found, number);
        }
    }
    return found;
}

} // namespace GameLogic
