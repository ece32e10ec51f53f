/*
 * Steps the running tasks once per frame and offers waits for their end. A round goes through
 * _runningTasks and gathers those that live on in _nextFrameTasks; EndRound then swaps the two.
 * Run gives a new task its first step at once and, if it is still alive, puts it in the list that
 * the next frame will step. A task killed between steps stays listed until its next one, so
 * lookups test IsAlive.
 */
#include "QorCore/Tasks/TaskManager.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/World.h"
#include "Support/QorLog.h"

namespace QorCore {

using Engine::World;
using Support::QorLog;
using Support::Ref;

TaskManager& TaskManager::Instance()
{
    return World::Current().Part<TaskManager>();
}

TaskManager::TaskManager(World& world) : _firstFrame(world.Clock().FrameCount())
{
    world.OnPhase(Engine::FramePhase::Steps, [this] { StepAll(); });
}

Ref<Task> TaskManager::Run(std::string debugId, Engine::Component* owner, Routine routine, std::vector<TaskTag> tags)
{
    // Logged but not refused: with an inactive owner the first Step ends the task before its
    // routine runs, and the caller gets one that is no longer alive.
    if (!owner || !owner->IsAlive())
        QorLog::Error("Trying to start a task on a destroyed object: " + routine.Name());
    else if (!owner->Object().IsActive())
        QorLog::Warn("Trying to start a task on an inactive game object: " + owner->Name(), owner->Id());

    TaskManager& manager = Instance();
    manager.MakeUpForMissedRound();
    auto task = Support::New<Task>(std::move(debugId), owner, std::move(routine), std::move(tags));
    // Checked before the first step, so a refused task has done nothing yet.
    manager.CheckRoomFor(*task);
    // After the round the lists are swapped already, and _runningTasks is the next frame's. Before
    // or during it, a task put there would get a second step in this frame.
    const bool isAfterRound = manager._lastUpdateFrame == World::Current().Clock().FrameCount();
    if (task->Step())
        (isAfterRound ? manager._runningTasks : manager._nextFrameTasks).push_back(task);
    return task;
}

void TaskManager::CheckRoomFor(const Task& task) const
{
    constexpr size_t MaximumRunningTasks = 512;
    if (_nextFrameTasks.size() < MaximumRunningTasks)
        return;
    QorLog::Info("Too many running tasks detected when trying to add task " + task.DebugId() + ".\n" + GetDebugState());
    throw Support::Exception("Too many running tasks detected. Maximum allowed " + std::to_string(MaximumRunningTasks)
        + ". Please see the info log above for debug details.");
}

void TaskManager::StepAll()
{
    MakeUpForMissedRound();
    for (size_t i = 0; i < _runningTasks.size(); ++i) {
        // The step may change the list, so this keeps the task alive.
        const Ref<Task> task = _runningTasks[i];
        if (task->Step())
            _nextFrameTasks.push_back(task);
    }
    EndRound(World::Current().Clock().FrameCount());
}

void TaskManager::EndRound(int frame)
{
    std::swap(_runningTasks, _nextFrameTasks);
    _nextFrameTasks.clear();
    _lastUpdateFrame = frame;
}

/// The manager is made with the first task, which may start after the steps of its frame.
void TaskManager::MakeUpForMissedRound()
{
    // Zero means that no round has ended. If the manager is made in frame 10 after the steps, its
    // first tasks lie in _nextFrameTasks. In frame 11 this swaps them over as if round 10 had run;
    // otherwise the round of 11 would miss them.
    if (_lastUpdateFrame == 0 && World::Current().Clock().FrameCount() != _firstFrame)
        EndRound(_firstFrame);
}

std::vector<Ref<Task>> TaskManager::FindAll(const TaskTag& tag) const
{
    // During a round, a task that has had its step is in both lists and can be found twice, which
    // Kill ignores. One in its very first step is in neither yet.
    std::vector<Ref<Task>> found;
    for (const auto* tasks : {&_runningTasks, &_nextFrameTasks}) {
        for (const Ref<Task>& task : *tasks) {
            if (task->IsAlive() && task->HasTag(tag))
                found.push_back(task);
        }
    }
    return found;
}

void TaskManager::KillAllWithTag(const TaskTag& tag)
{
    // Finalizers may start tasks, which changes the lists.
    for (const Ref<Task>& task : Instance().FindAll(tag))
        task->Kill();
}

bool TaskManager::IsTaskWithTagRunning(const TaskTag& tag)
{
    return bool(RunningTaskWithTag(tag));
}

Ref<Task> TaskManager::RunningTaskWithTag(const TaskTag& tag)
{
    const std::vector<Ref<Task>> found = Instance().FindAll(tag);
    return found.empty() ? nullptr : found.front();
}

int TaskManager::RunningTasksCount()
{
    return int(Instance()._runningTasks.size());
}

float TaskManager::DeltaTime()
{
    return World::Current().Clock().DeltaTime();
}

float TaskManager::UnscaledDeltaTime()
{
    return World::Current().Clock().UnscaledDeltaTime();
}

// Waits

namespace {

/// A wait under way, for the debug state. It lives as long as the routine that waits.
class WaitingTask {
public:
    WaitingTask(std::string id, std::string awaited) : _text(std::move(id) + " waiting for " + std::move(awaited))
    {
        // The list holds bare pointers, so the object can't be copied. As a local of a coroutine
        // it is destroyed with the routine, also when a task is killed in the middle of a wait.
        All.push_back(this);
    }
    ~WaitingTask() { std::erase(All, this); }
    WaitingTask(const WaitingTask&) = delete;
    WaitingTask& operator=(const WaitingTask&) = delete;

    const std::string& ToString() const { return _text; }

    static std::vector<const WaitingTask*> All;

private:
    std::string _text;
};

std::vector<const WaitingTask*> WaitingTask::All;

/// Seconds. Longer frames, as the first after a pause, don't count for a wait.
constexpr float MaximumAcceptedDeltaTime = 3;

} // namespace

Routine TaskManager::WaitForTagToFinish(TaskTag tag, std::string waitingTaskId, float timeout, bool errorOnTimeout)
{
    const WaitingTask waiting(std::move(waitingTaskId), tag.Id());
    // When no task has the tag, the wait ends at once, without a yield.
    for (float waited = 0; IsTaskWithTagRunning(tag);) {
        if (UnscaledDeltaTime() < MaximumAcceptedDeltaTime)
            waited += UnscaledDeltaTime();
        // A timeout ends only the wait: the awaited tasks are not killed, and the caller goes on.
        // With a timeout of 1 and frames of 0.4, the third check gives up at 1.2.
        if (waited > timeout) {
            const std::string message = "Frozen task detected while waiting for tag " + tag.Id()
                + ". Task: " + RunningTaskWithTag(tag)->DebugId() + "\n" + GetDebugState();
            errorOnTimeout ? QorLog::Warn(message) : QorLog::Info(message);
            co_return;
        }
        co_yield Engine::NextFrame();
    }
}

Routine TaskManager::WaitForTaskToFinish(Ref<Task> task, std::string waitingTaskId, float timeout)
{
    const WaitingTask waiting(std::move(waitingTaskId), "Task: " + task->DebugId());
    // The routine's own reference keeps the task readable after the manager has dropped it.
    for (float waited = 0; task->IsAlive();) {
        if (UnscaledDeltaTime() <= MaximumAcceptedDeltaTime)
            waited += UnscaledDeltaTime();
        if (waited > timeout) {
            QorLog::Warn("Frozen task detected while waiting for task " + task->DebugId() + ".\n" + GetDebugState());
            co_return;
        }
        co_yield Engine::NextFrame();
    }
}

std::string TaskManager::GetDebugState()
{
    // In the middle of a round a task can appear under both of the first two headings.
    std::string text = "TaskManager Debug Data Below\n\nRunning:\n";
    for (const Ref<Task>& task : Instance()._runningTasks)
        text += task->ToString() + "\n";
    text += "\nNext Frame:\n";
    for (const Ref<Task>& task : Instance()._nextFrameTasks)
        text += task->ToString() + "\n";
    text += "\nWaiting:\n";
    for (const WaitingTask* waiting : WaitingTask::All)
        text += waiting->ToString() + "\n";
    return text;
}

} // namespace QorCore
