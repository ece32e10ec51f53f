#include "Program.h"

#include "Engine/Audio/Mixer.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Files/ShippedFiles.h"
#include "Engine/Math/Random.h"
#include "Host.h"
#include "Screen.h"

#include <SDL.h>
#include <algorithm>
#include <thread>

namespace Engine {

Program::Program(World& world) : _world(world), _sound(world.Part<Mixer>())
{
    Random::Seed(uint64_t(world.Clock().UtcTicks()));
    world.Resources().SetFileReader(
        [&files = world.Part<ShippedFiles>()](const std::string& name) { return files.Open(name); });
    world.Part<PreferenceStore>();
    world.Part<SceneDrawer>();
}

int Program::Run()
{
    _window.emplace(_world);
    // The graphics driver stays loaded until the process ends. Its unfreed memory would be reported as our leak.
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0)
        SDL_GL_LoadLibrary(nullptr);
    auto& host = _world.Part<Host>();
    int64_t timeAsleep = TimeAsleep();
    while (true) {
        TakeEvents();
        if (host.ExitCode())
            break;
        if (host.IsPaused()) {
            SDL_WaitEvent(nullptr);
        } else {
            _world.Frame();
            _window->Show();
            WaitForNextFrame();
            // Not every system tells before the device sleeps. Then the game learns of the pause when it is over.
            constexpr int64_t ShortestSleep = 1000;
            if (TimeAsleep() - timeAsleep >= ShortestSleep) {
                host.SetPaused(true);
                if (!host.ExitCode())
                    host.SetPaused(false);
            }
        }
        timeAsleep = TimeAsleep();
    }
    _world.Part<Host>().End();
    return *host.ExitCode();
}

int64_t Program::TimeAsleep() const
{
    ClockSource& clock = _world.Clock().Source();
    return clock.BootMilliseconds() - clock.MonotonicMilliseconds();
}

void Program::TakeEvents()
{
    SDL_Event event;
    while (!_world.Part<Host>().ExitCode() && SDL_PollEvent(&event)) {
        Guarded(nullptr, [&] {
            _window->Handle(event);
            _sound.Handle(event);
        });
    }
}

void Program::WaitForNextFrame()
{
    using namespace std::chrono;
    const int rate = _world.Part<Screen>().TargetFrameRate();
    const auto now = steady_clock::now();
    const auto length = rate > 0 ? nanoseconds(seconds(1)) / rate : nanoseconds(0);
    _nextFrame = std::max(_nextFrame + length, now);
    // Loads get the rest of the frame, minus a reserve.
    constexpr double Reserve = 0.001, LeastLoading = 0.008, MostLoading = 0.014;
    const double spare = duration<double>(_nextFrame - now).count();
    _loadingTime = std::clamp(_loadingTime + spare - Reserve, LeastLoading, MostLoading);
    _world.Resources().SetLoadingTime(_loadingTime);
    // The display sets the pace where it can. Waiting here as well would miss a frame now and then.
    constexpr milliseconds Worthwhile(2);
    if (_nextFrame - now > Worthwhile)
        std::this_thread::sleep_until(_nextFrame);
}

} // namespace Engine
