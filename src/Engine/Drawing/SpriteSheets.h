#pragma once

#include "Engine/Core/Handle.h"
#include "Texture.h"

namespace Engine {

/// Packs the pictures of sprites into a few textures, so that what is visible together needs few draw calls. Pictures
/// that are no longer shown make room for others.
class SpriteSheets {
public:
    /// The picture and its half-size versions.
    static constexpr int Levels = 3;

    struct Place {
        Handle<Texture> Sheet;
        int X = 0;
        int Y = 0;
        /// Keeps the picture's place as long as it is held.
        std::shared_ptr<const void> Room;
    };
    /// Throws when the picture is larger than a sheet.
    Place Add(std::vector<Texture::Level> levels);

private:
    class Sheet;
    struct Room;

    static std::shared_ptr<Room> Take(const std::shared_ptr<Sheet>& sheet, int width, int height);

    /// A sheet lives as long as a picture lies on it.
    std::vector<std::weak_ptr<Sheet>> _sheets;
};

} // namespace Engine
