/*
 * Checks the time provider and the timers built on it by moving a test clock by hand. Frames
 * advance both played time and timers, while sleep between pause and resume advances timers only.
 * Other tests change the clock source during a run and let a scene ask for the time before its own
 * provider has woken.
 */
#include "Engine/Data/Describe.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/TestWorld.h"
#include "QorCore/Time/RealTimer.h"

using namespace Engine;
using namespace QorCore;

namespace {

/// Asks for the time while its scene wakes, before the time provider did.
class EarlyBird : public Component {
    DESCRIBED_CLASS(EarlyBird, Component);

protected:
    // The first request creates or finds the provider, and its clock begins at 0.
    void OnWake() override { EXPECT_EQ(TimeProvider::Instance().MonotonicClockMillis(), 0); }
};

DESCRIBE_CLASS(EarlyBird) { }

void Sleep(World& world, double seconds)
{
    // The clock moves between the two messages and no frame runs, so only the handling of pause
    // and resume can account for the gap.
    world.SendPause(true);
    static_cast<TestClock&>(world.Clock().Source()).Sleep(seconds);
    world.SendPause(false);
}

} // namespace

TEST(TimeProvider, CountsSleepForTimersButNotAsPlayed)
{
    TestWorld world;
    EXPECT_EQ(TimeProvider::MonotonicClockMillis(), 0);
    TimeProvider& time = TimeProvider::Instance();
    const double startTime = double(time.TimeMillis());

    const RealTimer timer = RealTimer::Start();
    const RealTimer later = RealTimer::StartWithOffset(5000);
    EXPECT_EQ(timer.ElapsedMillis(), 0);
    // An offset puts the start into the future, so the timer counts up from -5000 and reaches 0
    // after 5 seconds.
    EXPECT_EQ(later.ElapsedMillis(), -5000);
    world.Frame(5);
    EXPECT_EQ(timer.ElapsedMillis(), 5000);
    EXPECT_EQ(later.ElapsedMillis(), 0);

    Sleep(world, 600);
    // 5 seconds of frames and 600 of sleep, known at resume before another frame.
    EXPECT_EQ(timer.ElapsedMillis(), 605'000);
    world.Frame(1);
    EXPECT_EQ(timer.ElapsedMillis(), 606'000);
    // Only the frames count as played: 5 + 1.
    EXPECT_DOUBLE_EQ(time.SecondsSinceStartup(), 6);
    EXPECT_DOUBLE_EQ(double(time.TimeMillis()) - startTime, 606'000);
    static_cast<TestClock&>(world.Clock().Source()).MoveDate(-3600);
    world.Frame();
    // Turning the date back must not take played time away.
    EXPECT_GE(time.SecondsSinceStartup(), 6);
}

TEST(TimeProvider, ChangesItsClockWithoutALeap)
{
    TestWorld world;
    static_cast<TestClock&>(world.Clock().Source()).Sleep(1000);
    // The comma makes sure that the provider exists before the timer takes its start.
    const RealTimer timer = (TimeProvider::Instance(), RealTimer::Start());
    for (const bool useHost : {true, false, true}) {
        TimeProvider::Instance().SetUseAndroidJniTimeQuery(useHost);
        world.Frame(1);
    }
    // Three frames of one second, one after each change; a jump between sources would show here.
    EXPECT_EQ(timer.ElapsedMillis(), 3000);
    // The next run begins with it.
    EXPECT_EQ(world.Part<PreferenceStore>().GetInt("android_jni_time_query"), 1);
    Sleep(world, 10);
    EXPECT_EQ(timer.ElapsedMillis(), 13'000);
}

TEST(TimeProvider, IsTheOneOfTheSceneThoughItWokeLate)
{
    TestWorld world;
    // Bird comes first and asks before the scene's provider wakes. The doubled component must be
    // reduced to one, and that one must be the instance.
    world.AddFile("main.tree", "Bird + EarlyBird\nTime + TimeProvider + TimeProvider");
    world.Scenes().SetList({"main"});
    world.Scenes().Load(0);
    world.Frame();
    EXPECT_EQ(world.Scenes().FindAll<TimeProvider>().Count(), 1);
    EXPECT_EQ(world.Scenes().Find<TimeProvider>(), &TimeProvider::Instance());
    EXPECT_GT(TimeProvider::MonotonicClockMillis(), 0);
}
