#pragma once

#include "GameLogic/Battle/ColliderConfiguration.h"
#include "Support/List.h"

#include <array>

namespace GameLogic {

class EntityCollider;

/// Tells which colliders may touch, by numbers of the caller's. It knows too many rather than too few.
///
/// Circles of a radius up to 1 lie in cells of two units, so whoever touches one lies in the same cell or in one beside
/// it. Everything else counts as near to everybody.
class CollisionGrid {
public:
    /// Empties the grid for numbers below the count.
    void Reset(int count);

    void Insert(int number, const EntityCollider& collider);
    /// Follows a collider that has moved.
    void Update(int number, const EntityCollider& collider);

    /// Marks all that may touch the collider, in addition to those that are marked already.
    void MarkNear(const EntityCollider& collider);
    /// Takes the mark off the lowest number from one on, or the highest up to one, and gives it; -1 when none is left.
    int TakeNext(int from);
    int TakePrevious(int from);
    void ClearMarks();

    /// While the cell of a collider stays the same, so do those who may touch it.
    static int CellOf(const EntityCollider& collider);

private:
    static constexpr int CellsPerSide = 16;
    static constexpr int Everywhere = -1;
    static constexpr int NoNumber = -1;

    using Bits = std::vector<uint64_t>;

    void Link(int number, int cell);
    void Unlink(int number);

    /// The first number in each cell, and the next one for each number.
    std::array<int, CellsPerSide * CellsPerSide> _first;
    std::vector<int> _next;
    std::vector<int> _cells;
    Bits _everywhere;
    Bits _inserted;
    Bits _marks;
};

} // namespace GameLogic
