/*
 * Posts pointer events to the world's Input and runs a frame after each, so handlers have had
 * their turn when an action returns. A finger takes a new pointer number, the mouse its fixed one.
 */
#pragma once

#include "Engine/HeadlessWorld.h"
#include "Engine/Host/Input.h"

namespace Engine {

/// Touches the screen as a player does. Each action takes a frame.
class Finger {
public:
    explicit Finger(HeadlessWorld& world, bool isMouse = false)
        : _world(world), _number(isMouse ? InputEvent::Mouse : world.Part<Input>().NewPointer())
    {
    }

    void Press(Vector2 point) { Do(InputEvent::Kind::PointerDown, point); }
    void Move(Vector2 point) { Do(InputEvent::Kind::PointerMove, point); }
    // Lifts at the place of the last press or move.
    void Release() { Do(InputEvent::Kind::PointerUp, _place); }
    void Tap(Vector2 point)
    {
        Press(point);
        Release();
    }

private:
    void Do(InputEvent::Kind what, Vector2 point)
    {
        _place = point;
        _world.Part<Input>().Post({.What = what, .Pointer = _number, .Position = point});
        _world.Frame();
    }

    HeadlessWorld& _world;
    int _number;
    Vector2 _place;
};

} // namespace Engine
