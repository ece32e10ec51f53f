#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Pointer/PointerHandlers.h"

namespace Engine {

/// Moves its content behind a window: by dragging, by the wheel and by code. It goes by the places that drag events
/// tell and needs neither a press nor movements.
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
    /// The window, or null when the view itself is it.
    Rectangle* Viewport() const { return _viewport.Get(); }

    bool IsHorizontal() const { return _isHorizontal; }
    bool IsVertical() const { return _isVertical; }
    void SetDirections(bool isHorizontal, bool isVertical);

    /// Units per second.
    Vector2 Velocity() const { return _velocity; }
    void SetVelocity(Vector2 velocity) { _velocity = velocity; }
    void Stop() { _velocity = {}; }

    /// From 0, where the left or lower end of the content is seen, to 1. Setting it moves the content at once and ends
    /// a glide.
    float NormalizedPosition(Axis axis) const;
    void SetNormalizedPosition(Axis axis, float position);
    Vector2 NormalizedPosition() const;

    /// In the frame in which the content moved, with the normalised position.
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
    /// What the content covers in the window's space, at least as much as the window.
    Rect ContentInWindow() const;
    /// How far the content, moved that much, is from where it may rest.
    Vector2 Overshoot(Vector2 movement = {}) const;
    void MoveContent(Vector2 movement);
    Vector2 Allowed(Vector2 vector) const { return {_isHorizontal ? vector.X : 0, _isVertical ? vector.Y : 0}; }
    bool IsDraggedBy(const PointerEvent& event) const { return _isDragged && event.Pointer == _finger; }
    void FollowPointer(const PointerEvent& event);
    void MeasureVelocity(float seconds);
    /// Goes on by itself, and back from beyond the ends.
    void Glide(float seconds);

    Handle<Rectangle> _content;
    Handle<Rectangle> _viewport;
    bool _isHorizontal = false;
    bool _isVertical = true;
    bool _hasInertia = true;

    bool _isDragged = false;
    /// Of several fingers the last one to begin moves the content.
    int _finger = 0;
    float _secondsDragged = 0;
    /// In the window's space.
    Vector2 _pointer;
    /// What the pointer has moved the content beyond an end, where the content follows only in part.
    Vector2 _pulled;
    Vector2 _velocity;
    /// Where the content was in the last frame.
    Vector2 _place;
};

} // namespace Engine
