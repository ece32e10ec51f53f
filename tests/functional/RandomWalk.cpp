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

/// Touches the screen without looking, as a small child does: with several fingers, of which some rest there.
class Toddler {
public:
    explicit Toddler(uint32_t seed) : _chance(seed) { }

    Routine Play(double seconds)
    {
        // He would seldom find his chest by luck.
        const Engine::Rectangle* const chest = WalkingGame::FindElement("Home.Goal");
        if (chest && Draw(2) == 0)
            Touch(chest->WorldArea().Center());
        const double end = World::Current().Clock().UnscaledTime() + seconds;
        while (World::Current().Clock().UnscaledTime() < end) {
            if (Draw(20) == 0)
                Act();
            Move();
            co_yield NextFrame();
        }
        co_yield LetGo();
    }

    /// The menu, or whatever closes what is on top. Some things have their own ways out.
    Routine TouchWayHome()
    {
        Touch(Draw(4) == 0 ? AnyButton() : WayHome());
        co_yield LetGo();
    }

private:
    struct Finger {
        int Number;
        Vector2 From, To;
        int Frames;
        int Frame = 0;
    };

    int Draw(int count) { return int(_chance() % uint32_t(count)); }

    void Act()
    {
        const int act = Draw(20);
        if (act == 0)
            PressBack();
        else if (act == 1)
            LeaveTheGame(Draw(10) == 0 ? 1000 : Draw(100));
        else if (act <= 5)
            Touch(AnyPlace(), AnyPlace());
        else if (act <= 7)
            Touch(AnyButton(), AnyPlace());
        else
            Touch(AnyButton());
    }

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
    Vector2 WayHome()
    {
        for (const char* id : {"Menu.Home", "BattlePause.Flee", "Dialog.Close", "Activity.Close", "Battle.Pause"}) {
            const Engine::Rectangle* const way = WalkingGame::FindElement(id);
            if (way && TouchMoment::IsInFront(*way))
                return way->WorldArea().Center();
        }
        return AnyButton();
    }

    void Touch(Vector2 place) { Touch(place, place); }
    void Touch(Vector2 from, Vector2 to)
    {
        const int frames = 2 + Draw(Draw(10) == 0 ? 200 : 10);
        _fingers.push_back({World::Current().Part<Engine::Input>().NewPointer(), from, to, frames});
    }
    void Move()
    {
        auto& input = World::Current().Part<Engine::Input>();
        for (Finger& finger : _fingers) {
            const auto what = finger.Frame == 0 ? InputEvent::Kind::PointerDown
                : finger.Frame == finger.Frames ? InputEvent::Kind::PointerUp
                                                : InputEvent::Kind::PointerMove;
            const Vector2 place
                = finger.From + (finger.To - finger.From) * (float(finger.Frame) / float(finger.Frames));
            input.Post({.What = what, .Pointer = finger.Number, .Position = place});
            ++finger.Frame;
        }
        std::erase_if(_fingers, [](const Finger& finger) { return finger.Frame > finger.Frames; });
    }
    Routine LetGo()
    {
        while (!_fingers.empty()) {
            Move();
            co_yield NextFrame();
        }
    }

    static void PressBack()
    {
        auto& input = World::Current().Part<Engine::Input>();
        input.Post({.What = InputEvent::Kind::KeyDown, .Key = Engine::Key::Escape});
        input.Post({.What = InputEvent::Kind::KeyUp, .Key = Engine::Key::Escape});
    }
    static void LeaveTheGame(double seconds)
    {
        auto& host = World::Current().Part<Engine::Host>();
        host.SetPaused(true);
        static_cast<Engine::TestClock&>(World::Current().Clock().Source()).Advance(seconds);
        host.SetPaused(false);
    }

    std::mt19937 _chance;
    std::vector<Finger> _fingers;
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
        const auto hasGrown
            = [](auto now, auto before, double margin) { return double(now) > double(before) * 1.1 + margin; };
        // Sprites lie on sheets of 11 MB, which are filled up before there are more.
        constexpr double TwoSheets = 22e6;
        if (hasGrown(Objects, earlier.Objects, 5) || hasGrown(Tasks, earlier.Tasks, 5)
            || hasGrown(Bytes, earlier.Bytes, TwoSheets)) {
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
    Do([] { WalkingGame::Current().Game().OpenWindow(); });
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
