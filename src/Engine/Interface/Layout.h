#pragma once

#include "Rectangle.h"

namespace Engine {

class World;

/// The room that an item wants along an axis. -1 means unset.
struct LayoutSizes {
    float Min = -1;
    float Preferred = -1;
    /// Its share of the remaining room.
    float Flexible = -1;
};

/// Reports how much room its object wants: texts, images, groups, a LayoutElement.
class LayoutItem {
public:
    virtual ~LayoutItem() = default;
    virtual LayoutSizes SizesAlong(Axis axis) const = 0;
    /// With several items on an object, each size is taken from the one with the highest priority that sets it.
    virtual int LayoutPriority() const { return 0; }
    /// Whether groups ignore the object.
    virtual bool IgnoresLayout() const { return false; }
};

/// Takes part in the passes of a layout, in this order: horizontal sizes (children first), horizontal positions
/// (parents first), then both vertically.
class LayoutController {
public:
    virtual ~LayoutController() = default;
    virtual void MeasureHorizontal() { }
    virtual void SetLayoutHorizontal() { }
    virtual void MeasureVertical() { }
    virtual void SetLayoutVertical() { }
};

/// Lays out changed objects once before the next drawing.
class Layout {
public:
    explicit Layout(World& world);

    /// Marks the object for layout because it, or something in it, changed its size or place. Enabling and resizing
    /// mark it by themselves; only a controller without a group above has to call this.
    static void Mark(const SceneObject& object);
    /// Lays out the object and everything below it at once.
    static void RebuildNow(const SceneObject& object);

    /// The object's sizes from all of its items; 0 where none sets one.
    static LayoutSizes SizesOf(const SceneObject& object, Axis axis);
    static bool IsIgnoredBy(const SceneObject& object);

private:
    void RebuildMarked();
    void Rebuild(const SceneObject& top);

    std::vector<Handle<const SceneObject>> _marked;
    /// The object whose layout is running.
    const SceneObject* _top = nullptr;
};

} // namespace Engine
