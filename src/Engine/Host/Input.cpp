#include "Input.h"

#include "Engine/Core/World.h"

namespace Engine {

Input::Input(World& world)
{
    world.OnPhase(FramePhase::Arrivals, [this] { BeginFrame(); });
}

void Input::BeginFrame()
{
    ShowPassingOfTime();
    _events.Clear();
    std::swap(_events, _posted);
    for (const InputEvent& event : _events)
        Apply(event);
}

void Input::ShowPassingOfTime()
{
    _mouseWentDown = false;
    _primaryWentDown = false;
    _wentDown.reset();
    _wasReleased.reset();

    std::erase_if(_touches, [](const Touch& touch) { return touch.Phase >= TouchPhase::Ended; });
    for (Touch& touch : _touches)
        touch.Phase = _briefTouches.Contains(touch.Pointer) ? TouchPhase::Ended : TouchPhase::Stationary;
    _briefTouches.Clear();
}

void Input::Apply(const InputEvent& event)
{
    const size_t key = size_t(event.Key);
    switch (event.What) {
    case InputEvent::Kind::PointerDown:
    case InputEvent::Kind::PointerMove:
    case InputEvent::Kind::PointerUp:
        event.Pointer == InputEvent::Mouse ? ApplyMouse(event) : ApplyTouch(event);
        break;
    case InputEvent::Kind::KeyDown:
        _wentDown[key] = _wentDown[key] || !_held[key];
        _held[key] = true;
        break;
    case InputEvent::Kind::KeyUp:
        _wasReleased[key] = _wasReleased[key] || _held[key];
        _held[key] = false;
        break;
    case InputEvent::Kind::AllLost:
        ForgetHeld();
        break;
    case InputEvent::Kind::Scroll:
    case InputEvent::Kind::Text:
        break;
    }
}

void Input::ApplyMouse(const InputEvent& event)
{
    _mousePosition = event.Position;
    if (event.What == InputEvent::Kind::PointerMove)
        return;
    _isMouseHeld = event.What == InputEvent::Kind::PointerDown;
    if (_isMouseHeld)
        _mouseWentDown = _primaryWentDown = true;
}

void Input::ApplyTouch(const InputEvent& event)
{
    if (event.What == InputEvent::Kind::PointerDown) {
        _primaryWentDown = _primaryWentDown || _touches.IsEmpty();
        _touches.Add({event.Pointer, TouchPhase::Began, event.Position});
        return;
    }
    for (Touch& touch : _touches) {
        if (touch.Pointer != event.Pointer)
            continue;
        touch.Position = event.Position;
        if (event.What == InputEvent::Kind::PointerMove)
            touch.Phase = touch.Phase == TouchPhase::Began ? TouchPhase::Began : TouchPhase::Moved;
        else if (touch.Phase == TouchPhase::Began)
            _briefTouches.Add(touch.Pointer);
        else
            touch.Phase = TouchPhase::Ended;
    }
}

void Input::ForgetHeld()
{
    for (Touch& touch : _touches)
        touch.Phase = TouchPhase::Canceled;
    _isMouseHeld = false;
    _held.reset();
}

} // namespace Engine
