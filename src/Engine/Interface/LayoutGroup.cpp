/*
 * Measures and places the children of a row or column. SizesAlong tells the layout above what the
 * group wants: the sum of the children along its own axis, the largest one across it. In the
 * layout steps Arrange takes the room inside the padding and lets ArrangeInLine or ArrangeAcross
 * give the children their sizes and insets. Measuring and placing both start from ChildrenAlong,
 * so they count the same children.
 */
#include "LayoutGroup.h"

#include "Engine/Data/Describe.h"

namespace Engine {

class Padding::FieldType final : public PlainType<Padding> {
public:
    void Read(void* value, const TemplateValue& source, TemplateBuilder& builder) const override
    {
        TemplateValue all = source;
        // Doubles the text until it has four numbers: "8" becomes "8,8" and then "8,8,8,8", while
        // "4,2" becomes "4,2,4,2", which is 4 for the sides and 2 for bottom and top.
        while (std::count(all.Text.begin(), all.Text.end(), ',') < 3 && !all.Text.empty())
            all.Text += "," + all.Text;
        Vector4 edges;
        TypeOf<Vector4>().Read(&edges, all, builder);
        *static_cast<Padding*>(value) = {edges.X, edges.Y, edges.Z, edges.W};
    }
};

DESCRIBE_CLASS(LayoutGroup)
{
    describe.Field("padding", &LayoutGroup::_padding)
        .Field("spacing", &LayoutGroup::_spacing)
        .Field("align", &LayoutGroup::_alignment)
        .Field("controlsWidth", &LayoutGroup::_controlsWidth)
        .Field("controlsHeight", &LayoutGroup::_controlsHeight)
        .Field("shrinks", &LayoutGroup::_shrinks)
        .Requires<Rectangle>();
}

DESCRIBE_CLASS(HorizontalGroup) { }

DESCRIBE_CLASS(VerticalGroup) { }

std::vector<LayoutGroup::Child> LayoutGroup::ChildrenAlong(Axis axis) const
{
    std::vector<Child> children;
    for (const SceneObject* object : Object().Children()) {
        Rectangle* rectangle = Rectangle::Of(*object);
        if (!rectangle || !object->IsActiveSelf() || Layout::IsIgnoredBy(*object))
            continue;
        const float size = Along(rectangle->Size(), axis);
        // A child that isn't controlled has its current size as minimum and preferred size and no
        // flexible share, so the formulas for placing give back that same size.
        children.push_back({rectangle, Controls(axis) ? Layout::SizesOf(*object, axis) : LayoutSizes {size, size, 0}});
    }
    return children;
}

LayoutSizes LayoutGroup::SizesAlong(Axis axis) const
{
    const std::vector<Child> children = ChildrenAlong(axis);
    LayoutSizes total {0, 0, 0};
    for (const Child& child : children) {
        const auto add = [&](float& sum, float size) { sum = axis == _axis ? sum + size : std::max(sum, size); };
        add(total.Min, child.Sizes.Min);
        add(total.Preferred, child.Sizes.Preferred);
        add(total.Flexible, child.Sizes.Flexible);
    }
    // Three children of 50, 30 and 20 with a spacing of 5 and a padding of 4 on all edges want 100
    // + 10 + 8 = 118 along the axis. The check for no children keeps the unsigned count from
    // wrapping.
    const float gaps = axis == _axis && !children.empty() ? _spacing * float(children.size() - 1) : 0;
    total.Min += _padding.Along(axis) + gaps;
    total.Preferred += _padding.Along(axis) + gaps;
    return total;
}

void LayoutGroup::Arrange(Axis axis)
{
    const std::vector<Child> children = ChildrenAlong(axis);
    const float size = Along(Rectangle::Of(Object())->Size(), axis);
    const float room = size - _padding.Along(axis);
    if (axis == _axis && _shrinks) {
        // A group of 200 that prefers 400 gets a scale of 0.5; one with enough room stays at 1.
        // The lower bound of 1 avoids a division by zero when the group wants nothing.
        const float scale = std::min(size / std::max(SizesAlong(axis).Preferred, 1.0f), 1.0f);
        Object().SetLocalScale({scale, scale, 1});
    }
    if (axis == _axis)
        ArrangeInLine(children, room);
    else
        ArrangeAcross(children, room);
}

void LayoutGroup::ArrangeInLine(const std::vector<Child>& children, float room)
{
    LayoutSizes total {0, 0, 0};
    for (const Child& child : children) {
        total.Min += child.Sizes.Min;
        total.Preferred += child.Sizes.Preferred;
        total.Flexible += child.Sizes.Flexible;
    }
    room -= _spacing * float(std::max<size_t>(children.size(), 1) - 1);
    // Two children with a minimum of 30 and a preferred size of 50 in a room of 80 wish for 40
    // more. 20 is left, so the fraction is 0.5 and both get 40.
    const float wish = total.Preferred - total.Min;
    // Without enough room, all get the same fraction of what they prefer above their minimum.
    const float granted = wish > 0 ? std::clamp((room - total.Min) / wish, 0.f, 1.f) : 1;
    // Negative when even the minimums don't fit. The children then overflow, with an alignment of
    // 0.5 equally on both sides.
    const float rest = room - total.Min - wish * granted;
    const bool isShared = rest > 0 && total.Flexible > 0;

    // Alignment counts upwards but the vertical inset downwards, so Y is turned round: 1 gives an
    // inset of 0 at the top.
    const float alignment = _axis == Axis::Horizontal ? _alignment.X : 1 - _alignment.Y;
    float inset = isShared ? 0 : rest * alignment;
    for (const Child& child : children) {
        float size = child.Sizes.Min + (child.Sizes.Preferred - child.Sizes.Min) * granted;
        // A rest of 60 between flexible shares of 1 and 2 is split into 20 and 40.
        if (isShared)
            size += rest * child.Sizes.Flexible / total.Flexible;
        Place(child, _axis, inset, size);
        inset += size + _spacing;
    }
}

void LayoutGroup::ArrangeAcross(const std::vector<Child>& children, float room)
{
    const Axis axis = Across(_axis);
    const float alignment = axis == Axis::Horizontal ? _alignment.X : 1 - _alignment.Y;
    for (const Child& child : children) {
        // A child that is stretched by its anchors stays so.
        if (!Controls(axis) && Along(child.Rectangle->AnchorMin(), axis) != Along(child.Rectangle->AnchorMax(), axis))
            continue;
        // The minimum wins over the room: in a room of 100, a preferred size of 150 is cut to 100,
        // but a minimum of 120 stays 120 and sticks out.
        const float size
            = child.Sizes.Flexible > 0 ? room : std::max(child.Sizes.Min, std::min(child.Sizes.Preferred, room));
        Place(child, axis, (room - size) * alignment, size);
    }
}

void LayoutGroup::Place(const Child& child, Axis axis, float inset, float size) const
{
    if (axis == Axis::Horizontal)
        child.Rectangle->SetInset(Edge::Left, _padding.Left + inset, size);
    else
        child.Rectangle->SetInset(Edge::Top, _padding.Top + inset, size);
}

} // namespace Engine
