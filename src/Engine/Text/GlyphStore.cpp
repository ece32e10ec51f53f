/*
 * Opens font files and draws their glyphs as distance fields into shared texture pages. A file is
 * opened either at once by GetFace or through the load queue by AwaitFace; both use the same
 * entry, whose IsOpen flag settles which result is kept. GetGlyph and GetBox make each image at
 * the first request and pass it to Store, which gets its place on a page from Reserve.
 */
#include "GlyphStore.h"

#include "Engine/Core/LoadQueue.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"

#include <cmath>

namespace Engine {

/// Null when the file is missing or damaged. Any thread may call it.
static std::unique_ptr<FontFace> OpenFace(const Resources& resources, const std::string& name)
{
    std::unique_ptr<FontFace> face;
    Guarded(nullptr, [&] {
        if (std::optional<FileBytes> bytes = resources.OpenFile("fonts/" + name))
            face = std::make_unique<FontFace>(std::move(*bytes));
        else
            Log::Warning("There is no font file \"" + name + "\"");
    });
    return face;
}

const FontFace* GlyphStore::GetFace(const std::string& name)
{
    File& file = _files[name];
    // The flag is set even when opening fails, so a missing file is tried and logged only once.
    if (!std::exchange(file.IsOpen, true))
        file.Face = OpenFace(World::Current().Resources(), name);
    return file.Face.get();
}

std::optional<const FontFace*> GlyphStore::AwaitFace(const std::string& name)
{
    const auto [entry, isNew] = _files.try_emplace(name);
    File& file = entry->second;
    // An empty optional means that the file is still on its way; a null pointer inside means that
    // it couldn't be opened.
    if (!isNew)
        return file.IsOpen ? std::optional<const FontFace*>(file.Face.get()) : std::nullopt;
    Resources& resources = World::Current().Resources();
    const auto opened = std::make_shared<std::unique_ptr<FontFace>>();
    // Read only fills the shared pointer, and Finish moves the face into the entry. If GetFace was
    // faster, its face must stay, because glyphs already point to it.
    resources.Queue().Add({
        .Operation = Support::New<AsyncOperation>(),
        .Read = [&resources, name, opened](auto&) -> AssetMaker {
            *opened = OpenFace(resources, name);
            return nullptr;
        },
        .Finish =
            [&file, opened] {
                // GetFace may have opened it meanwhile.
                if (!std::exchange(file.IsOpen, true))
                    file.Face = std::move(*opened);
            },
    });
    return std::nullopt;
}

const Glyph& GlyphStore::GetGlyph(const FontFace& face, int glyph)
{
    // The face is part of the key, so fonts that use the same file share its glyphs.
    const auto [entry, isNew] = _glyphs.try_emplace({&face, glyph});
    if (isNew) {
        entry->second = Store(face.OutlineOf(glyph), face.AdvanceOf(glyph));
        entry->second.Face = &face;
    }
    return entry->second;
}

const Glyph& GlyphStore::GetBox()
{
    // No real glyph has a null face, so this key belongs to the box alone.
    const auto [entry, isNew] = _glyphs.try_emplace({nullptr, 0});
    if (!isNew)
        return entry->second;
    Shape shape;
    const auto add = [&](Rect area, bool isHole) {
        const Vector2 min = area.Min, max = area.Max();
        Vector2 corners[] = {min, {min.X, max.Y}, max, {max.X, min.Y}};
        // The hole runs the other way round, so its winding cancels the outer one. A row through
        // the middle goes from 1 to 0 at the hole, back to 1 after it and to 0 at the end.
        if (isHole)
            std::swap(corners[1], corners[3]);
        for (size_t i = 0; i < 4; ++i)
            shape.Lines.push_back({corners[i], corners[(i + 1) % 4]});
    };
    add({{0.08f, 0}, {0.5f, 0.7f}}, false);
    add({{0.15f, 0.07f}, {0.36f, 0.56f}}, true);
    return entry->second = Store(shape, 0.66f);
}

Glyph GlyphStore::Store(const Shape& shape, float advance)
{
    Glyph glyph {.Advance = advance};
    // A space has an advance but no image, and takes no room on a page.
    if (shape.Lines.empty())
        return glyph;
    Vector2 min {INFINITY, INFINITY}, max {-INFINITY, -INFINITY};
    Shape scaled;
    for (const Shape::Line& line : shape.Lines) {
        scaled.Lines.push_back({line.From * EmSize, line.To * EmSize});
        // The start points suffice, since in a closed outline each end is the start of another
        // line.
        const Vector2 point = scaled.Lines.back().From;
        min = {std::min(min.X, point.X), std::min(min.Y, point.Y)};
        max = {std::max(max.X, point.X), std::max(max.Y, point.Y)};
    }
    // The margin gives the field room to fade out on every side. With a Reach of 4, letters from
    // 3.2 to 20.5 get the origin -1 and the width 26.
    const Vector2 origin {std::floor(min.X) - Reach, std::floor(min.Y) - Reach};
    const int width = int(std::ceil(max.X - origin.X)) + Reach, height = int(std::ceil(max.Y - origin.Y)) + Reach;
    DistanceField field = MakeDistanceField(scaled, origin, width, height, Reach);
    // Must come before _page is used, as it may start a new page.
    const Vector2 place = Reserve(width, height);
    _page->SetPart(int(place.X), int(place.Y), {width, height, std::move(field.Distances)});

    const Vector2 size {float(width), float(height)};
    glyph.Area = {origin / EmSize, size / EmSize};
    glyph.Uv = {place / PageSize, size / PageSize};
    glyph.Page = _page;
    return glyph;
}

// Fills a page in rows from left to right. Each row is as high as its highest glyph, and a glyph
// that doesn't fit starts the next one.
Vector2 GlyphStore::Reserve(int width, int height)
{
    if (_rowX + width > PageSize) {
        _rowY += _rowHeight;
        _rowX = _rowHeight = 0;
    }
    if (!_page || _rowY + height > PageSize) {
        // The page starts with zeros, which in a distance field mean far outside. Earlier glyphs
        // keep pointing to their old page.
        std::vector<Texture::Level> empty {{PageSize, PageSize, std::vector<uint8_t>(size_t(PageSize) * PageSize)}};
        _page = &World::Current().Resources().Own(
            std::make_unique<Texture>(Texture::Format::Distances, std::move(empty)));
        _rowX = _rowY = _rowHeight = 0;
    }
    const Vector2 place {float(_rowX), float(_rowY)};
    _rowX += width;
    _rowHeight = std::max(_rowHeight, height);
    return place;
}

} // namespace Engine
