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

/// A component that is notified when its object's rectangle changes size.
class ResizeListener {
public:
    virtual ~ResizeListener() = default;
    virtual void OnResized() = 0;
};

/// The distance of an edge from the parent's same edge, inwards, as templates write it; none when the edge isn't set.
struct EdgeInset {
    float Distance = 0;
    bool IsGiven = false;

    class FieldType;
};

/// The position and size of an object in the interface. Both follow the parent's rectangle at once: two anchors mark a
/// part of the parent, as fractions of its size, and the rectangle keeps its distances from that part. Every object
/// below one with a rectangle gets a rectangle, too.
class Rectangle final : public Component, public PlacementListener {
    DESCRIBED_CLASS(Rectangle, Component);

public:
    /// The object's rectangle, or null.
    static Rectangle* Of(const SceneObject& object)
    {
        // No other class is a PlacementListener.
        return static_cast<Rectangle*>(object.GetPlacementListener());
    }
    /// The parent's rectangle, or null.
    Rectangle* Outer() const;

    /// The area that it covers in its object's space, whose origin is the pivot.
    const Rect& Area() const { return _area; }
    Vector2 Size() const { return _area.Size; }
    /// Keeps the anchors.
    void SetSize(Vector2 size);
    void SetSize(Axis axis, float size);

    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    void SetAnchors(Vector2 min, Vector2 max);

    /// The point of the rectangle at the object's position, as a fraction of its size.
    Vector2 Pivot() const { return _pivot; }
    void SetPivot(Vector2 pivot);

    /// The vector from the anchors to the pivot.
    Vector2 AnchoredPosition() const { return _anchoredPosition; }
    void SetAnchoredPosition(Vector2 position);
    /// The difference between its size and the part between the anchors.
    Vector2 SizeDelta() const { return _sizeDelta; }
    void SetSizeDelta(Vector2 delta);

    /// The vectors from the lower left anchor to the lower left corner, and from the upper right anchor to the upper
    /// right corner. Setting one corner leaves the other.
    Vector2 OffsetMin() const { return _anchoredPosition - _sizeDelta * _pivot; }
    Vector2 OffsetMax() const { return _anchoredPosition + _sizeDelta * (Vector2::One - _pivot); }
    void SetOffsetMin(Vector2 offset);
    void SetOffsetMax(Vector2 offset);

    /// Attaches it to an edge of the parent. The inset counts inwards.
    void SetInset(Edge edge, float inset, float size);

    /// Bottom left, top left, top right, bottom right.
    std::array<Vector3, 4> WorldCorners() const;
    /// The smallest upright rectangle around the corners: below a canvas, its pixels on the screen.
    Rect WorldArea() const;
    /// Whether it contains a world position, or below a canvas a pixel. The lower and left edges belong to it, the
    /// upper and right ones don't.
    bool Contains(Vector2 worldPoint) const;

    /// The object's components that drawing and layout use. They register themselves.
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
    /// Like Follow, after code set its values: they override the edges that the template set.
    void FollowNewValues();
    /// Computes its position and size from the parent and its own values, then those of everything below it. Listeners
    /// are notified after that.
    void Follow();
    void FollowQuietly();
    void TellResized();
    Rect OuterArea() const;
    /// The vector from the parent's pivot to the origin of the anchored position.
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
