#pragma once

#include "FunctionalTests/GameWrapper.h"

#include <map>

namespace Client {

/// The base of tests that play the running game. Each of a class's test methods is a test of its own:
///
///     class ShopTest final : public TestRoutine {
///     public:
///         void BuysGems();
///     };
///     AUTOMATIC_TEST(ShopTest, BuysGems)
///
/// It runs on a thread of its own, and reads as a row of steps: whatever it does through Game has happened when the
/// call returns. What belongs to the game it reads only inside of Game->WaitForCondition.
class TestRoutine {
public:
    using Method = void (TestRoutine::*)();

    virtual ~TestRoutine() = default;

    virtual bool ResetProgressOnStart() const { return true; }
    virtual bool SkipTutorial() const { return true; }
    virtual bool DisablePopups() const { return true; }

    // For the test manager.

    /// Before the test's thread begins.
    void Prepare(AutomaticTestManager& testManager) { Game = MakeGame(testManager); }
    void Run(Method method, bool skipSetup);
    /// Called at the end of the test, whatever its result.
    void OnAbort();

protected:
    /// Creates the driver of a run. Derived classes may return an extended one.
    virtual std::unique_ptr<GameWrapper> MakeGame(AutomaticTestManager& testManager);
    void Setup();

    /// Of the current run.
    std::unique_ptr<GameWrapper> Game;
};

DEFINE_ENUM(TestStatus, None, Running, Success, Failure);

/// A test that can be run.
struct TestMethodDefinition {
    std::string GetName() const { return ClassName + "." + MethodName; }

    std::string ClassName;
    std::string MethodName;
    Support::Ref<TestRoutine> Test;
    TestRoutine::Method Method = nullptr;
    /// Its state in a list of tests.
    bool Selected = false;
    TestStatus Status = TestStatus::None;
};

/// All tests of the program, by their names.
class AutomaticTests {
public:
    using Maker = Support::Ref<TestRoutine> (*)();

    struct Entry {
        Maker Make;
        TestRoutine::Method Method;
    };

    /// Finds "ShopTest.BuysGems".
    static Support::Ref<TestMethodDefinition> Make(const std::string& testName);

    template <typename T> static bool Add(const char* className, const char* methodName, void (T::*method)())
    {
        const Maker make = [] { return Support::Ref<TestRoutine>(Support::New<T>()); };
        All()[className][methodName] = {make, static_cast<TestRoutine::Method>(method)};
        return true;
    }

private:
    static std::map<std::string, std::map<std::string, Entry>>& All();
};

/// Marks a public method as a test.
#define AUTOMATIC_TEST(Type, MethodName)                                                                               \
    [[maybe_unused]] static const bool Type##MethodName                                                                \
        = ::Client::AutomaticTests::Add<Type>(#Type, #MethodName, &Type::MethodName);

} // namespace Client
