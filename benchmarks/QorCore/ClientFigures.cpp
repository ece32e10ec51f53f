/*
 * Measures in milliseconds how long a frame takes with 500 countdown texts, whose time changes in
 * each frame, and 500 coroutines that resume once a frame.
 */
#include "Engine/HeadlessWorld.h"
#include "Figures.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/UI/QorTextUIWithTimer.h"

using namespace QorCore;

static Routine GoOn(int64_t& steps)
{
    while (true) {
        ++steps;
        co_yield Engine::NextFrame();
    }
}

/// A frame in which 500 countdowns show another second and 500 tasks go on, without drawing.
static const AddFigure frameFigure("client.frame-ms", "ms", [] {
    Engine::HeadlessWorld world;
    world.AddFile("Languages/English.csv", "KEY,TEXT\nends,Ends in {0}\n");
    Language::Load(LanguageType::English);
    int64_t secondsLeft = 0;
    int64_t steps = 0;
    for (int i = 0; i < 500; ++i) {
        auto& text = Engine::SceneObject::Create("Countdown").Add<QorTextUIWithTimer>();
        text.SetKeyWithTimer([&secondsLeft] { return secondsLeft; }, i % 2 ? "ends" : "", 2);
        StartTask(text, GoOn(steps));
    }
    return SecondsPerCall({[&] {
        // Counts down by one second and wraps from 0 to 3599, so no two successive frames have the
        // same time to show.
        secondsLeft = (secondsLeft + 3599) % 3600;
        world.Frame();
    }})[0]
        * 1000;
});
