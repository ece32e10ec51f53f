/*
 * Draws graphs of the running tasks and of the memory in use over the game. While its switch is
 * on, a display adds a sample in each frame, renews its label and picture once per interval, and
 * draws what the last renewal left. OnStart must run before OnFrame because it creates the graph.
 * The frame rate display only describes its settings here.
 */
#include "DebugDisplays.h"

#include "Debug/DebugManager.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Memory.h"
#include "Engine/Text/Overlay.h"
#include "QorCore/Tasks/TaskManager.h"
#include "Support/Text.h"

namespace Client {

using Engine::Rect;
using Engine::World;
using QorCore::TaskManager;

DESCRIBE_CLASS(ActiveTasksDisplay)
{
    describe.Field("updateInterval", &ActiveTasksDisplay::_updateInterval);
}

DESCRIBE_CLASS(MemoryUsageDisplay)
{
    describe.Field("updateInterval", &MemoryUsageDisplay::_updateInterval);
}

DESCRIBE_CLASS(FramesPerSecondDisplay)
{
    describe.Field("updateInterval", &FramesPerSecondDisplay::_updateInterval)
        .Field("updateIntervalMinMax", &FramesPerSecondDisplay::_updateIntervalMinMax);
}

static constexpr Engine::Color Backdrop {0, 0, 0, 0.5f};

/// Whether the interval has passed. If so, restarts it.
static bool IsDue(float& timeLeft, float interval)
{
    // Unscaled time keeps the interval the same when the game is slowed down or paused.
    timeLeft -= World::Current().Clock().UnscaledDeltaTime();
    if (timeLeft > 0)
        return false;
    // The overshoot is dropped: an interval of 0.2 with frames of 0.15 seconds is due at every
    // second frame, 0.3 seconds apart.
    timeLeft = interval;
    return true;
}

// ---- Tasks ---------------------------------------------------------------------------------------------------------

void ActiveTasksDisplay::OnStart()
{
    constexpr int GraphHeight = 32;
    // Draw shows the 32 rows at a height of 64 and the 300 columns at a width of 600, so a sample
    // is 2 units wide.
    _graph.emplace(GraphHeight);
    // Until the first interval has passed, the label is empty and the picture black.
    _timeLeft = _updateInterval;
}

void ActiveTasksDisplay::OnFrame()
{
    // No samples are taken while the switch is off, so the graph joins the times before and after
    // without a gap.
    if (!DebugManager::RunningTasksCounterEnabled().Value())
        return;
    // Must come before Refresh, whose minimum, average and maximum need at least one sample.
    _graph->Add(TaskManager::RunningTasksCount());
    if (IsDue(_timeLeft, _updateInterval))
        Refresh();
    Draw();
}

void ActiveTasksDisplay::Refresh()
{
    // 256 tasks fill the height. A larger number looks the same in the picture, but the label
    // tells it.
    constexpr float MostTasks = 256;
    _label = Support::Format("Running tasks:\ncurrent = {0}\nmin={1} avg={2} max={3}",
        {std::to_string(TaskManager::RunningTasksCount()), std::to_string(_graph->Min()),
            std::to_string(_graph->Average()), std::to_string(_graph->Max())});
    _graph->Refresh(MostTasks);
}

void ActiveTasksDisplay::Draw() const
{
    auto& overlay = World::Current().Part<Engine::Overlay>();
    // All is placed around the middle: at a width of 1000, the picture reaches from 200 to 800.
    const float x = overlay.Width() / 2;
    DebugManager::DrawQuad({{x - 205, 65}, {200, 50}}, Backdrop);
    overlay.Label({{x - 200, 65}, {200, 50}}, _label);
    overlay.Picture({{x - 300, 0}, {600, 64}}, _graph->Picture());
    overlay.Button({{x + 2, 65}, {100, 50}}, "Print state");
}

// ---- Memory --------------------------------------------------------------------------------------------------------

void MemoryUsageDisplay::OnStart()
{
    constexpr int GraphHeight = 16;
    _graph.emplace(GraphHeight);
    _timeLeft = _updateInterval;
}

void MemoryUsageDisplay::OnFrame()
{
    if (!DebugManager::MemoryUsageDisplayEnabled().Value())
        return;
    // The shift divides by 1024 * 1024 and drops the remainder.
    const int megabytes = int(Engine::MemoryInUse() >> 20);
    _graph->Add(megabytes);
    if (IsDue(_timeLeft, _updateInterval))
        Refresh(megabytes);
    Draw();
}

void MemoryUsageDisplay::Refresh(int megabytes)
{
    constexpr float FullPart = 0.65f;
    _label = Support::Format("TotalMemoryMB: current={0}    min={1} max={2}",
        {std::to_string(megabytes), std::to_string(_graph->Min()), std::to_string(_graph->Max())});
    // A device with 4000 MB gets a full height of 2600 MB. In the other case, the lower bound of 1
    // prevents a division by zero.
    const int deviceMemory = World::Current().Part<Engine::Host>().Device().MemoryMegabytes;
    // Without the size of the memory, the largest sample fills the picture.
    _graph->Refresh(deviceMemory > 0 ? float(deviceMemory) * FullPart : float(std::max(_graph->Max(), 1)));
}

void MemoryUsageDisplay::Draw() const
{
    auto& overlay = World::Current().Part<Engine::Overlay>();
    const float x = overlay.Width() / 2;
    DebugManager::DrawQuad({{x - 205, 33}, {400, 20}}, Backdrop);
    overlay.Label({{x - 200, 33}, {400, 20}}, _label);
    overlay.Picture({{x - 300, 0}, {600, 32}}, _graph->Picture());
}

} // namespace Client
