/*
 * Runs one test at a time on its own thread while the main thread carries out the test's work.
 * Init starts the thread, which hands over routines through RunTask, and OnFrame turns them into
 * tasks and steps them. Success, failure and a stop all meet in FinishTest, which ends the run and
 * queues its result for DeliverResults. The run number ties the threads together: it is 0 while no
 * test runs, and a thread with an old number is turned away. The lock guards the new routines and
 * the last call, which both sides use.
 */
#include "AutomaticTestManager.h"

#include "CommonUI/Layout/ScreenUtils.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Conductor.h"
#include "Core/Progress/GameProgressManager.h"
#include "Debug/DebugManagerComponents/DebugInput.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Screen.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Components/Registry.h"
#include "Support/QorLog.h"

namespace Client {

using Engine::LogKind;
using Support::QorLog;
using Support::Ref;

Engine::Handle<AutomaticTestManager> AutomaticTestManager::_instance;
Ref<Support::Event<const TestResult&>> AutomaticTestManager::_onTestFinished
    = Support::New<Support::Event<const TestResult&>>();

DESCRIBE_CLASS(AutomaticTestManager)
{
    describe.Inject("progress", &AutomaticTestManager::_gameProgressManager)
        .Inject("configuration", &AutomaticTestManager::_configurationManager);
}

// ---- The beginning -------------------------------------------------------------------------------------------------

void AutomaticTestManager::StartAutomaticTesting(const std::string& testName, FinishedCallback onTestFinished)
{
    StartAutomaticTesting(AutomaticTests::Make(testName), std::move(onTestFinished));
}

void AutomaticTestManager::StartAutomaticTesting(Ref<TestMethodDefinition> definition, FinishedCallback onTestFinished,
    ExecutionListener executionListener, bool skipSetup)
{
    AutomaticTestManager& manager = InitializeForEditor();
    // The old test has to end before the callbacks are replaced. FinishTest moves its callbacks
    // into the queued result, so the Clear below can't take them away.
    manager.Stop("Starting new test.");
    ScreenUtils::OverrideSleepTimeout(Engine::Screen::NeverSleep);
    _onTestFinished->Clear();
    _onTestFinished->Subscribe(std::move(onTestFinished));
    manager.Init(std::move(definition), std::move(executionListener), skipSetup);
}

AutomaticTestManager& AutomaticTestManager::InitializeForEditor()
{
    if (!_instance)
        _instance = QorCore::Registry::GetOnlyIfNoOtherWay<Conductor>().Object().Add<AutomaticTestManager>();
    _instance->EnsureInjection();
    return *_instance;
}

void AutomaticTestManager::Init(
    Ref<TestMethodDefinition> definition, ExecutionListener executionListener, bool skipSetup)
{
    // Threads that still run are kept, because destroying a future of std::async waits for its
    // thread and would hold up the game here.
    std::erase_if(_threads, [](const TestThread& thread) { return thread.HasEnded(); });
    // A test that was just stopped still uses its driver.
    if (std::any_of(_threads.begin(), _threads.end(),
            [&](const TestThread& thread) { return thread.Test.Get() == definition->Test.Get(); }))
        definition->Test = AutomaticTests::Make(definition->GetName())->Test;
    _testSuccessful = false;
    // Numbers aren't reused. If run 1 is stopped and run 2 begins, a late call with 1 still
    // throws, although a test is running again. The number must be set before the thread starts.
    _run = ++_runCount;
    _logListener = Engine::Log::AddListener([this](const std::string& text, const std::string& stackTrace,
                                                LogKind kind) { OnLogMessage(text, stackTrace, kind); });
    _definition = std::move(definition);
    _definition->Status = TestStatus::Running;
    _definition->Test->Prepare(*this);
    _executionListener = std::move(executionListener);
    // The test's thread reads this atomic copy, as the listener itself is changed by the main
    // thread without a lock.
    _hasExecutionListener = bool(_executionListener);
    // Holds its own references, since the next Init replaces _definition while this thread may
    // still be running.
    const auto run
        = [test = _definition->Test, method = _definition->Method, skipSetup] { test->Run(method, skipSetup); };
    // The async policy forces a real thread. A deferred one would never report ready, and HasEnded
    // would stay false.
    _threads.push_back({_definition->Test, std::async(std::launch::async, run)});
}

// ---- The test's thread ---------------------------------------------------------------------------------------------

void AutomaticTestManager::CheckRun(int run) const
{
    if (run != _run)
        throw AbortTestException();
}

void AutomaticTestManager::RunTask(int run, Engine::Routine routine, const std::optional<TestCall>& call)
{
    // The check and the push share one lock. FinishTest sets the run to 0 before ForgetTasks takes
    // this lock, so a routine is either refused or cleared, and can't slip into the next run. The
    // count rises here, not when the task is made, so that the test sees its work as pending at
    // once.
    const std::scoped_lock lock(_lock);
    CheckRun(run);
    if (call)
        _lastCall = *call;
    _newRoutines.push_back(std::move(routine));
    ++_taskCount;
}

void AutomaticTestManager::SetLastCall(int run, const TestCall& call)
{
    const std::scoped_lock lock(_lock);
    CheckRun(run);
    _lastCall = call;
}

TestCall AutomaticTestManager::LastCall()
{
    const std::scoped_lock lock(_lock);
    return _lastCall;
}

// ---- Each frame ----------------------------------------------------------------------------------------------------

void AutomaticTestManager::OnFrame()
{
    // Comes before the check for a running test, because results wait here after their test has
    // ended.
    if (!_results.empty())
        DeliverResults();
    if (!TestRunning())
        return;
    if (DebugInput::GetKeyDown(Engine::Key::S))
        return Stop("Being manually halted.");
    // The last thread belongs to the current run, as Init appends it. Stopped threads before it
    // are not looked at.
    if (_threads.back().HasEnded())
        return TakeEnd();
    StepTasks();
}

void AutomaticTestManager::TakeEnd()
{
    TestThread thread = std::move(_threads.back());
    _threads.pop_back();
    try {
        // Rethrows whatever ended the test's thread. Reaching the next line therefore means that
        // the test ran through, and only then is it marked as successful.
        thread.End.get();
    } catch (...) {
        return OnExceptionThrown(std::current_exception());
    }
    _testSuccessful = true;
    FinishTest(nullptr);
}

void AutomaticTestManager::StepTasks()
{
    int line = 0;
    {
        // Held just while the new routines are taken over. A task that fails calls LastCall, which
        // takes the same lock, so stepping the tasks under it would deadlock.
        const std::scoped_lock lock(_lock);
        line = int(_lastCall.Test.line());
        for (Engine::Routine& routine : _newRoutines) {
            const auto task
                = Support::New<QorCore::Task>("", this, std::move(routine), std::vector<QorCore::TaskTag>());
            task->OnExceptionThrown = [this](const std::exception_ptr& exception) { OnExceptionThrown(exception); };
            _tasks.push_back(task);
        }
        _newRoutines.clear();
    }
    if (_tasks.empty())
        return;
    // A failure ends the test and clears the list.
    for (const Ref<QorCore::Task>& task : std::vector(_tasks)) {
        const bool goesOn = task->Step();
        // After the end of the test ForgetTasks has already set the count to 0, and the decrement
        // below would make it negative.
        if (!TestRunning())
            return;
        if (!goesOn) {
            std::erase_if(_tasks, [&](const auto& other) { return other.Get() == task.Get(); });
            --_taskCount;
        }
    }
    QorCore::Fire(_executionListener, line);
}

void AutomaticTestManager::ForgetTasks()
{
    const std::scoped_lock lock(_lock);
    _tasks.clear();
    _newRoutines.clear();
    _taskCount = 0;
}

// ---- The end -------------------------------------------------------------------------------------------------------

void AutomaticTestManager::StopTestingIfNeeded()
{
    if (_instance)
        _instance->Stop("Manager terminated.");
}

void AutomaticTestManager::Stop(const std::string& cause)
{
    if (!TestRunning())
        return;
    QorLog::Error("Test suspended due to " + cause);
    FinishTest(nullptr);
}

void AutomaticTestManager::OnLogMessage(const std::string& text, const std::string& stackTrace, LogKind kind)
{
    // Errors that the game logs by itself also fail the test, even if the test would have gone on.
    // Plain entries and warnings don't.
    if (kind != LogKind::Log && kind != LogKind::Warning)
        OnExceptionThrown(std::make_exception_ptr(TestException(text + "\n" + stackTrace)));
}

void AutomaticTestManager::OnExceptionThrown(const std::exception_ptr& exception)
{
    // The log entry about the failure must not count as another one.
    UnhookLog();
    // Rethrowing is how the type behind the pointer is found out. A TestException is given the
    // test's last call for its message.
    try {
        std::rethrow_exception(exception);
    } catch (TestException& failure) {
        failure.SetDebugData(LastCall());
    } catch (...) {
        // Other failures are reported elsewhere.
    }
    QorLog::Exception(exception);
    FinishTest(exception);
}

void AutomaticTestManager::UnhookLog()
{
    // A failure gets here twice, from OnExceptionThrown and again from FinishTest. The exchange
    // makes sure that the same listener isn't removed a second time.
    Engine::Log::RemoveListener(std::exchange(_logListener, 0));
}

// Takes effect once per run: the first call swaps the number for 0, and later ones find 0 and
// return. The result is queued rather than told at once, because this can run in the middle of a
// task's step or a log call.
void AutomaticTestManager::FinishTest(const std::exception_ptr& exception)
{
    // In this order, so that a test that finds no task left sees that it was stopped.
    if (_run.exchange(0) == 0)
        return;
    ForgetTasks();
    UnhookLog();
    const bool isSuccess = _testSuccessful && !exception;
    QorLog::Info(isSuccess ? "Test Finished Successfully!" : "Test Failed!");
    _hasExecutionListener = false;
    QorCore::Fire(std::exchange(_executionListener, nullptr), -1);
    _definition->Status = isSuccess ? TestStatus::Success : TestStatus::Failure;
    try {
        // Called after a success as well. An exception from it is logged but doesn't change the
        // status set above.
        _definition->Test->OnAbort();
    } catch (...) {
        QorLog::Exception(
            "Failed to properly terminate progress and config for test routine", std::current_exception());
    }

    // From here on, new subscribers join a fresh event and hear of the next test, while the old
    // event lives on in the queued result.
    const auto handlers = std::exchange(_onTestFinished, Support::New<Support::Event<const TestResult&>>());
    _results.push_back([handlers, result = TestResult {_definition->GetName(), _definition->Status, exception}] {
        handlers->Fire(result);
    });
}

void AutomaticTestManager::DeliverResults()
{
    // The next test may have begun.
    if (!TestRunning())
        ScreenUtils::RemoveSleepTimeoutOverride();
    // The list is emptied before the calls, since a callback may start or stop a test and so add
    // another result.
    for (const auto& tell : std::exchange(_results, {}))
        tell();
}

void AutomaticTestManager::OnDestroy()
{
    // Stopping comes first, so that the test's next call throws and its thread can end. Clearing
    // the threads then waits for them.
    Stop("Manager destroyed.");
    _threads.clear();
    // There is no next frame.
    DeliverResults();
}

// ---- The test gesture ----------------------------------------------------------------------------------------------

namespace {

/// In ticks of local time; 0 while no single finger is on the screen.
struct TestGesture {
    int64_t PressStart = 0;
};

} // namespace

// Has to be called again and again, as the time counts from the first call that sees the finger.
// The limit is 3000 * 10,000 = 30,000,000 ticks and must be exceeded. Lifting the finger or adding
// a second one starts the count anew.
bool AutomaticTestManager::AttemptingAutoTestMode()
{
    constexpr int64_t AutomaticTestingDelayMillis = 3000;
    constexpr int64_t TicksPerMillisecond = 10'000;
    if (IsTestRunning() || !TrustedClient)
        return false;
    Engine::World& world = Engine::World::Current();
    const auto& input = world.Part<Engine::Input>();
    int64_t& pressStart = world.Part<TestGesture>().PressStart;
    if (input.Touches().Count() == 1) {
        const int64_t now = world.Clock().LocalTicks();
        if (pressStart == 0)
            pressStart = now;
        else if (now - pressStart > AutomaticTestingDelayMillis * TicksPerMillisecond)
            return true;
    } else {
        pressStart = 0;
    }
    return input.IsHeld(Engine::Key::T);
}

} // namespace Client
