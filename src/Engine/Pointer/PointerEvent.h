#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Host/Input.h"

namespace Engine {

/// One event of a pointer. All handlers get the same object and may change it. Positions are pixels of the screen.
struct PointerEvent {
    /// The pointer's number in Input.
    int Pointer = InputEvent::Mouse;
    Vector2 Position;
    /// Since the pointer's previous event.
    Vector2 Movement;
    /// Where it went down.
    Vector2 PressPosition;
    /// Notches of the wheel.
    Vector2 Scroll;

    /// The front-most object below the pointer.
    Handle<SceneObject> Hit;
    /// The objects that handle the press and the drag.
    Handle<SceneObject> Pressed;
    Handle<SceneObject> Dragged;
    /// Whether a drag has begun, after which no click follows.
    bool IsDragging = false;
    /// Whether the pointer was released because the window lost the focus, not by the player.
    bool IsLost = false;
    /// Whether a drag begins only after a small distance. A handler can clear it in OnInitializeDrag; then the first
    /// movement begins the drag.
    bool UsesThreshold = true;
    /// Whether the release may be a click. A handler can clear it in OnInitializeDrag, for a finger that stops a
    /// movement.
    bool CanClick = true;
};

} // namespace Engine
