#pragma once

#include "Engine/Core/Resources.h"
#include "Sprite.h"

#include <unordered_map>

namespace Engine {

/// Gives the sprites of the built content by their names. Their textures are read when they are first needed.
class SpriteLoader final : public AssetLoader {
public:
    AssetMaker Read(const std::string& path, std::vector<std::string>* needs) override;

private:
    struct Entry {
        std::string Source;
        Sprite::Description Place;
    };

    void ReadTable();

    std::once_flag _hasTable;
    std::unordered_map<std::string, Entry> _entries;
};

/// Gives the textures of the built content: those that sprites share, and by its name that of a sprite that has its
/// own.
class TextureLoader final : public AssetLoader {
public:
    AssetMaker Read(const std::string& path, std::vector<std::string>* needs) override;
};

/// Gives the shader "shaders/<name>" from the file "shaders/<name>.glsl".
class ShaderLoader final : public AssetLoader {
public:
    AssetMaker Read(const std::string& path, std::vector<std::string>* needs) override;
};

} // namespace Engine
