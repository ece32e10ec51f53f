/*
 * Runs injected handles and singletons through a test world, with small component classes as the
 * subjects. A Registry lists objects, and components that named a handle in their description get
 * it filled from that list before PostAwake, then are initialised. Scenes come from tree texts
 * that are added before they are loaded, or objects are made by hand, where adding a component
 * wakes it at once. Errors are collected by the world and read back as text, so a failing
 * component shows there and not as an exception in the test.
 */
#include "Engine/Data/Describe.h"
#include "Engine/TestWorld.h"
#include "QorCore/Components/QorSingletonBehavior.h"
#include "QorCore/Components/Registry.h"
#include "QorCore/LogRecorder.h"

using namespace Engine;
using namespace QorCore;

namespace {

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

    // Runs between injection and initialisation: handles of the base and of this class are filled,
    // but IsInitialized() is still false.
    void PostAwake() override
    {
        EXPECT_TRUE(First && Second && Config);
        EXPECT_FALSE(IsInitialized());
    }
    void Initialize() override
    {
        // Counted because handles are injected at two levels of the class, which must still lead
        // to a single initialisation.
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

/// Fails to initialise, under the name "Careless".
class Careless : public QorBehaviour {
    DESCRIBED_CLASS(Careless, QorBehaviour);

public:
    Handle<Leader> Friend;

    void Initialize() override
    {
        // The object's name decides, so one class serves as the failing component and as its
        // healthy neighbour.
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

TEST(Injection, GivesWhatTheScenesList)
{
    TestWorld world;
    world.AddFile("settings.tree", "+ Settings volume=3");
    // Follower stands before the Registry and the Leader it needs, so injection can't depend on
    // the order in the file.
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
    // The asset itself doesn't change.
    follower.Config->Volume = 5;
    // The registry gives out the same copy that Config points to, hence 5, while the loaded asset
    // keeps the 3 from its file.
    EXPECT_EQ(Registry::GetOnlyIfNoOtherWay<Settings>().Volume, 5);
    EXPECT_EQ(world.Resources().Load<Settings>("settings")->Volume, 3);

    // The second scene's list is merged before anything in it wakes.
    world.Scenes().Load(1);
    world.Frame();
    EXPECT_TRUE(world.Scenes().Find<Lost>()->IsInitialized());
    // Both scenes bring a Registry, but one is left after the merge.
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
    // Besides the error, the log lists what was registered, as object name and type.
    EXPECT_EQ(log.Take(), "Persisted component name to type: \n[Boss->Leader\n]\n");
    // A failed injection is not repeated.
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
    // Careless comes first in the scene and throws, yet Careful after it is initialised.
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

    // Destroying the first one doesn't make room for another: the third is refused as the second
    // was.
    DestroyNow(first.Get());
    Handle<Only> third = object.Add<Only>();
    EXPECT_FALSE(third);
}
