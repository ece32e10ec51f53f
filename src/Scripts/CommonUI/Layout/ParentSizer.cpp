/*
 * Carries the preferred size of an object's content, plus margins, up to a number of its
 * ancestors. The layout calls the two measuring passes, and SizeParents runs the same two at once,
 * width before height. The mode decides which axes reach the ancestors; shrinking a long line does
 * not depend on it.
 */
#include "CommonUI/Layout/ParentSizer.h"

#include "Engine/Data/Describe.h"
#include "Engine/Interface/CanvasText.h"
#include "Engine/Interface/LayoutElement.h"

namespace Client {

using Engine::Axis;
using Engine::SceneObject;

DESCRIBE_CLASS(ParentSizer)
{
    describe.Field("mode", &ParentSizer::_mode)
        .Field("parents", &ParentSizer::_parentsToSizeCount)
        .Field("minWidth", &ParentSizer::MinimumWidth)
        .Field("maxWidth", &ParentSizer::MaximumWidth)
        .Field("minHeight", &ParentSizer::MinimumHeight)
        .Field("maxHeight", &ParentSizer::MaximumHeight)
        .Field("margin", &ParentSizer::Margin);
}

void ParentSizer::SizeParents()
{
    if (!Object().IsActiveSelf())
        return;
    MeasureHorizontal();
    MeasureVertical();
}

void ParentSizer::MeasureHorizontal()
{
    if (_mode != Mode::Vertical)
        SizeParents(Axis::Horizontal);
    // Where the width is fixed, the text is made to fit.
    if (MaximumWidth > MinimumWidth)
        FitLine();
}

void ParentSizer::MeasureVertical()
{
    if (_mode != Mode::Horizontal)
        SizeParents(Axis::Vertical);
}

void ParentSizer::SizeParents(Axis axis) const
{
    // The ancestors get one and the same size, since it is measured on this object: the margin is
    // not added again per level. The walk ends early at the root.
    SceneObject* parent = Object().Parent();
    for (int i = 0; i < _parentsToSizeCount && parent; ++i, parent = parent->Parent())
        Size(*parent, axis);
}

void ParentSizer::FitLine()
{
    const auto* const text = Object().Get<Engine::CanvasText>();
    if (!text || text->Wraps())
        return;
    const float room = float(MaximumWidth - 2 * Margin);
    const float scale = std::min(room / std::max(text->ShownLayout().Size().X, 1.0f), 1.0f);
    if (scale > 0 && scale != Object().LocalScale().X)
        Object().SetLocalScale({scale, scale, 1});
}

void ParentSizer::Size(SceneObject& parent, Axis axis) const
{
    constexpr float Tolerance = 0.01f;
    const float size = PreferredSize(axis);
    auto* const element = parent.Get<Engine::LayoutElement>();
    // A parent that takes part in a layout only gets a new preferred size; the rectangle is set
    // directly where no layout asks for one.
    if (element && !element->IgnoresLayout()) {
        if (std::abs(element->PreferredSize(axis) - size) > Tolerance)
            element->SetPreferredSize(axis, size);
    } else if (auto* const rectangle = Engine::Rectangle::Of(parent);
               rectangle && std::abs(Along(rectangle->Size(), axis) - size) > Tolerance) {
        rectangle->SetSize(axis, size);
    }
}

float ParentSizer::PreferredSize(Axis axis) const
{
    const bool isWidth = axis == Axis::Horizontal;
    const auto minimum = float(isWidth ? MinimumWidth : MinimumHeight);
    const auto maximum = float(isWidth ? MaximumWidth : MaximumHeight);
    const float size = Engine::Layout::SizesOf(Object(), axis).Preferred + 2 * float(Margin);
    if (size < minimum)
        return minimum;
    return maximum > 0 ? std::min(size, maximum) : size;
}

} // namespace Client
