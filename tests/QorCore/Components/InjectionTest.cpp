#include "Engine/Data/Describe.h"
#include "Engine/TestWorld.h"
#include "QorCore/Components/QorSingletonBehavior.h"
#include "QorCore/Components/Registry.h"
#include "QorCore/LogRecorder.h"
#include "Support/Text.h"

#include <algorithm>
#include <random>

using namespace Engine;
using namespace QorCore;

namespace {

/// The long-lived components of the client, and what they get injected.
struct ManagerLinks {
    std::string Name;
    std::string WaitsFor;
    std::string OnlyUses;
};

const std::vector<ManagerLinks> Managers = {
    {"Logging", "", ""},
    {"GameServicesManager", "", ""},
    {"OnboardingTracker", "", "ServerConnector"},
    {"TrackingManager", "", "ServerConnector"},
    {"AnalyticsManager", "", "GameProgressManager ServerConnector ActivityManager"},
    {"CrashDetection", "OnboardingTracker", ""},
    {"ServerConnector", "CrashDetection OnboardingTracker", ""},
    {"NotificationHelper", "ServerConnector", ""},
    {"GameProgressManager", "ServerConnector",
        "ActivityManager InAppPurchasesManager SocialLoginHelper OnboardingTracker PvpHistoryManager AllianceManager "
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
        "ActivityManager GameProgressManager NotificationHelper AnalyticsManager ServerConnector InAppPurchasesManager "
        "OnboardingTracker AllianceManager",
        "SocialLoginHelper"},
    {"SocialLoginHelper", "ServerConnector ActivityManager Conductor AchievementsHelper", ""},
};

std::vector<std::string> Words(const std::string& text)
{
    return text.empty() ? std::vector<std::string>() : Support::Split(text, ' ');
}

std::vector<std::string> initialized;

/// Plays the managers of the table: each gets a class description of its own.
class Manager : public QorBehaviour {
public:
    const ClassInfo& GetClass() const override { return _class; }

    void Initialize() override
    {
        initialized.push_back(_class.Name);
        QorBehaviour::Initialize();
    }

    /// Says which class the next one is.
    static inline const ClassInfo* Next;

    Handle<QorBehaviour> Links[12];

private:
    const ClassInfo& _class = *Next;
};

/// A reference to a manager of the table by its name.
class ManagerType final : public TypedValue<Handle<QorBehaviour>, ReferenceType> {
public:
    explicit ManagerType(std::string name) : _name(std::move(name)) { }

    const ClassInfo* TargetClass() const override { return &QorBehaviour::Class(); }
    bool IsAsset() const override { return false; }
    bool Accepts(EngineObject& object) const override { return object.GetClass().Name == _name; }
    EngineObject* Get(const void* value) const override
    {
        return static_cast<const Handle<QorBehaviour>*>(value)->GetObject();
    }
    void Set(void* value, EngineObject* object) const override
    {
        *static_cast<Handle<QorBehaviour>*>(value) = static_cast<QorBehaviour*>(object);
    }
    void SetSame(void* value, const void* other) const override { Set(value, Get(other)); }

private:
    std::string _name;
};

const ReferenceType& TypeOfManager(const std::string& name)
{
    static std::map<std::string, ManagerType> types;
    return types.try_emplace(name, name).first->second;
}

ClassInfo Describe(const ManagerLinks& manager)
{
    ClassInfo info = QorBehaviour::Class();
    info.Name = manager.Name.c_str();
    info.Base = &QorBehaviour::Class();
    info.Create = []() -> EngineObject* { return new Manager(); };
    Manager::Next = &info;
    const Manager sample;
    const auto* start = reinterpret_cast<const char*>(static_cast<const EngineObject*>(&sample));
    const Handle<QorBehaviour>* link = sample.Links;
    const auto add = [&](const std::string& names, Field::Use use) {
        for (const std::string& name : Words(names))
            info.Fields.push_back({"link", reinterpret_cast<const char*>(link++) - start, &TypeOfManager(name), use});
    };
    add(manager.WaitsFor, Field::Use::Injected);
    add(manager.OnlyUses, Field::Use::InjectedOptional);
    return info;
}

// What scenes are made of in the other tests.

class Settings : public DataAsset {
    DESCRIBED_CLASS(Settings, DataAsset);

public:
    int Volume = 0;
};

DESCRIBE_CLASS(Settings)
{
    describe.Field("volume", &Settings::Volume);
}

class Leader : public QorBehaviour {
    DESCRIBED_CLASS(Leader, QorBehaviour);
};

DESCRIBE_CLASS(Leader) { }

class Unlisted : public QorBehaviour {
    DESCRIBED_CLASS(Unlisted, QorBehaviour);
};

DESCRIBE_CLASS(Unlisted) { }

/// Has the same leader twice, through its base too.
class Follower : public QorBehaviour {
    DESCRIBED_CLASS(Follower, QorBehaviour);

public:
    Handle<Leader> First;
    Handle<Settings> Config;
};

DESCRIBE_CLASS(Follower)
{
    describe.Inject("first", &Follower::First).Inject("config", &Follower::Config);
}

class LoyalFollower : public Follower {
    DESCRIBED_CLASS(LoyalFollower, Follower);

public:
    Handle<Leader> Second;
    int Initializations = 0;

    void PostAwake() override
    {
        EXPECT_TRUE(First && Second && Config);
        EXPECT_FALSE(IsInitialized());
    }
    void Initialize() override
    {
        ++Initializations;
        Follower::Initialize();
    }
};

DESCRIBE_CLASS(LoyalFollower)
{
    describe.Inject("second", &LoyalFollower::Second);
}

class Lost : public QorBehaviour {
    DESCRIBED_CLASS(Lost, QorBehaviour);

public:
    Handle<Unlisted> Friend;
};

DESCRIBE_CLASS(Lost)
{
    describe.Inject("friend", &Lost::Friend);
}

/// Can't begin its work where it bears that name.
class Careless : public QorBehaviour {
    DESCRIBED_CLASS(Careless, QorBehaviour);

public:
    Handle<Leader> Friend;

    void Initialize() override
    {
        if (Name() == "Careless")
            throw Support::Exception("Stumbled");
        QorBehaviour::Initialize();
    }
};

DESCRIBE_CLASS(Careless)
{
    describe.Inject("friend", &Careless::Friend);
}

class Only : public QorSingletonBehavior {
    DESCRIBED_CLASS(Only, QorSingletonBehavior);
};

DESCRIBE_CLASS(Only) { }

} // namespace

/// Whatever order the scene wakes them in.
TEST(Injection, InitializesManagersAfterThoseTheyWaitFor)
{
    std::vector<ClassInfo> classes;
    for (const ManagerLinks& manager : Managers)
        classes.push_back(Describe(manager));

    std::mt19937 random(1);
    for (int round = 0; round < 50; ++round) {
        TestWorld world;
        initialized.clear();
        auto& registry = SceneObject::Create("Registry").Add<Registry>();
        SceneObject& object = SceneObject::Create("Managers");
        object.SetActive(false);
        std::shuffle(classes.begin(), classes.end(), random);
        for (const ClassInfo& info : classes) {
            Manager::Next = &info;
            registry.RegisterComponent(object.Add(info));
        }
        object.SetActive(true);

        ASSERT_EQ(initialized.size(), Managers.size());
        const auto position = [](const std::string& name) {
            return std::find(initialized.begin(), initialized.end(), name) - initialized.begin();
        };
        for (const ManagerLinks& manager : Managers) {
            for (const std::string& awaited : Words(manager.WaitsFor))
                EXPECT_LT(position(awaited), position(manager.Name)) << awaited << " before " << manager.Name;
        }
        for (const Manager* manager : object.GetAll<Manager>()) {
            const size_t linkCount = manager->GetClass().Fields.size() - QorBehaviour::Class().Fields.size();
            for (size_t i = 0; i < linkCount; ++i)
                EXPECT_TRUE(manager->Links[i]) << manager->GetClass().Name;
        }
    }
}

TEST(Injection, GivesWhatTheScenesList)
{
    TestWorld world;
    world.AddFile("settings.tree", "+ Settings volume=3");
    world.AddFile("main.tree", R"(
Follower + LoyalFollower
Registry + Registry components=[Leader :settings]
Leader + Leader
)");
    world.AddFile("later.tree", R"(
Lost + Lost
Registry + Registry components=[Friend]
Friend + Unlisted
)");
    world.Scenes().SetList({"main", "later"});
    world.Scenes().Load(0);
    world.Frame();

    auto& follower = *world.Scenes().Find<LoyalFollower>();
    EXPECT_TRUE(follower.IsInitialized());
    EXPECT_EQ(follower.Initializations, 1);
    // Nobody changes the asset itself.
    follower.Config->Volume = 5;
    EXPECT_EQ(Registry::GetOnlyIfNoOtherWay<Settings>().Volume, 5);
    EXPECT_EQ(world.Resources().Load<Settings>("settings")->Volume, 3);

    // The second scene hands its list over before anything in it wakes.
    world.Scenes().Load(1);
    world.Frame();
    EXPECT_TRUE(world.Scenes().Find<Lost>()->IsInitialized());
    EXPECT_EQ(world.Scenes().FindAll<Registry>().Count(), 1);

    // The first one's registry stays.
    world.Scenes().Unload(0);
    world.Frame();
    EXPECT_EQ(&Registry::Instance().Get<Unlisted>(), world.Scenes().Find<Unlisted>());
}

TEST(Injection, SaysWhatIsNotListed)
{
    TestWorld world;
    LogRecorder log;
    auto& registry = SceneObject::Create("Registry").Add<Registry>();
    registry.RegisterComponent(SceneObject::Create("Boss").Add<Leader>());

    auto& lost = SceneObject::Create("Lost").Add<Lost>();
    EXPECT_EQ(world.TakeErrors(), "Exception: Asked for unregistered object of type Unlisted [Lost Lost]\n");
    EXPECT_EQ(log.Take(), "Persisted component name to type: \n[Boss->Leader\n]\n");
    // What failed once is not tried again.
    lost.EnsureInjection();
    EXPECT_FALSE(lost.IsInitialized());
}

TEST(Injection, KeepsAFailureFromOthers)
{
    TestWorld world;
    world.AddFile("main.tree", R"(
Careless + Careless
Careful + Careless
Registry + Registry components=[Leader]
Leader + Leader
)");
    world.Scenes().SetList({"main"});
    world.Scenes().Load(0);
    world.Frame();
    EXPECT_EQ(world.TakeErrors(), "Exception: Stumbled [Careless Careless]\n");
    EXPECT_TRUE(world.Scenes().FindObject("Careful")->Require<Careless>().IsInitialized());
}

TEST(QorSingletonBehavior, WakesOncePerClassAndRun)
{
    TestWorld world;
    SceneObject& object = SceneObject::Create("Services");
    Handle<Only> first = object.Add<Only>();
    Handle<Only> second = object.Add<Only>();
    EXPECT_TRUE(first->IsInitialized());
    EXPECT_FALSE(second);

    DestroyNow(first.Get());
    Handle<Only> third = object.Add<Only>();
    EXPECT_FALSE(third);
}
