#include "Core/Progress/GameProgressManager.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Shop/OfferDialog.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Operations/RootOperations.h"
#include "QorCore/Tasks/TaskManager.h"
#include "Scripts/Game/Alliance/SampleAlliance.h"
#include "Support/Text.h"
#include "Toddler.h"
#include "WalkingGame.h"

#include <set>

/// Known to the address sanitizer; absent in builds without it.
extern "C" size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace Client {

namespace {

using Engine::Routine;
using Engine::World;

/// Completes levels without a battle, since random touches win none.
class Benefactor : public ProgressSynchronizer {
public:
    /// Wins levels until a chest can be opened at home.
    static void EarnChest()
    {
        auto& player = *World::Current().Scenes().Find<GameProgressManager>();
        auto& progress = const_cast<GameLogic::GameProgress&>(player.CurrentProgress());
        const GameLogic::MainLevelsState& levels = *progress.MainLevelsState;
        while (!levels.HasPendingMilestoneRewards() && !levels.AllLevelsCompleted()) {
            const auto gift = Support::New<GameLogic::DonateOperation>();
            gift->CompleteMainLevel = true;
            progress.Apply(*gift);
            (player.*&Benefactor::AppendOperation)(gift, nullptr, false);
        }
    }
};

/// Numbers that grow when something isn't cleaned up. Some growth is normal: the home screen shows more over time, and
/// battles keep objects for the next one.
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
        // Sprites are packed into sheets of 11 MB, which are filled before new ones are made.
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

/// Touches close buttons and the menu until the home screen is reached.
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

/// Waits until everything loaded for other screens is released.
Routine Settle()
{
    constexpr int TransitionsToForget = 7;
    for (int i = 0; i < TransitionsToForget; ++i) {
        Screens().StartHomeActivity();
        co_yield QorCore::WaitForUnscaledSeconds(1);
    }
    co_yield QorCore::WaitForUnscaledSeconds(5);
}

/// Configuration updates as in a live game.
constexpr const char* Updates[] {
    R"({"logic": {"pvp": {"enabled": YES}}})",
    R"({"logic": {"quests": {"enabled": YES}}})",
    R"({"logic": {"alliances": {"enabled": YES}}})",
    R"({"logic": {"fusionConfiguration": {"enabled": YES}}})",
    R"({"logic": {"progression": {"cardLevelUp": {"enabled": YES}}}})",
    R"({"logic": {"quests": {"questRotations": [{"slotId": "daily", "enabled": YES}]}}})",
    R"({"logic": {"quests": {"questRotations": [{"slotId": "fair", "enabled": true, "rotationStartTime": 753321600, )"
    R"("rotationInterval": 0, "questDuration": NUMBER, "quests": ["fire", "water"]}]}}})",
    R"({"logic": {"shop": {"products": [{"id": "gold_pouch", "gemPrice": NUMBER}]}}})",
    R"({"logic": {"shop": {"products": [{"id": "common_pack", "disabled": YES}]}}})",
    R"({"logic": {"shop": {"products": [{"id": "fair_pack", "productType": "CardPack", "gemPrice": NUMBER, )"
    R"("rolls": [{"numberOfCards": 2}]}], "shopProductPlacements": [{"productId": "fair_pack"}]}}})",
    R"({"logic": {"progression": {"maxPveEnergy": NUMBER, "pveEnergy": {"productionIntervalSeconds": NUMBER}}}})",
    R"({"logic": {"battle": {"startingLives": NUMBER}}})",
    R"({"languageOverrides": {"overrides": {"English": {"overrideEntries": [)"
    R"({"key": "shop.title", "text": "Fair NUMBER"}]}}}})",
};

std::string AnyUpdate(Toddler& chance)
{
    const std::string update = Updates[chance.Draw(int(std::size(Updates)))];
    return "configure "
        + Support::ReplaceAll(Support::ReplaceAll(update, "YES", chance.Draw(2) == 0 ? "true" : "false"), "NUMBER",
            std::to_string(1 + chance.Draw(100)));
}

int SettingOf(const char* variable, int usual)
{
    const char* const value = getenv(variable);
    return value ? atoi(value) : usual;
}

/// On a device with a store.
class ToddlersWalk : public Walk {
public:
    bool HasStore() const override { return true; }

protected:
    /// Plays a minute: without a link for a third of it, and with frequent updates of the rules.
    void PlayAMinute(const std::shared_ptr<Toddler>& toddler)
    {
        for (const bool hasLink : {true, false, true}) {
            if (!hasLink)
                CutLink();
            for (int i = 0; i < 2; ++i) {
                TellServer(AnyUpdate(*toddler));
                Do(toddler->Play(10));
            }
            if (!hasLink)
                MendLink();
        }
    }
};

} // namespace

/// Touches at random on all screens that can be reached from home, among active invented players. MINUTES and SEED in
/// the environment change the walk.
WALK_OF(ToddlersWalk, Anywhere, StandsRandomTouches, "--seasoned", "1", "--invented", "2")
{
    const auto toddler = std::make_shared<Toddler>(SettingOf("SEED", 1));
    Do([] { WalkingGame::Current().Game().OpenWindow(); });
    Reach<OfferDialog>();
    const auto foundAlliance = [] {
        World::Current().Scenes().Find<AllianceManager>()->CreateAlliance(*SampleAlliance::Own(), nullptr, nullptr);
    };
    Do(foundAlliance);
    // A screen's first visit may leave things in memory for good.
    const auto seen = std::make_shared<std::set<std::string>>();
    const auto weight = std::make_shared<std::optional<Weight>>();
    const auto listen = [=] {
        World::Current().Scenes().Find<GameProgressManager>()->OnProgressSet.Subscribe(
            [](const auto&, Networking::UpdateProgressReason reason) {
                if (reason != Networking::UpdateProgressReason::NotChanged
                    && reason != Networking::UpdateProgressReason::FastForward)
                    Engine::Log::Error("The server has seen other steps");
            });
        Screens().ActivityChanged.Subscribe([=](const Activity& screen) {
            if (seen->insert(screen.ActivityName()).second)
                weight->reset();
        });
    };
    Do(listen);
    SetFrameLength(1.0 / 30);
    for (int minutes = SettingOf("MINUTES", 2); minutes > 0; --minutes) {
        Do(Benefactor::EarnChest);
        PlayAMinute(toddler);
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
