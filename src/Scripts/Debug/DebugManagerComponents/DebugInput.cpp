/*
 * Answers whether a key went down, from the keyboard or from a simulated press. SetKeyDown puts a
 * press in Next, and AdvanceFrame moves it to Now, where GetKeyDown finds it.
 */
#include "DebugInput.h"

#include "Engine/Core/World.h"

#include <algorithm>
#include <utility>

namespace Client {

using Engine::Key;

namespace {

struct InjectedKeys {
    std::vector<Key> Now;
    std::vector<Key> Next;
};

InjectedKeys& Injected()
{
    return Engine::World::Current().Part<InjectedKeys>();
}

Engine::Input& Keyboard()
{
    return Engine::World::Current().Part<Engine::Input>();
}

} // namespace

bool DebugInput::GetKeyDown(Key key)
{
    const std::vector<Key>& now = Injected().Now;
    return std::find(now.begin(), now.end(), key) != now.end() || Keyboard().WentDown(key);
}

void DebugInput::SetKeyDown(Key key)
{
    Injected().Next.push_back(key);
}

bool DebugInput::ShiftModifierActive()
{
    return Keyboard().IsHeld(Key::LeftShift) || Keyboard().IsHeld(Key::RightShift);
}

void DebugInput::AdvanceFrame()
{
    // The exchange also empties Next, so a press ends with the following call.
    Injected().Now = std::exchange(Injected().Next, {});
}

} // namespace Client
