#include "Core/Progress/GameProgressManager.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Input.h"
#include "Engine/Host/Screen.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Operations/RootOperations.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Tasks/TaskManager.h"
#include "Support/Text.h"
#include "WalkingGame.h"

#include <random>
#include <set>

/// Known to the address sanitizer; absent in builds without it.
extern "C" size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace Client {

namespace {

using Engine::InputEvent;
using Engine::NextFrame;
using Engine::Routine;
using Engine::Vector2;
using Engine::World;

/// Touches the screen without looking, as a small child does.
class Toddler {
public:
    explicit Toddler(uint32_t seed) : _chance(seed) { }

    Routine Play(double seconds)
    {
        // He would seldom find his chest by luck.
        const Engine::Rectangle* const chest = WalkingGame::FindElement("Home.Goal");
        if (chest && Draw(2) == 0)
            co_yield Touch(chest->WorldArea().Center(), chest->WorldArea().Center());
        const double end = World::Current().Clock().UnscaledTime() + seconds;
        while (World::Current().Clock().UnscaledTime() < end) {
            const int act = Draw(20);
            if (act == 0)
                co_yield PressBack();
            else if (act == 1)
                LeaveTheGame(Draw(10) == 0 ? 1000 : Draw(100));
            else if (act <= 5)
                co_yield Touch(AnyPlace(), AnyPlace());
            else if (act <= 7)
                co_yield Touch(AnyButton(), AnyPlace());
            else
                co_yield TouchButton();
            for (int frame = Draw(30); frame > 0; --frame)
                co_yield NextFrame();
        }
    }

    Routine TouchButton()
    {
        const Vector2 place = AnyButton();
        return Touch(place, place);
    }
    /// The menu, or whatever closes what is on top. Some things have their own ways out.
    Routine TouchWayHome()
    {
        if (Draw(4) == 0)
            return TouchButton();
        for (const char* id : {"Menu.Home", "BattlePause.Flee", "Dialog.Close", "Activity.Close", "Battle.Pause"}) {
            const Engine::Rectangle* const way = WalkingGame::FindElement(id);
            if (!way || !TouchMoment::IsInFront(*way))
                continue;
            const Vector2 place = way->WorldArea().Center();
            return Touch(place, place);
        }
        return TouchButton();
    }

private:
    int Draw(int count) { return int(_chance() % uint32_t(count)); }

    Vector2 AnyPlace()
    {
        const Vector2 size = World::Current().Part<Engine::Screen>().Size();
        const int x = Draw(int(size.X));
        return {float(x), float(Draw(int(size.Y)))};
    }
    Vector2 AnyButton()
    {
        std::vector<Vector2> places;
        for (const QorButton* button : World::Current().Scenes().FindAll<QorButton>()) {
            if (button->IsInteractable() && TouchMoment::IsInFront(button->Rectangle()))
                places.push_back(button->Rectangle().WorldArea().Center());
        }
        return places.empty() ? AnyPlace() : places[size_t(Draw(int(places.size())))];
    }

    Routine Touch(Vector2 from, Vector2 to)
    {
        auto& input = World::Current().Part<Engine::Input>();
        const int finger = input.NewPointer();
        const int frames = 1 + Draw(10);
        input.Post({.What = InputEvent::Kind::PointerDown, .Pointer = finger, .Position = from});
        co_yield NextFrame();
        for (int frame = 1; frame <= frames; ++frame) {
            const Vector2 place = from + (to - from) * (float(frame) / float(frames));
            input.Post({.What = InputEvent::Kind::PointerMove, .Pointer = finger, .Position = place});
            co_yield NextFrame();
        }
        input.Post({.What = InputEvent::Kind::PointerUp, .Pointer = finger, .Position = to});
        co_yield NextFrame();
    }
    static Routine PressBack()
    {
        auto& input = World::Current().Part<Engine::Input>();
        input.Post({.What = InputEvent::Kind::KeyDown, .Key = Engine::Key::Escape});
        co_yield NextFrame();
        input.Post({.What = InputEvent::Kind::KeyUp, .Key = Engine::Key::Escape});
        co_yield NextFrame();
    }
    static void LeaveTheGame(double seconds)
    {
        auto& host = World::Current().Part<Engine::Host>();
        host.SetPaused(true);
        static_cast<Engine::TestClock&>(World::Current().Clock().Source()).Advance(seconds);
        host.SetPaused(false);
    }

    std::mt19937 _chance;
};

/// Wins levels for a player who can't fight.
class Benefactor : public ProgressSynchronizer {
public:
    /// Until a chest waits for him at home.
    static void EarnChest()
    {
        auto& player = *World::Current().Scenes().Find<GameProgressManager>();
        auto& progress = const_cast<GameLogic::GameProgress&>(player.CurrentProgress());
        const GameLogic::MainLevelsState& levels = *progress.MainLevelsState;
        while (!levels.HasPendingMilestoneRewards() && !levels.AllLevelsCompleted()) {
            const auto gift = Support::New<GameLogic::DonateOperation>();
            gift->CompleteMainLevel = true;
            progress.Apply(*gift);
            (player.*&Benefactor::AppendOperation)(gift, nullptr);
        }
    }
};

/// What would grow if the game forgot to clean up. A little more may be there to show at home, and each battle leaves
/// things for the next one, outside of the canvas.
struct Weight {
    int Objects = 0;
    int Tasks = 0;
    size_t Bytes = 0;

    static Weight Now()
    {
        const auto* const canvas = World::Current().Scenes().FindObject("Canvas");
        return {canvas->GetAllInChildren<Engine::Component>().Count(), QorCore::TaskManager::RunningTasksCount(),
            __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes() : 0};
    }

    void CompareWith(const Weight& earlier) const
    {
        const auto hasGrown = [](auto now, auto before) { return double(now) > double(before) * 1.1 + 5; };
        if (hasGrown(Objects, earlier.Objects) || hasGrown(Tasks, earlier.Tasks) || hasGrown(Bytes, earlier.Bytes)) {
            throw TestException(Support::Format("From {0} components, {1} tasks and {2} bytes to {3}, {4} and {5}",
                {std::to_string(earlier.Objects), std::to_string(earlier.Tasks), std::to_string(earlier.Bytes),
                    std::to_string(Objects), std::to_string(Tasks), std::to_string(Bytes)}));
        }
    }
};

ActivityManager& Screens()
{
    return *World::Current().Scenes().Find<ActivityManager>();
}

bool IsHome()
{
    return dynamic_cast<HomeActivity*>(Screens().CurrentActivity());
}

/// Whoever looks for the way finds it.
Routine GoHome(std::shared_ptr<Toddler> toddler)
{
    constexpr double LongestWay = 300;
    const double end = World::Current().Clock().UnscaledTime() + LongestWay;
    while (!IsHome()) {
        if (World::Current().Clock().UnscaledTime() > end)
            throw TestException("There is no way home from " + Screens().CurrentActivity()->ActivityName());
        co_yield toddler->TouchWayHome();
        co_yield QorCore::WaitForUnscaledSeconds(0.5f);
    }
}

/// Lets go of all that was loaded for other screens.
Routine Settle()
{
    constexpr int TransitionsToForget = 7;
    for (int i = 0; i < TransitionsToForget; ++i) {
        Screens().StartHomeActivity();
        co_yield QorCore::WaitForUnscaledSeconds(1);
    }
    co_yield QorCore::WaitForUnscaledSeconds(5);
}

int SettingOf(const char* variable, int usual)
{
    const char* const value = getenv(variable);
    return value ? atoi(value) : usual;
}

} // namespace

/// On all screens that can be reached from home. MINUTES and SEED in the environment ask for other ways.
WALK(Anywhere, StandsRandomTouches, "--seasoned", "1")
{
    const auto toddler = std::make_shared<Toddler>(SettingOf("SEED", 1));
    Reach<HomeActivity>();
    // A screen that opens for the first time brings what it needs for good.
    const auto seen = std::make_shared<std::set<std::string>>();
    const auto weight = std::make_shared<std::optional<Weight>>();
    const auto listen = [=] {
        Screens().ActivityChanged.Subscribe([=](const Activity& screen) {
            if (seen->insert(screen.ActivityName()).second)
                weight->reset();
        });
    };
    Do(listen);
    SetFrameLength(1.0 / 30);
    for (int minutes = SettingOf("MINUTES", 2); minutes > 0; --minutes) {
        Do(Benefactor::EarnChest);
        Do(toddler->Play(60));
        Do(GoHome(toddler));
        Do(Settle());
        const auto weigh = [weight] {
            if (*weight)
                Weight::Now().CompareWith(**weight);
            else
                *weight = Weight::Now();
        };
        Do(weigh);
    }
}

} // namespace Client
