/*
 * Rebuilds the text's mesh on every draw from the cached layout, so a changed field shows without
 * any notice.
 */
#include "WorldText.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(WorldText)
{
    DescribeText(describe);
    describe.Field("color", &WorldText::_color).Field("width", &WorldText::_width);
}

void WorldText::Draw(Painter& painter, const Matrix4& worldToPixels)
{
    _shape.Clear();
    _pictures.clear();
    const TextLayout& layout = LayoutFor(_width);
    const Vector2 size {_width, layout.Size().Y};
    // The area starts at minus half its size: 1000 by 80 begins at (-500, -40).
    layout.AddTo(_shape, _pictures, {size * -0.5f, size}, AlignVertical(), PaintIn(_color));

    const Matrix4 toPixels = worldToPixels * Object().LocalToWorld();
    DrawItem item = ItemOf(_shape, toPixels);
    item.Pictures = _pictures;
    painter.Draw(item);
}

} // namespace Engine
