#pragma once

#include "QorCore/Tasks/Task.h"

namespace Engine {

class World;

} // namespace Engine

namespace QorCore {

/// Steps every task once per frame, after the frame steps of the components.
class TaskManager {
public:
    explicit TaskManager(Engine::World& world);

    /// Starts a task with its first step, inside of this call. The next one comes in the next frame.
    static Support::Ref<Task> Run(
        std::string debugId, Engine::Component* owner, Routine routine, std::vector<TaskTag> tags = {});

    static void KillAllWithTag(const TaskTag& tag);
    static bool IsTaskWithTagRunning(const TaskTag& tag);
    /// The first one that is alive, or null.
    static Support::Ref<Task> RunningTaskWithTag(const TaskTag& tag);
    /// Whether a task takes a step right now.
    static bool Active() { return Task::_current; }

    // Waits for others to end, to be yielded from a task. After so many seconds they log what is frozen and go on;
    // frames that are much too long, as the first after a pause, don't count.

    static Routine WaitForTagToFinish(TaskTag tag, std::string waitingTaskId, float timeout, bool errorOnTimeout);
    static Routine WaitForTaskToFinish(Support::Ref<Task> task, std::string waitingTaskId, float timeout);

    static int RunningTasksCount();
    static std::string GetDebugState();

    /// The seconds of this frame.
    static float DeltaTime();
    static float UnscaledDeltaTime();

private:
    static TaskManager& Instance();
    void StepAll();
    void EndRound(int frame);
    void MakeUpForMissedRound();
    void CheckRoomFor(const Task& task) const;
    std::vector<Support::Ref<Task>> FindAll(const TaskTag& tag) const;

    /// To be stepped in the next round.
    std::vector<Support::Ref<Task>> _runningTasks;
    /// Stepped in this frame's round already, or started before its end.
    std::vector<Support::Ref<Task>> _nextFrameTasks;
    /// The frame of the last round, 0 before the first.
    int _lastUpdateFrame = 0;
    const int _firstFrame;
};

} // namespace QorCore
