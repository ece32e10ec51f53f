/*
 * Drives a routine one step at a time and runs the finalizers when it ends. Step makes the task
 * current and calls Advance, which resumes the innermost routine in the chain of waits; if nothing
 * is left to run, Step ends the task through Kill. Guard logs what a step or a finalizer called by
 * Kill throws, so it doesn't reach whoever steps the task. The stock routines below build on Wait
 * and Tween, which get their clock as a function and ask it anew in every frame.
 */
#include "QorCore/Tasks/Task.h"

#include "Engine/Core/SceneObject.h"
#include "QorCore/Tasks/TaskManager.h"
#include "Support/ListHelper.h"
#include "Support/QorLog.h"

#include <algorithm>

namespace QorCore {

using Engine::AsyncOperation;
using Engine::NextFrame;
using Support::Ref;

static Task& DefaultTask()
{
    static Task task("Default", nullptr, Routine(), {});
    return task;
}

Task* Task::_current = nullptr;

Task& Task::Current()
{
    return _current ? *_current : DefaultTask();
}

// Members are initialised in their declared order, so _root must stay declared after _debugId and
// _isAlive, which read the routine before it is moved.
Task::Task(std::string debugId, Engine::Component* owner, Routine routine, std::vector<TaskTag> tags)
    : _debugId(debugId.empty() ? routine.Name() : std::move(debugId)),
      _owner(owner),
      _hasOwner(owner),
      _isAlive(bool(routine)),
      _tags(std::move(tags)),
      _root(std::move(routine))
{
}

void Task::Kill()
{
    if (!_isAlive)
        return;
    // Cleared first, so that a finalizer that calls Kill again returns at once, and one added by a
    // finalizer runs straight away.
    _isAlive = false;
    for (const auto& finalizer : std::exchange(_finalizers, {}))
        Guard(finalizer);
    // A routine that is running goes when its step has returned.
    if (!_isStepping)
        _root = Routine();
}

void Task::AddFinalizer(std::function<void()> finalizer)
{
    if (this == &DefaultTask())
        throw Support::InvalidOperationException("Cannot add finalizer to default task");
    if (_isAlive)
        _finalizers.push_back(std::move(finalizer));
    else
        finalizer();
}

bool Task::HasTag(const TaskTag& tag) const
{
    return std::find(_tags.begin(), _tags.end(), tag) != _tags.end();
}

std::string Task::ToString() const
{
    return _debugId + Support::ListHelper::ToString(_tags);
}

bool Task::Step()
{
    if (!_isAlive)
        return false;
    // A routine may start another task, which takes its first step inside of this one's.
    Task* const outer = std::exchange(_current, this);
    _isStepping = true;
    // Stays false when the routine throws, so the task is killed below. The handler is called
    // inside of Guard, so what it throws is logged too.
    bool goesOn = false;
    Guard([&] {
        try {
            goesOn = Advance();
        } catch (...) {
            if (!OnExceptionThrown)
                throw;
            OnExceptionThrown(std::current_exception());
        }
    });
    _isStepping = false;
    _current = outer;

    if (!_isAlive)
        _root = Routine();
    else if (!goesOn)
        Kill();
    return _isAlive;
}

bool Task::OwnerLives() const
{
    // _hasOwner tells a task that never had an owner, which runs on, from one whose owner is gone.
    return !_hasOwner || (_owner && _owner->Object().IsActive());
}

/// False when the root routine has ended.
bool Task::Advance()
{
    Routine* waiting = nullptr;
    Routine* running = &_root;
    // Before each nested routine, too: a routine may switch its owner off.
    while (_isAlive && OwnerLives()) {
        Routine::Wait& wait = running->Current();
        if (const auto* nested = std::get_if<std::unique_ptr<Routine>>(&wait)) {
            waiting = std::exchange(running, nested->get());
            continue;
        }
        if (const auto* operation = std::get_if<Ref<AsyncOperation>>(&wait)) {
            // A finished operation only changes the wait here; the routine itself goes on in the
            // next step.
            if ((*operation)->IsDone())
                wait = NextFrame();
            return true;
        }
        if (!running->Advance()) {
            // Replacing the wait destroys the ended routine, and its parent resumes one step
            // later. Without a parent it was the root that ended, and the null pointer returns as
            // false.
            if (waiting)
                waiting->Current() = NextFrame();
            return waiting;
        }
        const bool waitsForMore = std::holds_alternative<std::unique_ptr<Routine>>(wait)
            || std::holds_alternative<Ref<AsyncOperation>>(wait);
        // A new nested routine or operation is looked at in this same step: when the root yields A
        // and A yields B, all three run up to B's first wait for a frame.
        if (!waitsForMore)
            return true;
    }
    return false;
}

template <typename Function> void Task::Guard(const Function& function) const
{
    const Engine::OwnerScope scope(_owner.Get());
    try {
        function();
    } catch (...) {
        Support::QorLog::Exception("Uncaught exception in task " + _debugId, std::current_exception());
    }
}

// The stock routines

static Routine Wait(float seconds, float (*frameTime)())
{
    // With 0.5 seconds and frames of 0.2 the rest is 0.3, 0.1 and -0.1, with a yield after each,
    // so the fourth step ends the wait.
    while (seconds > 0) {
        // The time of the starting frame counts.
        seconds -= frameTime();
        co_yield NextFrame();
    }
}

static Routine ActAfter(Routine wait, RoutineFunction<void()> action)
{
    // Even a delay of 0 costs a frame in a task, since a parent resumes one step after its nested
    // routine ends.
    co_yield std::move(wait);
    action();
}

static float Linear(float phase)
{
    return phase;
}

static float Soft(float phase)
{
    // Flat at both ends: 0.25 gives about 0.16, 0.5 gives 0.5.
    return phase * phase * (3 - 2 * phase);
}

static Routine Tween(
    float duration, RoutineFunction<void(float)> action, float (*frameTime)(), float (*shape)(float phase))
{
    // With a duration of 1 and frames of 0.4 the phases are 0, 0.4, 0.8 and then 1. A duration of
    // 0 skips the loop, and with it the division, and goes straight to 1.
    for (float elapsed = 0; elapsed < duration; elapsed += frameTime()) {
        action(shape(elapsed / duration));
        co_yield NextFrame();
    }
    action(1);
}

Routine Task::WaitForSeconds(float delayInSeconds)
{
    return Wait(delayInSeconds, TaskManager::DeltaTime);
}

Routine Task::WaitForSecondsUnscaled(float delayInSeconds)
{
    return Wait(delayInSeconds, TaskManager::UnscaledDeltaTime);
}

Routine Task::ExecuteDelayedAction(float delayInSeconds, RoutineFunction<void()> action)
{
    return ActAfter(WaitForSeconds(delayInSeconds), std::move(action));
}

Routine Task::ExecuteDelayedActionUnscaled(float delayInSeconds, RoutineFunction<void()> action)
{
    return ActAfter(WaitForSecondsUnscaled(delayInSeconds), std::move(action));
}

Routine Task::GenericTween(float duration, RoutineFunction<void(float)> tweenAction)
{
    return Tween(duration, std::move(tweenAction), TaskManager::DeltaTime, Linear);
}

Routine Task::GenericTweenUnscaled(float duration, RoutineFunction<void(float)> tweenAction)
{
    return Tween(duration, std::move(tweenAction), TaskManager::UnscaledDeltaTime, Linear);
}

Routine Task::SoftTween(float duration, RoutineFunction<void(float)> tweenAction)
{
    return Tween(duration, std::move(tweenAction), TaskManager::DeltaTime, Soft);
}

Routine Task::SoftTweenUnscaled(float duration, RoutineFunction<void(float)> tweenAction)
{
    return Tween(duration, std::move(tweenAction), TaskManager::UnscaledDeltaTime, Soft);
}

Routine Task::LocalScaleBounceAnimation(
    Engine::Handle<Engine::SceneObject> element, Engine::Curve curve, float strength, float duration, float startDelay)
{
    co_yield Engine::RealSeconds(startDelay);
    const float factor = std::clamp(strength, 0.0f, 1.0f);
    const auto scale = [element, curve, factor](float phase) {
        // Sets the scale outright, whatever it was before: a factor of 0.5 and a curve value of
        // 0.4 give 1.2.
        element->SetLocalScale(Engine::Vector3::One * (1 + factor * curve.Evaluate(phase)));
    };
    co_yield GenericTween(duration, scale);
}

Routine WaitForUnscaledSeconds(float seconds)
{
    return Engine::WaitWhile([left = seconds]() mutable {
        left -= TaskManager::UnscaledDeltaTime();
        return left > 0;
    });
}

} // namespace QorCore
