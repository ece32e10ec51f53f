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
        const int frame = _world.Clock().FrameCount();
        if (frame < _nextAllowedFrame || (IsShut && IsShut()))
            return false;
        _nextAllowedFrame = frame + 2;
        return true;
    }

    std::function<bool()> IsShut;

private:
    Engine::World& _world;
    int _nextAllowedFrame = 0;
};

} // namespace Client
