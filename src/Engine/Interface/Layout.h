#pragma once

#include "Rectangle.h"

namespace Engine {

class World;

/// The room that something wants along an axis. -1 says nothing.
struct LayoutSizes {
    float Min = -1;
    float Preferred = -1;
    /// The share that it takes of what others leave.
    float Flexible = -1;
};

/// Says how much room its object wants: texts, images, groups, a LayoutElement.
class LayoutItem {
public:
    virtual ~LayoutItem() = default;
    virtual LayoutSizes SizesAlong(Axis axis) const = 0;
    /// Of several on one object, each size comes from the highest priority that says something.
    virtual int LayoutPriority() const { return 0; }
    /// Whether groups leave the object where it is.
    virtual bool IgnoresLayout() const { return false; }
};

/// Takes part in the steps of a layout, which come in this order: horizontal sizes (children first), horizontal places
/// (parents first), then the same vertically.
class LayoutController {
public:
    virtual ~LayoutController() = default;
    virtual void MeasureHorizontal() { }
    virtual void SetLayoutHorizontal() { }
    virtual void MeasureVertical() { }
    virtual void SetLayoutVertical() { }
};

/// Lays out what has changed, once, before it is drawn.
class Layout {
public:
    explicit Layout(World& world);

    /// The rectangle, or something in it, wants another size or place.
    static void Mark(Rectangle& rectangle);
    /// Lays out everything below the rectangle within this call, and the rectangle itself when it has a fitter.
    static void RebuildNow(Rectangle& rectangle);

    /// What all items of the object want together; 0 where none says something.
    static LayoutSizes SizesOf(const Rectangle& rectangle, Axis axis);

private:
    void RebuildMarked();
    void Rebuild(Rectangle& top);

    std::vector<Handle<Rectangle>> _marked;
    /// What is being laid out.
    Rectangle* _top = nullptr;
};

} // namespace Engine
