/*
 * Measures what the debug overlays add to a frame by timing the same world with both switched on
 * and both switched off.
 */
#include "Debug/DebugManager.h"
#include "Figures.h"
#include "Scripts/CommonUI/WidgetWorld.h"

using namespace Client;

/// What both overlays cost a frame, without the driver's drawing.
static const AddFigure overlaysFigure("debug.overlays-ms", "ms", [] {
    WidgetWorld world("    Debug + DebugManager + ActiveTasksDisplay + MemoryUsageDisplay\n");
    const auto frameWith = [&](bool isOn) {
        return [&world, isOn] {
            DebugManager::RunningTasksCounterEnabled().SetValue(isOn);
            DebugManager::MemoryUsageDisplayEnabled().SetValue(isOn);
            world.Frame();
        };
    };
    const std::vector<double> seconds = SecondsPerCall({frameWith(true), frameWith(false)});
    // The rest of the frame is in both times, so the difference leaves only the overlays.
    return (seconds[0] - seconds[1]) * 1000;
});
