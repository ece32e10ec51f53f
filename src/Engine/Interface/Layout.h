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

    /// The object, or something in it, wants another size or place. Who joins the steps without a group above marks
    /// itself; it happens by itself when something is switched on or gets another size.
    static void Mark(const SceneObject& object);
    /// Lays out everything in the object within this call.
    static void RebuildNow(const SceneObject& object);

    /// What all items of the object want together; 0 where none says something.
    static LayoutSizes SizesOf(const SceneObject& object, Axis axis);
    static bool IsIgnoredBy(const SceneObject& object);

private:
    void RebuildMarked();
    void Rebuild(const SceneObject& top);

    std::vector<Handle<const SceneObject>> _marked;
    /// What is being laid out.
    const SceneObject* _top = nullptr;
};

} // namespace Engine
