#include "TouchKeyboard.h"

#include "Engine/Core/World.h"
#include "Host.h"
#include "Input.h"

namespace Engine {

namespace {

void RemoveLastCharacter(std::string& text)
{
    // Continuation bytes of a UTF-8 character begin with the bits 10.
    while (!text.empty() && (text.back() & 0xc0) == 0x80)
        text.pop_back();
    if (!text.empty())
        text.pop_back();
}

} // namespace

TouchKeyboard::TouchKeyboard(World& world) : _world(world)
{
    world.Part<Input>();
    world.OnPhase(FramePhase::Arrivals, [this] { TakeTyping(); });
}

void TouchKeyboard::Open(std::string text, bool hasSeveralLines, bool correctsTyping)
{
    _text = std::move(text);
    _hasSeveralLines = hasSeveralLines;
    _correctsTyping = correctsTyping;
    _isActive = true;
    _wasCancelled = false;
    _world.Part<Host>().Platform().ShowTouchKeyboard(true);
}

void TouchKeyboard::Close()
{
    if (!_isActive)
        return;
    _isActive = false;
    _world.Part<Host>().Platform().ShowTouchKeyboard(false);
}

float TouchKeyboard::CoveredHeight() const
{
    return _isActive ? _world.Part<Host>().Platform().TouchKeyboardHeight() : 0;
}

void TouchKeyboard::TakeTyping()
{
    for (const InputEvent& event : _world.Part<Input>().Events()) {
        if (_isActive)
            Take(event);
    }
}

void TouchKeyboard::Take(const InputEvent& event)
{
    if (event.What == InputEvent::Kind::Text)
        _text += event.Text;
    if (event.What != InputEvent::Kind::KeyDown)
        return;
    if (event.Key == Key::Backspace) {
        RemoveLastCharacter(_text);
    } else if (event.Key == Key::Enter && _hasSeveralLines) {
        _text += '\n';
    } else if (event.Key == Key::Enter || event.Key == Key::Escape) {
        _wasCancelled = event.Key == Key::Escape;
        Close();
    }
}

} // namespace Engine
