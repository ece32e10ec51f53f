#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Core/Routine.h"

#include <deque>

namespace QorCore {

/// Runs routines on a component one after another.
class RoutineQueue {
public:
    void AddRoutine(std::string id, Engine::Routine routine);
    /// Begins with the first one that waits, unless one runs already.
    void ExecutePendingRoutines(Engine::Component& component);

    /// The one that runs goes on.
    void Clear() { _pending->clear(); }
    /// Clears the queue in the frame after its start.
    Engine::Routine ClearRestOfRoutines() const;

    /// A line with the id of each that waits.
    std::string GetDebugState() const;

private:
    struct RoutineDetails {
        std::string Id;
        Engine::Routine Routine;
    };
    using Queue = std::deque<RoutineDetails>;

    static Engine::Routine RunAll(Engine::Handle<Engine::Component> component, std::shared_ptr<Queue> pending);
    static Engine::Routine ClearNextFrame(std::shared_ptr<Queue> pending);

    /// Shared with the routines that work on it, which may outlive this object.
    std::shared_ptr<Queue> _pending = std::make_shared<Queue>();
    Engine::StartedRoutine _runner;
    bool _isStarting = false;
};

} // namespace QorCore
