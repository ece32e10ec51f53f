#pragma once

#include "Component.h"
#include "Routine.h"

namespace Engine {

/// A started routine: the nested routines that wait for each other, the running one last.
struct RoutineRun {
    Handle<Component> Owner;
    std::vector<Routine> Stack;
    int LastFrame = 0;
    bool IsStopped = false;
    bool IsStepping = false;

    ~RoutineRun() { Clear(); }
    /// The inner ones go first, which may use what the outer ones hold.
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

    /// One step for each that doesn't wait for something else.
    void StepAll() { StepAll(false); }
    void StepThoseAtEndOfFrame() { StepAll(true); }
    /// Only when no routine runs.
    void FreeStopped();

private:
    void StepAll(bool isEndOfFrame);
    static bool IsWaiting(const Routine::Wait& wait, bool isEndOfFrame);
    static void Step(RoutineRun& run);
    static void AdvanceStack(RoutineRun& run);

    std::vector<std::shared_ptr<RoutineRun>> _runs;
};

} // namespace Engine
