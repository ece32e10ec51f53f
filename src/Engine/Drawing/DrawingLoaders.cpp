/*
 * Makes sprites, textures and shaders from the files of the built content. Each Read returns null
 * for a path that it does not serve or find, otherwise a maker for the asset. Sprites are looked
 * up in a table that is read once, and get their pixels through the description's Fetch: from a
 * place on a shared sheet or from a texture of their own. Both kinds of picture are unpacked by
 * ReadLevels, which throws if the data does not fit.
 */
#include "DrawingLoaders.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/World.h"
#include "Engine/Files/Zstandard.h"
#include "Shader.h"
#include "SpriteSheets.h"

#include <cstring>
#include <sstream>

namespace Engine {

namespace {

// Moves the start of the file forward, so successive calls read successive parts.
FileBytes Take(FileBytes& file, size_t count)
{
    FileBytes taken = file.TakeFront(count);
    if (taken.Size() < count)
        throw Support::ArgumentException("The texture file is too short.");
    return taken;
}

uint32_t TakeNumber(FileBytes& file)
{
    uint32_t number;
    // The copy works at any alignment and takes the bytes in the machine's own order. The taken
    // bytes live until the end of this statement, long enough for memcpy.
    std::memcpy(&number, Take(file, sizeof(number)).Data(), sizeof(number));
    return number;
}

/// Reads the picture and its smaller versions from a compressed KTX file, as the content builder writes it.
std::vector<Texture::Level> ReadLevels(const FileBytes& compressed)
{
    // The width is at byte 36 and the height at 40; 12 bytes are skipped, the count is at 56, and
    // after 4 more bytes the first level starts at 64.
    constexpr size_t beforeSize = 36, fromSizeToLevels = 12, fromLevelsToPixels = 4;
    constexpr size_t largestFile = 1 << 25;
    FileBytes file = Unzstd(compressed, largestFile);
    Take(file, beforeSize);
    uint32_t width = TakeNumber(file), height = TakeNumber(file);
    Take(file, fromSizeToLevels);
    const uint32_t count = TakeNumber(file);
    Take(file, fromLevelsToPixels);
    std::vector<Texture::Level> levels;
    for (uint32_t i = 0; i < count; ++i) {
        // The inner call runs first: it reads the level's length, which is then the number of
        // bytes to take.
        FileBytes pixels = Take(file, TakeNumber(file));
        // Four bytes per pixel. The cast comes first so that the product is not cut to 32 bits.
        if (pixels.Size() != size_t(width) * height * 4)
            throw Support::ArgumentException("The texture file has the wrong number of pixels.");
        levels.push_back({int(width), int(height), std::move(pixels)});
        // Each level is half the one before, rounded down but at least 1: 5 x 2, then 2 x 1, then
        // 1 x 1.
        width = std::max(1u, width / 2);
        height = std::max(1u, height / 2);
    }
    return levels;
}

std::vector<Texture::Level> ReadPicture(const std::string& sprite)
{
    const std::optional<FileBytes> file = World::Current().Resources().OpenFile("sprites/" + sprite + ".ktx.zst");
    if (!file)
        throw Support::KeyNotFoundException("There is no such file.");
    return ReadLevels(*file);
}

/// Makes a transparent picture in place of a damaged one.
std::vector<Texture::Level> MakeNothing(const Sprite::Description& sprite)
{
    std::vector<Texture::Level> levels;
    const Vector2 size = sprite.Pixels.Max() + Vector2 {sprite.Bleed.Right, sprite.Bleed.Top};
    for (int i = 0; i < SpriteSheets::Levels; ++i) {
        // The added 1 makes up for the fraction that int cuts off and keeps small levels from
        // reaching 0. A width of 102 gives 103, 52 and 26. The new bytes are all zero, so the
        // alpha is too.
        const int width = (int(size.X) >> i) + 1, height = (int(size.Y) >> i) + 1;
        levels.push_back({width, height, std::vector<uint8_t>(size_t(width) * size_t(height) * 4)});
    }
    return levels;
}

void PutOnSheet(const std::string& path, std::vector<Texture::Level> levels, Sprite::Description& sprite)
{
    try {
        // Empty levels mean that the picture was not read ahead. Whatever goes wrong while reading
        // it here is logged and costs only this picture.
        if (levels.empty())
            levels = ReadPicture(path);
    } catch (...) {
        Log::Error("The picture " + path + " is damaged: " + Support::FailureText(std::current_exception()));
        levels = MakeNothing(sprite);
    }
    SpriteSheets::Place place = World::Current().Part<SpriteSheets>().Add(std::move(levels));
    sprite.Source = place.Sheet;
    // Until now the position was relative to the sprite's own picture, as MakeNothing needs it. A
    // corner at 2, 2 on a place at 256, 128 moves to 258, 130, so this must happen only once per
    // description.
    sprite.Pixels.Min += Vector2 {float(place.X), float(place.Y)};
    sprite.Room = std::move(place.Room);
}

} // namespace

AssetMaker SpriteLoader::Read(const std::string& path, std::vector<std::string>* needs)
{
    // Lets one thread read the table while others wait; if reading throws, the next call tries
    // again. Afterwards the table is only read, so the search needs no lock.
    std::call_once(_hasTable, [this] { ReadTable(); });
    const auto found = _sprites.find(path);
    if (found == _sprites.end())
        return nullptr;
    Sprite::Description sprite = found->second.Place;
    if (found->second.LiesOnSheet) {
        // A sprite that is read ahead will be shown, so its picture is read now.
        sprite.Fetch = [path, levels = needs ? ReadPicture(path) : std::vector<Texture::Level>()](
                           Sprite::Description& sprite) mutable { PutOnSheet(path, std::move(levels), sprite); };
    } else {
        const std::string texture = "textures/" + path;
        // Tells the caller which texture the sprite depends on. Fetch later loads it by the same
        // name.
        if (needs)
            needs->push_back(texture);
        sprite.Fetch = [texture](Sprite::Description& sprite) {
            sprite.Source = World::Current().Resources().Load<Texture>(texture);
        };
    }
    return MakeAtOnce([sprite = std::move(sprite)] { return std::make_unique<Sprite>(sprite); });
}

void SpriteLoader::ReadTable()
{
    std::istringstream lines(World::Current().Resources().ReadFile("sprites/table").value_or(""));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string name, folder;
        Entry entry;
        Sprite::Description& sprite = entry.Place;
        // A line has 17 words: name, folder, four for the area, four for each border, two for the
        // pivot and the pixels per unit. Names therefore cannot contain spaces.
        words >> name >> folder;
        entry.LiesOnSheet = folder == "sprites";
        words >> sprite.Pixels.Min.X >> sprite.Pixels.Min.Y >> sprite.Pixels.Size.X >> sprite.Pixels.Size.Y;
        for (Border* border : {&sprite.Bleed, &sprite.Cut})
            words >> border->Left >> border->Bottom >> border->Right >> border->Top;
        words >> sprite.Pivot.X >> sprite.Pivot.Y >> sprite.PixelsPerUnit;
        // Of several lines with the same name, the first one counts, since emplace does not
        // replace an entry.
        _sprites.emplace(std::move(name), std::move(entry));
    }
}

AssetMaker TextureLoader::Read(const std::string& path, std::vector<std::string>*)
{
    if (!path.starts_with("textures/"))
        return nullptr;
    const std::optional<FileBytes> file = World::Current().Resources().OpenFile(path + ".ktx.zst");
    if (!file)
        return nullptr;
    // The file is unpacked here, before the maker runs. The maker moves the levels out, so it can
    // make only one texture.
    return MakeAtOnce([levels = ReadLevels(*file)]() mutable {
        return std::make_unique<Texture>(Texture::Format::Colors, std::move(levels));
    });
}

AssetMaker ShaderLoader::Read(const std::string& path, std::vector<std::string>*)
{
    if (!path.starts_with("shaders/"))
        return nullptr;
    const std::optional<std::string> source = World::Current().Resources().ReadFile(path + ".glsl");
    // The text is copied into the maker, because the local one is gone by the time it may run.
    return source ? MakeAtOnce([source = *source] { return std::make_unique<Shader>(source); }) : nullptr;
}

} // namespace Engine
