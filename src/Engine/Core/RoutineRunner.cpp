/*
 * Runs coroutines step by step over the frames. Start runs a routine to its first yield at once,
 * and StepAll later resumes the runs whose wait is over. A run keeps its nested routines in Stack,
 * and only the last of them is resumed. Stopping just sets a flag, because the routine may be
 * executing at that moment; FreeStopped destroys the coroutines later.
 */
#include "RoutineRunner.h"

#include "Log.h"
#include "SceneObject.h"
#include "World.h"

namespace Engine {

StartedRoutine RoutineRunner::Start(Component& owner, Routine routine)
{
    auto run = std::make_shared<RoutineRun>();
    run->Owner = owner;
    run->Stack.push_back(std::move(routine));
    _runs.push_back(run);
    // Keeps StepAll from resuming the new run again in the same frame.
    run->LastFrame = World::Current().Clock().FrameCount();
    Step(*run);
    return StartedRoutine(run);
}

void RoutineRunner::StopAll(const Component& owner)
{
    for (const auto& run : _runs) {
        if (run->Owner == &owner)
            run->IsStopped = true;
    }
}

void RoutineRunner::StepAll(bool isEndOfFrame)
{
    const int frame = World::Current().Clock().FrameCount();
    // Routines started during the loop have had their first step in Start, so this pass leaves
    // them out.
    const size_t count = _runs.size();
    for (size_t i = 0; i < count; ++i) {
        // Must not be used after the step: starting a routine may reallocate the list.
        RoutineRun& run = *_runs[i];
        // IsStopped must be tested first: a run that has ended has an empty stack, on which back()
        // is undefined.
        if (run.IsStopped || run.IsStepping || IsWaiting(run.Stack.back().Current(), isEndOfFrame))
            continue;
        // One step per frame, except that a routine which yields EndOfFrame in frame 7 goes on at
        // the end of frame 7.
        if (run.LastFrame == frame && !isEndOfFrame)
            continue;
        run.LastFrame = frame;
        Step(run);
    }
}

bool RoutineRunner::IsWaiting(const Routine::Wait& wait, bool isEndOfFrame)
{
    if (isEndOfFrame || std::holds_alternative<EndOfFrame>(wait))
        return !(isEndOfFrame && std::holds_alternative<EndOfFrame>(wait));
    if (const auto* operation = std::get_if<Support::Ref<AsyncOperation>>(&wait))
        return *operation && !(*operation)->IsDone();
    if (const auto* started = std::get_if<StartedRoutine>(&wait))
        return started->IsRunning();
    return false;
}

void RoutineRunner::Step(RoutineRun& run)
{
    run.IsStepping = true;
    // Cleared only if AdvanceStack returns. Guarded logs an exception and swallows it, and the
    // flag then ends the whole run, outer routines included.
    bool hasFailed = true;
    Guarded(run.Owner.Get(), [&] {
        AdvanceStack(run);
        hasFailed = false;
    });
    run.IsStepping = false;
    run.IsStopped |= hasFailed;
}

/// A nested routine starts at once. Its caller continues a frame after its end.
void RoutineRunner::AdvanceStack(RoutineRun& run)
{
    while (!run.IsStopped) {
        if (!run.Stack.back().Advance()) {
            run.Stack.pop_back();
            run.IsStopped |= run.Stack.empty();
            return;
        }
        auto* nested = std::get_if<std::unique_ptr<Routine>>(&run.Stack.back().Current());
        if (!nested || !*nested)
            return;
        // The loop goes round again to start the nested routine in this frame. If that ends in
        // frame 9, its caller resumes in frame 10.
        run.Stack.push_back(std::move(**nested));
    }
}

void RoutineRunner::FreeStopped()
{
    // Destroying a routine's variables may start and stop others, so the list is updated first.
    std::vector<std::shared_ptr<RoutineRun>> stopped;
    for (size_t i = 0; i < _runs.size(); ++i) {
        if (_runs[i]->IsStopped && !_runs[i]->IsStepping)
            stopped.push_back(std::move(_runs[i]));
    }
    std::erase(_runs, nullptr);
    // A StartedRoutine may still share the run, so dropping it from the list might not destroy the
    // coroutines; Clear does.
    for (const auto& run : stopped)
        run->Clear();
}

bool StartedRoutine::IsRunning() const
{
    return _run && !_run->IsStopped;
}

void StartedRoutine::Stop()
{
    if (_run)
        _run->IsStopped = true;
}

bool Routine::Advance()
{
    if (!_coroutine || _coroutine.done())
        return false;
    _coroutine.promise().Current = NextFrame();
    _coroutine.resume();
    if (auto failure = std::exchange(_coroutine.promise().Failure, nullptr))
        std::rethrow_exception(failure);
    return !_coroutine.done();
}

Routine::Wait& Routine::Current() const
{
    if (!_coroutine)
        Support::ThrowNullReference();
    return _coroutine.promise().Current;
}

std::string Routine::Name() const
{
    if (!_coroutine)
        return "none";
    // "static Engine::Routine Game::Fade(float)"
    std::string_view signature = _coroutine.promise().Function.function_name();
    signature = signature.substr(0, signature.find('('));
    return std::string(signature.substr(signature.rfind(' ') + 1));
}

Routine RealSeconds(float seconds)
{
    // The body first runs when the routine is first stepped, so the time counts from then and not
    // from the call. Zero or less ends it without a yield.
    const double end = World::Current().Clock().RealTime() + double(seconds);
    while (World::Current().Clock().RealTime() < end)
        co_yield NextFrame();
}

Routine WaitWhile(RoutineFunction<bool()> condition)
{
    while (condition())
        co_yield NextFrame();
}

} // namespace Engine
