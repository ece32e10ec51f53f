#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Core/Routine.h"
#include "Engine/Data/Curve.h"
#include "QorCore/Tasks/TaskTag.h"

namespace QorCore {

using Engine::Routine;
using Engine::RoutineFunction;

/// Work that takes several frames: an animation, a wait, a change of screens. It runs a routine, one step per frame:
///
///     Routine Reveal(Handle<SceneObject> panel)
///     {
///         co_yield Task::WaitForSeconds(0.5f);
///         co_yield Task::SoftTween(0.3f, [panel](float phase) { panel->SetLocalScale(Vector3::One * phase); });
///     }
///
///     StartTask(*this, Reveal(panel), {AnimationTag});
///
/// A routine that is yielded starts at once, and the one that waits for it goes on one frame after its end. The task
/// ends for good when its owner is destroyed or the owner's object is switched off.
class Task {
public:
    /// Tasks are started with StartTask, or by the task manager. Without a name a task is called after its routine.
    Task(std::string debugId, Engine::Component* owner, Routine routine, std::vector<TaskTag> tags);
    Task(const Task&) = delete;
    Task& operator=(const Task&) = delete;

    /// The one whose routine runs now; outside of all tasks one that is not alive.
    static Task& Current();

    bool IsAlive() const { return _isAlive; }
    /// Also from inside its own routine, which then stops at its next yield.
    void Kill();

    /// Runs it when the task ends, in whatever way; at once when it has ended. The owner may be gone by then, so it
    /// captures handles.
    void AddFinalizer(std::function<void()> finalizer);

    bool HasTag(const TaskTag& tag) const;

    /// Receives an exception of the routine, which is logged otherwise. The task ends either way.
    std::function<void(std::exception_ptr)> OnExceptionThrown;

    const std::string& DebugId() const { return _debugId; }
    /// "id[tag,tag]"
    std::string ToString() const;

    /// Runs the routine to its next yield. False when the task has ended.
    bool Step();

    // Routines to yield from a task or to start as one. Scaled time stops while the game is paused, unscaled time goes
    // on.

    static Routine WaitForSeconds(float delayInSeconds);
    static Routine WaitForSecondsUnscaled(float delayInSeconds);

    /// The action runs in the frame after the delay.
    static Routine ExecuteDelayedAction(float delayInSeconds, RoutineFunction<void()> action);
    static Routine ExecuteDelayedActionUnscaled(float delayInSeconds, RoutineFunction<void()> action);

    /// Calls the action in every frame with the part of the duration that has passed, from 0 to exactly 1.
    static Routine GenericTween(float duration, RoutineFunction<void(float)> tweenAction);
    static Routine GenericTweenUnscaled(float duration, RoutineFunction<void(float)> tweenAction);

    /// The same, but it begins and ends slowly.
    static Routine SoftTween(float duration, RoutineFunction<void(float)> tweenAction);
    static Routine SoftTweenUnscaled(float duration, RoutineFunction<void(float)> tweenAction);

    /// Scales an element by 1 + strength × curve. The strength is from 0 to 1, the start delay in real seconds.
    static Routine LocalScaleBounceAnimation(Engine::Handle<Engine::SceneObject> element, Engine::Curve curve,
        float strength, float duration, float startDelay = 0);

private:
    friend class TaskManager;

    bool OwnerLives() const;
    bool Advance();
    template <typename Function> void Guard(const Function& function) const;

    static Task* _current;

    std::string _debugId;
    Engine::Handle<Engine::Component> _owner;
    bool _hasOwner = false;
    bool _isAlive = false;
    bool _isStepping = false;
    std::vector<TaskTag> _tags;
    /// Each routine holds the one that it has yielded and waits for.
    Routine _root;
    std::vector<std::function<void()>> _finalizers;
};

/// Ends in the frame that completes the unscaled seconds, one before Task::WaitForSecondsUnscaled.
Routine WaitForUnscaledSeconds(float seconds);

} // namespace QorCore
