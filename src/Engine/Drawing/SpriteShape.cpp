/*
 * Turns sprites into upright rectangles in a mesh: stretched whole, cut into nine parts by their
 * borders, or repeated as tiles. Areas are in the mesh's units and parts of the sprite in pixels,
 * which UvOf converts to texture coordinates. CutMesh can clip the result afterwards, as it relies
 * on four vertices per rectangle.
 */
#include "SpriteShape.h"

namespace Engine {

namespace {

/// Four lines that divide a sprite into three strips: their positions in the area and on the sprite.
struct Cuts {
    // Both lists run in the same order, so strip i lies between entries i and i + 1 of each.
    std::array<float, 4> Places;
    std::array<float, 4> Pixels;
};

/// The cuts along one axis. The borders keep their size unless they would overlap.
Cuts CutsOf(float size, float pixels, float border1, float border2, float bleed1, float bleed2, float unitsPerPixel)
{
    const float borders = (border1 + border2) * unitsPerPixel;
    // With 32 pixels, borders of 8 and one unit per pixel, a size of 100 gives places 0, 8, 92,
    // 100. A size of 10 is less than the borders' 16, so the scale drops to 0.625 and the places
    // are 0, 5, 5, 10.
    const float scale = unitsPerPixel * (borders > size ? size / borders : 1);
    return {{-bleed1 * scale, border1 * scale, size - border2 * scale, size + bleed2 * scale},
        {-bleed1, border1, pixels - border2, pixels + bleed2}};
}

} // namespace

void AddSprite(Mesh& mesh, const Sprite& sprite, const Rect& area, const Color& color)
{
    const Vector2 pixels = sprite.Pixels().Size;
    const Vector2 scale = area.Size / pixels;
    const Border& bleed = sprite.Bleed();
    // The bleed is scaled like the rest and lies outside the area, so that the sprite's own
    // rectangle fills the area exactly.
    const Rect drawn = Rect::Between({-bleed.Left, -bleed.Bottom}, pixels + Vector2 {bleed.Right, bleed.Top});
    mesh.AddRect({area.Min + drawn.Min * scale, drawn.Size * scale}, sprite.UvOf(drawn), color.ToBytes());
}

void AddSlicedSprite(Mesh& mesh, const Sprite& sprite, const Rect& area, const Color& color, float unitsPerPixel)
{
    const Border& border = sprite.GetBorder();
    const Border& bleed = sprite.Bleed();
    const Vector2 pixels = sprite.Pixels().Size;
    const Cuts x = CutsOf(area.Width(), pixels.X, border.Left, border.Right, bleed.Left, bleed.Right, unitsPerPixel);
    const Cuts y = CutsOf(area.Height(), pixels.Y, border.Bottom, border.Top, bleed.Bottom, bleed.Top, unitsPerPixel);
    for (size_t row = 0; row < 3; ++row) {
        for (size_t column = 0; column < 3; ++column) {
            const Rect place
                = Rect::Between({x.Places[column], y.Places[row]}, {x.Places[column + 1], y.Places[row + 1]});
            const Rect part
                = Rect::Between({x.Pixels[column], y.Pixels[row]}, {x.Pixels[column + 1], y.Pixels[row + 1]});
            // Strips are empty where a border and its bleed are 0, or in the middle when the
            // borders meet.
            if (place.Width() > 0 && place.Height() > 0)
                mesh.AddRect({area.Min + place.Min, place.Size}, sprite.UvOf(part), color.ToBytes());
        }
    }
}

void AddTiledSprite(Mesh& mesh, const Sprite& sprite, const Rect& area, const Color& color, float unitsPerPixel)
{
    const Vector2 pixels = sprite.Pixels().Size, size = pixels * unitsPerPixel;
    // Limits the damage of tiles that are far too small by mistake.
    constexpr float MostTiles = 4096;
    // A size of 0 must not get past here, as the loops below would never advance.
    if (size.X <= 0 || size.Y <= 0 || area.Width() / size.X * (area.Height() / size.Y) > MostTiles)
        return;
    for (float y = 0; y < area.Height(); y += size.Y) {
        for (float x = 0; x < area.Width(); x += size.X) {
            // The last tiles are cut, not squeezed: an area 25 wide with tiles of 10 gets 10, 10
            // and 5, the last with the left half of the picture.
            const Vector2 part {std::min(size.X, area.Width() - x), std::min(size.Y, area.Height() - y)};
            mesh.AddRect({area.Min + Vector2 {x, y}, part}, sprite.UvOf({{}, part / unitsPerPixel}), color.ToBytes());
        }
    }
}

void CutMesh(Mesh& mesh, const Rect& area)
{
    // The mesh consists of upright rectangles, so each corner can be clamped together with its texture coordinates.
    for (size_t first = 0; first + 4 <= mesh.Vertices.size(); first += 4) {
        Vertex* corners = &mesh.Vertices[first];
        // Corner 2 is the lower left and corner 1 the upper right. Both are copied before the loop
        // moves the corners.
        const Vector2 min = corners[2].Position.XY(), size = corners[1].Position.XY() - min;
        const Vector2 uvMin = corners[2].Uv, uvSize = corners[1].Uv - uvMin;
        for (int i = 0; i < 4; ++i) {
            Vector3& position = corners[i].Position;
            position.X = std::clamp(position.X, area.Min.X, area.Max().X);
            position.Y = std::clamp(position.Y, area.Min.Y, area.Max().Y);
            // If a rectangle from 0 to 10 is cut at 4, its right corners get phase 0.4 and thus
            // 0.4 of the texture's span. A flat rectangle divides by 1 instead of 0.
            const Vector2 phase = (position.XY() - min) / Vector2 {size.X ? size.X : 1, size.Y ? size.Y : 1};
            corners[i].Uv = uvMin + uvSize * phase;
        }
    }
}

} // namespace Engine
