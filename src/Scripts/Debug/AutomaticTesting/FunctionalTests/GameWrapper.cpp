/*
 * Drives the running game from a test's thread. An operation that acts on the game becomes a
 * routine, which RunTaskOnMainThread hands to the test manager while the calling thread polls with
 * Wait. The routines take their strings and functions by value, because a coroutine's frame
 * doesn't keep alive what a reference points to. Elements are looked up by action id inside the
 * routines, and input goes on to InputDispatcher. The configuration and progress wrappers wait on
 * a flag that their callback or OnAbort clears.
 */
#include "GameWrapper.h"

#include "CommonUI/ActionIds.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Debug/AutomaticTesting/AutomaticTestManager.h"
#include "Debug/DebugManager.h"
#include "Engine/Widgets/ScrollView.h"
#include "InputDispatcher.h"
#include "QorCore/Components/ComponentExtension.h"
#include "Support/QorLog.h"
#include "Support/Text.h"
#include "TestParameters.h"

#include <cmath>
#include <thread>

namespace Client {

using Engine::NextFrame;
using Engine::Rectangle;
using Engine::Routine;
using Engine::Vector2;
using QorCore::Task;

// The run number is read once and goes with each later task, recorded call and check, so a driver
// stays tied to the run in which it was made.
GameWrapper::GameWrapper(AutomaticTestManager& testManager) : _testManager(testManager), _run(testManager.RunNumber())
{
}

// ---- The way to the main thread ------------------------------------------------------------------------------------

void GameWrapper::RunTaskOnMainThread(Routine routine, Where where, Where operation)
{
    const TestCall call {where, operation};
    const auto hasStarted = std::make_shared<std::atomic<bool>>(false);
    const bool isDelayed = DebugMode && DebugDelay > 0;
    if (isDelayed) {
        // The lambda's captures are const when it is called, but the routine behind the shared
        // pointer is not, so it can still be moved out. The lambda itself stays copyable.
        const auto delayed = std::make_shared<Routine>(std::move(routine));
        const auto start = [this, delayed, hasStarted] {
            _testManager.RunTask(_run, std::move(*delayed), std::nullopt);
            *hasStarted = true;
        };
        _testManager.RunTask(_run, QorCore::DelayedActionRoutine(DebugDelay, start), call);
    } else {
        _testManager.RunTask(_run, std::move(routine), call);
    }
    while (!*hasStarted && _testManager.IsRunningTask())
        Wait();
    // The loop can end without a single Wait, when the task is already done, so the run is checked
    // here as well.
    _testManager.CheckRun(_run);
}

// Makes a routine of a plain action. The co_return turns the function into a coroutine although it
// never suspends, and the parameter by value lives in its frame.
static Routine Execute(Engine::RoutineFunction<void()> action)
{
    action();
    co_return;
}

void GameWrapper::RunOnMainThread(std::function<void()> action, Where where, Where operation)
{
    RunTaskOnMainThread(Execute(std::move(action)), where, operation);
}

// Throws on the calling thread. No task carries the call here, so it is recorded before the
// exception leaves the method.
void GameWrapper::Fail(const std::string& message, Where where, Where operation)
{
    _testManager.SetLastCall(_run, {where, operation});
    throw TestException(message);
}

void GameWrapper::Wait()
{
    // Polls at most about a hundred times per second, and checks the run each time, so a long task
    // doesn't keep the test from noticing what CheckRun reports.
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    _testManager.CheckRun(_run);
}

// ---- Touching ------------------------------------------------------------------------------------------------------

void GameWrapper::Touch(const std::string& id, Where where)
{
    RunTaskOnMainThread(TouchRoutine(id, std::nullopt), where);
}

void GameWrapper::TouchOne(const std::string& id, int number, Where where)
{
    RunTaskOnMainThread(TouchRoutine(id, number), where);
}

// Both Touch and TouchOne come through here, so an override changes both. The element is looked up
// in the routine's body and not by the test's thread.
Routine GameWrapper::TouchRoutine(std::string id, std::optional<int> number)
{
    InputDispatcher::FireClickAt(AcquireRectTransform(id, number));
    co_return;
}

// Sends a press and a release, but no click. The time between them is unscaled, so a paused or
// slowed game doesn't stretch it.
Routine GameWrapper::FireLongClickAtIfNotBlocked(Engine::Handle<Rectangle> target, float seconds)
{
    InputDispatcher::FireClickDownAt(*target);
    co_yield QorCore::WaitForUnscaledSeconds(seconds);
    InputDispatcher::FireClickUpAt(*target);
}

Rectangle& GameWrapper::AcquireRectTransform(const std::string& id, std::optional<int> number)
{
    // Asks whether a number was given, not whether it is zero: 0 is the first of the elements that
    // share the id. The message joins both, so "Item" and 2 are reported as "Item2".
    if (number) {
        if (const DynamicActionId* const found = DynamicActionId::GetAt(id, *number))
            return found->Rectangle();
        throw TestException("Trying to send event to unregistered Id " + id + std::to_string(*number));
    }
    if (const UniqueActionId* const found = UniqueActionId::GetAt(id))
        return found->Rectangle();
    throw TestException("Trying to send event to unregistered Id " + id);
}

// Waits only for the id to be registered, up to Patience seconds. It doesn't ask whether the
// element can be seen or touched.
void GameWrapper::WaitForElement(const std::string& id, Where where)
{
    WaitForCondition([id] { return UniqueActionId::ContainsKey(id); }, "WaitForElement(" + id + ")", where);
}

void GameWrapper::WaitForOneElement(const std::string& id, int number, Where where)
{
    WaitForCondition([id, number] { return DynamicActionId::ContainsKey(id, number); },
        Support::Format("WaitForElement({0}, {1})", {id, std::to_string(number)}), where);
}

// These are two tasks, one after the other. If the id is unregistered between them, the touch
// throws as for an unknown id.
void GameWrapper::WaitAndTouch(const std::string& id, Where where)
{
    WaitForElement(id, where);
    Touch(id, where);
}

void GameWrapper::WaitAndTouchOne(const std::string& id, int number, Where where)
{
    WaitForOneElement(id, number, where);
    TouchOne(id, number, where);
}

void GameWrapper::DismissForcedInput(Where where)
{
    WaitAndTouch("ForcedInput.DismissButton", where);
}

// ---- Scrolling -----------------------------------------------------------------------------------------------------

void GameWrapper::ScrollViewToTop(const std::string& id, Where where)
{
    ScrollViewToPosition(id, 1, where);
}

void GameWrapper::ScrollViewToPosition(const std::string& id, float normalizedPosition, Where where)
{
    RunTaskOnMainThread(ScrollViewToPositionRoutine(id, normalizedPosition), where);
}

Routine GameWrapper::ScrollViewToPositionRoutine(std::string id, float position)
{
    // The id must belong to the object that has the scroll view itself, not to one of its children
    // or parents.
    AcquireRectTransform(id).Object().Require<Engine::ScrollView>().SetNormalizedPosition(
        Engine::Axis::Vertical, position);
    co_yield NextFrame();
}

void GameWrapper::ScrollInScrollView(const std::string& id, int times, float duration, bool up, Where where)
{
    RunTaskOnMainThread(ScrollInScrollViewRoutine(id, times, duration, up), where);
}

// Drags between two points that lie a tenth of the height inside the edges. In an area from -500
// to 500 they are -400 and 400. Scrolling up starts at 400 and ends at -400, since pulling the
// content down reveals what is above it.
Routine GameWrapper::ScrollInScrollViewRoutine(std::string id, int times, float duration, bool up)
{
    constexpr float Margin = 0.1f;
    Rectangle& element = AcquireRectTransform(id);
    Rectangle* const viewport = element.Object().Require<Engine::ScrollView>().Viewport();
    // Falls back to the element itself if the scroll view has no viewport. It is kept as a handle
    // because it is used again after the yields below.
    const Engine::Handle<Rectangle> area = viewport ? viewport : &element;
    const Engine::Rect own = area->Area();
    const Vector2 low {own.Center().X, own.Min.Y + Margin * own.Size.Y};
    const Vector2 high {own.Center().X, own.Min.Y + (1 - Margin) * own.Size.Y};
    const Vector2 start = up ? high : low, end = up ? low : high;
    for (int i = 0; i < times; ++i) {
        InputDispatcher::FireBeginDragAt(start, *area);
        const auto drag = [=](float phase) {
            // The clamp keeps the pointer between both points even if the tween oversteps. From
            // 400 to -400, a phase of 0.25 gives 200.
            InputDispatcher::FireDragAt(start + (end - start) * std::clamp(phase, 0.0f, 1.0f), *area);
        };
        co_yield Task::GenericTween(duration, drag);
        // The release is at the exact end point, whatever phase the tween reported last, and
        // carries the movement of the whole drag.
        InputDispatcher::FireEndDragAt(end, *area, end - start);
        co_yield NextFrame();
    }
    // One more duration passes after the last drag. Three drags of 0.5 seconds thus take about 2
    // seconds, plus a frame after each.
    co_yield QorCore::WaitForUnscaledSeconds(duration);
}

// ---- Waiting and asking --------------------------------------------------------------------------------------------

void GameWrapper::WaitForSeconds(float seconds, Where where)
{
    RunTaskOnMainThread(QorCore::WaitForUnscaledSeconds(seconds), where);
}

void GameWrapper::WaitForCondition(std::function<bool()> condition, const std::string& description, Where where)
{
    RunTaskOnMainThread(WaitForConditionRoutine(std::move(condition), description, Patience), where);
}

// Asks before the first yield, so a condition that already holds costs no frame. After a yield the
// time is checked first: a condition that comes true only in the frame that passes the limit still
// fails. An infinite timeout never fails.
Routine GameWrapper::WaitForConditionRoutine(
    Engine::RoutineFunction<bool()> condition, std::string description, float timeout)
{
    const Engine::Clock& clock = Engine::World::Current().Clock();
    const double start = clock.RealTime();
    while (!condition()) {
        co_yield NextFrame();
        if (clock.RealTime() - start > double(timeout))
            throw TestException("Timeout exceeded for waiting for condition " + description);
    }
}

Routine GameWrapper::WaitForOptionalConditionRoutine(
    Engine::RoutineFunction<bool()> condition, float timeout, Engine::RoutineFunction<void(bool)> result)
{
    const Engine::Clock& clock = Engine::World::Current().Clock();
    const double deadline = clock.RealTime() + double(timeout);
    while (!condition() && clock.RealTime() <= deadline)
        co_yield NextFrame();
    // Asks once more instead of remembering the loop's answer, so the condition must bear being
    // asked repeatedly. Here one that comes true in the frame that passes the deadline still
    // counts.
    result(condition());
}

// The caller has already evaluated the condition on its own thread. For something that takes time
// to come true, WaitForCondition is the one to use.
void GameWrapper::Assert(bool condition, Where where)
{
    if (!condition)
        Fail("Test assertion failed.", where);
}

// Knows unique ids only, so it doesn't find elements that are touched by number.
bool GameWrapper::IsElementActive(const std::string& id) const
{
    return UniqueActionId::ContainsKey(id);
}

// ---- Switches ------------------------------------------------------------------------------------------------------

void GameWrapper::EnablePopups(Where where)
{
    RunOnMainThread([] { DebugManager::DisablePopups().SetValue(false); }, where);
}

void GameWrapper::DisablePopups(Where where)
{
    RunOnMainThread([] { DebugManager::DisablePopups().SetValue(true); }, where);
}

void GameWrapper::ResetDebugManagerFlags(Where where)
{
    // The list holds the accessor functions, and each flag is fetched and cleared inside the
    // action. This also undoes an earlier DisablePopups.
    const auto reset = [] {
        for (auto* const flag :
            {DebugManager::DisablePopups, DebugManager::DisablePopupLimit, DebugManager::SkipTutorial})
            flag().SetValue(false);
    };
    RunOnMainThread(reset, where);
}

void GameWrapper::StartAutomaticTesting(Where where)
{
    RunOnMainThread([this] { _testManager.Progress().StartAutomaticTesting(); }, where);
}

// ---- For tools -----------------------------------------------------------------------------------------------------

void GameWrapper::Breakpoint(Where where)
{
    WaitForBreak("Waiting for breakpoint", where);
}

// Holds the test at this step until the break flag is cleared, and then lets it go on.
void GameWrapper::Unsupported(const std::string& context, Where where)
{
    if (!_testManager.HasExecutionListener())
        Support::QorLog::Warn("Unsupported, waiting for:" + context);
    WaitForBreak("Waiting for manual control of unsupported command: " + context, where);
}

void GameWrapper::WaitForBreak(const std::string& description, Where where)
{
    // Must be set before the task is handed over, or the condition would hold at once and the test
    // would run on. The flag is shared by all drivers, and atomic because two threads use it.
    WaitingForBreakFlag = true;
    RunTaskOnMainThread(WaitForConditionRoutine([] { return !WaitingForBreakFlag; }, description, INFINITY), where);
}

// ---- The configuration ---------------------------------------------------------------------------------------------

void GameConfigWrapper::DisableRateUsPopup(Where where)
{
    Game.RunTaskOnMainThread(MutateActiveConfigRoutine(), where);
}

Routine GameConfigWrapper::MutateActiveConfigRoutine()
{
    ConfigurationManager& manager = Game.TestManager().Configuration();
    // The flag and the listener are in place before the update is requested, so a callback that
    // comes during that very call is not missed.
    _isChanging = true;
    ClientConfigAndId& config = *manager.ActiveConfigAndId();
    config.OtherConfig->RatingPromptDisabledLanguages = {Support::LanguageType::English};
    config.CalculateIds();
    config.DoNotPersist = true;
    _listener = manager.OnConfigurationUpdated.Subscribe([this] { OnConfigUpdated(); });
    manager.UpdatePendingConfigurations(config, 0, true);
    co_yield WaitForConfigUpdatedRoutine();
}

// Has no time limit of its own. It ends when the callback arrives, or when OnAbort clears the
// flag.
Routine GameConfigWrapper::WaitForConfigUpdatedRoutine()
{
    while (_isChanging)
        co_yield NextFrame();
}

void GameConfigWrapper::OnConfigUpdated()
{
    // The exchange lets only the first call unsubscribe. OnAbort may therefore come after the
    // update, or without any change having begun.
    if (std::exchange(_isChanging, false))
        Game.TestManager().Configuration().OnConfigurationUpdated.Unsubscribe(_listener);
}

// ---- The progress --------------------------------------------------------------------------------------------------

const GameLogic::GameProgress& GameProgressWrapper::GameProgress() const
{
    return Game.TestManager().Progress().CurrentProgress();
}

// Like the three operations after it, this ignores its argument and throws on the test's thread
// before anything in the game is touched.
void GameProgressWrapper::Donate(const Donation&, Where where)
{
    Game.Fail("Can't donate if not in a DevTools build.", where);
}

void GameProgressWrapper::LoadProgressSnapshot(const std::string&, Where where)
{
    Game.Fail("Can't load progress snapshot if not in editor.", where);
}

void GameProgressWrapper::ResetProgress(Where where)
{
    Game.Fail("Can't reset progress if not in a DevTools build.", where);
}

void GameProgressWrapper::ChangeTime(TimeParameter, Where where)
{
    Game.Fail("Can't change time if not in a DevTools build.", where);
}

void GameProgressWrapper::TryAddSeconds(int seconds, Where where)
{
    // ChangeTime throws by itself, so the message below is reached only by negative values: -5
    // gets it, while 0 and 60 get that of ChangeTime.
    if (seconds >= 0)
        ChangeTime(seconds, where);
    Game.Fail(
        "Can't go back in time in tests, it will cause a progress reset and lead the test to an unexpected state.",
        where);
}

void GameProgressWrapper::OnProgressReset()
{
    if (std::exchange(_isResetting, false))
        Game.TestManager().Progress().OnProgressSet.Unsubscribe(_listener);
}

// Starts automatic testing once the flag is clear, so that it applies to the progress that is
// current by then. If the flag is not set, this happens without waiting a frame.
Routine GameProgressWrapper::WaitForProgressSetRoutine()
{
    while (_isResetting)
        co_yield NextFrame();
    Game.TestManager().Progress().StartAutomaticTesting();
}

} // namespace Client
