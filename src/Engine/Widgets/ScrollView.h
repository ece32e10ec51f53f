#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Pointer/PointerHandlers.h"

namespace Engine {

/// Scrolls its content behind a viewport, by dragging, by the wheel or by code. It uses only the positions of drag
/// events, so it works without a press or movement values.
class ScrollView final : public Component,
                         public InitializeDragHandler,
                         public BeginDragHandler,
                         public DragHandler,
                         public EndDragHandler,
                         public ScrollHandler {
    DESCRIBED_CLASS(ScrollView, Component);

public:
    Rectangle* Content() const { return _content.Get(); }
    void SetContent(Rectangle* content) { _content = content; }
    /// Null when the view's own rectangle is the viewport.
    Rectangle* Viewport() const { return _viewport.Get(); }

    bool IsHorizontal() const { return _isHorizontal; }
    bool IsVertical() const { return _isVertical; }
    void SetDirections(bool isHorizontal, bool isVertical);

    /// Units per second.
    Vector2 Velocity() const { return _velocity; }
    void SetVelocity(Vector2 velocity) { _velocity = velocity; }
    void Stop() { _velocity = {}; }

    /// 0 shows the left or lower end of the content, 1 the other one. Setting it moves the content at once and stops a
    /// glide.
    float NormalizedPosition(Axis axis) const;
    void SetNormalizedPosition(Axis axis, float position);
    Vector2 NormalizedPosition() const;

    /// Raised in the frame in which the content moved, with the normalised position.
    Event<Vector2> Changed;

    void OnInitializeDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    const Rectangle& Window() const;
    /// The content's area in the viewport's space, at least as large as the viewport.
    Rect ContentInWindow() const;
    /// How far the content would be out of its bounds after that movement.
    Vector2 Overshoot(Vector2 movement = {}) const;
    void MoveContent(Vector2 movement);
    Vector2 Allowed(Vector2 vector) const { return {_isHorizontal ? vector.X : 0, _isVertical ? vector.Y : 0}; }
    bool IsDraggedBy(const PointerEvent& event) const { return _isDragged && event.Pointer == _finger; }
    void FollowPointer(const PointerEvent& event);
    void MeasureVelocity(float seconds);
    /// Continues the movement after a drag, and returns from out of bounds.
    void Glide(float seconds);

    Handle<Rectangle> _content;
    Handle<Rectangle> _viewport;
    bool _isHorizontal = false;
    bool _isVertical = true;
    bool _hasInertia = true;

    bool _isDragged = false;
    /// With several fingers, the last one that began to drag.
    int _finger = 0;
    float _secondsDragged = 0;
    /// In the viewport's space.
    Vector2 _pointer;
    /// How far the pointer has pulled the content out of bounds, where the content follows only partly.
    Vector2 _pulled;
    Vector2 _velocity;
    /// The content's position in the last frame.
    Vector2 _place;
};

} // namespace Engine
