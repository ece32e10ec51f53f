/*
 * Checks that the game's managers begin their work after those they depend on, however the scene
 * orders their components. A Witness, named first in the scene, subscribes to the initialization
 * event of each manager beside it and writes the names into a shared list. The test starts the
 * game ten times with shuffled names and compares positions in that list with a table of
 * dependencies. Weaker dependencies are looked up in the fields of the manager's class instead.
 */
#include "Engine/Data/Describe.h"
#include "QorCore/Components/QorBehaviour.h"
#include "Scripts/Core/RunningGame.h"

#include <algorithm>
#include <random>

using namespace Client;
using Engine::Field;
using QorCore::QorBehaviour;

namespace {

std::vector<std::string> initialized;

/// Wakes first and notes in which order the others begin their work.
class Witness final : public Engine::Component {
    DESCRIBED_CLASS(Witness, Engine::Component);

protected:
    void OnWake() override
    {
        // Names from the previous round would otherwise still be found and hide a manager that
        // never began in this one.
        initialized.clear();
        for (QorBehaviour* manager : Object().GetAll<QorBehaviour>())
            manager->OnBehaviourInitialized.Subscribe(
                [name = manager->GetClass().Name] { initialized.push_back(name); });
    }
};
DESCRIBE_CLASS(Witness) { }

// True if a field of the manager's class that isn't Saved refers to the class called other.
// UsedFor must be tested first, because the static_cast to ReferenceType checks nothing itself.
bool Knows(const QorBehaviour& manager, const std::string& other)
{
    return std::ranges::any_of(manager.GetClass().Fields, [&](const Field& field) {
        return field.UsedFor != Field::Use::Saved
            && static_cast<const Engine::ReferenceType&>(*field.Type).TargetClass()->Name == other;
    });
}

std::vector<std::string> Words(const std::string& text)
{
    // An empty column of the table must give no words at all, so that the loops over it don't run.
    return text.empty() ? std::vector<std::string>() : Support::Split(text, ' ');
}

} // namespace

/// In whatever order the scene wakes them.
TEST(Managers, BeginAfterThoseTheyWaitFor)
{
    // WaitsFor names those that must have begun earlier, while OnlyUses asks just for a reference.
    // This allows circles: ActivityManager waits for GameProgressManager, which in turn only uses
    // ActivityManager.
    struct Manager {
        std::string Name;
        std::string WaitsFor;
        std::string OnlyUses;
    };
    const std::vector<Manager> managers = {
        {"Logging", "", ""},
        {"GameServicesManager", "", ""},
        {"OnboardingTracker", "", "ServerConnector"},
        {"TrackingManager", "", "ServerConnector"},
        {"AnalyticsManager", "", "GameProgressManager ServerConnector ActivityManager"},
        {"CrashDetection", "OnboardingTracker", ""},
        {"ServerConnector", "CrashDetection OnboardingTracker", ""},
        {"NotificationHelper", "ServerConnector", ""},
        {"GameProgressManager", "ServerConnector",
            "ActivityManager InAppPurchasesManager SocialLoginHelper OnboardingTracker PvpHistoryManager "
            "AllianceManager "
            "TutorialTracker"},
        {"TutorialTracker", "GameProgressManager ServerConnector", ""},
        {"PvpHistoryManager", "GameProgressManager ServerConnector", ""},
        {"LeaderboardManager", "GameProgressManager ServerConnector", ""},
        {"QuestManager", "GameProgressManager", ""},
        {"AchievementsHelper", "GameProgressManager", ""},
        {"AllianceManager", "GameProgressManager ServerConnector AnalyticsManager", ""},
        {"HighlightManager", "GameProgressManager ServerConnector AllianceManager QuestManager", ""},
        {"ActivityManager",
            "CrashDetection GameProgressManager AnalyticsManager ServerConnector OnboardingTracker TutorialTracker",
            "InAppPurchasesManager"},
        {"AudioManager", "ActivityManager", ""},
        {"InAppPurchasesManager",
            "GameProgressManager ServerConnector AnalyticsManager ActivityManager GameServicesManager", ""},
        {"Conductor",
            "ActivityManager GameProgressManager NotificationHelper AnalyticsManager ServerConnector "
            "InAppPurchasesManager "
            "OnboardingTracker AllianceManager",
            "SocialLoginHelper"},
        {"SocialLoginHelper", "ServerConnector ActivityManager Conductor AchievementsHelper", ""},
    };
    // These three are shuffled along with the others, but nothing is expected of them.
    std::vector<std::string> names = Words("QorAudio LogEventTracker DebugManager");
    for (const Manager& manager : managers)
        names.push_back(manager.Name);

    // The fixed seed repeats the same orders in each run, so that a failure can be reproduced.
    std::mt19937 random(1);
    for (int round = 0; round < 10; ++round) {
        std::ranges::shuffle(names, random);
        const KnownDevice device;
        RunningGame game(device, 1, "", "Witness " + Support::Join(names, " "));
        // A name that never came gives end(), which counts as later than all others. A missing
        // awaited manager therefore fails the comparison below, but a missing waiting one would
        // pass it, which is why its presence is checked separately.
        const auto position = [](const std::string& name) { return std::ranges::find(initialized, name); };
        for (const Manager& manager : managers) {
            EXPECT_NE(position(manager.Name), initialized.end()) << manager.Name;
            for (const std::string& awaited : Words(manager.WaitsFor))
                EXPECT_LT(position(awaited), position(manager.Name)) << awaited << " before " << manager.Name;
        }
        const auto all = game.World.Scenes().FindObject("Managers")->GetAll<QorBehaviour>();
        for (const Manager& manager : managers) {
            const auto found = std::ranges::find(
                all, manager.Name, [](const QorBehaviour* it) { return std::string(it->GetClass().Name); });
            for (const std::string& used : Words(manager.OnlyUses))
                EXPECT_TRUE(Knows(**found, used)) << manager.Name << " and " << used;
        }
    }
}
