#pragma once

#include "AudioOutput.h"
#include "Window.h"

#include <chrono>
#include <optional>

namespace Engine {

/// A game on a real machine: its window, its sound and its main loop.
class Program {
public:
    explicit Program(World& world);

    /// Opens the window and runs frames until the game ends; returns the exit code. Loads that were started before are
    /// read while the window opens.
    int Run();

private:
    void TakeEvents();
    void WaitForNextFrame();
    /// Milliseconds that the device has slept since it started.
    int64_t TimeAsleep() const;

    World& _world;
    std::optional<Window> _window;
    AudioOutput _sound;
    std::chrono::steady_clock::time_point _nextFrame;
    /// Seconds of each frame.
    double _loadingTime = 0;
};

} // namespace Engine
