#pragma once

#include "Layout.h"

namespace Engine {

/// Free room along the edges.
struct Padding {
    float Left = 0;
    float Bottom = 0;
    float Right = 0;
    float Top = 0;

    /// The sum of both edges along the axis.
    float Along(Axis axis) const { return axis == Axis::Horizontal ? Left + Right : Bottom + Top; }
    bool operator==(const Padding&) const = default;

    /// One number for all edges, two for the sides and for bottom and top, or four: left, bottom, right, top.
    class FieldType;
};

/// Arranges the active children of its object in a row or column, in sibling order. Children keep their size unless the
/// group controls it: then they get their preferred size, and flexible ones share the rest.
class LayoutGroup : public Component, public LayoutController, public LayoutItem {
    DESCRIBED_CLASS(LayoutGroup, Component);

public:
    const Engine::Padding& Padding() const { return _padding; }
    void SetPadding(const Engine::Padding& padding) { Change(_padding, padding); }
    /// Between two children.
    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { Change(_spacing, spacing); }
    /// Where the children go when room is left: 0, 0 is the lower left corner and 1, 1 the upper right.
    Vector2 Alignment() const { return _alignment; }
    void SetAlignment(Vector2 alignment) { Change(_alignment, alignment); }

    bool ControlsWidth() const { return _controlsWidth; }
    void SetControlsWidth(bool controls) { Change(_controlsWidth, controls); }
    bool ControlsHeight() const { return _controlsHeight; }
    void SetControlsHeight(bool controls) { Change(_controlsHeight, controls); }

    LayoutSizes SizesAlong(Axis axis) const override;

protected:
    explicit LayoutGroup(Axis axis) : _axis(axis) { }

private:
    void OnAttached() override { Rectangle::Of(Object())->Found().LayoutGroup = this; }
    void OnDetached() override { Rectangle::Of(Object())->Found().LayoutGroup = nullptr; }
    void OnEnable() override { Layout::Mark(Object()); }
    void OnAnimated() override { Layout::Mark(Object()); }

    void SetLayoutHorizontal() override { Arrange(Axis::Horizontal); }
    void SetLayoutVertical() override { Arrange(Axis::Vertical); }

    struct Child {
        Engine::Rectangle* Rectangle;
        LayoutSizes Sizes;
    };
    std::vector<Child> ChildrenAlong(Axis axis) const;
    bool Controls(Axis axis) const { return axis == Axis::Horizontal ? _controlsWidth : _controlsHeight; }
    void Arrange(Axis axis);
    void ArrangeInLine(const std::vector<Child>& children, float room);
    void ArrangeAcross(const std::vector<Child>& children, float room);
    /// The inset counts from the left or upper padding.
    void Place(const Child& child, Axis axis, float inset, float size) const;
    template <typename Value> void Change(Value& field, const Value& value)
    {
        if (field == value)
            return;
        field = value;
        Layout::Mark(Object());
    }

    const Axis _axis;
    Engine::Padding _padding;
    float _spacing = 0;
    Vector2 _alignment {0.5f, 0.5f};
    bool _controlsWidth = false;
    bool _controlsHeight = false;
    /// Whether the children are scaled down when they are longer than the group.
    bool _shrinks = false;
};

/// From left to right.
class HorizontalGroup final : public LayoutGroup {
    DESCRIBED_CLASS(HorizontalGroup, LayoutGroup);

public:
    HorizontalGroup() : LayoutGroup(Axis::Horizontal) { }
};

/// From top to bottom.
class VerticalGroup final : public LayoutGroup {
    DESCRIBED_CLASS(VerticalGroup, LayoutGroup);

public:
    VerticalGroup() : LayoutGroup(Axis::Vertical) { }
};

} // namespace Engine
