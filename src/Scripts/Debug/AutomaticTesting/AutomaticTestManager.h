#pragma once

#include "Engine/Core/Log.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Tasks/Task.h"
#include "TestRoutine.h"

#include <atomic>
#include <future>
#include <mutex>

namespace Client {

class ConfigurationManager;
class GameProgressManager;

struct TestResult {
    std::string TestName;
    Client::TestStatus TestStatus {};
    /// None for a success, and for a test that was stopped.
    std::exception_ptr Exception;
};

/// Runs tests within the game. A test has a thread of its own and asks the main thread for each of its steps, while the
/// game goes on as usual. Any failure of the test or the game ends the test.
class AutomaticTestManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AutomaticTestManager, QorCore::QorBehaviour);

public:
    using FinishedCallback = std::function<void(const TestResult&)>;
    /// Gets the line of the test after each frame of work, and -1 at its end.
    using ExecutionListener = std::function<void(int)>;

    /// Whether the server treats this device as a developer's.
    inline static bool TrustedClient = false;

    /// Runs "ShopTest.BuysGems". A test that is still running is stopped and counts as failed.
    static void StartAutomaticTesting(const std::string& testName, FinishedCallback onTestFinished);
    static void StartAutomaticTesting(Support::Ref<TestMethodDefinition> definition, FinishedCallback onTestFinished,
        ExecutionListener executionListener = nullptr, bool skipSetup = false);
    static void StopTestingIfNeeded();

    static bool IsTestRunning() { return _instance && _instance->TestRunning(); }
    /// Whether a developer holds one finger on the screen for three seconds, or the key T.
    static bool AttemptingAutoTestMode();
    /// The one that runs the tests. Created at its first use.
    static AutomaticTestManager& InitializeForEditor();

    /// Tells of the end of the test that runs now, and of no other.
    static Support::Event<const TestResult&>& OnTestFinished() { return *_onTestFinished; }

    // For the test's thread. Each run has a number. Calls after the end of their run throw an AbortTestException, even
    // if another one has begun.

    int RunNumber() const { return _run; }
    void CheckRun(int run) const;
    /// Work for the main thread, one step per frame. The call, if given, becomes the test's last one.
    void RunTask(int run, Engine::Routine routine, const std::optional<TestCall>& call);
    /// For error messages.
    void SetLastCall(int run, const TestCall& call);
    bool IsRunningTask() const { return _taskCount > 0; }
    bool HasExecutionListener() const { return _hasExecutionListener; }

    // For the main thread.

    bool TestRunning() const { return _run != 0; }
    TestCall LastCall();
    /// Whether the test runs on its own thread and waits for no frame.
    bool IsTestThinking() const { return TestRunning() && !IsRunningTask() && !_threads.back().HasEnded(); }

    GameProgressManager& Progress() const { return *_gameProgressManager; }
    ConfigurationManager& Configuration() const { return *_configurationManager; }

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    struct TestThread {
        bool HasEnded() const { return End.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }

        Support::Ref<TestRoutine> Test;
        /// Holds the test's exception, if any. Its destructor waits for the thread.
        std::future<void> End;
    };

    void Init(Support::Ref<TestMethodDefinition> definition, ExecutionListener executionListener, bool skipSetup);
    void StepTasks();
    void TakeEnd();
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
    std::vector<Support::Ref<QorCore::Task>> _tasks;
    /// Report the tests that have ended, in the next frame.
    std::vector<std::function<void()>> _results;

    int _runCount = 0;
    bool _testSuccessful = false;
    /// Of the last run, after those of earlier runs that have not ended yet.
    std::vector<TestThread> _threads;

    // Shared by the threads and the main thread.

    /// 0 while no test runs.
    std::atomic<int> _run = 0;
    std::atomic<bool> _hasExecutionListener = false;
    /// Including those that have not begun.
    std::atomic<int> _taskCount = 0;
    std::mutex _lock;
    std::vector<Engine::Routine> _newRoutines;
    TestCall _lastCall;
};

} // namespace Client
