#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Host/Input.h"

namespace Engine {

/// One event of a pointer. Everyone whom it is delivered to gets the same object and may change it. Places are pixels
/// of the screen.
struct PointerEvent {
    /// Which pointer, as Input counts them.
    int Pointer = InputEvent::Mouse;
    Vector2 Position;
    /// Since the pointer's event before this one.
    Vector2 Movement;
    /// Where it went down.
    Vector2 PressPosition;
    /// Notches of the wheel.
    Vector2 Scroll;

    /// The front-most thing below the pointer.
    Handle<SceneObject> Hit;
    /// What took the press, and what takes the drag.
    Handle<SceneObject> Pressed;
    Handle<SceneObject> Dragged;
    /// Whether a drag has begun. After one there is no click.
    bool IsDragging = false;
    /// Whether the pointer went up because the window was left, not because the player wanted it to.
    bool IsLost = false;
    /// Whether a drag begins only beyond a small distance; cleared while it is initialised, the first movement does.
    bool UsesThreshold = true;
    /// Whether the release may be a click; cleared while the drag is initialised, for a finger that stops something.
    bool CanClick = true;
};

} // namespace Engine
