#pragma once

#include "Debug/AutomaticTesting/TestException.h"
#include "Engine/Core/Routine.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/World.h"
#include "Engine/Interface/Rectangle.h"

#include <atomic>

namespace GameLogic {

class Bag;
class GameProgress;

} // namespace GameLogic

namespace Engine {

class ScrollView;

} // namespace Engine

namespace Client {

class AutomaticTestManager;
class Donation;
class GameWrapper;
class TimeParameter;

/// A part of the driver that stands for a part of the game.
class NestedWrapper {
public:
    explicit NestedWrapper(GameWrapper& game) : Game(game) { }
    virtual ~NestedWrapper() = default;

    /// Whether it can only be used in some places of the game.
    virtual bool HasContext() const = 0;
    /// Whether the game is in such a place now.
    virtual bool IsActive() const = 0;

protected:
    GameWrapper& Game;
};

/// The configuration, for tests.
class GameConfigWrapper final : public NestedWrapper {
public:
    using Where = std::source_location;
    using NestedWrapper::NestedWrapper;

    bool HasContext() const override { return false; }
    bool IsActive() const override { return true; }

    /// Until the server sends another configuration, and at most for this run.
    void DisableRateUsPopup(Where where = Where::current());

    /// The test has ended.
    void OnAbort() { OnConfigUpdated(); }

private:
    Engine::Routine MutateActiveConfigRoutine();
    Engine::Routine WaitForConfigUpdatedRoutine();
    void OnConfigUpdated();

    bool _isChanging = false;
    int _listener = 0;
};

/// The player's progress, for tests. Operations that would change it other than by playing throw.
class GameProgressWrapper final : public NestedWrapper {
public:
    using Where = std::source_location;
    using NestedWrapper::NestedWrapper;

    bool HasContext() const override { return false; }
    bool IsActive() const override { return true; }

    /// For conditions, which the main thread asks.
    const GameLogic::GameProgress& GameProgress() const;

    void Donate(const Donation& donation, Where where = Where::current());
    void LoadProgressSnapshot(const std::string& name, Where where = Where::current());
    void ResetProgress(Where where = Where::current());
    void ChangeTime(TimeParameter time, Where where = Where::current());
    void TryAddSeconds(int seconds, Where where = Where::current());

    /// The test has ended.
    void OnAbort() { OnProgressReset(); }

    // For a game that can begin anew.

    /// Called when the progress was replaced.
    void OnProgressReset();
    Engine::Routine WaitForProgressSetRoutine();

private:
    bool _isResetting = false;
    int _listener = 0;
};

/// Controls the running game for a test. Each call returns when the main thread has done its work. Elements of the
/// screen are named by their action ids. What takes longer than thirty seconds fails.
class GameWrapper {
public:
    /// The line of the test. Operations pass it on to those that they call.
    using Where = std::source_location;

    explicit GameWrapper(AutomaticTestManager& testManager);
    virtual ~GameWrapper() = default;
    GameWrapper(const GameWrapper&) = delete;
    GameWrapper& operator=(const GameWrapper&) = delete;

    // Touching.

    void Touch(const std::string& id, Where where = Where::current());
    /// One of several that share the name, counted from 0.
    void TouchOne(const std::string& id, int number, Where where = Where::current());
    void WaitForElement(const std::string& id, Where where = Where::current());
    void WaitForOneElement(const std::string& id, int number, Where where = Where::current());
    void WaitAndTouch(const std::string& id, Where where = Where::current());
    void WaitAndTouchOne(const std::string& id, int number, Where where = Where::current());
    /// Closes a lesson's story with a tap.
    void DismissForcedInput(Where where = Where::current());

    // Scrolling. 0 is the bottom, 1 the top.

    void ScrollViewToTop(const std::string& id, Where where = Where::current());
    void ScrollViewToPosition(const std::string& id, float normalizedPosition, Where where = Where::current());
    /// Drags so many times. The duration is that of one drag, in seconds.
    void ScrollInScrollView(const std::string& id, int times, float duration, bool up, Where where = Where::current());

    // Waiting and asking.

    void WaitForSeconds(float seconds, Where where = Where::current());
    /// The main thread asks once per frame.
    void WaitForCondition(
        std::function<bool()> condition, const std::string& description, Where where = Where::current());
    void Assert(bool condition, Where where = Where::current());
    /// For conditions.
    bool IsElementActive(const std::string& id) const;
    /// The active component of the class, for conditions. A cached one is found faster, and may be inactive by now.
    template <typename T> T& GetView(bool cached = false);
    /// Waits a moment.
    void Wait();

    // The developers' switches.

    void EnablePopups(Where where = Where::current());
    void DisablePopups(Where where = Where::current());
    void ResetDebugManagerFlags(Where where = Where::current());
    /// Gives the progress the same random seed in each run.
    void StartAutomaticTesting(Where where = Where::current());

    // For tools that continue a test by hand.

    void Breakpoint(Where where = Where::current());
    /// Marks a step that the driver doesn't support yet. Throws.
    void Unsupported(const std::string& context, Where where = Where::current());

    /// Delays each task, so that people can watch the test.
    bool DebugMode = false;
    float DebugDelay = 1;

    GameConfigWrapper Config {*this};
    GameProgressWrapper Progress {*this};

    // For the wrappers.

    AutomaticTestManager& TestManager() const { return _testManager; }
    void RunTaskOnMainThread(Engine::Routine routine, Where where, Where operation = Where::current());
    void RunOnMainThread(std::function<void()> action, Where where, Where operation = Where::current());
    [[noreturn]] void Fail(const std::string& message, Where where, Where operation = Where::current());

    inline static std::atomic<bool> WaitingForBreakFlag = false;

protected:
    static constexpr float Patience = 30;

    // Run by the main thread.

    virtual Engine::Routine TouchRoutine(std::string id, std::optional<int> number);
    /// A press that lasts so many seconds.
    static Engine::Routine FireLongClickAtIfNotBlocked(Engine::Handle<Engine::Rectangle> target, float seconds);
    static Engine::Routine WaitForConditionRoutine(
        Engine::RoutineFunction<bool()> condition, std::string description, float timeout);
    /// The same for an optional condition: returns in the end whether it is true.
    static Engine::Routine WaitForOptionalConditionRoutine(
        Engine::RoutineFunction<bool()> condition, float timeout, Engine::RoutineFunction<void(bool)> result);
    static Engine::Rectangle& AcquireRectTransform(const std::string& id, std::optional<int> number = std::nullopt);

private:
    static Engine::Routine ScrollViewToPositionRoutine(std::string id, float position);
    static Engine::Routine ScrollInScrollViewRoutine(std::string id, int times, float duration, bool up);
    void WaitForBreak(const std::string& description, Where where);

    AutomaticTestManager& _testManager;
    int _run;
    std::unordered_map<const Engine::ClassInfo*, Engine::Handle<Engine::Component>> _views;
};

template <typename T> T& GameWrapper::GetView(bool cached)
{
    if (const auto known = _views.find(&T::Class()); cached && known != _views.end() && known->second)
        return static_cast<T&>(*known->second);
    T* const view = Engine::World::Current().Scenes().Find<T>();
    if (!view || !view->IsActiveAndEnabled())
        throw TestException(std::string(T::Class().Name) + " not available or inactive at the moment.");
    if (cached)
        _views[&T::Class()] = view;
    return *view;
}

} // namespace Client
