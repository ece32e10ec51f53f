#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Interface/Image.h"
#include "Engine/Pointer/PointerHandlers.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Tasks/Task.h"

namespace Client {

/// The direction in which the hand points.
DEFINE_ENUM(PointerDirection, Up, Down, Left, Right);

/// Whether the blocked part of the screen is darkened.
enum class Shade { None, Dark };

/// Restricts input during lessons. It receives every touch and passes on those that the lesson asks for.
class ForcedInputMask final : public QorCore::QorBehaviour,
                              public Engine::PointerEnterHandler,
                              public Engine::PointerExitHandler,
                              public Engine::PointerDownHandler,
                              public Engine::PointerUpHandler,
                              public Engine::PointerClickHandler,
                              public Engine::InitializeDragHandler,
                              public Engine::BeginDragHandler,
                              public Engine::DragHandler,
                              public Engine::EndDragHandler {
    DESCRIBED_CLASS(ForcedInputMask, QorCore::QorBehaviour);

public:
    /// Further areas that are not darkened.
    using Rectangles = std::vector<Engine::Handle<const Engine::Rectangle>>;

    void ForceNoInput(Shade shade);
    void ForcePointTo(const Engine::Rectangle& target, PointerDirection direction, Shade shade,
        Rectangles rectanglesToIncludeInMask = {});
    void ForceTap(const Engine::Rectangle& target, PointerDirection direction, Shade shade,
        Rectangles rectanglesToIncludeInMask = {});
    /// Positions are in screen coordinates.
    void ForceDrag(const Engine::Rectangle& target, std::function<Engine::Vector2()> getDragEndPosition,
        std::function<bool(Engine::Vector2)> getDragEndValid, float dragHintDuration, Shade shade,
        Rectangles rectanglesToIncludeInMask = {});
    void StopForcing();
    /// The only object that receives touches now, or null.
    Engine::SceneObject* WhatMayBeTouched() const;

    void OnPointerEnter(Engine::PointerEvent& event) override;
    void OnPointerExit(Engine::PointerEvent& event) override;
    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;
    void OnPointerClick(Engine::PointerEvent& event) override;
    void OnInitializeDrag(Engine::PointerEvent& event) override;
    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;

protected:
    void OnFrame() override;

private:
    enum class ForcedInputType { AllInputAllowed, NoInputAllowed, NoInputAllowedAndPointing, ForceTap, ForceDrag };

    void Force(ForcedInputType type, const Engine::Rectangle* target, PointerDirection direction, Shade shade,
        Rectangles rectanglesToIncludeInMask);
    /// False when the event misses the target. While the target is dragged, other fingers are ignored.
    template <typename Handler> bool HandOn(Engine::PointerCall<Handler> call, Engine::PointerEvent& event) const;
    bool IsDraggedBy(const Engine::PointerEvent& event) const { return _isDragging && event.Pointer == _finger; }
    void LetGo(Engine::PointerEvent& event);

    bool IsTargetSeen() const;
    void ShowHoles();
    void PlaceHand(const Engine::Rect& target) const;
    static Engine::Routine ShowHowToDrag(Engine::Handle<ForcedInputMask> self, float duration);

    Engine::Handle<Engine::Image> _visualMask;
    Engine::Handle<Engine::SceneObject> _pointingHand;
    Engine::Handle<Engine::SceneObject> _draggingHand;
    /// Animates the dragging hand.
    Engine::Handle<Engine::Animator> _drag;
    /// Distance between the target and the darkened area, in canvas units.
    float _padding = 0;

    ForcedInputType _type {};
    Engine::Handle<const Engine::Rectangle> _target;
    /// When the target was last visible, in unscaled seconds.
    double _lastSight = 0;
    Rectangles _rectanglesToIncludeInMask;
    PointerDirection _pointerDirection {};
    std::function<Engine::Vector2()> _getDragEndPosition;
    std::function<bool(Engine::Vector2)> _getDragEndValid;
    /// The object that received the press or the drag.
    Engine::Handle<Engine::SceneObject> _touched;
    /// The finger that touches it.
    int _finger = Engine::InputEvent::Mouse;
    bool _isDragging = false;
    Engine::Vector2 _dragStartPosition;
    Support::Ref<QorCore::Task> _dragHint;
};

} // namespace Client
