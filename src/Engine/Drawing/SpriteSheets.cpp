/*
 * Finds free cells for a picture on the existing sheets, or on a new one, and queues its levels
 * for upload there. Ownership runs from the picture to the sheet: the returned place holds a Room,
 * the Room holds its Sheet, and the list here has weak pointers. Releasing the last Room of a
 * sheet therefore unloads its texture.
 */
#include "SpriteSheets.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"

#include <array>
#include <bit>

namespace Engine {

/// Space is allocated in square cells.
class SpriteSheets::Sheet {
public:
    // Columns must match the 64 bits of a row in Taken. A sheet has 1024 x 2048 pixels.
    static constexpr int CellSize = 16, Columns = 64, Rows = 128;

    Sheet()
        : Picture(World::Current().Resources().Own(
            std::make_unique<Texture>(Texture::Format::Colors, Columns * CellSize, Rows * CellSize, Levels)))
    {
    }
    ~Sheet()
    {
        if (Picture)
            World::Current().Resources().Unload(*Picture);
    }

    const Handle<Texture> Picture;
    /// A bit for each used cell.
    std::array<uint64_t, Rows> Taken {};
};

/// Some cells, freed by its destructor.
struct SpriteSheets::Room {
    std::shared_ptr<Sheet> Owner;
    int Row, Height;
    int Column;
    // The used columns as a mask, the same for each of the rows.
    uint64_t Columns;

    ~Room()
    {
        for (int i = Row; i < Row + Height; ++i)
            Owner->Taken[size_t(i)] &= ~Columns;
    }
};

std::shared_ptr<SpriteSheets::Room> SpriteSheets::Take(const std::shared_ptr<Sheet>& sheet, int width, int height)
{
    // Rounds up: 17 pixels need two cells.
    const auto cellsOf = [](int pixels) { return (pixels + Sheet::CellSize - 1) / Sheet::CellSize; };
    const int columns = cellsOf(width), rows = cellsOf(height);
    for (int row = 0; columns <= Sheet::Columns && row + rows <= Sheet::Rows; ++row) {
        const std::span<uint64_t> taken(&sheet->Taken[size_t(row)], size_t(rows));
        // Bit i stays set while column i is free in all rows that the picture would cover.
        uint64_t starts = ~uint64_t(0);
        for (const uint64_t cells : taken)
            starts &= ~cells;
        // Only cells followed by enough free ones.
        for (int i = 1; i < columns; ++i)
            starts &= starts >> 1;
        if (!starts)
            continue;
        const int column = std::countr_zero(starts);
        // Three columns from column 5 on: the shift right leaves 7, the shift left makes it 0xE0,
        // which is bits 5 to 7.
        const uint64_t cells = ~uint64_t(0) >> (Sheet::Columns - columns) << column;
        for (uint64_t& others : taken)
            others |= cells;
        return std::shared_ptr<Room>(new Room {sheet, row, rows, column, cells});
    }
    return nullptr;
}

SpriteSheets::Place SpriteSheets::Add(std::vector<Texture::Level> levels)
{
    const int width = levels.at(0).Width, height = levels[0].Height;
    std::erase_if(_sheets, [](const std::weak_ptr<Sheet>& sheet) { return sheet.expired(); });
    std::shared_ptr<Room> room;
    for (size_t i = 0; i < _sheets.size() && !room; ++i)
        room = Take(_sheets[i].lock(), width, height);
    if (!room) {
        const auto sheet = std::make_shared<Sheet>();
        room = Take(sheet, width, height);
        _sheets.emplace_back(sheet);
    }
    // On a throw, a Room already taken frees its cells again.
    if (!room || levels.size() != Levels)
        throw Support::ArgumentException("The picture does not fit onto a sheet.");

    const Handle<Texture>& picture = room->Owner->Picture;
    const int x = room->Column * Sheet::CellSize, y = room->Row * Sheet::CellSize;
    // Cells of 16 pixels keep the corner whole at each level: column 3 starts at 48, 24 and 12.
    for (int i = 0; i < Levels; ++i)
        picture->SetPart(x >> i, y >> i, std::move(levels[size_t(i)]), i);
    return {picture, x, y, std::move(room)};
}

} // namespace Engine
