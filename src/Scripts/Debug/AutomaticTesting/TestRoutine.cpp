/*
 * Runs a single test from setup to its end, and keeps the registry from which tests are created by
 * name. Make looks up the class and method and creates a fresh test object; Prepare must then give
 * it a driver before Run, because Setup and OnAbort use Game. An abort ends Run quietly, while
 * other exceptions pass on to the caller.
 */
#include "TestRoutine.h"

#include "AutomaticTestManager.h"

namespace Client {

// ---- TestRoutine ---------------------------------------------------------------------------------------------------

void TestRoutine::Run(Method method, bool skipSetup)
try {
    if (!skipSetup)
        Setup();
    (this->*method)();
} catch (const AbortTestException&) {
    // It was stopped on purpose.
}

std::unique_ptr<GameWrapper> TestRoutine::MakeGame(AutomaticTestManager& testManager)
{
    return std::make_unique<GameWrapper>(testManager);
}

void TestRoutine::Setup()
{
    constexpr float SecondsBeforeReset = 5;
    Game->ResetDebugManagerFlags();
    if (DisablePopups())
        Game->DisablePopups();
    // Only a test that keeps its progress calls StartAutomaticTesting here; the others wait five
    // seconds and then reset.
    if (!ResetProgressOnStart())
        return Game->StartAutomaticTesting();
    Game->WaitForSeconds(SecondsBeforeReset);
    Game->Progress.ResetProgress();
}

void TestRoutine::OnAbort()
{
    Game->Progress.OnAbort();
    Game->Config.OnAbort();
}

// ---- AutomaticTests ------------------------------------------------------------------------------------------------

std::map<std::string, std::map<std::string, AutomaticTests::Entry>>& AutomaticTests::All()
{
    // Tests register while the globals of their own files are initialised, in no fixed order
    // between files. A local static is created on first use, so it exists for whichever comes
    // first.
    static std::map<std::string, std::map<std::string, Entry>> all;
    return all;
}

Support::Ref<TestMethodDefinition> AutomaticTests::Make(const std::string& testName)
{
    const auto definition = Support::New<TestMethodDefinition>();
    // A name without a dot is taken whole for both the class and the method.
    definition->ClassName = testName.substr(0, testName.find('.'));
    definition->MethodName = testName.substr(testName.rfind('.') + 1);
    const auto found = All().find(definition->ClassName);
    if (found == All().end())
        throw TestException("No test with type name " + definition->ClassName + ".");
    const auto method = found->second.find(definition->MethodName);
    if (method == found->second.end())
        throw TestException("No test with method name " + definition->MethodName + ".");
    try {
        definition->Test = method->second.Make();
    } catch (...) {
        // The original exception is kept as the inner one, so the cause of a failed constructor
        // isn't lost.
        throw TestException(
            "Test class " + definition->ClassName + " could not be cast or instantiated.", std::current_exception());
    }
    definition->Method = method->second.Method;
    return definition;
}

} // namespace Client
