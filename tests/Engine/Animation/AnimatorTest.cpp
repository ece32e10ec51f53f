/*
 * Drives an Animator through a TestWorld: a test registers animations and a model as text trees,
 * copies the loaded model into the world, steps the time and compares the fields that the clips
 * moved. Figure is the animated component and records redraws, events and enabling. The steps
 * within a test build on each other, as each goes on from the state and time that the one before
 * left.
 */
#include "Engine/Animation/Animator.h"

#include "Engine/Allocations.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Color.h"
#include "Engine/TestWorld.h"

using namespace Engine;

namespace {

// Target and witness of the animations: curves reach its described fields, while the counters and
// the event text show which callbacks ran.
class Figure : public Component, public IAnimationEvents {
    DESCRIBED_CLASS(Figure, Component);

public:
    Color Tint = Color::White;
    std::string Face = "calm";
    int Redraws = 0;
    std::string Events;
    int Begun = 0;

    // The space behind each name keeps repeated and neighbouring events apart, so the text shows
    // order and count.
    void OnAnimationEvent(const std::string& name) override { Events += name + " "; }

protected:
    void OnEnable() override { ++Begun; }
    void OnAnimated() override { ++Redraws; }
};

DESCRIBE_CLASS(Figure)
{
    // These are the names that the curves use: Body.tint reaches Tint of the Figure on the child
    // Body.
    describe.Field("tint", &Figure::Tint).Field("face", &Figure::Face);
}

// A path leads from the object with the Animator through its children to a field, and keys are
// pairs of time and value. Attack has its last key at 1 s, so that is its length.
constexpr const char* Monster = R"(
+ Animations
    states =
        Idle = {loop=true curves={Body.position.y=0:0,1:2,2:0 Body.face=0:calm,1:happy}}
        Attack =
            curves =
                Body.rotation = 0:0,0.5:-40
                Body.tint = 0:#fff,1:#f00
                Body.Glow.active = 0:false,0.25:true
            events = 0:begin,0.75:hit,1:end
            speedBy = Haste
            next = [{to=Idle}]
        Rest = {length=1}
    fromAny = [{to=Attack on=Strike} {to=Rest on=Mood is=2}]
    secondStates = { Still={} Grow={curves={scale=0:1,1:3}} }
)";

// The Figure at the root receives the events, the one on Body is moved by the curves.
constexpr const char* Model = R"(
Monster + Animator animations=monster + Figure
    Body + Figure
        Glow
)";

} // namespace

TEST(Animator, FollowsItsStates)
{
    TestWorld world;
    world.AddFile("monster.tree", Monster);
    world.AddFile("model.tree", Model);
    SceneObject& object = Copy(*world.Resources().Load<SceneObject>("model"));
    Animator& animator = object.Require<Animator>();
    Figure& body = object.Child(0).Require<Figure>();
    const SceneObject& glow = body.Object().Child(0);

    world.Frame(0.25);
    EXPECT_EQ(animator.CurrentState(), Animator::IdOf("Idle"));
    EXPECT_FLOAT_EQ(animator.NormalizedTime(), 0.125f);
    EXPECT_EQ(animator.ClipLength(), 2);
    // The height changes in each of the next three frames, but the face only in the last, at 1 s.
    // One redraw is therefore expected, not three.
    body.Redraws = 0;
    for (int i = 0; i < 3; ++i)
        world.Frame(0.25);
    EXPECT_FLOAT_EQ(body.Object().LocalPosition().Y, 2);
    EXPECT_EQ(body.Face, "happy");
    EXPECT_EQ(body.Redraws, 1);

    // A trigger starts the attack, which returns the fields that the idle state had moved.
    animator.SetTrigger(Animator::IdOf("Strike"));
    // Haste doubles the pace of the attack: a frame of 0.25 s moves it on by 0.5 s, where the
    // rotation is -40, read back as 320, and the tint is half way from white to red.
    animator.SetFloat(Animator::IdOf("Haste"), 2);
    // Evaluating no time takes the transition only. The height still begins its blend at 2, while
    // the face and the active flag, which have no values in between, switch at once.
    animator.Evaluate(0);
    EXPECT_EQ(animator.CurrentState(), Animator::IdOf("Attack"));
    EXPECT_EQ(body.Object().LocalPosition().Y, 2);
    EXPECT_EQ(body.Face, "calm");
    EXPECT_FALSE(glow.IsActive());
    world.Frame(0.25);
    EXPECT_EQ(body.Object().LocalPosition().Y, 0);
    EXPECT_EQ(object.Get<Figure>()->Events, "begin ");
    EXPECT_NEAR(body.Object().LocalEulerAngles().Z, 320, 1e-3f);
    EXPECT_EQ(body.Tint, (Color {1, 0.5f, 0.5f, 1}));
    EXPECT_TRUE(glow.IsActive());
    // This frame passes the hit at 0.75 and reaches the end at 1, so both events come together and
    // the attack leads back to Idle.
    world.Frame(0.25);
    EXPECT_EQ(object.Get<Figure>()->Events, "begin hit end ");
    EXPECT_EQ(animator.CurrentState(), Animator::IdOf("Idle"));
    world.Frame(0.25);
    EXPECT_EQ(body.Tint, Color::White);

    // A number starts a transition, too, and the time of a looping clip goes on past its end.
    animator.SetInteger(Animator::IdOf("Mood"), 2);
    // Ten frames of 0.25 s give only 2.25 lengths of the one-second Rest, because the first of
    // them merely enters the state.
    for (int i = 0; i < 10; ++i)
        world.Frame(0.25);
    EXPECT_EQ(animator.CurrentState(), Animator::IdOf("Rest"));
    EXPECT_FLOAT_EQ(animator.NormalizedTime(), 2.25f);

    // The second layer runs beside the first.
    animator.Play("Grow", 1, 0.5f);
    animator.Evaluate(0);
    EXPECT_EQ(object.LocalScale(), Vector3(2, 2, 1));
    EXPECT_EQ(animator.CurrentState(), Animator::IdOf("Rest"));
    // Where allocations can't be counted there is no number, and the check passes by its default
    // of 0.
    EXPECT_EQ(AllocationsIn([&] { world.Frame(); }).value_or(0), 0);
}

TEST(Animator, DisablingResets)
{
    TestWorld world;
    world.AddFile("monster.tree", Monster);
    world.AddFile("model.tree", Model);
    SceneObject& object = Copy(*world.Resources().Load<SceneObject>("model"));
    Animator& animator = object.Require<Animator>();
    animator.Play("Grow", 1, 1);
    animator.Play("Attack");
    world.Frame(0.25);
    EXPECT_EQ(object.LocalScale().X, 3);

    object.SetActive(false);
    // Neither Play nor Evaluate has a lasting effect on an inactive object, but the trigger waits:
    // activation begins in Idle, and the next frame goes on to Attack.
    animator.Play("Attack");
    animator.Evaluate(1);
    animator.SetTrigger(Animator::IdOf("Strike"));
    EXPECT_EQ(object.LocalScale().X, 3);
    object.SetActive(true);
    EXPECT_EQ(animator.CurrentState(), Animator::IdOf("Idle"));
    world.Frame();
    EXPECT_EQ(animator.CurrentState(), Animator::IdOf("Attack"));
    EXPECT_EQ(object.LocalScale().X, 1);

    // With both settings on, disabling returns the scale to 1 but keeps Grow at its end, so the
    // first evaluation after enabling gives 3 again.
    animator.SetKeepState(true);
    animator.SetWriteDefaults(true);
    animator.Play("Grow", 1, 1);
    animator.Evaluate(0);
    animator.SetEnabled(false);
    EXPECT_EQ(object.LocalScale().X, 1);
    animator.SetEnabled(true);
    animator.Evaluate(0);
    EXPECT_EQ(object.LocalScale().X, 3);
    // An unknown state and a layer that doesn't exist must do no harm.
    animator.Play("Nothing");
    animator.Play("Idle", 7);
    animator.Rebind();
    EXPECT_EQ(object.LocalScale().X, 1);
    EXPECT_EQ(animator.CurrentState(), Animator::IdOf("Idle"));
}

TEST(Animator, WalksEvenlyFromWhereItBegins)
{
    TestWorld world;
    world.AddFile("road.tree", "+ Animations states={Walk={loop=true straight=true curves={position.x=0:0,4:8}}}");
    world.AddFile("walker.tree", "Walker + Animator animations=road start=1");
    const SceneObject& walker = Copy(*world.Resources().Load<SceneObject>("walker"));
    // The walk covers 8 units in 4 s. It begins at 1 s, where X is 2, and each frame adds 0.25 * 2
    // = 0.5.
    for (const float place : {2.5f, 3.f, 3.5f}) {
        world.Frame(0.25);
        EXPECT_FLOAT_EQ(walker.LocalPosition().X, place);
    }
}

TEST(Animator, GlidesFromStateToState)
{
    TestWorld world;
    world.AddFile("moves.tree", R"(
+ Animations
    states =
        Hop = {loop=true curves={position.y=0:0,0.5:1,1:0 rotation=0:-10,1:-10}}
        Die = {curves={position.y=0:0,0.2:0,0.4:2 scale=0:1,0.2:2}}
        Grow = {curves={scale=0:0,0.2:1}}
        Shrink = {blend=0.4 curves={scale=0:0.5,1:0.5}}
)");
    world.AddFile("boar.tree", "Boar + Animator animations=moves");
    SceneObject& boar = Copy(*world.Resources().Load<SceneObject>("boar"));
    Animator& animator = boar.Require<Animator>();
    // Moves the world on before it reads the height, so every check below also sets the clock for
    // the next.
    const auto heightAfter = [&](double seconds) {
        world.Frame(seconds);
        return boar.LocalPosition().Y;
    };
    // It wasn't drawn before, so it starts in the middle of its hop without a blend.
    animator.Play("Hop", 0, 0.5f);
    EXPECT_EQ(heightAfter(0), 1);
    EXPECT_EQ(heightAfter(0.25), 0.5);
    EXPECT_EQ(heightAfter(0.25), 0);
    heightAfter(0.25);
    EXPECT_EQ(heightAfter(0.25), 1);
    // The old pose fades out within 0.1 s. After 0.05 s half of the height of 1 and half of the
    // turn of -10 are left, the latter read as 355; after 0.1 s only the clip counts.
    animator.Play("Die");
    EXPECT_EQ(heightAfter(0), 1);
    EXPECT_NEAR(heightAfter(0.05), 0.5, 1e-4);
    EXPECT_NEAR(boar.LocalEulerAngles().Z, 355, 1e-3);
    // Fields that are at the clip's first value follow it exactly.
    EXPECT_EQ(boar.LocalScale().X, Curve::Through({{0, 1}, {0.2f, 2}}).Evaluate(0.05f));
    EXPECT_EQ(heightAfter(0.05), 0);
    EXPECT_EQ(heightAfter(0.3), 2);

    // A clip may begin away from the resting values, unless its state has a blend.
    animator.Play("Grow");
    world.Frame(0);
    EXPECT_EQ(boar.LocalScale().X, 0);
    world.Frame(0.3);
    animator.Play("Shrink");
    // Half of the 0.4 s blend from 1 to 0.5 gives 0.75.
    world.Frame(0.2);
    EXPECT_FLOAT_EQ(boar.LocalScale().X, 0.75f);
}

TEST(Animator, TheUpperLayerAloneMovesAField)
{
    TestWorld world;
    world.AddFile("moves.tree", R"(
+ Animations
    states = { Off={curves={Glow.active=0:false position.x=0:1,1:1}} Both={curves={position.x=0:1,1:1}} }
    secondStates =
        On = {length=0.5 curves={Body.Glow.active=0:true position.x=0:2,0.5:2} next=[{to=Still}]}
        Still = {}
)");
    world.AddFile("model.tree", "Model + Animator animations=moves\n    Body\n        Glow + Figure\n");
    SceneObject& model = Copy(*world.Resources().Load<SceneObject>("model"));
    const Figure& glow = model.Child(0).Child(0).Require<Figure>();
    // The lower layer says false and the upper one true for the same object. If the false ever got
    // through, the Figure would be enabled anew and this count would grow.
    const int begun = glow.Begun;
    for (int i = 0; i < 4; ++i)
        world.Frame(0.1);
    EXPECT_EQ(model.LocalPosition().X, 2);
    EXPECT_TRUE(glow.Object().IsActive());
    EXPECT_EQ(glow.Begun, begun);
    // After that the lower layer moves them again.
    world.Frame(0.1);
    // Six frames make 0.6 s, past the 0.5 s of On; Still has no curves to hold the fields.
    world.Frame(0.1);
    EXPECT_EQ(model.LocalPosition().X, 1);
    EXPECT_FALSE(glow.Object().IsActive());
}
