/*
 * Owns the one current world with its clock, resources, scenes and parts, and runs each frame in a
 * fixed order. Other threads hand in functions through RunOnMain, and the next frame takes them
 * before loading continues and the phases run. Subscribers and component messages are called
 * through Guarded. Construction and teardown keep Current usable while the members are made and
 * destroyed.
 */
#include "World.h"

#include "Life.h"
#include "Log.h"
#include "Resources.h"
#include "RoutineRunner.h"
#include "Scenes.h"
#include "Support/QorLog.h"

#include <mutex>

namespace Engine {

namespace {

World* current = nullptr;

struct Arrivals {
    std::mutex Lock;
    std::vector<std::function<void()>> Functions;
};

Arrivals& GetArrivals()
{
    static Arrivals arrivals;
    return arrivals;
}

std::vector<std::function<void()>> TakeArrivals()
{
    // The list is swapped out under the lock but called after its release. A function may thus
    // call RunOnMain itself without blocking on the mutex; what it adds waits for the next frame.
    std::lock_guard guard(GetArrivals().Lock);
    return std::exchange(GetArrivals().Functions, {});
}

void ShowInLog(const Support::QorLogEntry& entry)
{
    switch (entry.Level) {
    case Support::QorLogLevel::Debug:
    case Support::QorLogLevel::Info:
        return Log::Message(entry.Message);
    case Support::QorLogLevel::Warning:
        return Log::Warning(entry.Message);
    case Support::QorLogLevel::Error:
        return Log::Error(entry.Message);
    case Support::QorLogLevel::Exception:
        return Log::Exception(entry.Exception);
    }
}

} // namespace

World::World(std::unique_ptr<ClockSource> clock, double startTime) : _clock(std::move(clock), startTime)
{
    if (current)
        throw Support::InvalidOperationException("There is a world already");
    current = this;
    // Drops functions that were handed in before this world existed.
    TakeArrivals();
    _life = std::make_unique<Life>();
    _resources = std::make_unique<Engine::Resources>();
    _scenes = std::make_unique<Engine::Scenes>();
    Support::QorLog::SetConsole(ShowInLog);
}

World::~World()
{
    // Objects go first, while the resources, parts and life that they may use still exist.
    _scenes->DestroyAll();
    TakeArrivals();
    Part<RoutineRunner>().FreeStopped();
    _life->FreeDestroyed();
    _resources->DestroyAll();
    // Callbacks may refer to parts, so they go before them.
    for (auto& subscribers : _subscribers)
        subscribers.clear();
    // One at a time from the back, so parts at the end of the list are destroyed before earlier
    // ones.
    while (!_parts.empty())
        _parts.pop_back();
    _life->FreeDestroyed();
    Support::QorLog::SetConsole(nullptr);
    _scenes.reset();
    _resources.reset();
    _life.reset();
    // Cleared last, so that destructors above can still call Current.
    current = nullptr;
}

World& World::Current()
{
    if (!current)
        throw Support::InvalidOperationException("There is no world");
    return *current;
}

void World::OnPhase(FramePhase phase, std::function<void()> callback)
{
    _subscribers[size_t(phase)].push_back(std::move(callback));
}

void World::Run(FramePhase phase)
{
    // By index, since a callback may add subscribers.
    auto& subscribers = _subscribers[size_t(phase)];
    // The size is read in each round, so a subscriber added during the phase is called in the same
    // run.
    for (size_t i = 0; i < subscribers.size(); ++i)
        Guarded(nullptr, subscribers[i]);
}

void World::Frame()
{
    auto& routines = Part<RoutineRunner>();
    _clock.Advance();

    Log::DeliverPending();
    for (const auto& function : TakeArrivals())
        Guarded(nullptr, function);
    _resources->ContinueLoading();
    Run(FramePhase::Arrivals);
    Run(FramePhase::Pointers);

    _life->RunSteps();
    Run(FramePhase::Steps);
    routines.StepAll();
    Run(FramePhase::Routines);
    Run(FramePhase::Animators);
    Run(FramePhase::Particles);

    _life->Sweep();
    Run(FramePhase::Layout);
    Run(FramePhase::Graphics);
    Run(FramePhase::Drawing);

    routines.StepThoseAtEndOfFrame();
    Run(FramePhase::End);
    // Swept again, since layout, drawing and the end callbacks ran after the first sweep.
    _life->Sweep();
    routines.FreeStopped();
    _life->FreeDestroyed();
    // Follows FreeDestroyed, so that objects freed in this frame no longer hold on to resources.
    _resources->LetGoUnused();
}

void World::RunOnMain(std::function<void()> function)
{
    std::lock_guard guard(GetArrivals().Lock);
    GetArrivals().Functions.push_back(std::move(function));
}

void World::TellAll(const std::function<void(Component&)>& message)
{
    // Handles instead of pointers, since a message may destroy components that are still waiting
    // for theirs. Their handles are then empty.
    std::vector<Handle<Component>> components;
    for (Component* component : _scenes->FindAll<Component>())
        components.emplace_back(component);
    for (const auto& component : components) {
        // Checked just before each call, as an earlier message may have disabled this component.
        if (component && component->IsAwake() && component->IsActiveAndEnabled())
            Guarded(component.Get(), [&] { message(*component); });
    }
}

void World::SendPause(bool isPaused)
{
    TellAll([isPaused](Component& component) { component.OnPause(isPaused); });
}

void World::SendFocus(bool hasFocus)
{
    TellAll([hasFocus](Component& component) { component.OnFocus(hasFocus); });
}

void World::SendQuit()
{
    // Only tells the components; the world goes on until it is destroyed.
    TellAll([](Component& component) { component.OnQuit(); });
}

} // namespace Engine
