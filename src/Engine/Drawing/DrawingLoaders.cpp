#include "DrawingLoaders.h"

#include "Engine/Core/World.h"
#include "Shader.h"

#include <cstring>
#include <sstream>

namespace Engine {

namespace {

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
    std::memcpy(&number, Take(file, sizeof(number)).Data(), sizeof(number));
    return number;
}

/// The container that graphics tools call KTX, as the content builder writes it.
std::vector<Texture::Level> ReadLevels(FileBytes file)
{
    constexpr size_t beforeSize = 36, fromSizeToLevels = 12, fromLevelsToPixels = 4;
    Take(file, beforeSize);
    uint32_t width = TakeNumber(file), height = TakeNumber(file);
    Take(file, fromSizeToLevels);
    const uint32_t count = TakeNumber(file);
    Take(file, fromLevelsToPixels);
    std::vector<Texture::Level> levels;
    for (uint32_t i = 0; i < count; ++i) {
        FileBytes pixels = Take(file, TakeNumber(file));
        if (pixels.Size() != size_t(width) * height * 4)
            throw Support::ArgumentException("The texture file has the wrong number of pixels.");
        levels.push_back({int(width), int(height), std::move(pixels)});
        width = std::max(1u, width / 2);
        height = std::max(1u, height / 2);
    }
    return levels;
}

} // namespace

AssetMaker SpriteLoader::Read(const std::string& path, std::vector<std::string>* needs)
{
    std::call_once(_hasTable, [this] { ReadTable(); });
    const auto found = _entries.find(path);
    if (found == _entries.end())
        return nullptr;
    const Entry& entry = found->second;
    if (needs)
        needs->push_back(entry.Source);
    return MakeAtOnce([&entry] {
        Sprite::Description description = entry.Place;
        description.Source = World::Current().Resources().Load<Texture>(entry.Source);
        return std::make_unique<Sprite>(description);
    });
}

void SpriteLoader::ReadTable()
{
    std::istringstream lines(World::Current().Resources().ReadFile("sprites/table").value_or(""));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string name;
        Entry entry;
        Sprite::Description& sprite = entry.Place;
        words >> name >> entry.Source;
        words >> sprite.Pixels.Min.X >> sprite.Pixels.Min.Y >> sprite.Pixels.Size.X >> sprite.Pixels.Size.Y;
        for (Border* border : {&sprite.Bleed, &sprite.Cut})
            words >> border->Left >> border->Bottom >> border->Right >> border->Top;
        words >> sprite.Pivot.X >> sprite.Pivot.Y >> sprite.PixelsPerUnit;
        _entries.emplace(std::move(name), std::move(entry));
    }
}

AssetMaker TextureLoader::Read(const std::string& path, std::vector<std::string>*)
{
    const std::optional<FileBytes> file = World::Current().Resources().OpenFile("sprites/" + path + ".ktx");
    if (!file)
        return nullptr;
    return MakeAtOnce([levels = ReadLevels(*file)]() mutable {
        return std::make_unique<Texture>(Texture::Format::Colors, std::move(levels));
    });
}

AssetMaker ShaderLoader::Read(const std::string& path, std::vector<std::string>*)
{
    if (!path.starts_with("shaders/"))
        return nullptr;
    const std::optional<std::string> source = World::Current().Resources().ReadFile(path + ".glsl");
    return source ? MakeAtOnce([source = *source] { return std::make_unique<Shader>(source); }) : nullptr;
}

} // namespace Engine
