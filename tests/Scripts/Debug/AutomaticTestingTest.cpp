/*
 * Runs small scripted routines against a game with a hand-made scene and checks what the automatic
 * test manager reports about them. A routine runs beside the game's frames, so a test starts it,
 * lets frames pass and waits until the callback has put a result into the fixture's list. The
 * cases cover successful and failing scripts, runs that are replaced or stopped, the end of the
 * game during a run, the gestures that ask for the test mode, and the registry of element names.
 */
#include "CommonUI/ActionIds.h"
#include "CommonUI/Buttons/QorButton.h"
#include "Debug/AutomaticTesting/AutomaticTestManager.h"
#include "Debug/DebugManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Screen.h"
#include "Engine/Widgets/ScrollView.h"
#include "Scripts/Core/RunningGame.h"

#include <gmock/gmock.h>
#include <thread>

using namespace Client;
using Engine::Screen;
using testing::HasSubstr;

namespace {

/// Fails in each frame.
class Broken final : public Engine::Component {
    DESCRIBED_CLASS(Broken, Engine::Component);

protected:
    void OnFrame() override { throw Support::InvalidOperationException("It is broken"); }
};
DESCRIBE_CLASS(Broken) { }

// Sum of what the buttons add: 1 for "Button" and "Left", 100 for "Right". A total of 2 therefore
// proves that the entry touched was "Left"; with "Right" it would be 101.
int clicks = 0;
// Holds the Ponders routine in its loop while true. It is atomic because the routine reads it on
// another thread than the one that clears it.
std::atomic<bool> isPondering = false;

class SomeTest final : public TestRoutine {
public:
    // Resetting is refused in this build, as the Resets routine shows, so these routines don't ask
    // for it.
    bool ResetProgressOnStart() const override { return false; }

    void Clicks()
    {
        Game->WaitAndTouch("Some.Button");
        // A second click that follows too soon doesn't count.
        Game->WaitForSeconds(0.1f);
        Game->TouchOne("Some.Entry", 1);
    }
    void TouchesNothing() { Game->Touch("Some.Ghost"); }
    void WaitsInVain() { Game->WaitForElement("Some.Ghost"); }
    // The count never falls below 0, so this assertion fails whatever was touched before.
    void IsWrong() { Game->Assert(clicks < 0); }
    void Resets() { Game->Progress.ResetProgress(); }
    void Breaks()
    {
        // Never fulfils the condition, so the wait can end only through the error that the new
        // component throws in a frame or through its timeout.
        const auto breakIt = [] {
            Engine::SceneObject::Create("Broken").Add<Broken>();
            return false;
        };
        Game->WaitForCondition(breakIt, "the end");
    }
    void LooksForWhatIsGone()
    {
        // The lookup throws inside the condition, and the failure must then be reported for
        // WaitForCondition, the operation that the routine itself called.
        const auto look = [this] {
            Engine::SceneObject& list = Game->GetView<Engine::ScrollView>(true).Object();
            list.SetActive(false);
            Engine::DestroyNow(&Game->GetView<Engine::ScrollView>(true).Object());
            return &Game->GetView<Engine::ScrollView>(true) == nullptr;
        };
        Game->WaitForCondition(look, "the end");
    }
    /// Can't be stopped until the test lets it go on.
    void Ponders()
    {
        while (isPondering)
            std::this_thread::yield();
        // A run that was stopped while it pondered gets here too, but its touch must not reach the
        // game.
        Game->Touch("Some.Button");
    }
    void Drags() { Game->ScrollInScrollView("Some.List", 100, 1, true); }
    void NeverEnds()
    {
        // Each turn waits for the game, which lets frames pass and gives a stop the chance to end
        // the routine.
        while (true)
            Game->Wait();
    }
};
// Registers the routine under its class and method, so that AutomaticTests::Make finds it as
// "SomeTest.Clicks".
AUTOMATIC_TEST(SomeTest, Clicks)
AUTOMATIC_TEST(SomeTest, TouchesNothing)
AUTOMATIC_TEST(SomeTest, WaitsInVain)
AUTOMATIC_TEST(SomeTest, IsWrong)
AUTOMATIC_TEST(SomeTest, Resets)
AUTOMATIC_TEST(SomeTest, Breaks)
AUTOMATIC_TEST(SomeTest, LooksForWhatIsGone)
AUTOMATIC_TEST(SomeTest, Ponders)
AUTOMATIC_TEST(SomeTest, Drags)
AUTOMATIC_TEST(SomeTest, NeverEnds)

const std::string Scene = R"(Debug + DebugManager
Canvas + Canvas + PointerRaycaster
    Button size=200,200 at=0,400 + Image + QorButton + UniqueActionId id=Some.Button
        Icon size=100,100 + Image
    Left size=100,100 at=-200,0 + Image + QorButton + DynamicActionId id=Some.Entry
    Right size=100,100 at=200,0 + Image + QorButton + DynamicActionId id=Some.Entry
    List size=400,400 at=0,-500 + Image + ScrollView content=Content + UniqueActionId id=Some.List
        Content size=400,4000 + Rectangle
)";

class AutomaticTesting : public testing::Test {
protected:
    // The counter is global and keeps its value from one test to the next, so it starts anew here.
    // The game already exists at this point, because members are built before the constructor's
    // body runs.
    AutomaticTesting()
    {
        clicks = 0;
        for (QorButton* const button : Game->World.Scenes().FindAll<QorButton>())
            button->OnClick = [button] { clicks += button->Object().Name() == "Right" ? 100 : 1; };
    }
    // Takes the errors that the routines left in the world. A test may have ended the game itself,
    // and then there is no world to ask.
    ~AutomaticTesting()
    {
        if (Game)
            Game->World.TakeErrors();
    }

    // Only starts the run. The caller must let frames pass before a result can appear in Results.
    void Start(const std::string& name, bool skipSetup = true)
    {
        AutomaticTestManager::StartAutomaticTesting(
            AutomaticTests::Make(name), [this](const TestResult& result) { Results.push_back(result); }, nullptr,
            skipSetup);
    }
    // Starts a run and lets frames pass until there is a result, then empties the list so that the
    // next call waits for a new one. If another run was still going on, the result returned is
    // that of the older run.
    TestResult Run(const std::string& name, bool skipSetup = true)
    {
        Start(name, skipSetup);
        Game->RunUntil([&] { return !Results.empty(); }, 0.05);
        const TestResult result = Results.back();
        Results.clear();
        return result;
    }

    // Must stay above Game, which is built from it.
    const Engine::DataFolder _device {""};
    std::optional<RunningGame> Game {std::in_place, _device, 1, "", AllManagers, Scene};
    std::vector<TestResult> Results;
};

} // namespace

TEST_F(AutomaticTesting, TouchesWhatATestNames)
{
    const TestResult result = Run("SomeTest.Clicks");
    EXPECT_EQ(result.TestName, "SomeTest.Clicks");
    EXPECT_EQ(result.TestStatus, TestStatus::Success);
    EXPECT_EQ(Support::FailureText(result.Exception), "");
    // The entries are counted from the right.
    EXPECT_EQ(clicks, 2);
}

TEST_F(AutomaticTesting, SaysWhatFailedAndWhere)
{
    // Operation is the name at the very end of the failure text, the call on the game that failed.
    struct Failure {
        std::string Test, Reason, Operation;
    };
    // The routines share one game, so their order matters. "Breaks" comes last because its
    // component stays in the scene and goes on throwing in later frames.
    for (const Failure& failure :
        {Failure {"TouchesNothing", "Trying to send event to unregistered Id Some.Ghost", "Touch"},
            {"WaitsInVain", "Timeout exceeded for waiting for condition WaitForElement(Some.Ghost)",
                "WaitForCondition"},
            {"IsWrong", "Test assertion failed.", "Assert"},
            {"Resets", "Can't reset progress if not in a DevTools build.", "ResetProgress"},
            {"LooksForWhatIsGone", "ScrollView not available or inactive at the moment.", "WaitForCondition"},
            {"Breaks", "InvalidOperationException: It is broken", "WaitForCondition"}}) {
        const TestResult result = Run("SomeTest." + failure.Test);
        EXPECT_EQ(result.TestStatus, TestStatus::Failure);
        const std::string text = Support::FailureText(result.Exception);
        EXPECT_THAT(text, HasSubstr("Test failed due to: " + failure.Reason));
        EXPECT_THAT(text, HasSubstr("SomeTest::" + failure.Test + ":"));
        EXPECT_TRUE(text.ends_with("::" + failure.Operation)) << text;
    }
    EXPECT_THROW(AutomaticTests::Make("NoTest.Clicks"), TestException);
    EXPECT_THROW(AutomaticTests::Make("SomeTest.Nothing"), TestException);
}

TEST_F(AutomaticTesting, GivesEachRunItsOwnResult)
{
    Start("SomeTest.NeverEnds");
    Game->World.Frame();
    // The new start ends the endless run, whose failure arrives first and is what Run returns. It
    // has no exception, since nothing in the routine went wrong.
    const TestResult second = Run("SomeTest.Clicks");
    EXPECT_EQ(second.TestName, "SomeTest.NeverEnds");
    EXPECT_EQ(second.TestStatus, TestStatus::Failure);
    EXPECT_FALSE(second.Exception);
    // The end of the first run must not give the screen back its normal sleep while the second
    // still needs it awake. That happens only after the second result.
    EXPECT_EQ(Game->World.Part<Screen>().SleepTimeout(), Screen::NeverSleep);
    Game->RunUntil([&] { return !Results.empty(); }, 0.05);
    EXPECT_EQ(Results[0].TestName, "SomeTest.Clicks");
    EXPECT_EQ(Results[0].TestStatus, TestStatus::Success);
    EXPECT_EQ(Game->World.Part<Screen>().SleepTimeout(), Screen::SystemSleep);
}

TEST_F(AutomaticTesting, DoesNotWaitForATestThatWasStopped)
{
    // Must be set before the start, or the routine would go straight on to its touch.
    isPondering = true;
    const auto definition = AutomaticTests::Make("SomeTest.Ponders");
    const auto start = [&] {
        const auto keep = [this](const TestResult& result) { Results.push_back(result); };
        AutomaticTestManager::StartAutomaticTesting(definition, keep, nullptr, true);
        Game->World.Frame();
    };
    start();
    // Stops the first run while its routine still spins. If this waited for the routine to end,
    // the test would hang, because the flag is cleared only on the next line.
    start();
    isPondering = false;
    Game->RunUntil([&] { return Results.size() == 2; });
    EXPECT_EQ(Results[0].TestStatus, TestStatus::Failure);
    EXPECT_EQ(Results[1].TestStatus, TestStatus::Success);
    EXPECT_EQ(clicks, 1) << "Only the second run may touch the game";
}

TEST_F(AutomaticTesting, EndsInMidDragAndWithTheGame)
{
    Start("SomeTest.Drags");
    const auto& list = *Game->World.Scenes().Find<Engine::ScrollView>();
    const float start = list.NormalizedPosition().Y;
    // Waits until the list has really moved, so that the stop falls into the middle of the drag.
    Game->RunUntil([&] { return list.NormalizedPosition().Y != start; });
    AutomaticTestManager::StopTestingIfNeeded();
    // The result of a stopped run is told in the next frame, not by the stop itself.
    Game->World.Frame();
    ASSERT_EQ(Results.size(), 1u);
    EXPECT_EQ(Results[0].TestStatus, TestStatus::Failure);

    Start("SomeTest.Drags");
    Game->World.Frame();
    // The errors have to be taken now, since the destructor can't do it once the game is gone.
    Game->World.TakeErrors();
    Game.reset();
    ASSERT_EQ(Results.size(), 2u) << "There is no next frame to tell it in";
    EXPECT_EQ(Results[1].TestName, "SomeTest.Drags");
}

TEST_F(AutomaticTesting, ShowsAnExample)
{
    // With its setup the example wants to reset the progress, which this build refuses.
    const TestResult result = Run("ExampleTest.Example", false);
    EXPECT_THAT(Support::FailureText(result.Exception), HasSubstr("Can't reset progress"));

    Start("ExampleTest.Example");
    for (int frame = 0; frame < 100; ++frame)
        Game->World.Frame();
    EXPECT_TRUE(AutomaticTestManager::IsTestRunning()) << "It stands at its breakpoint";
    auto& input = Game->World.Part<Engine::Input>();
    // The key ends the run at its breakpoint, and a run ended this way counts as a failure.
    input.Post({.What = Engine::InputEvent::Kind::KeyDown, .Key = Engine::Key::S});
    Game->RunUntil([&] { return !Results.empty(); });
    EXPECT_EQ(Results[0].TestStatus, TestStatus::Failure);
}

TEST_F(AutomaticTesting, IsForTrustedDevelopersOnly)
{
    auto& input = Game->World.Part<Engine::Input>();
    // The pointer goes down in a corner and stays down until it is released below, so the calls in
    // between see one long press.
    input.Post({.What = Engine::InputEvent::Kind::PointerDown, .Pointer = 1, .Position = {5, 5}});
    const auto attempts = [&] {
        Game->World.Frame(2);
        return AutomaticTestManager::AttemptingAutoTestMode();
    };
    AutomaticTestManager::TrustedClient = false;
    // All three calls are made, because || goes on as long as the answers are false. The time they
    // take must not count later: after the switch to true, two more calls still say no.
    EXPECT_FALSE(attempts() || attempts() || attempts());
    AutomaticTestManager::TrustedClient = true;
    EXPECT_FALSE(attempts());
    EXPECT_FALSE(attempts());
    EXPECT_TRUE(attempts()) << "More than three seconds";
    input.Post({.What = Engine::InputEvent::Kind::PointerUp, .Pointer = 1, .Position = {5, 5}});
    attempts();
    EXPECT_FALSE(attempts());
    // The key works at once, without the long press.
    input.Post({.What = Engine::InputEvent::Kind::KeyDown, .Key = Engine::Key::T});
    EXPECT_TRUE(attempts());
    // The flag is static and would otherwise stay set for the tests that follow.
    AutomaticTestManager::TrustedClient = false;
}

TEST_F(AutomaticTesting, RefusesTwoElementsWithOneName)
{
    Engine::SceneObject& canvas = *Game->World.Scenes().FindObject("Canvas");
    Engine::SceneObject& first = *canvas.FindChild("Button");
    // The copy carries the same id. The first holder keeps it, and the second takes over once the
    // first is inactive.
    Engine::SceneObject& second = Engine::Copy(first, &canvas);
    Game->World.Frame();
    EXPECT_THAT(Game->World.TakeErrors(), HasSubstr("Duplicate unique id: Some.Button"));
    EXPECT_EQ(&UniqueActionId::GetAt("Some.Button")->Object(), &first);
    first.SetActive(false);
    Game->World.Frame();
    EXPECT_EQ(&UniqueActionId::GetAt("Some.Button")->Object(), &second);

    // An inactive object is no entry.
    Engine::SceneObject& sleeping = Engine::SceneObject::Create("Sleeping", &canvas);
    sleeping.SetActive(false);
    sleeping.Add<DynamicActionId>().SetId("Some.Entry");
    // "Left" and "Right" have the indices 0 and 1, so an index of 2 would exist only if the
    // sleeping object counted.
    EXPECT_FALSE(DynamicActionId::ContainsKey("Some.Entry", 2));
}
