#pragma once

#include "QorCore/Tasks/Task.h"

namespace QorCore {

// What a component can put off. It does not happen once the component's object is destroyed or switched off.

/// In the next frame.
void ExecuteDelayedAction(Engine::Component& component, std::function<void()> action);
/// As soon as the device's clock has moved on by so many seconds, also in the background. Without a delay the action
/// runs inside of this call.
void ExecuteDelayedAction(Engine::Component& component, float delayInSeconds, std::function<void()> action);
/// The same as a routine, for whoever steps it elsewhere.
Engine::Routine DelayedActionRoutine(float delayInSeconds, Engine::RoutineFunction<void()> action);

/// Runs a routine as a task of the component.
Support::Ref<Task> StartTask(Engine::Component& component, Engine::Routine routine, std::vector<TaskTag> tags = {});
Support::Ref<Task> StartTask(
    Engine::Component& component, std::string debugId, Engine::Routine routine, std::vector<TaskTag> tags = {});

} // namespace QorCore
