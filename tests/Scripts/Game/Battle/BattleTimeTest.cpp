/*
 * Checks how a battle's clock turns the time of frames into ticks, and how tweens, moving objects
 * and animations follow it. The BattleClock fixture supplies the clock, the battle and the
 * recorded speeds. A tick lasts 0.1 seconds, and the numbers below follow from that: what is left
 * of a tick is carried on as a phase from 0 to 1, which places objects between two ticks.
 */
#include "BattleClock.h"
#include "Engine/Data/Describe.h"
#include "Game/Animation/AnimationId.h"
#include "Game/Battle/Objects/BattleEffect.h"
#include "Game/Battle/Objects/InterpolatedObject.h"

#include <gmock/gmock.h>

namespace Client {

using namespace Support;
using Engine::Vector2;
using Engine::Vector3;

// The smallest concrete InterpolatedObject: it only has to say where its animator is.
class TestObject final : public InterpolatedObject {
    DESCRIBED_CLASS(TestObject, InterpolatedObject);

public:
    Engine::Handle<Engine::Animator> GetAnimator() const override { return Object().Get<Engine::Animator>(); }
};
DESCRIBE_CLASS(TestObject) { }

TEST_F(BattleClock, MakesTicksOfFramesWhileTheBattleGoesOn)
{
    // Before the start, even a whole second yields no tick and announces no speed.
    EXPECT_EQ(Time->GetPendingTicks(1), 0);
    EXPECT_TRUE(Speeds.empty());
    Battle->Start();
    // Half a tick yields nothing yet, and the second half completes it, which leaves a phase of 0.
    EXPECT_EQ(Time->GetPendingTicks(0.05f), 0);
    EXPECT_EQ(Time->GetPendingTicks(0.05f), 1);
    EXPECT_EQ(Time->TickPhase(), 0);

    // The phase is kept in a pause.
    Time->GetPendingTicks(0.075f);
    Time->PlayerPause(true);
    EXPECT_EQ(Time->GetPendingTicks(5), 0);
    EXPECT_EQ(Time->DeltaTimeSeconds(), 0);
    EXPECT_FLOAT_EQ(Time->TickPhase(), 0.75f);
    Time->PlayerPause(false);
    // The kept 0.75 and another 0.3 make 1.05 ticks, so one is due. Without the kept phase there
    // would be none.
    EXPECT_EQ(Time->GetPendingTicks(0.03f), 1);
    EXPECT_THAT(Speeds, testing::ElementsAre(1, 0, 1));
}

TEST_F(BattleClock, RunsAlikeAtEveryFrameRate)
{
    Battle->Start();
    for (const int rate : {15, 30, 60, 144}) {
        const int before = Battle->CurrentTick();
        // Five seconds are 75 frames at 15 and 720 at 144 per second. Both have to give about 50
        // ticks, as no fraction may get lost.
        for (int frame = 0; frame < 5 * rate; ++frame)
            Frame(1 / float(rate));
        EXPECT_NEAR(Battle->CurrentTick() - before, 50, 1) << rate;
    }
}

TEST_F(BattleClock, TweensInSecondsOfTheBattle)
{
    Battle->Start();
    std::vector<float> phases;
    Engine::Component& owner = Engine::SceneObject::Create("Owner").Add<BattleEffect>();
    owner.StartRoutine(Time->Tween(0.4f, [&](float phase) { phases.push_back(phase); }));
    Frame(0.2f);
    World.Frame();
    Time->PlayerPause(true);
    Frame(1);
    World.Frame();
    Time->PlayerPause(false);
    Frame(0.3f);
    World.Frame();
    World.Frame();
    // The tween sees 0, 0.2, 0.2 and 0.5 of its 0.4 seconds. The last is cut to 1, and the frame
    // after it adds no entry.
    EXPECT_THAT(phases, testing::Pointwise(testing::FloatNear(1e-5f), {0.f, 0.5f, 0.5f, 1.f}));
}

TEST_F(BattleClock, MovesObjectsBetweenTheirLastTwoPlaces)
{
    Battle->Start();
    auto& object = Engine::SceneObject::Create("Monster").Add<TestObject>();
    object.Initialize(Time, {7, 7});
    // The pool hands it out again.
    object.Initialize(Time, {0, 0});
    // 0.125 seconds are one tick and a phase of 0.25. A quarter of the way from (0, 0) to (4, 8)
    // is (1, 2), while a start left over at (7, 7) would give (6.25, 7.25).
    Time->GetPendingTicks(0.125f);
    object.UpdatePosition(FixVector2::FromInt(4, 8));
    Battle->Tick();
    object.InterpolatePosition();
    EXPECT_EQ(object.Object().Position(), Vector3(1, 2));

    // The entity has ended, so its object gets no more positions.
    Battle->Tick();
    // The phase rises to 0.75, which would mean (3, 6) if the object still moved.
    Time->GetPendingTicks(0.05f);
    object.InterpolatePosition();
    EXPECT_EQ(object.Object().Position(), Vector3(1, 2));
}

TEST_F(BattleClock, FitsAnimationsToTicks)
{
    // Idle lasts one second and Attack two, and only Attack has a speed that can be changed.
    World.AddFile("moves.tree",
        "+ Animations states={Idle={curves={scale.x=0:1,1:1}} Attack={speedBy=StateSpeedMultiplier0 "
        "curves={scale.x=0:1,2:2}}}");
    World.AddFile("figure.tree", "Figure + TestObject + Animator animations=moves");
    auto& object = Copy(*World.Resources().Load<TestObject>("figure"));
    object.BattleObject::Initialize(Time);
    // Ten ticks are one second. Shortening never stretches, so 40 ticks leave the clip at 2
    // seconds, whereas a perfect fit slows it to 4. With 0 ticks the clip keeps its own length.
    const struct {
        AnimationDurationType Type;
        int Ticks;
        double Seconds;
    } cases[] = {
        {AnimationDurationType::AnimationClip, 10, 2},
        {AnimationDurationType::ShortenIfTooLong, 10, 1},
        {AnimationDurationType::ShortenIfTooLong, 40, 2},
        {AnimationDurationType::FitPerfectly, 40, 4},
        {AnimationDurationType::FitPerfectly, 0, 2},
    };
    for (const auto& [type, ticks, seconds] : cases) {
        bool isDone = false;
        object.PlayAnimationState(
            AnimationId::Attack, 0, [&] { isDone = true; }, {}, type, ticks);
        EXPECT_TRUE(object.IsPlayingAnimationState(AnimationId::Attack));
        double passed = 0;
        // The limit of 10 seconds ends the loop if the callback never comes.
        for (; !isDone && passed < 10; passed += 0.05)
            World.Frame(0.05);
        EXPECT_NEAR(passed, seconds, 0.11) << Support::ToText(type) << " " << ticks;
    }

    // A paused battle stops it, and nothing of the last battle reaches it afterwards.
    Time->OnSpeedChanged.Fire(0);
    EXPECT_EQ(object.GetAnimator()->Speed(), 0);
    object.Terminate();
    // After Terminate the object no longer listens, so the speed stays at 0.
    Time->OnSpeedChanged.Fire(1);
    EXPECT_EQ(object.GetAnimator()->Speed(), 0);
}

} // namespace Client
