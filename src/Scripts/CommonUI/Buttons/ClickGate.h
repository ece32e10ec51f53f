#pragma once

#include "Engine/Core/World.h"

namespace Client {

/// Admits at most one click within two frames, of all buttons and the back key together, and none while it is shut.
class ClickGate {
public:
    explicit ClickGate(Engine::World& world) : _world(world) { }
    static ClickGate& Instance() { return Engine::World::Current().Part<ClickGate>(); }

    /// True refuses all further clicks in this frame and the next one.
    bool Admit()
    {
        if (!IsOpen())
            return false;
        _nextAllowedFrame = _world.Clock().FrameCount() + 2;
        return true;
    }
    /// Whether a click would count.
    bool IsOpen() const { return _world.Clock().FrameCount() >= _nextAllowedFrame && !(IsShut && IsShut()); }

    std::function<bool()> IsShut;

private:
    Engine::World& _world;
    int _nextAllowedFrame = 0;
};

} // namespace Client
