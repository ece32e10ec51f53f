#pragma once

#include "Engine/Core/Log.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Tasks/Task.h"
#include "TestRoutine.h"

#include <atomic>
#include <mutex>
#include <thread>

namespace Client {

class ConfigurationManager;
class GameProgressManager;

struct TestResult {
    std::string TestName;
    Client::TestStatus TestStatus {};
    /// None for a success, and for a test that was stopped.
    std::exception_ptr Exception;
};

/// Lets the game test itself: a test runs on a thread of its own and asks the main thread for each of its steps, while
/// the game goes on as usual. Whatever fails meanwhile, in the test or in the game, ends the test.
class AutomaticTestManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AutomaticTestManager, QorCore::QorBehaviour);

public:
    using FinishedCallback = std::function<void(const TestResult&)>;
    /// Gets the line of the test after each frame of work, and -1 at its end.
    using ExecutionListener = std::function<void(int)>;

    /// Whether the server takes this device for one of the developers'.
    inline static bool TrustedClient = false;

    /// Runs "ShopTest.BuysGems". A test that runs already fails.
    static void StartAutomaticTesting(const std::string& testName, FinishedCallback onTestFinished);
    static void StartAutomaticTesting(Support::Ref<TestMethodDefinition> definition, FinishedCallback onTestFinished,
        ExecutionListener executionListener = nullptr, bool skipSetup = false);
    static void StopTestingIfNeeded();

    static bool IsTestRunning() { return _instance && _instance->TestRunning(); }
    /// Whether a developer holds one finger on the screen for three seconds, or the key T.
    static bool AttemptingAutoTestMode();
    /// The one that runs the tests. It is made when it is first needed.
    static AutomaticTestManager& InitializeForEditor();

    /// Tells of the end of the test that runs now, and of no other.
    static Support::Event<const TestResult&>& OnTestFinished() { return *_onTestFinished; }

    // For the test's thread.

    /// Work for the main thread, one step per frame. Without a call the test is where it was.
    void RunTask(Engine::Routine routine, const std::optional<TestCall>& call);
    /// For failures.
    void SetLastCall(const TestCall& call);
    bool IsRunningTask() const { return _taskCount > 0; }
    bool TestRunning() const { return _testRunning; }
    /// Whether the test does something for itself, and needs no frame.
    bool IsTestThinking() const { return _testRunning && !_threadHasEnded && !IsRunningTask(); }
    void SetTestSuccessful() { _testSuccessful = true; }
    bool HasExecutionListener() const { return _hasExecutionListener; }

    GameProgressManager& Progress() const { return *_gameProgressManager; }
    ConfigurationManager& Configuration() const { return *_configurationManager; }

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    void Init(Support::Ref<TestMethodDefinition> definition, ExecutionListener executionListener, bool skipSetup);
    void StepTasks();
    void ForgetTasks();

    void Stop(const std::string& cause);
    void OnLogMessage(const std::string& text, const std::string& stackTrace, Engine::LogKind kind);
    void OnExceptionThrown(const std::exception_ptr& exception);
    void FinishTest(const std::exception_ptr& exception);
    void DeliverResults();
    void UnhookLog();

    static Engine::Handle<AutomaticTestManager> _instance;
    static Support::Ref<Support::Event<const TestResult&>> _onTestFinished;

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;

    Support::Ref<TestMethodDefinition> _definition;
    ExecutionListener _executionListener;
    int _logListener = 0;
    bool _testFinished = true;
    std::vector<Support::Ref<QorCore::Task>> _tasks;
    /// Tell of tests that have ended, in the next frame.
    std::vector<std::function<void()>> _results;

    /// Of the last run. It has ended before the next one begins.
    std::thread _thread;

    // What that thread shares with the main thread.

    std::atomic<bool> _testRunning = false;
    std::atomic<bool> _testSuccessful = false;
    std::atomic<bool> _threadHasEnded = false;
    std::atomic<bool> _hasExecutionListener = false;
    /// Those that wait to become tasks, too.
    std::atomic<int> _taskCount = 0;
    std::mutex _lock;
    std::vector<Engine::Routine> _newRoutines;
    TestCall _lastCall;
    /// What escaped the test, until the main thread takes it.
    std::exception_ptr _escapedException;
};

} // namespace Client
