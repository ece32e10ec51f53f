#pragma once

#include "Engine/Core/World.h"

namespace Client {

/// Decides which clicks count, of all buttons and the back key together: at most one within two frames, and none while
/// it is held shut.
class ClickGate {
public:
    explicit ClickGate(Engine::World& world) : _world(world) { }
    static ClickGate& Instance() { return Engine::World::Current().Part<ClickGate>(); }

    /// The answer yes refuses all others in this frame and the next one.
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
