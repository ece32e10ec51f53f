#include "GameLogic/Battle/Simulation/CollisionGrid.h"

#include "GameLogic/Battle/Simulation/EntityCollider.h"

#include <bit>

namespace GameLogic {

namespace {

constexpr int BitsPerWord = 64;

void SetBit(std::vector<uint64_t>& bits, int number)
{
    bits[size_t(number / BitsPerWord)] |= uint64_t(1) << number % BitsPerWord;
}

} // namespace

void CollisionGrid::Reset(int count)
{
    const size_t words = size_t(count / BitsPerWord + 1);
    _first.fill(NoNumber);
    _next.resize(size_t(count));
    _cells.resize(size_t(count));
    _everywhere.assign(words, 0);
    _inserted.assign(words, 0);
    _marks.assign(words, 0);
}

int CollisionGrid::CellOf(const EntityCollider& collider)
{
    if (collider.Config().Type != ColliderType::Circle || collider.Config().Radius > Fix::One)
        return Everywhere;
    // Two units are one bit more than the fraction. Cells that are 32 units apart share a place, which only marks more.
    const FixVector2 position = collider.Position();
    const int column = int(position.GetRawX() >> (Fixed64::Shift + 1)) & (CellsPerSide - 1);
    const int row = int(position.GetRawY() >> (Fixed64::Shift + 1)) & (CellsPerSide - 1);
    return row * CellsPerSide + column;
}

void CollisionGrid::Insert(int number, const EntityCollider& collider)
{
    SetBit(_inserted, number);
    const int cell = CellOf(collider);
    if (cell == Everywhere)
        SetBit(_everywhere, number);
    Link(number, cell);
}

void CollisionGrid::Update(int number, const EntityCollider& collider)
{
    const int cell = CellOf(collider);
    if (cell == _cells[size_t(number)])
        return;
    Unlink(number);
    Link(number, cell);
}

void CollisionGrid::Link(int number, int cell)
{
    _cells[size_t(number)] = cell;
    if (cell == Everywhere)
        return;
    _next[size_t(number)] = _first[size_t(cell)];
    _first[size_t(cell)] = number;
}

void CollisionGrid::Unlink(int number)
{
    int* link = &_first[size_t(_cells[size_t(number)])];
    while (*link != number)
        link = &_next[size_t(*link)];
    *link = _next[size_t(number)];
}

void CollisionGrid::MarkNear(const EntityCollider& collider)
{
    const int cell = CellOf(collider);
    const Bits& always = cell == Everywhere ? _inserted : _everywhere;
    for (size_t i = 0; i < _marks.size(); ++i)
        _marks[i] |= always[i];
    if (cell == Everywhere)
        return;
    for (int row = cell / CellsPerSide - 1; row <= cell / CellsPerSide + 1; ++row) {
        for (int column = cell % CellsPerSide - 1; column <= cell % CellsPerSide + 1; ++column) {
            const int near = (row & (CellsPerSide - 1)) * CellsPerSide + (column & (CellsPerSide - 1));
            for (int number = _first[size_t(near)]; number != NoNumber; number = _next[size_t(number)])
                SetBit(_marks, number);
        }
    }
}

int CollisionGrid::TakeNext(int from)
{
    uint64_t mask = ~uint64_t(0) << from % BitsPerWord;
    for (size_t word = size_t(from / BitsPerWord); word < _marks.size(); ++word, mask = ~uint64_t(0)) {
        const uint64_t bits = _marks[word] & mask;
        if (bits == 0)
            continue;
        _marks[word] &= ~(bits & -bits);
        return int(word) * BitsPerWord + std::countr_zero(bits);
    }
    return NoNumber;
}

int CollisionGrid::TakePrevious(int from)
{
    uint64_t mask = ~uint64_t(0) >> (BitsPerWord - 1 - from % BitsPerWord);
    for (int word = from / BitsPerWord; word >= 0; --word, mask = ~uint64_t(0)) {
        const uint64_t bits = _marks[size_t(word)] & mask;
        if (bits == 0)
            continue;
        const int bit = BitsPerWord - 1 - std::countl_zero(bits);
        _marks[size_t(word)] &= ~(uint64_t(1) << bit);
        return word * BitsPerWord + bit;
    }
    return NoNumber;
}

void CollisionGrid::ClearMarks()
{
    std::fill(_marks.begin(), _marks.end(), 0);
}

} // namespace GameLogic
