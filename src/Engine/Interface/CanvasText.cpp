/*
 * Turns a text layout into the mesh of a graphic and reports its preferred size to the layout
 * system. A changed text marks both the vertices and the layout, since new words can alter the
 * size as well as the triangles. Filling may cut a line that is too long down to its beginning or
 * end.
 */
#include "CanvasText.h"

#include "Engine/Data/Describe.h"
#include "Engine/Drawing/SpriteShape.h"

namespace Engine {

DESCRIBE_CLASS(CanvasText)
{
    DescribeText(describe);
    describe.Field("shrinks", &CanvasText::_shrinks);
}

/// A text must not block the button below it.
CanvasText::CanvasText()
{
    SetPointerTarget(false);
}

void CanvasText::SetSeenPart(Part part)
{
    if (std::exchange(_seenPart, part) != part)
        SetVerticesDirty();
}

const TextLayout& CanvasText::ShownLayout() const
{
    const Vector2 room = GetRectangle().Size();
    return _shrinks ? LayoutWithin(room) : LayoutFor(room.X);
}

LayoutSizes CanvasText::SizesAlong(Axis axis) const
{
    // The height depends on the wrapping, so it is measured for the rectangle's current width; the
    // width has to be settled first.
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

/// A text's pictures are collected together with its triangles.
void CanvasText::SetMaterialDirty()
{
    Graphic::SetMaterialDirty();
    SetVerticesDirty();
}

void CanvasText::FillMesh(Mesh& mesh)
{
    const Rect& area = GetRectangle().Area();
    const TextLayout& layout = ShownLayout();
    // Rebuild clears the dirty flag before it calls this method, so the mark set here survives and
    // the text is filled again later.
    if (!layout.IsComplete())
        OnTextChanged();
    Pictures().clear();
    Rect place = area;
    const float excess = layout.Size().X - area.Width();
    const bool isCut = _seenPart != Part::All && excess > 0;
    if (isCut) {
        // Right-to-left text begins at the right, which swaps the sides. For a line of 140 units
        // in a rectangle of 100, the left part starts at the left edge, and the right part starts
        // 40 units before it.
        const bool isLeftSeen = (_seenPart == Part::Beginning) != IsRightToLeft();
        place = {{area.Min.X - (isLeftSeen ? 0 : excess), area.Min.Y}, {layout.Size().X, area.Height()}};
    }
    layout.AddTo(mesh, Pictures(), place, AlignVertical(), PaintIn(GetColor()));
    // Outlines may leave the rectangle above and below.
    constexpr float Around = 1000;
    if (isCut)
        CutMesh(mesh, {{area.Min.X, area.Min.Y - Around}, {area.Width(), area.Height() + 2 * Around}});
}

} // namespace Engine
