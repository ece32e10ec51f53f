/*
 * Computes a sprite's corners at construction, and its texture coordinates once its place on the
 * texture is known: at once, or after Fetch has run.
 */
#include "Sprite.h"

#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(Sprite) { }

namespace {

std::array<Vector2, 4> CornersOf(const Rect& area)
{
    const Vector2 min = area.Min, max = area.Max();
    return {{{min.X, max.Y}, {max.X, max.Y}, {min.X, min.Y}, {max.X, min.Y}}};
}

} // namespace

Sprite::Sprite(const Description& description) : _description(description)
{
    _vertices = CornersOf(DrawnPart());
    // Without bleed, 100 x 50 pixels at 100 per unit with a central pivot reach from (-0.5, -0.25)
    // to (0.5, 0.25). Fetch mustn't change these inputs, as the vertices aren't computed again.
    for (Vector2& vertex : _vertices)
        vertex = (vertex - Pixels().Size * Pivot()) / PixelsPerUnit();
    if (!_description.Fetch)
        _uvs = CornersOf(UvOf(DrawnPart()));
}

Rect Sprite::DrawnPart() const
{
    return Rect::Between({-Bleed().Left, -Bleed().Bottom}, Pixels().Size + Vector2 {Bleed().Right, Bleed().Top});
}

void Sprite::FetchPicture() const
{
    if (!_description.Fetch)
        return;
    // Cleared before the call, because UvOf below comes back here through GetTexture and would
    // otherwise fetch without end.
    const auto fetch = std::exchange(_description.Fetch, nullptr);
    fetch(_description);
    _uvs = CornersOf(UvOf(DrawnPart()));
}

const std::array<uint16_t, 6>& Sprite::Triangles()
{
    static const std::array<uint16_t, 6> triangles = {0, 1, 2, 2, 1, 3};
    return triangles;
}

Rect Sprite::UvOf(const Rect& pixels) const
{
    const Texture* texture = GetTexture();
    const Vector2 size = texture ? texture->Size() : Pixels().Max();
    return {(Pixels().Min + pixels.Min) / size, pixels.Size / size};
}

} // namespace Engine
