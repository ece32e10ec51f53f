/*
 * Runs small coroutines as tasks and compares what they note, frame by frame, with an expected
 * line of text. A table of cases starts its tasks through an Owner component, either in frame 0 or
 * from the component's frame step, and the test then moves the world on by three frames. Notes go
 * into one shared string, so their order within a frame counts too. The later tests cover limits
 * on running and frozen tasks, tweens, futures and the routine queue with the same helpers.
 */
#include "Engine/Data/Describe.h"
#include "Engine/TestWorld.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/LogRecorder.h"
#include "QorCore/Tasks/Future.h"
#include "QorCore/Tasks/RoutineQueue.h"
#include "QorCore/Tasks/TaskManager.h"

using namespace Engine;
using namespace QorCore;
using Support::Ref;

namespace {

/// Each event with the number of frames since the case began.
std::string events;
// World's frame count at the beginning of a case. It is subtracted from later counts, so expected
// texts can start at 0 whatever the world has counted before.
int firstFrame = 0;

void Note(const std::string& event)
{
    events += std::to_string(World::Current().Clock().FrameCount() - firstFrame) + ":" + event + " ";
}

std::function<void()> Noting(std::string event)
{
    return [event] { Note(event); };
}

/// Owns the tasks of a case.
class Owner : public Component {
    DESCRIBED_CLASS(Owner, Component);

public:
    std::function<void()> AtFrame;

protected:
    // The action is taken out before it is called, so it runs in one frame only, and it may
    // destroy this component or switch it off.
    void OnFrame() override { Fire(std::exchange(AtFrame, nullptr)); }
};

DESCRIBE_CLASS(Owner) { }

/// Notes its name in each of so many frames, then its end.
Routine Walk(std::string name, int frames)
{
    for (int i = 0; i < frames; ++i) {
        Note(name);
        // The first name is noted before the first wait. Walk("a", 2) started in frame 0 therefore
        // gives 0:a 1:a 2:a. and lives through two waits.
        co_yield NextFrame();
    }
    Note(name + ".");
}

// Both parameters are taken by value because the coroutine outlives the call that made it; a
// reference to a temporary would dangle after the first wait.
Routine Nest(std::string outer, Routine inner)
{
    Note(outer);
    co_yield std::move(inner);
    Note(outer + ".");
}

Routine StartAnother(Owner* owner)
{
    co_yield NextFrame();
    // The new task runs to its first wait inside this call, so its b is noted before the a below.
    StartTask(*owner, Walk("b", 2));
    // The current task is this one again.
    Task::Current().AddFinalizer(Noting("end"));
    Note("a");
}

Routine KillItself()
{
    const Handle<SceneObject> local = SceneObject::Create("Local");
    Task::Current().AddFinalizer(Noting("end"));
    co_yield NextFrame();
    // Kill runs the finalizers at once but can't leave this function: the code goes on to the next
    // co_yield. That is why end is noted before Local.
    Task::Current().Kill();
    // The routine's variables still exist.
    Note(local->Name());
    // A killed task isn't resumed after this wait.
    co_yield NextFrame();
    Note("never");
}

Routine SwitchOff(Owner* owner, Routine inner)
{
    co_yield NextFrame();
    // The task is still in its own step here. The owner is checked before the inner routine
    // begins, so not even the first note of that routine appears.
    owner->Object().SetActive(false);
    co_yield std::move(inner);
}

Routine Throw()
{
    co_yield NextFrame();
    throw Support::GameLogicException("Broken rule");
}

// Keeps its own reference to the operation, which may be the last one once the code that started
// the task has returned.
Routine WaitFor(Ref<AsyncOperation> operation)
{
    co_yield operation;
    Note("done");
}

// A row of the table. Begin starts the tasks, and both texts must match exactly after the last
// frame.
struct Case {
    const char* Name;
    std::function<void(Owner&)> Begin;
    /// The case begins after the steps of frame 0; three frames follow.
    std::string Events;
    // Rows that leave this out expect an empty log, so an unexpected message fails them.
    std::string Log;
};

const TaskTag Tag("tag");

// A task started from AtFrame has already taken its first step when the tasks of that frame are
// stepped, and must not be moved twice: Walk("a", 2) gives 1:a 2:a 3:a. there. In the nested case
// c ends in frame 1, and each routine around it needs one more frame, so b. comes in frame 2 and
// a. in frame 3.
const Case Cases[] = {
    {"nested routines start at once, each outer one goes on a frame later",
        [](Owner& owner) { StartTask(owner, Nest("a", Nest("b", Walk("c", 1)))); }, "0:a 0:b 0:c 1:c. 2:b. 3:a. "},
    {"started after the frame's steps", [](Owner& owner) { StartTask(owner, Walk("a", 2)); }, "0:a 1:a 2:a. "},
    {"started before the frame's steps",
        [](Owner& owner) { owner.AtFrame = [&owner] { StartTask(owner, Walk("a", 2)); }; }, "1:a 2:a 3:a. "},
    {"started by another task", [](Owner& owner) { StartTask(owner, StartAnother(&owner)); },
        "1:b 1:a 1:end 2:b 3:b. "},
    {"kills itself", [](Owner& owner) { StartTask(owner, KillItself()); }, "1:end 1:Local "},
    {"is killed from outside, once",
        [](Owner& owner) {
            const Ref<Task> task = StartTask(owner, Walk("a", 3));
            task->AddFinalizer(Noting("end"));
            // The finalizer runs inside this call, still in frame 0. The second Kill finds a dead
            // task and runs nothing.
            task->Kill();
            task->Kill();
            // A finalizer added to a dead task is called at once instead of being kept.
            task->AddFinalizer(Noting("late"));
        },
        "0:a 0:end 0:late "},
    {"loses its owner",
        [](Owner& owner) {
            StartTask(owner, Walk("a", 3))->AddFinalizer(Noting("end"));
            // The task still takes its step in the frame of this call and notes a; its finalizer
            // follows in frame 2.
            owner.AtFrame = [&owner] { Destroy(&owner); };
        },
        "0:a 1:a 2:end "},
    {"doesn't begin a nested routine once it has switched off its owner",
        [](Owner& owner) { StartTask(owner, SwitchOff(&owner, Walk("a", 1)))->AddFinalizer(Noting("end")); }, "1:end "},
    {"ends for good when its owner is switched off",
        [](Owner& owner) {
            StartTask(owner, Walk("a", 3))->AddFinalizer(Noting("end"));
            owner.AtFrame = [&owner] {
                // Switching off doesn't end the task on the spot. The b started below is noted
                // first, and end follows when the tasks are stepped later in the same frame.
                owner.Object().SetActive(false);
                // A task without an owner is reported but runs all the same. As its name is empty,
                // the log shows the name of the routine.
                TaskManager::Run("", nullptr, Walk("b", 1));
            };
        },
        "0:a 1:b 1:end 2:b. ", "Trying to start a task on a destroyed object: {anonymous}::Walk\n"},
    {"a finalizer that throws disturbs nobody",
        [](Owner& owner) {
            StartTask(owner, Walk("a", 2));
            const Ref<Task> task = StartTask(owner, "bad", Walk("b", 1));
            // The exception is logged under the task's own name. The next finalizer still runs,
            // and so does the step of c, which was started later.
            task->AddFinalizer([] { throw Support::Exception("Boom"); });
            task->AddFinalizer(Noting("end"));
            StartTask(owner, Walk("c", 2));
        },
        "0:a 0:b 0:c 1:a 1:b. 1:end 1:c 2:a. 2:c. ", "Uncaught exception in task bad\n"},
    {"a routine that throws ends its task alone",
        [](Owner& owner) {
            // The exception of the inner routine ends the whole task, so a. is never noted. The
            // log names the outer routine, with which the task was started.
            StartTask(owner, Nest("a", Throw()))->AddFinalizer(Noting("end"));
            // The handler takes the place of the log entry, so the expected log has one line for
            // two exceptions. It can be set after the start because Throw waits a frame first.
            StartTask(owner, Throw())->OnExceptionThrown = [](std::exception_ptr) { Note("caught"); };
            StartTask(owner, Walk("b", 2));
        },
        "0:a 0:b 1:end 1:caught 1:b 2:b. ", "Uncaught exception in task {anonymous}::Nest\n"},
    {"finalizers start tasks while a tag is killed",
        [](Owner& owner) {
            for (const char* name : {"a", "b"}) {
                // This finalizer runs inside KillAllWithTag and adds 51 tasks with the tag being
                // killed. Fifty of them end at once and the last one waits a frame, so the set of
                // tagged tasks changes while the call works on it.
                StartTask(owner, Walk(name, 2), {Tag})->AddFinalizer([&owner] {
                    for (int i = 0; i < 50; ++i)
                        StartTask(owner, Walk("", 0), {Tag});
                    StartTask(owner, Walk("c", 1), {Tag});
                });
            }
            // Tags are the same by identity, not by name.
            StartTask(owner, Walk("d", 1), {TaskTag("tag")});
            events.clear();
            TaskManager::KillAllWithTag(Tag);
            // Replaces the notes made during the kill. The tasks started there must have survived
            // it: the tag still counts as running, and c ends twice in frame 1, once for each
            // finalizer.
            events = TaskManager::IsTaskWithTagRunning(Tag) ? "new " : "";
        },
        "new 1:d. 1:c. 1:c. "},
    {"an operation is done one frame before its task goes on",
        [](Owner& owner) {
            const auto operation = Support::New<AsyncOperation>();
            StartTask(owner, WaitFor(operation));
            // Completed in frame 1 before the tasks are stepped, yet the waiting routine goes on
            // in frame 2.
            owner.AtFrame = [operation] { operation->Complete(); };
        },
        "2:done "},
    {"actions are put off without a task",
        [](Owner& owner) {
            ExecuteDelayedAction(owner, Noting("next"));
            // A negative delay runs the action inside the call, while leaving the delay out puts
            // it off to the next frame.
            ExecuteDelayedAction(owner, -1, Noting("now"));
            // One and a half frames at 60 a second: not yet over in frame 1, over in frame 2.
            ExecuteDelayedAction(owner, 1.5f / 60, Noting("later"));
            // The delays must not follow the calendar date; otherwise turning it back would hold
            // the actions up.
            static_cast<TestClock&>(World::Current().Clock().Source()).MoveDate(-3600);
        },
        "0:now 1:next 2:later "},
    {"a delayed action runs a frame after its wait",
        [](Owner& owner) { StartTask(owner, Task::ExecuteDelayedAction(0, Noting("now"))); }, "1:now "},
};

} // namespace

TEST(Task, TakesOneStepPerFrame)
{
    for (const Case& test : Cases) {
        SCOPED_TRACE(test.Name);
        // A new world for each case, so tasks left over from one case can't note anything in the
        // next.
        TestWorld world;
        LogRecorder log;
        firstFrame = world.Clock().FrameCount();
        events.clear();
        // Begin runs before the first call of Frame, which makes this frame 0 of the expected
        // texts.
        test.Begin(SceneObject::Create("Owner").Add<Owner>());
        for (int i = 0; i < 3; ++i)
            world.Frame();
        EXPECT_EQ(events, test.Events);
        EXPECT_EQ(log.Take(), test.Log);
    }
}

TEST(TaskManager, RefusesMoreTasksThanAFrameCanHold)
{
    TestWorld world;
    auto& owner = SceneObject::Create("Owner").Add<Owner>();
    const auto start = [&owner](int count) {
        for (int i = 0; i < count; ++i)
            StartTask(owner, Walk("", 1));
    };
    // Set inside the frame step and checked outside, so the test also fails if the step never ran.
    bool wasRefused = false;
    owner.AtFrame = [&] {
        // Exactly the limit is still accepted; the next single task is refused.
        start(512);
        try {
            start(1);
        } catch (const Support::Exception& exception) {
            wasRefused = exception.Message().starts_with("Too many running tasks detected. Maximum allowed 512.");
        }
    };
    world.Frame();
    EXPECT_TRUE(wasRefused);
    // After the frame's steps there is no limit.
    start(600);
    // 512 from within the frame and 600 after it. The refused task left nothing behind in the
    // count.
    EXPECT_EQ(TaskManager::RunningTasksCount(), 1112);
}

TEST(TaskManager, GivesUpWaitingForFrozenTasks)
{
    TestWorld world;
    LogRecorder log;
    auto& owner = SceneObject::Create("Owner").Add<Owner>();
    // Nobody else holds this operation, so it never completes and the task waits until it is
    // killed.
    const Ref<Task> frozen = StartTask(owner, "frozen", WaitFor(Support::New<AsyncOperation>()), {Tag});
    const Ref<Task> waiter = StartTask(owner, TaskManager::WaitForTagToFinish(Tag, "waiter", 2, true));
    StartTask(owner, TaskManager::WaitForTaskToFinish(frozen, "friend", 100));

    // The first frame after a pause doesn't count.
    world.Frame(3);
    world.Frame(1);
    world.Frame(1);
    EXPECT_EQ(TaskManager::RunningTaskWithTag(Tag), frozen);
    EXPECT_TRUE(waiter->IsAlive());
    // The counted time is now 1 + 1 + 0.5 = 2.5 seconds, over the waiter's limit of 2. After the
    // frame before, it was exactly 2, which isn't enough to give up.
    world.Frame(0.5);
    EXPECT_FALSE(waiter->IsAlive());
    const std::string message = log.Take();
    EXPECT_TRUE(message.starts_with("Frozen task detected while waiting for tag tag. Task: frozen\n")) << message;
    // The report lists all who wait, also friend, whose own limit of 100 is far off.
    EXPECT_TRUE(message.ends_with("Waiting:\nwaiter waiting for tag\nfriend waiting for Task: frozen\n\n")) << message;

    frozen->Kill();
    world.Frame();
    // Once the frozen task is dead, friend stops waiting within a frame, and nothing follows the
    // heading.
    EXPECT_TRUE(TaskManager::GetDebugState().ends_with("Waiting:\n"));
}

namespace {

// Filled by NotePhase and cleared by Play, which returns a copy, so each tween is judged by its
// own calls.
std::vector<float> phases;

/// The phases of a tween, and the frames that it took.
std::vector<float> Play(TestWorld& world, Routine tween, double secondsPerFrame)
{
    phases.clear();
    const Ref<Task> task = TaskManager::Run("", &SceneObject::Create("Owner").Add<Owner>(), std::move(tween));
    // Ends only with the tween; the number of phases shows how many steps it took.
    while (task->IsAlive())
        world.Frame(secondsPerFrame);
    return phases;
}

void NotePhase(float phase)
{
    phases.push_back(phase);
}

} // namespace

TEST(Task, TweensEndAtExactlyOne)
{
    TestWorld world;
    using Phases = std::vector<float>;
    // Each frame adds 0.125 / 0.5 = 0.25. Such binary fractions are exact, so the lists can be
    // compared without a tolerance.
    EXPECT_EQ(Play(world, Task::GenericTween(0.5f, NotePhase), 0.125), Phases({0, 0.25f, 0.5f, 0.75f, 1}));
    // The soft phase is 3t² - 2t³: at t = 0.25 it is 0.1875 - 0.03125 = 0.15625.
    EXPECT_EQ(Play(world, Task::SoftTween(0.5f, NotePhase), 0.125), Phases({0, 0.15625f, 0.5f, 0.84375f, 1}));
    // The second frame would reach 0.5 / 0.3, about 1.67, and is cut to 1.
    EXPECT_EQ(Play(world, Task::GenericTween(0.3f, NotePhase), 0.25), Phases({0, 0.25f / 0.3f, 1}));
    // Without a duration there is no phase 0, just the end.
    EXPECT_EQ(Play(world, Task::GenericTween(0, NotePhase), 0.25), Phases({1}));

    // Unscaled time goes on while the game is paused.
    world.Clock().SetTimeScale(0);
    EXPECT_EQ(Play(world, Task::GenericTweenUnscaled(1, NotePhase), 0.5), Phases({0, 0.5f, 1}));
}

TEST(Task, BouncesAnElementUpAndBack)
{
    TestWorld world;
    SceneObject& element = SceneObject::Create("Element");
    const Curve curve = Curve::Through({{0, 0}, {0.5f, 0.4f}, {1, 0}});
    const Ref<Task> task = StartTask(element.Add<Owner>(), Task::LocalScaleBounceAnimation(element, curve, 2, 1, 0.5f));
    float largest = 1;
    int frames = 0;
    for (; task->IsAlive(); ++frames) {
        world.Frame(0.25);
        largest = std::max(largest, element.LocalScale().X);
    }
    // 2 of delay, 4 of bounce, and one behind each.
    EXPECT_EQ(frames, 8);
    // The peak of the curve, 0.4, is added to the scale of 1. Frames of a quarter second meet the
    // middle of the curve exactly.
    EXPECT_FLOAT_EQ(largest, 1.4f);
    EXPECT_EQ(element.LocalScale(), Vector3::One);
}

TEST(Future, CompletesOnce)
{
    Future<int> future;
    int sum = 0;
    future.OnSuccess([&sum](int result) { sum += result; });
    EXPECT_THROW(future.Result(), InvalidFutureStateException);
    future.Succeed(3);
    // Added after the success, so it is called at once. Both callbacks give 3 + 3, and with the
    // result the sum below is 9.
    future.OnSuccess([&sum](int result) { sum += result; });
    // The Try form reports a completed future by returning false, where Succeed throws.
    EXPECT_FALSE(future.TryFail(nullptr));
    EXPECT_THROW(future.Succeed(4), InvalidFutureStateException);
    EXPECT_EQ(sum + future.Result(), 9);
    // Asking a failed future for its result throws the stored exception with its own type.
    EXPECT_THROW(Future<int>::Failed(std::make_exception_ptr(Support::ProtocolException("Lost")))->Result(),
        Support::ProtocolException);
}

TEST(RoutineQueue, RunsOneAfterAnother)
{
    TestWorld world;
    auto& owner = SceneObject::Create("Owner").Add<Owner>();
    firstFrame = world.Clock().FrameCount();
    events.clear();
    RoutineQueue queue;
    for (const char* name : {"a", "b", "c"})
        queue.AddRoutine(name, Walk(name, 1));
    queue.ExecutePendingRoutines(owner);
    // The first routine has already left the list, which shows only those still waiting.
    EXPECT_EQ(queue.GetDebugState(), "Routine Queue Debug Data Below\nb\nc\n");
    // Has no effect while a runs; otherwise b would be noted in frame 0.
    queue.ExecutePendingRoutines(owner);
    for (int i = 0; i < 3; ++i)
        world.Frame();
    // Clearing doesn't let another routine start beside the running one.
    queue.Clear();
    // In frame 3 b has just ended and c was dropped by the clearing. The queue is still busy with
    // b's task, so d begins in frame 4.
    queue.AddRoutine("d", Walk("d", 1));
    queue.ExecutePendingRoutines(owner);
    for (int i = 0; i < 3; ++i)
        world.Frame();
    EXPECT_EQ(events, "0:a 1:a. 2:b 3:b. 4:d 5:d. ");
}
