#pragma once

#include "AudioOutput.h"
#include "Window.h"

#include <chrono>

namespace Engine {

/// A game on a real machine: its window, its sound and its loop.
class Program {
public:
    explicit Program(World& world);

    /// Runs frames until the game ends, and gives the program's exit code.
    int Run();

private:
    void TakeEvents();
    void WaitForNextFrame();

    World& _world;
    Window _window;
    AudioOutput _sound;
    std::chrono::steady_clock::time_point _nextFrame;
};

} // namespace Engine
