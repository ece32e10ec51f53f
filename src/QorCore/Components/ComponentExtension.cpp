/*
 * Runs callbacks in the next frame or after a delay, and routines as tasks, on behalf of a
 * component. Delays are routines that the component itself runs, while tasks go through the
 * TaskManager.
 */
#include "QorCore/Components/ComponentExtension.h"

#include "Engine/Core/World.h"
#include "QorCore/Tasks/TaskManager.h"
#include "QorCore/Time/RealTimeQuery.h"

namespace QorCore {

using Engine::NextFrame;
using Engine::Routine;

static Routine NextFrameRoutine(Engine::RoutineFunction<void()> action)
{
    co_yield NextFrame();
    action();
}

Routine DelayedActionRoutine(float delayInSeconds, Engine::RoutineFunction<void()> action)
{
    // Not by the date, which may be set back meanwhile.
    const int64_t end = RealTimeQuery::MonotonicClockMilliSeconds() + int64_t(double(delayInSeconds) * 1000);
    // Checked once a frame, so the action runs in the first frame at or after the end, not exactly
    // on it. A delay of 0.5 adds 500 milliseconds; with 0 the loop is normally skipped.
    while (RealTimeQuery::MonotonicClockMilliSeconds() < end)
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
    // Same as the overload below, with an empty debug id.
    return TaskManager::Run("", &component, std::move(routine), std::move(tags));
}

Support::Ref<Task> StartTask(
    Engine::Component& component, std::string debugId, Routine routine, std::vector<TaskTag> tags)
{
    return TaskManager::Run(std::move(debugId), &component, std::move(routine), std::move(tags));
}

} // namespace QorCore
