/*
 * Checks how long loaded assets stay in memory and how loading is spread over frames. Tune counts
 * its living instances, so Count shows when a tune and the one it refers to are dropped, and
 * Player holds handles both in described fields and in a plain list. The tests give small tree
 * files to a TestWorld, add or drop a user, let frames go by with Pass and then compare counts or
 * ids. An unchanged id after another Load means that the object was kept, since a reload gives a
 * new one.
 */
#include "Engine/Core/Routine.h"
#include "Engine/Data/AssetReference.h"
#include "Engine/Data/Describe.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "Engine/TestWorld.h"

#include <gmock/gmock.h>
#include <thread>

using namespace Engine;

namespace {

/// Settings that can be counted.
class Tune final : public DataAsset {
    DESCRIBED_CLASS(Tune, DataAsset);

public:
    Tune() { ++Count; }
    ~Tune() override { --Count; }
    // Shared by the whole process and not reset, so a row that left a tune behind would spoil the
    // counts of the rows after it.
    static inline int Count = 0;

    /// Takes more frames than unused assets are kept.
    bool WarmUp() override { return ++_warmth < 20; }
    // WarmUp returns true 19 times; its 20th call raises _warmth to 20 and returns false, and from
    // then on this is true.
    bool IsWarm() const { return _warmth >= 20; }

    Handle<Tune> Next;

private:
    int _warmth = 0;
};

class Player final : public Component {
    DESCRIBED_CLASS(Player, Component);

public:
    Handle<Tune> First;
    Handle<Player> Other;
    /// Set by code, not by templates.
    std::vector<Handle<Tune>> Taken;

    // The parameter and the lambda's copy both live inside the suspended routine, so the tune is
    // held for as long as the routine waits.
    static Routine Hold(Handle<Tune> tune)
    {
        co_yield WaitWhile([tune] { return bool(tune); });
    }
};

DESCRIBE_CLASS(Tune)
{
    describe.Field("next", &Tune::Next);
}

DESCRIBE_CLASS(Player)
{
    describe.Field("first", &Player::First).Field("other", &Player::Other);
}

// The files form a chain: band refers to player, player to tune and tune to last. Using any link
// from tune upwards therefore keeps two tunes loaded, which is the 2 the test expects.
void AddTunes(TestWorld& world)
{
    world.AddFile("last.tree", "+ Tune");
    world.AddFile("tune.tree", "+ Tune next=last");
    // References among its own parts don't count as uses.
    world.AddFile("player.tree", "Player + Player first=tune other=Inner\n    Inner + Player other=Player");
    world.AddFile("band.tree", "Band + Player other=:player");
}

void Pass(TestWorld& world, int frames)
{
    for (int i = 0; i < frames; ++i)
        world.Frame();
}

} // namespace

TEST(Resources, StayWhileSomebodyUsesThem)
{
    TestWorld world;
    AddTunes(world);
    Resources& resources = world.Resources();
    // Each returns an object that keeps the tunes loaded.
    using User = std::shared_ptr<void>;
    // The pointer owns no memory; its deleter destroys the scene object at once when the user is
    // reset.
    const auto live = [](SceneObject& object) {
        return User(&object, [](void* it) { DestroyNow(static_cast<SceneObject*>(it)); });
    };
    const auto keep = [](auto value) { return User(std::make_shared<decltype(value)>(std::move(value))); };
    const std::pair<const char*, std::function<User()>> users[] = {
        {"a handle", [&] { return keep(Handle(resources.Load<Tune>("tune"))); }},
        {"an operation", [&] { return keep(AssetReference("tune").Load<Tune>()); }},
        {"a callback", [&] { return keep(std::function([tune = Handle(resources.Load<Tune>("tune"))] {})); }},
        {"a part of a template", [&] { return keep(Handle(resources.Load<SceneObject>("player")->Child(0))); }},
        {"a template's copy", [&] { return live(Copy(*resources.Load<SceneObject>("player"))); }},
        {"a field of a copy", [&] { return live(Copy(*resources.Load<SceneObject>("band"))); }},
        {"an object's own list",
            [&] {
                Player& player = SceneObject::Create("Player").Add<Player>();
                // Taken is no described field, so this row shows that a handle counts as a use
                // without a description.
                player.Taken.emplace_back(resources.Load<Tune>("tune"));
                return live(player.Object());
            }},
        {"a routine",
            [&] {
                Player& player = SceneObject::Create("Player").Add<Player>();
                player.StartRoutine(Player::Hold(resources.Load<Tune>("tune")));
                return live(player.Object());
            }},
    };
    for (const auto& [name, use] : users) {
        SCOPED_TRACE(name);
        User user = use();
        // Unused assets are kept for fewer than 20 frames, so 30 frames would be enough to lose
        // the tunes if the user didn't count.
        Pass(world, 30);
        EXPECT_EQ(Tune::Count, 2);
        // Only the number is stored, not the pointer, so the test doesn't become a user itself.
        const int id = resources.Load<Tune>("tune")->Id();
        Pass(world, 30);
        EXPECT_EQ(resources.Load<Tune>("tune")->Id(), id);
        user.reset();
        Pass(world, 10);
        EXPECT_EQ(Tune::Count, 0);
    }

    // A template stays loaded while its copies live.
    const SceneObject* player = resources.Load<SceneObject>("player");
    const int id = player->Id();
    Copy(*player);
    Pass(world, 30);
    EXPECT_EQ(resources.Load<SceneObject>("player")->Id(), id);
}

TEST(Resources, ShareTheTextureOfTheirSprites)
{
    TestWorld world;
    world.UseContent();
    world.Part<SceneDrawer>();
    Resources& resources = world.Resources();
    auto& first = SceneObject::Create("First").Add<SpriteRenderer>();
    auto& second = SceneObject::Create("Second").Add<SpriteRenderer>();
    first.SetSprite(resources.Load<Sprite>("tower-fire"));
    second.SetSprite(resources.Load<Sprite>("tower-cold"));
    const int texture = first.GetSprite()->GetTexture()->Id();
    ASSERT_EQ(second.GetSprite()->GetTexture()->Id(), texture);
    Destroy(&first.Object());
    Pass(world, 20);
    EXPECT_EQ(second.GetSprite()->GetTexture()->Id(), texture);
    Destroy(&second.Object());
    Pass(world, 20);
    // With both sprites gone the texture is dropped, and loading the sprite again has to bring a
    // texture with a new id.
    EXPECT_NE(resources.Load<Sprite>("tower-fire")->GetTexture()->Id(), texture);
}

TEST(Resources, LoadBesideTheGameInSlices)
{
    TestWorld world;
    AddTunes(world);
    std::string stage;
    for (int i = 0; i < 20; ++i) {
        world.AddFile("act" + std::to_string(i) + ".tree", "Act + Player first=tune");
        stage += "Act :act" + std::to_string(i) + "\n";
    }
    world.AddFile("stage.tree", stage + "Band :band Player.first=tune\nSolo + Player first=solo\n");
    world.AddFile("solo.tree", "+ Tune");
    world.Scenes().SetList({"stage"});
    // With no time granted, loading falls into many small steps, which the check for more than 10
    // progress values needs.
    world.Resources().SetLoadingTime(0);

    const auto load = world.Scenes().Load("stage");
    const auto single = AssetReference("last").Load<Tune>();
    std::vector<float> progress {0};
    Handle<Tune> early;
    bool isSingleFirst = false;
    while (!load->IsDone()) {
        world.Frame();
        // Stays true once a frame has shown the single asset ready while the scene, requested
        // before it, was still loading.
        isSingleFirst = isSingleFirst || (single->IsDone() && !load->IsDone());
        // Twenty acts, Band and Solo bring one Player each, 22 in all. Until the load is done none
        // may be found, so a half-built scene never shows.
        EXPECT_EQ(world.Scenes().FindAll<Player>().Count(), load->IsDone() ? 22 : 0);
        if (load->Progress() != progress.back())
            progress.push_back(load->Progress());
        // Two changes after the initial 0 mean that the load is under way, so this direct Load
        // meets a tune the scene needs too. Both must end up with the same object.
        if (progress.size() == 3 && !early)
            early = world.Resources().Load<Tune>("tune");
        std::this_thread::yield();
    }
    EXPECT_EQ(world.Scenes().FindObject("Band")->Get<Player>()->First, early);
    EXPECT_GT(progress.size(), 10u);
    EXPECT_TRUE(std::is_sorted(progress.begin(), progress.end()));
    EXPECT_EQ(progress.back(), 1);
    EXPECT_TRUE(isSingleFirst);
    // Solo's tune needs 20 calls of WarmUp, so the load may not report its end before they are
    // through.
    EXPECT_TRUE(world.Scenes().FindObject("Solo")->Get<Player>()->First->IsWarm());

    // Later loads of scenes don't overtake it.
    world.Scenes().Load("stage");
    const auto unload = world.Scenes().Unload("stage");
    while (!unload->IsDone())
        world.Frame();
    EXPECT_FALSE(unload->HasFailed());
    EXPECT_EQ(world.Scenes().LoadedCount(), 1);
}
