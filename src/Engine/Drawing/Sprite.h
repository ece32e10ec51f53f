#pragma once

#include "Engine/Core/Handle.h"
#include "Mesh.h"
#include "Texture.h"

#include <array>
#include <functional>
#include <memory>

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
        /// What keeps its place on a texture that it shares.
        std::shared_ptr<const void> Room;
        /// Finds the picture when it is first needed, and says where it lies: records name many sprites of which a
        /// screen shows few.
        std::function<void(Description&)> Fetch;
    };
    explicit Sprite(const Description& description);

    Texture* GetTexture() const
    {
        FetchPicture();
        return _description.Source.Get();
    }
    /// Its size, and where it lies as soon as somebody has asked for the texture.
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
    const std::array<Vector2, 4>& Uvs() const
    {
        FetchPicture();
        return _uvs;
    }
    static const std::array<uint16_t, 6>& Triangles();

    /// Where a rectangle of pixels, counted from the sprite's lower left corner, lies on the texture (0 to 1).
    Rect UvOf(const Rect& pixels) const;

    bool WarmUp() override { return GetTexture() && GetTexture()->WarmUp(); }

private:
    /// With its bleed.
    Rect DrawnPart() const;
    void FetchPicture() const;

    mutable Description _description;
    std::array<Vector2, 4> _vertices;
    mutable std::array<Vector2, 4> _uvs;
};

} // namespace Engine
