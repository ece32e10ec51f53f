/*
 * Holds one component that states sizes and one that applies them. LayoutElement keeps a value per
 * axis for Layout::SizesOf to merge with the object's other items, and its setters mark the
 * object. SizeFitter writes the merged preferred size to the rectangle while measuring, so a group
 * above that doesn't control the child finds the new size when it places it.
 */
#include "LayoutElement.h"

#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(LayoutElement)
{
    describe.Field("min", &LayoutElement::_min)
        .Field("preferred", &LayoutElement::_preferred)
        .Field("flexible", &LayoutElement::_flexible)
        .Field("priority", &LayoutElement::_priority)
        .Field("ignoresLayout", &LayoutElement::_ignoresLayout)
        .Requires<Rectangle>();
}

DESCRIBE_CLASS(SizeFitter)
{
    describe.Field("width", &SizeFitter::_fitsWidth).Field("height", &SizeFitter::_fitsHeight).Requires<Rectangle>();
}

LayoutSizes LayoutElement::SizesAlong(Axis axis) const
{
    return {Along(_min, axis), Along(_preferred, axis), Along(_flexible, axis)};
}

void LayoutElement::SetSizes(Axis axis, const LayoutSizes& sizes)
{
    Along(_min, axis) = sizes.Min;
    Along(_preferred, axis) = sizes.Preferred;
    Along(_flexible, axis) = sizes.Flexible;
    Layout::Mark(Object());
}

void LayoutElement::SetPreferredSize(Axis axis, float size)
{
    LayoutSizes sizes = SizesAlong(axis);
    sizes.Preferred = size;
    SetSizes(axis, sizes);
}

void LayoutElement::SetPriority(int priority)
{
    _priority = priority;
    Layout::Mark(Object());
}

void LayoutElement::SetIgnoresLayout(bool ignores)
{
    _ignoresLayout = ignores;
    Layout::Mark(Object());
}

void SizeFitter::SetFits(bool width, bool height)
{
    _fitsWidth = width;
    _fitsHeight = height;
    Layout::Mark(Object());
}

void SizeFitter::MeasureHorizontal()
{
    if (_fitsWidth)
        Fit(Axis::Horizontal);
}

void SizeFitter::MeasureVertical()
{
    if (_fitsHeight)
        Fit(Axis::Vertical);
}

void SizeFitter::Fit(Axis axis)
{
    // The class requires a Rectangle, hence no check for null. If no item sets a minimum or
    // preferred size, the object shrinks to 0.
    Rectangle::Of(Object())->SetSize(axis, Layout::SizesOf(Object(), axis).Preferred);
}

} // namespace Engine
