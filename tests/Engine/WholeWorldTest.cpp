/*
 * Takes a small game through loading, five frames, a tap and another frame, twice in each of two
 * worlds made one after the other. The expectations at the end matter less than the run itself:
 * scenes and worlds go while a routine, a sound, an animation and freshly copied objects are still
 * at work.
 */
#include "Engine/Animation/Animator.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Core/Routine.h"
#include "Engine/Data/Describe.h"
#include "Engine/Drawing/PaintedWorld.h"
#include "Engine/Pointer/Finger.h"

using namespace Engine;

namespace {

/// Does a bit of everything in every frame.
class Busy : public Component {
    DESCRIBED_CLASS(Busy, Component);

protected:
    void OnWake() override { StartRoutine(Blink(this)); }
    void OnStart() override { Object().Require<AudioSource>().Play(); }
    void OnFrame() override
    {
        // The copy of the frame before goes first, so that copies don't pile up.
        Destroy(_last.Get());
        _last = Copy(*_shot, &Object());
    }

private:
    // Static, with a handle as its parameter, so the coroutine keeps a handle across frames and
    // not a raw this. Even passes hide the title, odd ones show it, and the loop has no end of its
    // own.
    static Routine Blink(Handle<Busy> self)
    {
        for (int i = 0;; ++i) {
            self->Object().FindChild("Title")->SetActive(i % 2);
            co_yield NextFrame();
        }
    }

    Handle<SceneObject> _shot;
    Handle<SceneObject> _last;
};

DESCRIBE_CLASS(Busy)
{
    describe.Field("shot", &Busy::_shot);
}

} // namespace

/// The address sanitizer watches it.
TEST(World, CanBeMadeAgain)
{
    for (int run = 0; run < 2; ++run) {
        PaintedWorld world({160, 90});
        world.AddFile("shot.tree", "Shot + SpriteRenderer sprite=dragon\n    Sparks + ParticleSystem sprite=spark\n");
        world.AddFile("moves.tree", "+ Animations states={Turn={loop=true curves={rotation=0:0,1:360}}}");
        world.AddFile("battle.tree", R"(
Eye + Camera size=5
Field + Busy shot=:shot + AudioSource
    Title + WorldText text="Wave 1"
    Monster position=2,0 + SpriteRenderer sprite=dragon + Animator animations=moves
Screen + Canvas + CanvasScaler + PointerRaycaster
    :list
        .Content
            Play size=300,150 + Image sprite=button-yellow + PlainButton
                Label + CanvasText text=Play
            Loud size=90 + Image sprite=well + Toggle on=true
)");
        Scenes& scenes = world.Scenes();
        scenes.SetList({"battle"});
        for (int visit = 0; visit < 2; ++visit) {
            scenes.Load("battle");
            for (int frame = 0; frame < 5; ++frame)
                world.Frame();
            Finger(world).Tap({80, 60});
            EXPECT_GE(world.Part<Painter>().Items().size(), 2u);
            // The second visit stays loaded, so the count below is 1 and the world is destroyed
            // with a scene still in it.
            if (visit == 0)
                scenes.Unload("battle");
            world.Frame();
        }
        EXPECT_EQ(scenes.LoadedCount(), 1);
    }
}
