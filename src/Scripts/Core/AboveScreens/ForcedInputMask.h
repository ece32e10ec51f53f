#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Interface/Image.h"
#include "Engine/Pointer/PointerHandlers.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Tasks/Task.h"

namespace Client {

/// Where the hand points to.
enum class PointerDirection { Up, Down, Left, Right };
ENUM_NAMES(PointerDirection, Up, Down, Left, Right)

/// Whether the player sees that the rest of the screen is deaf.
enum class Shade { None, Dark };

/// Leads a new player's finger: whatever a lesson does not ask for is dark and deaf. It takes all touches, and hands on
/// those that the lesson wants.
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
    /// What stays bright beside the target.
    using Rectangles = std::vector<Engine::Handle<const Engine::Rectangle>>;

    void ForceNoInput(Shade shade);
    void ForcePointTo(const Engine::Rectangle& target, PointerDirection direction, Shade shade,
        Rectangles rectanglesToIncludeInMask = {});
    void ForceTap(const Engine::Rectangle& target, PointerDirection direction, Shade shade,
        Rectangles rectanglesToIncludeInMask = {});
    /// Places are points of the screen.
    void ForceDrag(const Engine::Rectangle& target, std::function<Engine::Vector2()> getDragEndPosition,
        std::function<bool(Engine::Vector2)> getDragEndValid, float dragHintDuration, Shade shade,
        Rectangles rectanglesToIncludeInMask = {});
    void StopForcing();
    /// The only thing that touches reach now, or null.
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
    /// False when it is not meant for the target. While one finger drags that, all others mean nothing.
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
    /// How that one presses and lets go.
    Engine::Handle<Engine::Animator> _drag;
    /// Around the target, in units of the canvas.
    float _padding = 0;

    ForcedInputType _type {};
    Engine::Handle<const Engine::Rectangle> _target;
    /// When the player could last see what he has to touch.
    double _lastSight = 0;
    Rectangles _rectanglesToIncludeInMask;
    PointerDirection _pointerDirection {};
    std::function<Engine::Vector2()> _getDragEndPosition;
    std::function<bool(Engine::Vector2)> _getDragEndValid;
    /// What has taken the press or the drag.
    Engine::Handle<Engine::SceneObject> _touched;
    /// Of the finger that touches it. Others may rest on the screen.
    int _finger = Engine::InputEvent::Mouse;
    bool _isDragging = false;
    Engine::Vector2 _dragStartPosition;
    Support::Ref<QorCore::Task> _dragHint;
};

} // namespace Client
