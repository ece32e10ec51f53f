/*
 * Pins down when routines go on within a frame, how they end and what is logged when they fail,
 * and then checks the clock and the log. Small routines and components append words to one shared
 * string, and the table test adds a bar after the start and after each of three frames, so a
 * single text shows the whole order. Because the string outlives the tests, those that compare it
 * clear it first.
 */
#include "Engine/Core/Routine.h"

#include "Engine/Data/Describe.h"
#include "Engine/TestWorld.h"

#include <thread>

using namespace Engine;

namespace {

std::string events;

// The step marks the component's own turn in a frame. The table uses it to show that waiting
// routines go on after that turn.
class Walker : public Component {
    DESCRIBED_CLASS(Walker, Component);

protected:
    void OnFrame() override { events += "step "; }
};

DESCRIBE_CLASS(Walker) { }

/// Starts routines and stays active when it should end.
class Stubborn : public Component {
    DESCRIBED_CLASS(Stubborn, Component);

protected:
    // Defined further down because it needs Say.
    void OnDisable() override;
};

DESCRIBE_CLASS(Stubborn) { }

/// Records a letter in each of that many frames.
Routine Say(std::string letter, int times)
{
    // Leaves one more entry than times says: with 2, "a" is written inside the start, "a" in the
    // first frame and "a." in the second.
    for (int i = 0; i < times; ++i) {
        events += letter + " ";
        co_yield NextFrame();
    }
    events += letter + ". ";
}

// Writes "( a" inside the start and "a." in the first frame. The closing bracket follows only in
// the second, as a caller goes on a frame after its nested routine ended.
Routine Nested()
{
    events += "( ";
    co_yield Say("a", 1);
    events += ") ";
}

// The other routine runs on its own here. Unlike the caller of a nested routine, this one goes on
// in the very frame in which the other ends, so "a." and "after" share a frame.
Routine WaitFor(StartedRoutine other)
{
    co_yield other;
    events += "after ";
}

Routine WaitFor(Support::Ref<AsyncOperation> operation)
{
    co_yield operation;
    events += "done ";
}

// Each wait leads to a new frame's end: the first "end" falls into the first frame and the second
// into the next one, not both into the same.
Routine AtEnd()
{
    co_yield EndOfFrame();
    events += "end ";
    co_yield EndOfFrame();
    events += "end ";
}

// With frames of 0.2 seconds the table expects this in the third frame. The time scale is 0 there,
// so a wait in scaled time would not end.
Routine WaitReal()
{
    co_yield RealSeconds(0.3f);
    events += "rang ";
}

// The caller can fill self only after the start has returned, so the first yield must come before
// self is used. Stop is then called from inside the running routine, whose parameters have to
// survive until it yields again. The long witness text lies on the heap, so reading it after Stop
// tests exactly that.
Routine StopItself(std::shared_ptr<StartedRoutine> self, std::string witness)
{
    co_yield NextFrame();
    self->Stop();
    events += witness + " ";
    co_yield NextFrame();
    events += "never ";
}

// Throws in its second step, so the start succeeds and the failure happens inside a frame.
Routine Explode()
{
    co_yield NextFrame();
    throw Support::InvalidOperationException("Boom");
}

// Reached while the component is being destroyed. The start still takes its first step and writes
// "again", but no frame may continue it.
void Stubborn::OnDisable()
{
    StartRoutine(Say("again", 9));
}

/// Uses its component in its destructor.
struct Farewell {
    const char* Name;
    Walker* Owner;
    // Reads the component's name, so the routine has to be torn down while its component still
    // exists.
    ~Farewell() { events += Owner->Name() + Name + " "; }
};

// The outer call waits for the inner one, which never finishes. Both are suspended when the world
// ends, so their farewells are spoken only by the teardown, the inner one first.
Routine Hold(Walker* owner, bool isInner)
{
    const Farewell farewell {isInner ? ".inner" : ".outer", owner};
    if (!isInner)
        co_yield Hold(owner, true);
    while (true)
        co_yield NextFrame();
}

// Act runs before the first bar, so Expected holds four bars: one after the start and one after
// each frame.
struct Case {
    const char* What;
    std::function<void(TestWorld&, Walker&)> Act;
    const char* Expected;
};

} // namespace

TEST(Routine, StepsOncePerFrame)
{
    const Case cases[] = {
        {"the first step is taken inside the start",
            [](TestWorld&, Walker& walker) { walker.StartRoutine(Say("a", 2)); }, "a | step a | step a. | step | "},
        {"a nested routine starts at once, its caller goes on a frame after its end",
            [](TestWorld&, Walker& walker) { walker.StartRoutine(Nested()); }, "( a | step a. | step ) | step | "},
        {"one waits for another",
            [](TestWorld&, Walker& walker) { walker.StartRoutine(WaitFor(walker.StartRoutine(Say("a", 1)))); },
            "a | step a. after | step | step | "},
        {"one waits for an operation",
            [](TestWorld&, Walker& walker) {
                auto operation = Support::New<AsyncResult<int>>();
                walker.StartRoutine(WaitFor(operation));
                operation->OnCompleted([] { events += "callback "; });
                // Completing in the first frame lets the waiting routine go on in that same frame,
                // while the callback is heard only in the next one, ahead of the step.
                World::RunOnMain([operation] { operation->Complete(3); });
            },
            "| step done | callback step | step | "},
        {"the end of the frame comes after everything else",
            [](TestWorld&, Walker& walker) {
                // Started before Say and still heard after it, so the place at the frame's end
                // counts and not the order of the starts.
                walker.StartRoutine(AtEnd());
                walker.StartRoutine(Say("a", 1));
            },
            "a | step a. end | step end | step | "},
        {"the real clock rings whatever the time scale",
            [](TestWorld& world, Walker& walker) {
                world.Clock().SetTimeScale(0);
                walker.StartRoutine(WaitReal());
            },
            "| step | step | step rang | "},
        {"it outlives its component's switch, not its object's",
            [](TestWorld&, Walker& walker) {
                walker.SetEnabled(false);
                walker.StartRoutine(Say("a", 9));
                SceneObject& other = SceneObject::Create("Other");
                other.Add<Walker>().StartRoutine(Say("b", 9));
                // Switching off and on again at once is enough to end routine b. The steps in the
                // expected text come from this object's Walker, which is active again, while "a"
                // belongs to the disabled one.
                other.SetActive(false);
                other.SetActive(true);
            },
            "a b | step a | step a | step a | "},
        {"it ends with its component",
            [](TestWorld&, Walker& walker) {
                walker.StartRoutine(Say("a", 9));
                walker.StartRoutine(Say("b", 9));
                DestroyNow(&walker);
            },
            "a b | | | | "},
        {"OnDestroy can't start another one",
            [](TestWorld&, Walker& walker) { DestroyNow(&walker.Object().Add<Stubborn>()); },
            "again | step | step | step | "},
        {"it can stop itself",
            [](TestWorld&, Walker& walker) {
                const auto self = std::make_shared<StartedRoutine>();
                *self = walker.StartRoutine(StopItself(self, "a text that is too long to lie in the frame itself"));
            },
            "| step a text that is too long to lie in the frame itself | step | step | "},
    };
    for (const Case& row : cases) {
        SCOPED_TRACE(row.What);
        TestWorld world;
        events.clear();
        row.Act(world, SceneObject::Create("Walker").Add<Walker>());
        events += "| ";
        for (int frame = 0; frame < 3; ++frame) {
            world.Frame(0.2);
            events += "| ";
        }
        EXPECT_EQ(events, row.Expected);
    }
}

TEST(Routine, LeavesFromTheInsideBeforeItsComponent)
{
    events.clear();
    {
        // The world ends with this block, so all farewells are recorded before the comparison.
        TestWorld world;
        Walker& walker = SceneObject::Create("A").Add<Walker>();
        walker.StartRoutine(Hold(&walker, false));
    }
    EXPECT_EQ(events, "A.inner A.outer ");
}

TEST(Routine, FailuresAndStartsOnInactiveObjectsAreLogged)
{
    TestWorld world;
    SceneObject& object = SceneObject::Create("Walker");
    Walker& walker = object.Add<Walker>();
    const StartedRoutine failing = walker.StartRoutine(Explode());
    EXPECT_TRUE(failing.IsRunning());
    world.Frame();
    EXPECT_FALSE(failing.IsRunning());
    EXPECT_EQ(world.TakeErrors(), "InvalidOperationException: Boom [Walker Walker]\n");

    events.clear();
    object.SetActive(false);
    // On an inactive object not even the first step is taken, which is why events stays empty.
    EXPECT_FALSE(walker.StartRoutine(Say("a", 1)).IsRunning());
    EXPECT_EQ(events, "");
}

TEST(Clock, CapsScaledTimeOnly)
{
    TestWorld world;
    Clock& clock = world.Clock();
    const int64_t utc = clock.UtcTicks();
    const int frame = clock.FrameCount();
    const double time = clock.Time();
    clock.SetTimeScale(0.5f);
    world.Frame(8);
    EXPECT_EQ(clock.FrameCount(), frame + 1);
    EXPECT_FLOAT_EQ(clock.UnscaledDeltaTime(), 8);
    // Eight seconds at scale 0.5 would be 4. The expected 1/6 fits a cap of a third of a second
    // that is applied before the scale, while unscaled time and UTC move by the full 8.
    EXPECT_FLOAT_EQ(clock.DeltaTime(), 1.0f / 6);
    EXPECT_NEAR(clock.Time() - time, 1.0 / 6, 1e-6);
    EXPECT_GT(clock.UnscaledTime(), 10);
    EXPECT_EQ(clock.UtcTicks() - utc, 8 * Clock::TicksPerSecond);

    const auto system = MakeSystemClock();
    EXPECT_GT(system->MonotonicMilliseconds(), 0);
    EXPECT_GE(system->BootMilliseconds(), system->MonotonicMilliseconds());
    EXPECT_GT(system->UtcTicks(), 638'000'000'000'000'000);
}

TEST(Log, ReachesListenersOnTheMainThreadOnce)
{
    TestWorld world;
    std::string heard;
    // A listener that fails doesn't affect the others.
    const int failing = Log::AddListener([](const std::string&, const std::string&, LogKind) { throw 1; });
    const int token = Log::AddListener([&](const std::string& text, const std::string&, LogKind kind) {
        heard += text + Support::ToText(kind) + " ";
        // Logged from inside a listener, and it must not come back to the listeners; heard would
        // otherwise contain it.
        Log::Message("not again");
    });
    Log::Message("one");
    // After the join the warning has surely been logged, yet it reaches the listeners only in the
    // next frame on the main thread.
    std::thread([] { Log::Warning("two"); }).join();
    EXPECT_EQ(heard, "oneLog ");
    world.Frame();
    EXPECT_EQ(heard, "oneLog twoWarning ");
    Log::RemoveListener(token);
    Log::RemoveListener(failing);
    Log::Message("three");
    EXPECT_EQ(heard, "oneLog twoWarning ");
}
