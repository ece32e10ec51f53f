#pragma once

#include "AsyncOperation.h"

#include <coroutine>
#include <source_location>
#include <utility>
#include <variant>

namespace Engine {

struct RoutineRun;

/// Refers to a routine that was started on a component: to stop it, to see whether it runs, or to wait for it in
/// another routine.
class StartedRoutine {
public:
    StartedRoutine() = default;
    explicit StartedRoutine(std::shared_ptr<RoutineRun> run) : _run(std::move(run)) { }

    bool IsRunning() const;
    /// A routine may stop itself; it then ends at its next yield.
    void Stop();

private:
    std::shared_ptr<RoutineRun> _run;
};

/// What a routine yields to go on in the next frame.
struct NextFrame { };
/// What a routine yields to go on after this frame was drawn.
struct EndOfFrame { };

/// Work that is spread over frames, written as a function that yields:
///
///     Routine Blink(Handle<Image> image)
///     {
///         co_yield RealSeconds(0.5f);
///         image->SetEnabled(false);
///         co_yield NextFrame();
///     }
///
/// Take arguments by value, and don't use a capturing lambda as a routine: references and captures are gone by the
/// second step. A lambda that holds a string, a Ref or the like needs a name before it is passed on inside a co_yield,
/// and so does a braced record: GCC 12 destroys such temporaries twice.
///
/// The engine steps the routines that are started on a component; the client's scheduler steps its own.
class Routine {
public:
    struct promise_type;

    /// What a routine waits for.
    using Wait
        = std::variant<NextFrame, EndOfFrame, std::unique_ptr<Routine>, Support::Ref<AsyncOperation>, StartedRoutine>;

    Routine() = default;
    Routine(Routine&& other) noexcept : _coroutine(std::exchange(other._coroutine, nullptr)) { }
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(_coroutine, other._coroutine);
        return *this;
    }
    ~Routine()
    {
        if (_coroutine)
            _coroutine.destroy();
    }

    explicit operator bool() const { return _coroutine != nullptr; }

    /// Runs to the next yield. False when the routine has ended. Throws what escapes it.
    bool Advance();
    /// What the last yield waits for. The runner moves a nested routine out of it.
    Wait& Current() const;

    /// The name of the routine's function, for messages: "Game::Fade".
    std::string Name() const;

private:
    explicit Routine(std::coroutine_handle<promise_type> coroutine) : _coroutine(coroutine) { }

    std::coroutine_handle<promise_type> _coroutine;
};

struct Routine::promise_type {
    Wait Current;
    std::exception_ptr Failure;
    std::source_location Function;

    /// Needed because the promise would otherwise be initialised from the routine's arguments.
    promise_type() = default;

    Routine get_return_object(std::source_location function = std::source_location::current())
    {
        Function = function;
        return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() { }
    void unhandled_exception() { Failure = std::current_exception(); }

    std::suspend_always yield_value(NextFrame next) { return Suspend(next); }
    std::suspend_always yield_value(EndOfFrame end) { return Suspend(end); }
    /// The nested routine starts in the same frame; this one goes on a frame after its end.
    std::suspend_always yield_value(Routine&& nested) { return Suspend(std::make_unique<Routine>(std::move(nested))); }
    std::suspend_always yield_value(StartedRoutine started) { return Suspend(std::move(started)); }
    template <typename Operation> std::suspend_always yield_value(const Support::Ref<Operation>& operation)
    {
        return Suspend(Support::Ref<AsyncOperation>(operation));
    }

private:
    std::suspend_always Suspend(Wait wait)
    {
        Current = std::move(wait);
        return {};
    }
};

/// A callback parameter of a routine. It rejects temporary lambdas that GCC 12 would destroy twice in a co_yield.
template <typename Signature> class RoutineFunction : public std::function<Signature> {
    using Base = std::function<Signature>;

public:
    template <typename Function>
    requires(!std::same_as<std::remove_cvref_t<Function>, RoutineFunction> && std::constructible_from<Base, Function>)
        RoutineFunction(Function&& function)
        : Base(std::forward<Function>(function))
    {
        constexpr bool isNamed = std::is_lvalue_reference_v<Function>;
        // Captures of plain values and handles keep a lambda literal and nothrow copyable; strings and Refs don't.
        constexpr bool isPlain = __is_literal_type(Function) && std::is_nothrow_copy_constructible_v<Function>;
        static_assert(isNamed || std::same_as<Function, Base> || isPlain,
            "This lambda holds more than plain values and handles. Give it a name and pass that");
    }
};

/// Waits in real time, whatever the time scale.
Routine RealSeconds(float seconds);
/// Checks the condition once per frame and goes on when it is false.
Routine WaitWhile(RoutineFunction<bool()> condition);

} // namespace Engine
