#pragma once

#include "Engine/Core/Handle.h"
#include "Texture.h"

namespace Engine {

/// Lays the pictures of sprites side by side on a few textures, so that what is seen together needs few draw calls.
/// What isn't shown any more makes room for others.
class SpriteSheets {
public:
    /// What is made of a picture and its halves.
    static constexpr int Levels = 3;

    struct Place {
        Handle<Texture> Sheet;
        int X = 0;
        int Y = 0;
        /// The picture lies there until nobody holds this.
        std::shared_ptr<const void> Room;
    };
    /// Throws when the picture is larger than a sheet.
    Place Add(std::vector<Texture::Level> levels);

private:
    class Sheet;
    struct Room;

    static std::shared_ptr<Room> Take(const std::shared_ptr<Sheet>& sheet, int width, int height);

    /// Each lives as long as something lies on it.
    std::vector<std::weak_ptr<Sheet>> _sheets;
};

} // namespace Engine
