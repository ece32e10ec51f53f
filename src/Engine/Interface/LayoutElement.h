#pragma once

#include "Layout.h"

namespace Engine {

/// Sets the room that its object wants, or excludes it from the layout. -1 leaves a size to other items.
class LayoutElement final : public Component, public LayoutItem {
    DESCRIBED_CLASS(LayoutElement, Component);

public:
    void SetSizes(Axis axis, const LayoutSizes& sizes);
    float PreferredSize(Axis axis) const { return SizesAlong(axis).Preferred; }
    void SetPreferredSize(Axis axis, float size);

    void SetPriority(int priority);
    void SetIgnoresLayout(bool ignores);

    LayoutSizes SizesAlong(Axis axis) const override;
    int LayoutPriority() const override { return _priority; }
    bool IgnoresLayout() const override { return _ignoresLayout; }

private:
    void OnEnable() override { Layout::Mark(Object()); }
    void OnDisable() override { Layout::Mark(Object()); }
    void OnAnimated() override { Layout::Mark(Object()); }

    Vector2 _min {-1, -1};
    Vector2 _preferred {-1, -1};
    Vector2 _flexible {-1, -1};
    int _priority = 1;
    bool _ignoresLayout = false;
};

/// Resizes its object to the preferred size of its items: a text, an image, a group.
class SizeFitter final : public Component, public LayoutController {
    DESCRIBED_CLASS(SizeFitter, Component);

public:
    void SetFits(bool width, bool height);

private:
    void OnEnable() override { Layout::Mark(Object()); }
    // Runs before the groups above place it.
    void MeasureHorizontal() override;
    void MeasureVertical() override;
    void Fit(Axis axis);

    bool _fitsWidth = true;
    bool _fitsHeight = true;
};

} // namespace Engine
