/*
 * Holds four small graphics helpers that are independent of each other. The gradient background
 * works through its material, whose colours are written when the material is fetched for
 * rendering. The corner and turned images let the base class build the plain rectangle and then
 * extend or alter that mesh, so the base call must come first. The row indicator has no drawing of
 * its own and recolours other images.
 */
#include "CommonUI/Pictures/StyledGraphics.h"

#include "Engine/Data/Describe.h"
#include "Engine/Drawing/Sprite.h"

namespace Client {

using Engine::Color;
using Engine::PropertyId;
using Engine::Rect;
using Engine::Vector2;

// ---- Gradient ------------------------------------------------------------------------------------------------------

DESCRIBE_CLASS(GradientBackground)
{
    describe.Field("middle", &GradientBackground::_color1)
        .Field("edge", &GradientBackground::_color2)
        .Field("reach", &GradientBackground::_scale)
        .Field("translucent", &GradientBackground::_allowTransparency);
}

void GradientBackground::SetColors(const Color& middle, const Color& edge)
{
    _color1 = middle;
    _color2 = edge;
    // The colours reach the shader only in MaterialForRendering, so the material has to be marked
    // as changed.
    SetMaterialDirty();
}

void GradientBackground::SetAllowTransparency(bool allow)
{
    _allowTransparency = allow;
    SetMaterialDirty();
}

Engine::Material* GradientBackground::MaterialForRendering()
{
    if (!_material)
        _material = Engine::Material::Create(Engine::Shader::Find("RadialGradient"));
    // Opaqueness is forced on the way to the shader alone. The stored colours keep their alpha,
    // which counts again once transparency is allowed.
    const auto seen = [this](const Color& color) { return _allowTransparency ? color : color.WithAlpha(1); };
    _material->Values().SetColor(PropertyId("_Color1"), seen(_color1));
    _material->Values().SetColor(PropertyId("_Color2"), seen(_color2));
    _material->Values().SetVector(PropertyId("_Scale"), {_scale.X, _scale.Y});
    return _material.Get();
}

void GradientBackground::OnDestroy()
{
    Destroy(_material.Get());
}

// ---- Corners -------------------------------------------------------------------------------------------------------

DESCRIBE_CLASS(BackgroundWithCorners)
{
    describe.Field("corner", &BackgroundWithCorners::_cornerImage)
        .Field("cornerScale", &BackgroundWithCorners::_cornerScale);
}

void BackgroundWithCorners::FillMesh(Engine::Mesh& mesh)
{
    // The background is added first, so that the corners lie over it.
    Graphic::FillMesh(mesh);
    if (!_cornerImage)
        return;
    Pictures() = {nullptr, _cornerImage->GetTexture()};
    const auto& uvs = _cornerImage->Uvs();
    // From the lower left to the upper right texture corner.
    const Rect picture = Rect::Between(uvs[2], uvs[1]);
    const Rect& area = GetRectangle().Area();
    const Vector2 size = _cornerImage->Pixels().Size * _cornerScale;
    // White keeps the corner picture's own colours, while the alpha lets it fade along with the
    // background.
    const uint32_t color = Color::White.WithAlpha(GetColor().A).ToBytes();
    for (const bool isRight : {false, true}) {
        for (const bool isBelow : {false, true}) {
            // A negative size mirrors it.
            const Vector2 from {isRight ? area.Max().X : area.Min.X, isBelow ? area.Min.Y : area.Max().Y};
            // The way leads from the area's corner inwards. For a size of 10 by 8 and an upper
            // right corner at (100, 50) it is (-10, -8), so the rectangle starts at (100, 42) with
            // the size (-10, 8) and is mirrored sideways. The upper left one is not mirrored.
            const Vector2 way {isRight ? -size.X : size.X, isBelow ? size.Y : -size.Y};
            mesh.AddRect({{from.X, from.Y + way.Y}, {way.X, -way.Y}}, picture, color, 0, 1);
        }
    }
}

// ---- Turned --------------------------------------------------------------------------------------------------------

DESCRIBE_CLASS(RotatedImage)
{
    describe.Field("sprite", &RotatedImage::_sprite);
}

void RotatedImage::SetSprite(Engine::Sprite* sprite)
{
    _sprite = sprite;
    SetAllDirty();
}

Engine::Texture* RotatedImage::MainTexture()
{
    return _sprite ? _sprite->GetTexture() : nullptr;
}

void RotatedImage::FillMesh(Engine::Mesh& mesh)
{
    Graphic::FillMesh(mesh);
    // Without a sprite the base class's rectangle stays as it is.
    if (!_sprite)
        return;
    // The corners are listed row by row, from the upper left one. Each takes the texture corner of its clockwise
    // predecessor.
    const auto& uvs = _sprite->Uvs();
    // The upper left vertex gets the lower left of the texture, which turns the picture a quarter
    // clockwise. The rectangle itself keeps its shape, so a picture that is not square needs one
    // with swapped sides.
    const Vector2 turned[] = {uvs[2], uvs[0], uvs[3], uvs[1]};
    for (size_t i = 0; i < std::size(turned); ++i)
        mesh.Vertices.at(i).Uv = turned[i];
}

// ---- Row -----------------------------------------------------------------------------------------------------------

DESCRIBE_CLASS(RowIndicator)
{
    describe.Field("images", &RowIndicator::_indicatorImages);
}

void RowIndicator::Highlight(int row)
{
    // The alpha is set back to 1, so that the other images turn grey and not translucent.
    const Color dimmed = (Color::White * 0.5f).WithAlpha(1);
    // A row outside the list, such as -1, dims them all.
    for (int i = 0; i < _indicatorImages.Count(); ++i)
        _indicatorImages[i]->SetColor(i == row ? Color::White : dimmed);
}

} // namespace Client
