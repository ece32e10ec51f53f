#include "CanvasText.h"

#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(CanvasText)
{
    DescribeText(describe);
}

/// What is written on a button must not keep pointers from it.
CanvasText::CanvasText()
{
    SetPointerTarget(false);
}

LayoutSizes CanvasText::SizesAlong(Axis axis) const
{
    const float size = axis == Axis::Horizontal ? PreferredSize().X : PreferredHeight(GetRectangle().Size().X);
    return {.Min = 0, .Preferred = size};
}

void CanvasText::OnTextChanged()
{
    SetVerticesDirty();
    Layout::Mark(Object());
}

void CanvasText::OnAnimated()
{
    SetAllDirty();
    Layout::Mark(Object());
}

/// The pictures of a text are found together with its triangles.
void CanvasText::SetMaterialDirty()
{
    Graphic::SetMaterialDirty();
    SetVerticesDirty();
}

void CanvasText::FillMesh(Mesh& mesh)
{
    const Rect& area = GetRectangle().Area();
    Pictures().clear();
    LayoutFor(area.Width()).AddTo(mesh, Pictures(), area, AlignVertical(), PaintIn(GetColor()));
}

} // namespace Engine
