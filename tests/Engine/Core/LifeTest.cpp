/*
 * Checks the order of life cycle calls. Probes write each call into the shared events text, which
 * the tests compare with the expected one, and the shared actions let a test run code inside a
 * chosen callback, such as destroying an object while it wakes. The orders are rows of a table,
 * each run in a world of its own; separate tests cover exceptions, scenes, endless creation and
 * allocations. Both globals outlive a test, so leftovers must be cleared before they matter to the
 * next.
 */
#include "Engine/Allocations.h"
#include "Engine/Data/Describe.h"
#include "Engine/TestWorld.h"

using namespace Engine;

namespace {

std::string events;
/// Actions to run within a callback, by its event: "A.wake".
std::map<std::string, std::function<void()>> actions;

/// Records every call of its life cycle.
class Probe : public Component {
    DESCRIBED_CLASS(Probe, Component);

public:
    // A handle turns empty when its target dies, which the scene test relies on.
    Handle<Probe> Friend;

protected:
    void OnWake() override { Note("wake"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnFrame() override { Note("step"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
    void OnPause(bool isPaused) override { Note(isPaused ? "pause" : "resume"); }

private:
    void Note(const std::string& event)
    {
        const std::string entry = Name() + "." + event;
        // Written before the action runs, so whatever the action causes stands behind its own
        // event.
        events += entry + " ";
        // The action leaves the map before it runs, so it runs once even if it leads to the same
        // event again: an "A.enable" that adds a second probe to A doesn't add a third. The
        // extracted node keeps the function alive during the call.
        if (const auto action = actions.extract(entry))
            action.mapped()();
    }
};

DESCRIBE_CLASS(Probe)
{
    describe.Field("friend", &Probe::Friend);
}

/// Creates another one when it is destroyed.
class Phoenix : public Component {
    DESCRIBED_CLASS(Phoenix, Component);

protected:
    void OnFrame() override { }
    // The new object carries a Phoenix, too, so destroying until nothing is left would never come
    // to an end.
    void OnDestroy() override { SceneObject::Create("Egg").Add<Phoenix>(); }
};

DESCRIBE_CLASS(Phoenix) { }

SceneObject& Make(const std::string& name, SceneObject* parent = nullptr)
{
    SceneObject& object = SceneObject::Create(name, parent);
    // On an active object the probe wakes and is enabled within this call, so both events are
    // noted before a frame has run.
    object.Add<Probe>();
    return object;
}

/// Makes inactive objects with a child each, so that the test decides when they wake.
SceneObject& MakeAsleep(const std::string& name, const std::string& child = "")
{
    SceneObject& object = SceneObject::Create(name);
    // Has to come before the probe is added, or that would wake at once.
    object.SetActive(false);
    object.Add<Probe>();
    if (!child.empty())
        Make(child, &object);
    return object;
}

SceneObject& Find(const char* name)
{
    SceneObject* found = nullptr;
    World::Current().Scenes().Lasting().Visit([&](SceneObject& object) {
        // Answering false ends the visit at the first match, so no later object overwrites it.
        found = object.Name() == name ? &object : nullptr;
        return !found;
    });
    // Callers must name an object that exists among the lasting ones.
    return *found;
}

struct Case {
    const char* What;
    std::function<void(TestWorld&)> Act;
    const char* Expected;
};

} // namespace

TEST(Life, CallsComeInOrderAndOnce)
{
    const Case cases[] = {
        {"one object through its whole life",
            [](TestWorld& world) {
                // The frame spent inactive adds nothing, and the second enabling brings neither
                // another wake nor another start. Destroy only marks the object: it is still alive
                // afterwards and takes one more step before the frame disposes of it.
                SceneObject& a = Make("A");
                world.Frame();
                world.Frame();
                a.SetActive(false);
                world.Frame();
                a.SetActive(true);
                world.Frame();
                Destroy(&a);
                EXPECT_TRUE(a.IsAlive());
                world.Frame();
            },
            "A.wake A.enable A.start A.step A.step A.disable A.enable A.step A.step A.disable A.destroy "},
        {"a branch wakes before any of it is enabled, parents first",
            [](TestWorld&) { MakeAsleep("A", "B").SetActive(true); }, "A.wake B.wake A.enable B.enable "},
        {"a component that is off wakes without being enabled",
            [](TestWorld& world) {
                SceneObject& a = MakeAsleep("A");
                // Being off holds back the enabling only. Start and step then follow in the frame
                // after it is switched on.
                a.Get<Probe>()->SetEnabled(false);
                a.SetActive(true);
                world.Frame();
                a.Get<Probe>()->SetEnabled(true);
                world.Frame();
            },
            "A.wake A.enable A.start A.step "},
        {"a wake that switches off another component keeps it from being enabled",
            [](TestWorld&) {
                SceneObject& a = MakeAsleep("A", "B");
                // B still wakes, as the whole branch wakes first, but when its turn to be enabled
                // comes it is off.
                actions["A.wake"] = [&] { a.Child(0).Get<Probe>()->SetEnabled(false); };
                a.SetActive(true);
            },
            "A.wake B.wake A.enable "},
        {"a wake that switches on another component doesn't enable it before its turn",
            [](TestWorld&) {
                SceneObject& a = MakeAsleep("A", "B");
                a.Child(0).Get<Probe>()->SetEnabled(false);
                // B switches itself on before A is enabled, yet must wait until A has had its
                // turn.
                actions["B.wake"] = [&] { a.Child(0).Get<Probe>()->SetEnabled(true); };
                a.SetActive(true);
            },
            "A.wake B.wake A.enable B.enable "},
        {"a wake that switches off or destroys an object keeps it from waking",
            [](TestWorld&) {
                SceneObject& a = MakeAsleep("A", "B");
                Make("C", &a);
                // Neither B nor C has woken by then, so C goes without a disable or destroy call.
                actions["A.wake"] = [&] {
                    a.Child(0).SetActive(false);
                    DestroyNow(&a.Child(1));
                };
                a.SetActive(true);
            },
            "A.wake A.enable "},
        {"a copy made in a wake is ready when the call returns",
            [](TestWorld&) {
                static Handle<SceneObject> original;
                original = MakeAsleep("X", "Y");
                SceneObject& a = MakeAsleep("A", "B");
                // The copy runs through its own waking and enabling before SetActive returns, as
                // the bar shows, although the branch around it is still waking. B goes on after
                // that.
                actions["A.wake"] = [&] {
                    Copy(*original, &a).SetActive(true);
                    events += "| ";
                };
                a.SetActive(true);
            },
            "A.wake X.wake Y.wake X.enable Y.enable | B.wake A.enable B.enable "},
        {"below an inactive parent nothing wakes, and it is used all the same",
            [](TestWorld& world) {
                SceneObject& a = MakeAsleep("A");
                SceneObject& copy = Copy(Make("B"), &a);
                // All events come from the original B. The copy never woke, so switching, stepping
                // and even destroying it leave no trace.
                copy.Get<Probe>()->SetEnabled(false);
                copy.Get<Probe>()->SetEnabled(true);
                world.Frame();
                Destroy(&copy);
                world.Frame();
            },
            "B.wake B.enable B.start B.step B.step "},
        {"a move between active parents goes unnoticed, one below an inactive parent doesn't",
            [](TestWorld&) {
                SceneObject& a = Make("A");
                SceneObject& off = SceneObject::Create("Off");
                off.SetActive(false);
                // The first move keeps A active and is silent. The one below Off disables it, and
                // the one to the top enables it again without a second wake.
                a.SetParent(&SceneObject::Create("On"));
                a.SetParent(&off);
                a.SetParent(nullptr);
            },
            "A.wake A.enable A.disable A.enable "},
        {"what the steps enable begins in the next frame, what they disable is left out",
            [](TestWorld& world) {
                Make("A");
                SceneObject& b = Make("B");
                SceneObject& c = MakeAsleep("C");
                // A steps first, so B loses its step in the same frame. C wakes at once, but its
                // start and step wait for the frame behind the bar.
                actions["A.step"] = [&] {
                    b.SetActive(false);
                    c.SetActive(true);
                };
                world.Frame();
                events += "| ";
                world.Frame();
            },
            "A.wake A.enable B.wake B.enable A.start B.start A.step B.disable C.wake C.enable | C.start A.step "
            "C.step "},
        {"steps follow the order of waking, not of enabling",
            [](TestWorld& world) {
                SceneObject& a = Make("A");
                Make("B");
                world.Frame();
                // If steps followed the order of enabling, A would now come after B.
                a.SetActive(false);
                a.SetActive(true);
                events = "";
                world.Frame();
            },
            "A.step B.step "},
        {"an object that destroys itself goes on until it returns",
            [](TestWorld& world) {
                Make("B", &Make("A"));
                // B destroys its own parent while its step is running, and so itself. The handle
                // is empty at once, but the objects must stay readable until the callback returns,
                // as the name shows.
                actions["B.step"] = [&] {
                    SceneObject& a = Find("A");
                    const Handle<SceneObject> handle = a;
                    DestroyNow(&a);
                    EXPECT_FALSE(handle);
                    events += a.Name() + "! ";
                };
                world.Frame();
                world.Frame();
            },
            "A.wake A.enable B.wake B.enable A.start B.start A.step B.step A.disable B.disable A.destroy B.destroy "
            "A! "},
        {"destruction that is asked for again on the way happens once",
            [](TestWorld& world) {
                SceneObject& a = Make("A");
                SceneObject& b = Make("B", &a);
                // The requests come from inside the destruction they ask for. B's own request,
                // made while it is disabled, is carried out at once, which puts B.destroy before
                // A.destroy.
                actions["A.disable"] = [&] { DestroyNow(&a); };
                actions["B.disable"] = [&] { DestroyNow(&b); };
                actions["A.destroy"] = [&] { Destroy(&a); };
                Destroy(&a);
                Destroy(&a);
                world.Frame();
            },
            "A.wake A.enable B.wake B.enable A.start B.start A.step B.step A.disable B.disable B.destroy A.destroy "},
        {"OnDestroy may move a part out of the branch",
            [](TestWorld&) {
                SceneObject& a = Make("A");
                SceneObject& b = Make("B", &a);
                // B was already disabled along with the branch. Outside of it B is active again,
                // so it is enabled instead of destroyed.
                actions["A.destroy"] = [&] { b.SetParent(nullptr); };
                DestroyNow(&a);
                EXPECT_TRUE(b.IsAlive() && b.IsActive());
            },
            "A.wake A.enable B.wake B.enable A.disable B.disable A.destroy B.enable "},
        {"what OnDestroy moves into the branch is destroyed, too",
            [](TestWorld&) {
                SceneObject& a = Make("A");
                SceneObject& b = Make("B");
                // B is disabled only now, on joining the branch, and destroyed within the same
                // DestroyNow.
                actions["A.destroy"] = [&] { b.SetParent(&a); };
                DestroyNow(&a);
                EXPECT_FALSE(b.IsAlive());
            },
            "A.wake A.enable B.wake B.enable A.disable A.destroy B.disable B.destroy "},
        {"a single component can go, and can be added to a living object",
            [](TestWorld& world) {
                SceneObject& a = Make("A");
                // Set after Make, so it waits for the probe added further down and adds another
                // one during that enabling. Both then start before either steps.
                actions["A.enable"] = [&] { a.Add<Probe>(); };
                DestroyNow(a.Get<Probe>());
                EXPECT_EQ(a.Get<Probe>(), nullptr);
                a.Add<Probe>();
                world.Frame();
            },
            "A.wake A.enable A.disable A.destroy A.wake A.enable A.wake A.enable A.start A.start A.step A.step "},
        {"pause reaches the awake and active ones",
            [](TestWorld& world) {
                Make("A");
                // B never woke and the probe of C is off, so only A is told.
                MakeAsleep("B");
                Make("C").Get<Probe>()->SetEnabled(false);
                world.SendPause(true);
                world.SendPause(false);
            },
            "A.wake A.enable C.wake C.enable C.disable A.pause A.resume "},
    };
    for (const Case& row : cases) {
        SCOPED_TRACE(row.What);
        TestWorld world;
        actions.clear();
        events.clear();
        row.Act(world);
        EXPECT_EQ(events, row.Expected);
        // The actions refer to local variables of the row, which are gone by now, so none may be
        // left to run when the world ends.
        actions.clear();
    }
}

TEST(Life, FailuresStayWhereTheyHappen)
{
    TestWorld world;
    const auto fail = [] { throw Support::GameLogicException("No mana"); };
    // Each of these callbacks of A throws once. The calls that follow, those of B included, must
    // come as if nothing had happened.
    actions = {{"A.wake", fail}, {"A.enable", fail}, {"A.start", fail}, {"A.step", fail}, {"A.disable", fail}};
    events.clear();
    SceneObject& a = Make("A");
    Make("B", &a);
    world.Frame();
    EXPECT_EQ(events, "A.wake A.enable B.wake B.enable A.start B.start A.step B.step ");
    DestroyNow(&a);
    std::string expected;
    // One line for each failing callback, the disable during DestroyNow included, with the object
    // and class it came from.
    for (int i = 0; i < 5; ++i)
        expected += "GameLogicException: No mana [A Probe]\n";
    EXPECT_EQ(world.TakeErrors(), expected);
    actions.clear();
}

TEST(Life, ScenesWakeAsOneAndDieWithAllThatIsInThem)
{
    TestWorld world;
    actions.clear();
    events.clear();
    // The friends form a ring from A to C to B and back to A, so a name must also resolve to an
    // object further down.
    world.AddFile("scenes/home.tree", R"(
A + Probe friend=C
    B + Probe friend=A
C + Probe friend=B
)");
    world.AddFile("scenes/battle.tree", "D + Probe\n");
    Scenes& scenes = world.Scenes();
    scenes.SetList({"scenes/home", "scenes/battle"});

    // Load only places the request; the next frame carries it out. C is a root of its own, yet all
    // three wake before A is enabled.
    const auto load = scenes.Load("home");
    EXPECT_FALSE(load->IsDone());
    world.Frame();
    EXPECT_TRUE(load->IsDone());
    EXPECT_EQ(events, "A.wake B.wake C.wake A.enable B.enable C.enable A.start B.start C.start A.step B.step C.step ");
    const Handle<Probe> a = scenes.FindObject("A")->Get<Probe>();
    EXPECT_EQ(a->Friend->Name(), "C");
    EXPECT_EQ(a->Friend->Friend->Friend, a);

    // The index refers to the list set above, so this is the battle, which joins the home scene
    // and doesn't replace it.
    scenes.Load(1);
    world.Frame();
    EXPECT_EQ(scenes.LoadedCount(), 2);

    // One object is marked to survive, another was made at run time, a third joins the scene.
    const Handle<SceneObject> survivor = scenes.FindObject("C");
    survivor->Survive();
    const Handle<SceneObject> made = SceneObject::Create("Made");
    // Guest was made at run time like Made, but as a child of A it goes with the scene.
    const Handle<SceneObject> guest = SceneObject::Create("Guest", scenes.FindObject("A"));
    scenes.Unload("home");
    world.Frame();
    EXPECT_EQ(scenes.LoadedCount(), 1);
    EXPECT_TRUE(survivor && made);
    EXPECT_FALSE(guest || a);
    // The friend of C was B, which died with its scene. The handle then equals null, and using it
    // throws.
    EXPECT_EQ(survivor->Get<Probe>()->Friend, nullptr);
    EXPECT_THROW(survivor->Get<Probe>()->Friend->Name(), Support::NullReferenceException);
}

TEST(Life, SurvivesWhatNeverEnds)
{
    TestWorld world;
    // Nothing is expected here but that the world can be torn down at the end of the test with a
    // Phoenix in it.
    Make("Phoenix").Add<Phoenix>();
    world.Frame();
}

TEST(Life, QuietFramesAskForNoMemory)
{
    if (!countsAllocations)
        GTEST_SKIP() << "Only the address sanitizer counts";
    TestWorld world;
    events.clear();
    SceneObject& root = SceneObject::Create("Root");
    for (int i = 0; i < 100; ++i)
        SceneObject::Create("Child", &root).Add<Component>();
    // Starting up may still allocate, so only the frame after this one is measured.
    world.Frame();
    // Proves that the hook counts, as the 0 below would mean nothing otherwise. The operators are
    // called directly because a compiler may leave out a new expression and its delete.
    ASSERT_EQ(AllocationsIn([] { operator delete(operator new(1)); }), 1);
    EXPECT_EQ(AllocationsIn([&] { world.Frame(); }), 0);
}
