/*
 * Rebuilds the sprite's two triangles at each draw and hands them to the painter as one item,
 * placed by the object's matrix.
 */
#include "SpriteRenderer.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(SpriteRenderer)
{
    describe.Field("sprite", &SpriteRenderer::_sprite).Field("color", &SpriteRenderer::_color);
}

void SpriteRenderer::Draw(Painter& painter, const Matrix4& worldToPixels)
{
    if (!_sprite)
        return;
    _shape.Clear();
    // The vertices stay white, since the colour travels in the item's Tint.
    for (size_t i = 0; i < _sprite->Vertices().size(); ++i)
        _shape.Add({_sprite->Vertices()[i], 0xFFFFFFFF, _sprite->Uvs()[i]});
    _shape.Triangles.assign(Sprite::Triangles().begin(), Sprite::Triangles().end());

    // A local handle, because the item just points to it; it must live until the painter's Draw
    // returns.
    const Handle<Texture> texture = _sprite->GetTexture();
    const Matrix4 toPixels = worldToPixels * Object().LocalToWorld();
    DrawItem item = ItemOf(_shape, toPixels);
    item.Pictures = {&texture, 1};
    item.Tint = _color;
    item.Sprite = _sprite.Get();
    painter.Draw(item);
}

} // namespace Engine
