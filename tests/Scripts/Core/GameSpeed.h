#pragma once

#include "Core/Connection/ServerConnector.h"
#include "Engine/Core/Scenes.h"

#include <thread>

namespace Client {

/// Runs a tested game faster than real time, but slows it down while it waits for the server, which a busy machine may
/// delay.
class GameSpeed {
public:
    /// Sleeps until the next frame is due. Speeds are multiples of real time; the usual one applies while the server
    /// answers quickly.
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

    /// False for a server that is silent on purpose.
    bool WaitsForServer = true;

private:
    Engine::Handle<ServerConnector> _connector;
    double _waited = 0;
    std::chrono::steady_clock::time_point _nextFrame;
};

} // namespace Client
