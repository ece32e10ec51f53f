#pragma once

#include "Engine/Core/Handle.h"
#include "Mesh.h"
#include "Texture.h"

#include <array>

namespace Engine {

/// What keeps its size when a sprite is stretched, from each edge.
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
        /// What is drawn around the rectangle: the rim of a glyph, a transparent edge that smooths turned sprites.
        Border Bleed;
    };
    explicit Sprite(const Description& description);

    Texture* GetTexture() const { return _description.Source.Get(); }
    /// Where it lies on the texture.
    const Rect& Pixels() const { return _description.Pixels; }
    Vector2 Pivot() const { return _description.Pivot; }
    float PixelsPerUnit() const { return _description.PixelsPerUnit; }
    const Border& GetBorder() const { return _description.Cut; }
    bool HasBorder() const { return _description.Cut != Border(); }
    const Border& Bleed() const { return _description.Bleed; }
    /// In units.
    Vector2 Size() const { return Pixels().Size / PixelsPerUnit(); }

    // The sprite's own triangles, with its bleed. The corners come as top left, top right, bottom left, bottom right.
    const std::array<Vector2, 4>& Vertices() const { return _vertices; }
    const std::array<Vector2, 4>& Uvs() const { return _uvs; }
    static const std::array<uint16_t, 6>& Triangles();

    /// Where a rectangle of pixels, counted from the sprite's lower left corner, lies on the texture (0 to 1).
    Rect UvOf(const Rect& pixels) const;

private:
    Description _description;
    std::array<Vector2, 4> _vertices;
    std::array<Vector2, 4> _uvs;
};

} // namespace Engine
