#pragma once

#include "Clock.h"

#include <deque>
#include <functional>
#include <memory>
#include <vector>

namespace Engine {

class Component;
class Life;
class Resources;
class RoutineRunner;
class Scenes;

/// The steps of a frame, in order. The engine's own work in a step precedes its subscribers.
enum class FramePhase {
    /// Host events, finished loads, answers of services, functions passed to RunOnMain.
    Arrivals,
    /// Pointer events.
    Pointers,
    /// Starts and frame steps of components.
    Steps,
    Routines,
    Animators,
    Particles,
    /// Follows the deferred destruction, or a refilled list would show old and new entries.
    Layout,
    Graphics,
    Drawing,
    /// Routines that wait for the end of the frame.
    End,
    Count
};

/// The running engine: it owns the clock, the scenes, the resources and all other parts. Only one exists at a time; a
/// new one can follow it.
class World {
public:
    /// The clock's sums start at that time.
    explicit World(std::unique_ptr<ClockSource> clock = MakeSystemClock(), double startTime = 0);
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    static World& Current();

    Engine::Clock& Clock() { return _clock; }
    Engine::Scenes& Scenes() { return *_scenes; }
    Engine::Resources& Resources() { return *_resources; }

    /// A part of the engine that lives as long as the world, made on first use. Its constructor may take the world.
    /// These parts are for the client: Screen, Input, Pointers, TouchKeyboard, Host, Mixer, PreferenceStore,
    /// SecretStore, DataFolder, ShippedFiles, Http, Services and Overlay.
    template <typename T> T& Part();

    /// Calls back in that step of every frame, in order of subscription.
    void OnPhase(FramePhase phase, std::function<void()> callback);

    void Frame();

    /// Runs the function on the main thread at the start of the next frame. Any thread may call it.
    static void RunOnMain(std::function<void()> function);

    /// Notify every component that has woken on an active object.
    void SendPause(bool isPaused);
    void SendFocus(bool hasFocus);
    void SendQuit();

private:
    struct AnyPart {
        const void* Key;
        std::shared_ptr<void> Object;
    };

    template <typename T> static constexpr char PartKey = 0;

    void Run(FramePhase phase);
    void TellAll(const std::function<void(Component&)>& message);

    Engine::Clock _clock;
    std::unique_ptr<Life> _life;
    std::vector<AnyPart> _parts;
    /// A deque, because a callback may add subscribers while it runs.
    std::deque<std::function<void()>> _subscribers[size_t(FramePhase::Count)];
    std::unique_ptr<Engine::Resources> _resources;
    std::unique_ptr<Engine::Scenes> _scenes;
};

template <typename T> T& World::Part()
{
    for (const AnyPart& part : _parts) {
        if (part.Key == &PartKey<T>)
            return *static_cast<T*>(part.Object.get());
    }
    std::shared_ptr<T> made;
    if constexpr (std::is_constructible_v<T, World&>)
        made = std::make_shared<T>(*this);
    else
        made = std::make_shared<T>();
    _parts.push_back({&PartKey<T>, made});
    return *made;
}

} // namespace Engine
