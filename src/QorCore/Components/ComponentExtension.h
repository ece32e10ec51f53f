#pragma once

#include "QorCore/Tasks/Task.h"

namespace QorCore {

// Delayed actions of a component. They are dropped when its object is destroyed or switched off.

/// In the next frame.
void ExecuteDelayedAction(Engine::Component& component, std::function<void()> action);
/// After so many real seconds, which also pass in the background. Without a delay the action runs within this call.
void ExecuteDelayedAction(Engine::Component& component, float delayInSeconds, std::function<void()> action);
/// The same as a routine to be run in another way.
Engine::Routine DelayedActionRoutine(float delayInSeconds, Engine::RoutineFunction<void()> action);

/// Runs a routine as a task of the component.
Support::Ref<Task> StartTask(Engine::Component& component, Engine::Routine routine, std::vector<TaskTag> tags = {});
Support::Ref<Task> StartTask(
    Engine::Component& component, std::string debugId, Engine::Routine routine, std::vector<TaskTag> tags = {});

} // namespace QorCore
