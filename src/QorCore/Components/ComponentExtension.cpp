#include "QorCore/Components/ComponentExtension.h"

#include "Engine/Core/World.h"
#include "QorCore/Tasks/TaskManager.h"

namespace QorCore {

using Engine::NextFrame;
using Engine::Routine;

static Routine NextFrameRoutine(std::function<void()> action)
{
    co_yield NextFrame();
    action();
}

Routine DelayedActionRoutine(float delayInSeconds, Engine::RoutineFunction<void()> action)
{
    const Engine::Clock& clock = Engine::World::Current().Clock();
    const int64_t end = clock.UtcTicks() + int64_t(double(delayInSeconds) * double(Engine::Clock::TicksPerSecond));
    while (clock.UtcTicks() < end)
        co_yield NextFrame();
    action();
}

void ExecuteDelayedAction(Engine::Component& component, std::function<void()> action)
{
    component.StartRoutine(NextFrameRoutine(std::move(action)));
}

void ExecuteDelayedAction(Engine::Component& component, float delayInSeconds, std::function<void()> action)
{
    component.StartRoutine(DelayedActionRoutine(delayInSeconds, std::move(action)));
}

Support::Ref<Task> StartTask(Engine::Component& component, Routine routine, std::vector<TaskTag> tags)
{
    return TaskManager::Run("", &component, std::move(routine), std::move(tags));
}

Support::Ref<Task> StartTask(
    Engine::Component& component, std::string debugId, Routine routine, std::vector<TaskTag> tags)
{
    return TaskManager::Run(std::move(debugId), &component, std::move(routine), std::move(tags));
}

} // namespace QorCore
