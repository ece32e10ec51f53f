#pragma once

#include "Component.h"
#include "Routine.h"

namespace Engine {

/// A started routine: a stack of nested routines, the running one last.
struct RoutineRun {
    Handle<Component> Owner;
    std::vector<Routine> Stack;
    int LastFrame = 0;
    bool IsStopped = false;
    bool IsStepping = false;

    ~RoutineRun() { Clear(); }
    /// Destroys the inner routines first, since they may use what the outer ones hold.
    void Clear()
    {
        while (!Stack.empty())
            Stack.pop_back();
    }
};

/// Steps the routines that were started on components.
class RoutineRunner {
public:
    StartedRoutine Start(Component& owner, Routine routine);
    void StopAll(const Component& owner);

    /// Steps each routine that isn't waiting for something else.
    void StepAll() { StepAll(false); }
    void StepThoseAtEndOfFrame() { StepAll(true); }
    /// Must not be called from a routine.
    void FreeStopped();

private:
    void StepAll(bool isEndOfFrame);
    static bool IsWaiting(const Routine::Wait& wait, bool isEndOfFrame);
    static void Step(RoutineRun& run);
    static void AdvanceStack(RoutineRun& run);

    std::vector<std::shared_ptr<RoutineRun>> _runs;
};

} // namespace Engine
