#pragma once

#include "Support/FixVector2.h"
#include "Support/List.h"

#include <array>

namespace GameLogic {

using namespace Support;

class EntityCollider;

/// Finds the colliders that touch a given one without testing all.
///
/// A circle lies in the cell of its centre, unless it is larger than a cell.
class CollisionGrid {
public:
    CollisionGrid() { Clear(); }

    void Clear();
    int Count() const { return _entries.Count(); }
    /// Colliders are numbered from 0 on.
    void Insert(EntityCollider& collider);
    EntityCollider& operator[](int number) const { return *_entries[number].Collider; }
    /// Follows a collider that has moved.
    void Update(int number);

    /// The highest number below one whose collider touches, or may touch, the given one; -1 when there is none.
    int FindTouching(const EntityCollider& collider, int below) const;

private:
    /// Cells are 4 units wide. Battles have few colliders, so most cells would be empty if they were narrow.
    static constexpr int CellWidthBits = 2;
    static constexpr int CellWidth = 1 << CellWidthBits;
    /// The grid repeats itself, so a cell also holds colliders that are far apart.
    static constexpr int CellsPerSide = 32;
    static constexpr int NoNumber = -1;

    struct Entry {
        EntityCollider* Collider;
        FixVector2 Position;
        Fix Radius;
        int Cell;
        /// The next lower number in the cell.
        int Next;
    };

    static int CellAt(int column, int row)
    {
        return (row & (CellsPerSide - 1)) * CellsPerSide + (column & (CellsPerSide - 1));
    }
    /// The column of an x or the row of a y.
    static int LineOf(Fix coordinate) { return Fix::FloorToInt(coordinate) >> CellWidthBits; }
    static int CellOf(FixVector2 position) { return CellAt(LineOf(position.GetX()), LineOf(position.GetY())); }
    void Link(int number, int cell);
    void Unlink(int number);

    List<Entry> _entries;
    /// The highest number in each cell.
    std::array<int, CellsPerSide * CellsPerSide> _cells;
    Fix _largestRadius;
    /// Colliders that don't fit into a cell.
    List<int> _others;
};

} // namespace GameLogic
