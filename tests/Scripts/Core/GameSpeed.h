#pragma once

#include "Core/Connection/ServerConnector.h"
#include "Engine/Core/Scenes.h"

#include <thread>

namespace Client {

/// Lets the time of a tested game fly, and wait for a server that a busy machine holds up: it would soon seem dead.
class GameSpeed {
public:
    /// Sleeps until the next frame is due. Speeds are multiples of the real one; the usual one is for prompt servers.
    void AwaitNextFrame(double secondsPerFrame, double usual)
    {
        constexpr double Prompt = 1;
        constexpr double Patient = 2;
        if (!_connector)
            _connector = Engine::World::Current().Scenes().Find<ServerConnector>();
        _waited = WaitsForServer && _connector && _connector->IsWaitingForServer() ? _waited + secondsPerFrame : 0;
        const double speed = _waited > Prompt ? std::min(Patient, usual) : usual;

        using Clock = std::chrono::steady_clock;
        const std::chrono::duration<double> length(secondsPerFrame / speed);
        _nextFrame = std::max(_nextFrame + std::chrono::duration_cast<Clock::duration>(length), Clock::now());
        std::this_thread::sleep_until(_nextFrame);
    }

    /// Not for one that is silent on purpose.
    bool WaitsForServer = true;

private:
    Engine::Handle<ServerConnector> _connector;
    double _waited = 0;
    std::chrono::steady_clock::time_point _nextFrame;
};

} // namespace Client
