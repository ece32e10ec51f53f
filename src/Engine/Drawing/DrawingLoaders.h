#pragma once

#include "Engine/Core/Resources.h"
#include "Sprite.h"

#include <unordered_map>

namespace Engine {

/// Loads the sprites of the built content by name.
class SpriteLoader final : public AssetLoader {
public:
    AssetMaker Read(const std::string& path, std::vector<std::string>* needs) override;

private:
    struct Entry {
        /// On its own picture.
        Sprite::Description Place;
        bool LiesOnSheet;
    };

    void ReadTable();

    std::once_flag _hasTable;
    std::unordered_map<std::string, Entry> _sprites;
};

/// Loads the texture "textures/<name>" of a sprite that has one of its own.
class TextureLoader final : public AssetLoader {
public:
    AssetMaker Read(const std::string& path, std::vector<std::string>* needs) override;
};

/// Loads the shader "shaders/<name>" from the file "shaders/<name>.glsl".
class ShaderLoader final : public AssetLoader {
public:
    AssetMaker Read(const std::string& path, std::vector<std::string>* needs) override;
};

} // namespace Engine
