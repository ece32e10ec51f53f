#pragma once

#include "Axis.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Math/Rect.h"

#include <array>

namespace Engine {

class Canvas;
class CanvasGroup;
class Graphic;
class LayoutGroup;
class Mask;

/// A component that hears when the rectangle of its object has another size.
class ResizeListener {
public:
    virtual ~ResizeListener() = default;
    virtual void OnResized() = 0;
};

/// How far one edge lies inside the same edge of the parent, as templates write it; none leaves the edge free.
struct EdgeInset {
    float Distance = 0;
    bool IsGiven = false;

    class FieldType;
};

/// The place and size of an object in the interface. Both follow from the rectangle of its parent, at once: two anchors
/// mark a part of the parent, as fractions of its size, and the rectangle keeps its distance from that part. Whatever
/// lies below an object with a rectangle gets one of its own.
class Rectangle final : public Component, public PlacementListener {
    DESCRIBED_CLASS(Rectangle, Component);

public:
    /// The one of an object, or null.
    static Rectangle* Of(const SceneObject& object)
    {
        // Nothing else listens to placements.
        return static_cast<Rectangle*>(object.GetPlacementListener());
    }
    /// The one that its place follows from, or null.
    Rectangle* Outer() const;

    /// What it covers in its object's own space, where its pivot is the origin.
    const Rect& Area() const { return _area; }
    Vector2 Size() const { return _area.Size; }
    /// The anchors stay where they are.
    void SetSize(Vector2 size);
    void SetSize(Axis axis, float size);

    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    void SetAnchors(Vector2 min, Vector2 max);

    /// The fraction of the size that lies at the object's position.
    Vector2 Pivot() const { return _pivot; }
    void SetPivot(Vector2 pivot);

    /// From the anchors to the pivot.
    Vector2 AnchoredPosition() const { return _anchoredPosition; }
    void SetAnchoredPosition(Vector2 position);
    /// What the size is more than the part between the anchors.
    Vector2 SizeDelta() const { return _sizeDelta; }
    void SetSizeDelta(Vector2 delta);

    /// From the lower left anchor to the lower left corner, and the same in the upper right. Setting one corner leaves
    /// the other.
    Vector2 OffsetMin() const { return _anchoredPosition - _sizeDelta * _pivot; }
    Vector2 OffsetMax() const { return _anchoredPosition + _sizeDelta * (Vector2::One - _pivot); }
    void SetOffsetMin(Vector2 offset);
    void SetOffsetMax(Vector2 offset);

    /// Hangs it on that edge of the parent, so far inwards.
    void SetInset(Edge edge, float inset, float size);

    /// Bottom left, top left, top right, bottom right.
    std::array<Vector3, 4> WorldCorners() const;
    /// The smallest upright rectangle around them: below a canvas, its pixels on the screen.
    Rect WorldArea() const;
    /// Whether a point of the world, or a pixel of the screen below a canvas, is inside. The minimum is, the maximum is
    /// not.
    bool Contains(Vector2 worldPoint) const;

    /// What drawing and layout look for on the object. These components enter themselves.
    struct Contents {
        Engine::Canvas* Canvas = nullptr;
        Engine::CanvasGroup* CanvasGroup = nullptr;
        Engine::Mask* Mask = nullptr;
        Engine::Graphic* Graphic = nullptr;
        Engine::LayoutGroup* LayoutGroup = nullptr;
    };
    Contents& Found() { return _found; }

private:
    void OnAttached() override;
    void OnDetached() override;
    void OnFieldRead(const void* field) override;
    void OnRestored() override;
    void OnEnable() override;
    void OnAnimated() override { Follow(); }

    void OnLocalPositionSet() override;
    void OnParentChanged(Keep keep) override;
    void OnChildAdded(SceneObject& child) override;
    void OnChildrenChanged() override;

    void LeaveEdges(EdgeInset& first, EdgeInset& last, Axis axis, const void* newField);
    void FollowInsets(const EdgeInset& first, const EdgeInset& last, Axis axis);
    /// The same after its own values were set by code, which stand above what the template said about edges.
    void FollowNewValues();
    /// Takes its place and size from the parent and its own values. Everything below does the same before anybody hears
    /// of it.
    void Follow();
    void FollowQuietly();
    void TellResized();
    Rect OuterArea() const;
    /// From the parent's pivot to where the anchored position counts from.
    Vector2 AnchorPoint() const;

    Vector2 _anchorMin {0.5f, 0.5f};
    Vector2 _anchorMax {0.5f, 0.5f};
    Vector2 _pivot {0.5f, 0.5f};
    Vector2 _anchoredPosition;
    Vector2 _sizeDelta {100, 100};
    EdgeInset _left, _bottom, _right, _top;
    Rect _area {{-50, -50}, {100, 100}};
    Contents _found;
};

} // namespace Engine
