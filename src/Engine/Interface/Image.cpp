/*
 * Builds the meshes of images, raw textures and free shapes. An image picks a plain rectangle, a
 * tiled, a sliced or a simple sprite, then cuts the result to its filled part. Setters skip equal
 * values and otherwise mark just what depends on the value, including the layout where the
 * preferred size changes.
 */
#include "Image.h"

#include "Canvas.h"
#include "Engine/Data/Describe.h"
#include "Engine/Drawing/SpriteShape.h"

namespace Engine {

DESCRIBE_CLASS(Image)
{
    describe.Field("sprite", &Image::_sprite)
        .Field("borderScale", &Image::_borderScale)
        .Field("tiled", &Image::_isTiled)
        .Field("fill", &Image::_fillAmount)
        .Field("fillFrom", &Image::_fillFrom);
}

DESCRIBE_CLASS(RawImage)
{
    describe.Field("texture", &RawImage::_texture);
}

DESCRIBE_CLASS(FreeMesh) { }

void Image::SetSprite(Sprite* sprite)
{
    if (sprite == _sprite.Get())
        return;
    _sprite = sprite;
    SetAllDirty();
    Layout::Mark(Object());
}

void Image::SetBorderScale(float scale)
{
    if (scale == _borderScale)
        return;
    _borderScale = scale;
    SetVerticesDirty();
    Layout::Mark(Object());
}

// The layout isn't marked, because the preferred size doesn't depend on the filled part.
void Image::SetFillAmount(float amount)
{
    if (amount == _fillAmount)
        return;
    _fillAmount = amount;
    SetVerticesDirty();
}

Texture* Image::MainTexture()
{
    return _sprite ? _sprite->GetTexture() : nullptr;
}

// Needs a sprite. One with 200 pixels per unit gives 0.5 canvas units per pixel.
float Image::UnitsPerPixel() const
{
    return Canvas::ReferencePixelsPerUnit / _sprite->PixelsPerUnit();
}

LayoutSizes Image::SizesAlong(Axis axis) const
{
    if (!_sprite)
        return {};
    const Border& border = _sprite->GetBorder();
    const Vector2 borders = Vector2 {border.Left + border.Right, border.Bottom + border.Top} * _borderScale;
    // A sprite with borders can stretch between them, so it asks only for their room: borders of
    // 10 and 20 pixels at scale 2 and 100 pixels per unit give 60 units. Others ask for their full
    // size.
    return {.Preferred = Along(_sprite->HasBorder() ? borders : _sprite->Pixels().Size, axis) * UnitsPerPixel()};
}

void Image::FillMesh(Mesh& mesh)
{
    const Rect& area = GetRectangle().Area();
    if (!_sprite)
        Graphic::FillMesh(mesh);
    else if (_isTiled)
        AddTiledSprite(mesh, *_sprite, area, GetColor(), UnitsPerPixel());
    else if (_sprite->HasBorder())
        AddSlicedSprite(mesh, *_sprite, area, GetColor(), UnitsPerPixel() * _borderScale);
    else
        AddSprite(mesh, *_sprite, area, GetColor());

    const float amount = std::clamp(_fillAmount, 0.f, 1.f);
    if (amount == 1)
        return;
    // Keeps the sprite's bleed except at the end of the filled part.
    constexpr float Around = 1000;
    // Just the side where the filling ends moves inwards. At 0.25 in an area from 0 to 200,
    // filling from the left keeps everything up to 50, and filling from the right everything from
    // 150.
    Vector2 min = area.Min - Vector2::One * Around, max = area.Max() + Vector2::One * Around;
    const Axis axis = AxisOf(_fillFrom);
    const float length = Along(area.Size, axis) * amount;
    if (_fillFrom == Edge::Left || _fillFrom == Edge::Bottom)
        Along(max, axis) = Along(area.Min, axis) + length;
    else
        Along(min, axis) = Along(area.Max(), axis) - length;
    CutMesh(mesh, Rect::Between(min, max));
}

void RawImage::SetTexture(Texture* texture)
{
    if (texture == _texture.Get())
        return;
    _texture = texture;
    SetMaterialDirty();
}

void FreeMesh::SetMesh(Mesh mesh)
{
    _shape = std::move(mesh);
    SetVerticesDirty();
}

void FreeMesh::FillMesh(Mesh& mesh)
{
    // Tints a copy, so that the stored shape keeps its own colours and repeated fillings don't
    // multiply the tint.
    mesh = _shape;
    for (Vertex& vertex : mesh.Vertices)
        vertex.Color = (Color::FromBytes(vertex.Color) * GetColor()).ToBytes();
}

} // namespace Engine
