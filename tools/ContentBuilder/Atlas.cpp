/*
 * Packs painted sprites into as few textures as it can and writes each texture with its smaller
 * levels, plus one table row per sprite that tells where it lies. Pack tries several page widths
 * and keeps the best pages together with the places of the sprites; Write then draws the sprites
 * there, so it has to come second. Sprites, paintings and places belong together by index
 * throughout. Cells are whole multiples of the grid, so their edges fall between pixels on the
 * smaller levels too.
 */
#include "Atlas.h"

#include "Support/Exception.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <numeric>

namespace ContentBuilder {

namespace {

/// Every phone's graphics chip takes textures of this size.
constexpr int LargestSize = 2048;

/// A texture comes in this many sizes, each half the one before, so that a small picture of a large drawing stays calm.
constexpr int Levels = 3;

/// Sprites lie on a grid of the smallest level's pixels.
constexpr int Grid = 1 << (Levels - 1);

// Rounds up to a multiple of 4: 5 becomes 8, and 8 stays 8.
int UpToGrid(int size)
{
    return (size + Grid - 1) / Grid * Grid;
}

/// A texture that is being filled. Its outline is kept as one height per column of the grid, and a cell goes where it
/// lies lowest.
class Page {
public:
    // The width has to be a multiple of Grid, or the rest of it is lost.
    explicit Page(int width) : _heights(size_t(width / Grid)) { }

    // Finds the place for a cell and raises the outline there. Returns false, with x and y
    // untouched, if the page is closed or has no room. Width and height have to be multiples of
    // Grid.
    bool Place(int width, int height, int& x, int& y)
    {
        if (_isClosed)
            return false;
        const size_t columns = size_t(width / Grid);
        // One more than the lowest place that still fits: for a height of 100 it is 1949, so a top
        // of 1948 is taken and the cell ends exactly at 2048.
        int lowest = LargestSize - height + 1;
        size_t best = _heights.size();
        for (size_t i = 0; i + columns <= _heights.size(); ++i) {
            // A cell rests on the highest of the columns that it covers; gaps beneath it stay
            // unused. Among equally low places the leftmost wins.
            const int top = *std::max_element(_heights.begin() + long(i), _heights.begin() + long(i + columns));
            if (top < lowest)
                lowest = top, best = i;
        }
        if (best == _heights.size())
            return false;
        std::fill_n(_heights.begin() + long(best), columns, lowest + height);
        x = int(best) * Grid, y = lowest;
        return true;
    }

    /// Takes no more sprites.
    void Close() { _isClosed = true; }

    int Width() const { return int(_heights.size()) * Grid; }
    int Height() const { return *std::max_element(_heights.begin(), _heights.end()); }

private:
    // In pixels, although each entry stands for a column of Grid pixels.
    std::vector<int> _heights;
    bool _isClosed = false;
};

struct Placed {
    size_t Page = 0;
    int X = 0, Y = 0;
};

/// How far a sprite keeps away from its neighbours.
int MarginOf(const SpriteSource& sprite)
{
    // Two ordinary neighbours are thus at least 4 pixels apart, which is one pixel of the smallest
    // level. A tile has that distance on its own side alone, and a sprite with its own page needs
    // none.
    return sprite.IsAlone ? 0 : sprite.IsTile ? Grid : Grid / 2;
}

struct Area {
    int Left, Top, Width, Height;
};

/// Fills a cell with the outermost pixels of the sprite in it, so that nothing else shines through at its edges.
void Extrude(Picture& page, const Area& cell, const Area& sprite)
{
    for (int y = cell.Top; y < cell.Top + cell.Height; ++y) {
        for (int x = cell.Left; x < cell.Left + cell.Width; ++x) {
            // With a sprite from 4 to 13, column 0 copies from 4 and column 15 from 13. Pixels
            // inside the sprite map to themselves, so the source stays intact while the page
            // changes. The sprite needs at least one pixel.
            const uint8_t* from = page.At(std::clamp(x, sprite.Left, sprite.Left + sprite.Width - 1),
                std::clamp(y, sprite.Top, sprite.Top + sprite.Height - 1));
            std::copy_n(from, 4, page.At(x, y));
        }
    }
}

/// Writes the texture and its smaller levels in the container that graphics tools call KTX, the lowest row first.
void WriteTexture(const std::filesystem::path& file, Picture picture)
{
    std::filesystem::create_directories(file.parent_path());
    std::ofstream stream(file, std::ios::binary);
    const auto write = [&](std::initializer_list<uint32_t> numbers) {
        stream.write(reinterpret_cast<const char*>(numbers.begin()), long(numbers.size() * sizeof(uint32_t)));
    };
    constexpr uint32_t bytes = 0x1401, rgba = 0x1908, rgba8 = 0x8058;
    stream.write("\xABKTX 11\xBB\r\n\x1A\n", 12);
    write({0x04030201, bytes, 1, rgba, rgba8, rgba, uint32_t(picture.Width), uint32_t(picture.Height), 0, 0, 1, Levels,
        0});
    // Each level is its size in bytes followed by its rows. Halving works on the function's own
    // copy of the picture, and sides that are multiples of 4 can be halved twice without a
    // remainder.
    for (int level = 0; level < Levels; ++level) {
        if (level > 0)
            picture = Halve(picture);
        write({uint32_t(picture.Pixels.size())});
        for (int y = picture.Height - 1; y >= 0; --y)
            stream.write(reinterpret_cast<const char*>(picture.At(0, y)), picture.Width * 4);
    }
    // A stream that has failed stays failed, so this one test also covers opening the file and all
    // writes before.
    if (!stream.flush())
        throw Support::Exception("\"" + file.string() + "\" cannot be written");
}

class Atlas {
public:
    Atlas(const std::vector<SpriteSource>& sprites, const std::vector<PaintedSprite>& painted)
        : _sprites(sprites), _painted(painted), _placed(sprites.size())
    {
    }

    void Pack()
    {
        std::vector<size_t> order(_sprites.size());
        std::iota(order.begin(), order.end(), 0);
        // Tall sprites go first, and those of equal height keep their order, so the same input
        // gives the same atlas.
        std::stable_sort(order.begin(), order.end(),
            [&](size_t a, size_t b) { return _painted[a].Image.Height > _painted[b].Image.Height; });
        // Long sprites fit badly into some widths, so the one that needs the fewest and smallest pages is taken.
        constexpr int Step = 128;
        std::vector<Page> bestPages;
        std::vector<Placed> bestPlaces;
        // Starts at the widest cell, so each shared page can hold every shared sprite. The bound
        // lies one step beyond the largest size so that the full width gets its turn: from 300 the
        // last steps are 1964 and 2092, which is cut to 2048.
        for (int width = WidestCell(); width < LargestSize + Step; width += Step) {
            _pages.clear();
            for (const size_t i : order)
                Place(i, std::min(width, LargestSize));
            // Fewer pages win even if their area is larger; area decides only between equal
            // numbers, and on a tie the narrower width stays. The places are saved too, since the
            // next try overwrites them.
            if (bestPages.empty() || SizeOf(_pages) < SizeOf(bestPages)) {
                bestPages = _pages;
                bestPlaces = _placed;
            }
        }
        _pages = bestPages;
        _placed = bestPlaces;
    }

    void Write(const std::string& name, const std::filesystem::path& folder, std::ostream& table) const
    {
        std::vector<Picture> pictures;
        for (const Page& page : _pages)
            pictures.emplace_back(page.Width(), UpToGrid(page.Height()));
        std::vector<std::string> files;
        for (size_t i = 0; i < pictures.size(); ++i)
            files.push_back(name + "-" + std::to_string(i));
        for (size_t i = 0; i < _sprites.size(); ++i) {
            const size_t page = _placed[i].Page;
            // A sprite that is alone gives its page its own name. Nothing else lies on that page,
            // so no row with the numbered name has been written for it.
            if (_sprites[i].IsAlone)
                files[page] = _sprites[i].Name;
            WriteSprite(i, pictures[page], files[page], table);
        }
        for (size_t i = 0; i < pictures.size(); ++i)
            WriteTexture(folder / (files[i] + ".ktx"), std::move(pictures[i]));
    }

private:
    const std::vector<SpriteSource>& _sprites;
    const std::vector<PaintedSprite>& _painted;
    std::vector<Placed> _placed;
    std::vector<Page> _pages;

    // An ordinary sprite 101 pixels wide gets 101 + 4, rounded up to 108; a tile gets 101 + 8,
    // rounded up to 112.
    int CellWidth(size_t i) const { return UpToGrid(_painted[i].Image.Width + 2 * MarginOf(_sprites[i])); }
    int CellHeight(size_t i) const { return UpToGrid(_painted[i].Image.Height + 2 * MarginOf(_sprites[i])); }

    int WidestCell() const
    {
        int widest = 0;
        // Sprites that are alone do not count, as their page takes its width from their own cell.
        for (size_t i = 0; i < _sprites.size(); ++i)
            widest = std::max(widest, _sprites[i].IsAlone ? 0 : CellWidth(i));
        return widest;
    }

    // Pairs compare by their first value and then by the second, so the number of pages comes
    // before the area.
    static std::pair<size_t, int> SizeOf(const std::vector<Page>& pages)
    {
        int area = 0;
        for (const Page& page : pages)
            area += page.Width() * page.Height();
        return {pages.size(), area};
    }

    void Place(size_t i, int pageWidth)
    {
        const int width = CellWidth(i), height = CellHeight(i);
        Placed& placed = _placed[i];
        if (width > LargestSize || height > LargestSize)
            throw Support::Exception("\"" + _sprites[i].Name + "\" is too large");
        const bool isAlone = _sprites[i].IsAlone;
        // Earlier pages are tried first, so small sprites can fill gaps that larger ones left. A
        // sprite that is alone skips them and gets a new page.
        for (placed.Page = 0; placed.Page < _pages.size() && !isAlone; ++placed.Page) {
            if (_pages[placed.Page].Place(width, height, placed.X, placed.Y))
                return;
        }
        placed.Page = _pages.size();
        _pages.emplace_back(isAlone ? width : pageWidth);
        // Cannot fail: the new page is empty, at least as wide as the cell, and the height was
        // checked above.
        _pages.back().Place(width, height, placed.X, placed.Y);
        if (isAlone)
            _pages.back().Close();
    }

    void WriteSprite(size_t i, Picture& page, const std::string& file, std::ostream& table) const
    {
        const SpriteSource& sprite = _sprites[i];
        const PaintedSprite& painted = _painted[i];
        const int margin = MarginOf(sprite);
        const int left = _placed[i].X + margin, top = _placed[i].Y + margin;
        DrawOver(page, painted.Image, left, top);
        // The margin of a tile and the rounding at the right and bottom edges get the colours of
        // the sprite's edge. Ordinary sprites leave their margin as it is.
        if (sprite.IsTile || sprite.IsAlone)
            Extrude(page, {_placed[i].X, _placed[i].Y, CellWidth(i), CellHeight(i)},
                {left, top, painted.Image.Width, painted.Image.Height});

        const auto& [borderTop, borderRight, borderBottom, borderLeft] = sprite.Border;
        // The place is that of the rectangle, without its bleed.
        const auto [bleedLeft, bleedBottom, bleedRight, bleedTop] = painted.Bleed;
        // The table counts y from the bottom, while places count from the top: on a page 256 high,
        // an image 50 high at top 10 with a bottom bleed of 3 gets 256 - 10 - 50 + 3 = 199.
        table << sprite.Name << ' ' << file << ' ' << left + bleedLeft << ' '
              << page.Height - top - painted.Image.Height + bleedBottom << ' '
              << painted.Image.Width - bleedLeft - bleedRight << ' ' << painted.Image.Height - bleedBottom - bleedTop;
        for (const int bleed : painted.Bleed)
            table << ' ' << bleed;
        // Reordered from top, right, bottom, left to the order of the bleed, and scaled to the
        // pixels of the painting.
        for (const float border : {borderLeft, borderBottom, borderRight, borderTop})
            table << ' ' << border * painted.Scale;
        table << ' ' << sprite.Pivot[0] << ' ' << sprite.Pivot[1] << ' ' << sprite.Units * sprite.Resolution << '\n';
    }
};

} // namespace

// Both lists need the same length and order, since painted[i] is the picture of sprites[i].
void WriteAtlas(const std::string& name, const std::vector<SpriteSource>& sprites,
    const std::vector<PaintedSprite>& painted, const std::filesystem::path& folder, std::ostream& table)
{
    Atlas atlas(sprites, painted);
    atlas.Pack();
    atlas.Write(name, folder, table);
}

} // namespace ContentBuilder
