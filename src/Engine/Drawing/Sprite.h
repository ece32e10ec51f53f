#pragma once

#include "Engine/Core/Handle.h"
#include "Mesh.h"
#include "Texture.h"

#include <array>
#include <functional>
#include <memory>

namespace Engine {

/// The border that keeps its width when a sprite is stretched, by edge.
struct Border {
    float Left = 0;
    float Bottom = 0;
    float Right = 0;
    float Top = 0;

    constexpr bool operator==(const Border&) const = default;
};

/// A named part of a texture. Sizes are pixels of the texture.
class Sprite final : public Asset {
    DESCRIBED_CLASS(Sprite, Asset);

public:
    struct Description {
        Handle<Texture> Source;
        Rect Pixels;
        /// As a fraction of the size, from the lower left corner.
        Vector2 Pivot = {0.5f, 0.5f};
        float PixelsPerUnit = 100;
        Border Cut;
        /// Pixels outside the rectangle that are drawn, too: the rim of a glyph, a transparent edge that smooths
        /// rotated sprites.
        Border Bleed;
        /// Reserves its place on a shared texture.
        std::shared_ptr<const void> Room;
        /// Loads the picture on first use and fills in where it lies: configurations name many sprites of which a
        /// screen shows few.
        std::function<void(Description&)> Fetch;
    };
    explicit Sprite(const Description& description);

    Texture* GetTexture() const
    {
        FetchPicture();
        return _description.Source.Get();
    }
    /// Its size. The position is valid only after the texture was first used.
    const Rect& Pixels() const { return _description.Pixels; }
    Vector2 Pivot() const { return _description.Pivot; }
    float PixelsPerUnit() const { return _description.PixelsPerUnit; }
    const Border& GetBorder() const { return _description.Cut; }
    bool HasBorder() const { return _description.Cut != Border(); }
    const Border& Bleed() const { return _description.Bleed; }
    /// In units.
    Vector2 Size() const { return Pixels().Size / PixelsPerUnit(); }

    // The sprite's triangles, including the bleed. The corners are in the order top left, top right, bottom left,
    // bottom right.
    const std::array<Vector2, 4>& Vertices() const { return _vertices; }
    const std::array<Vector2, 4>& Uvs() const
    {
        FetchPicture();
        return _uvs;
    }
    static const std::array<uint16_t, 6>& Triangles();

    /// Converts a rectangle of pixels, counted from the sprite's lower left corner, to texture coordinates (0 to 1).
    Rect UvOf(const Rect& pixels) const;

    bool WarmUp() override { return GetTexture() && GetTexture()->WarmUp(); }

private:
    /// The sprite's rectangle with its bleed.
    Rect DrawnPart() const;
    void FetchPicture() const;

    mutable Description _description;
    std::array<Vector2, 4> _vertices;
    mutable std::array<Vector2, 4> _uvs;
};

} // namespace Engine
