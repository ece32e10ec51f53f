/*
 * Checks that the debug switches are kept in the preference store, and that two displays draw what
 * they measure. The displays are painted into a small world and judged by the color of single
 * pixels in their newest column, after frames have passed in which samples are taken.
 */
#include "Debug/DebugManager.h"

#include "Debug/Visualization/DebugDisplays.h"
#include "Engine/Drawing/PaintedWorld.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Host/Host.h"
#include "QorCore/Components/ComponentExtension.h"

using namespace Client;

// Never ends by itself, so each task started with it stays in the scheduler's count.
static Engine::Routine DoNothing()
{
    while (true)
        co_yield Engine::NextFrame();
}

TEST(DebugManager, RemembersItsSwitches)
{
    Engine::TestWorld world;
    auto& preferences = world.Part<Engine::PreferenceStore>();
    preferences.SetInt("hash_logging", 7);
    Engine::SceneObject::Create("Debug").Add<DebugManager>();
    EXPECT_TRUE(DebugManager::PersistLatestBattleReplay().Value());
    EXPECT_FALSE(DebugManager::HashLoggingEnabled().Value()) << "Only 1 is yes";
    DebugManager::DisablePopups().SetValue(true);
    // A second manager reads the store again, so the switch keeps its value only if setting it
    // also stored it.
    Engine::SceneObject::Create("Another").Add<DebugManager>();
    EXPECT_TRUE(DebugManager::DisablePopups().Value());
    EXPECT_EQ(preferences.GetInt("disable_popups", 0), 1);
}

TEST(DebugManager, ShowsHowBusyTheSchedulerIs)
{
    constexpr int Width = 720;
    Engine::PaintedWorld world({Width, 200});
    Engine::SceneObject& debug = Engine::SceneObject::Create("Debug");
    debug.Add<DebugManager>();
    auto& display = debug.Add<ActiveTasksDisplay>();
    for (int task = 0; task < 12; ++task)
        QorCore::StartTask(display, DoNothing());
    // The newest sample is the last column of the picture. 12 tasks are 1.5 of its 32 rows, each of which is two pixels
    // high.
    const auto colorAbove = [&](int pixels) { return world.Draw().At(Width / 2 + 299, 64 - 1 - pixels); };
    const Engine::Color green {0, 1, 0, 1};
    EXPECT_NE(colorAbove(0), green) << "The display is switched off";
    DebugManager::RunningTasksCounterEnabled().SetValue(true);
    for (int frame = 0; frame < 20; ++frame)
        world.Frame();
    // The 1.5 rows are rounded up to 2, which cover the pixels 0 to 3. Pixel 4 is the first one
    // above the bar and shows the background.
    EXPECT_EQ(colorAbove(0), green);
    EXPECT_EQ(colorAbove(3), green);
    EXPECT_EQ(colorAbove(4), Engine::Color::Black);
}

TEST(DebugManager, ShowsTheMemoryOfEveryDevice)
{
    constexpr int Width = 720;
    Engine::PaintedWorld world({Width, 200});
    Engine::SceneObject& debug = Engine::SceneObject::Create("Debug");
    debug.Add<DebugManager>();
    debug.Add<MemoryUsageDisplay>();
    DebugManager::MemoryUsageDisplayEnabled().SetValue(true);
    // Changes the size of the device's memory, lets time pass for a new sample and returns a pixel
    // from the newest column.
    const auto newestBarOn = [&](int deviceMegabytes) {
        world.Part<Engine::Host>().SetDevice({.MemoryMegabytes = deviceMegabytes});
        world.Frame(3);
        return world.Draw().At(Width / 2 + 299, 16);
    };
    // Of 1,048,576 megabytes the game uses so small a share that its bar doesn't reach this pixel.
    // With an unknown size the bar must still be drawn.
    EXPECT_EQ(newestBarOn(1 << 20), Engine::Color::Black) << "The game takes next to nothing of it";
    EXPECT_EQ(newestBarOn(0), (Engine::Color {0, 1, 0, 1})) << "The size of the memory is unknown";
}
