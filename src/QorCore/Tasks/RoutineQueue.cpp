/*
 * Keeps routines in a shared deque and lets a single runner take them from the front, each after
 * the one before has ended. The runner looks at the deque again after each, so routines added
 * meanwhile are run too.
 */
#include "QorCore/Tasks/RoutineQueue.h"

namespace QorCore {

using Engine::Routine;

void RoutineQueue::AddRoutine(std::string id, Routine routine)
{
    _pending->push_back({std::move(id), std::move(routine)});
}

void RoutineQueue::ExecutePendingRoutines(Engine::Component& component)
{
    // The first steps are taken inside of the start.
    if (_isStarting || _runner.IsRunning())
        return;
    // _runner is assigned only when StartRoutine returns. Without this flag, a routine that calls
    // back during its first step would start a second runner.
    _isStarting = true;
    _runner = component.StartRoutine(RunAll(component, _pending));
    _isStarting = false;
}

Routine RoutineQueue::RunAll(Engine::Handle<Engine::Component> component, std::shared_ptr<Queue> pending)
{
    while (!pending->empty()) {
        Routine next = std::move(pending->front().Routine);
        pending->pop_front();
        co_yield component->StartRoutine(std::move(next));
    }
}

Routine RoutineQueue::ClearRestOfRoutines() const
{
    return ClearNextFrame(_pending);
}

Routine RoutineQueue::ClearNextFrame(std::shared_ptr<Queue> pending)
{
    co_yield Engine::NextFrame();
    pending->clear();
}

std::string RoutineQueue::GetDebugState() const
{
    std::string text = "Routine Queue Debug Data Below\n";
    for (const RoutineDetails& details : *_pending)
        text += details.Id + "\n";
    return text;
}

} // namespace QorCore
