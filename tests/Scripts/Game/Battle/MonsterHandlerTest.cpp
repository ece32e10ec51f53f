/*
 * Drives the handler of a monster through hits, death, resurrection and removal, as the simulation
 * would, and checks the animation, the health bar and the return of the object. The fixture shows
 * one monster at a time through Appear. It also serves as the monster's animation handler, where
 * it merely counts the numbers that would be shown. Returned counts the objects given back, so the
 * tests reset it when they start with another monster.
 */
#include "Game/Battle/Objects/Monsters/MonsterHandler.h"

#include "BattleFigures.h"
#include "Game/Animation/AnimationId.h"
#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "QorCore/LogRecorder.h"

namespace Client {

using namespace GameLogic;

namespace {

class Monsters : public BattleFigures, IBattleAnimationHandler {
protected:
    Monsters()
    {
        // Set before the first monster appears, because its handler is given these records.
        Records->ResurrectionEffectTemplate = Records->MissingBattleEffectTemplate;
        Appear(MonsterConfigId("boar"));
    }

    // Replaces the definition, the object and the handler of the monster before. The tests end
    // that one first, so that its object is free again.
    void Appear(const MonsterConfigId& id)
    {
        Definition = New<MonsterDefinition>(
            *Rules->Battle->Monsters[id], 1, 1, Fix::One, Fix::One, Fix::One, false, *Rules, nullptr);
        Object = Take<MonsterObject>(Records->MonsterObject);
        Handler = Object->Initialize(*Definition, *Records, Time, {}, *this, GiveBack(*Object, Records->MonsterObject));
    }

    Engine::Handle<MonsterObject> Object;
    std::unique_ptr<MonsterHandler> Handler;
    // Damage and healing are counted together.
    int Numbers = 0;

    // Kept beyond Appear, since the test of all kinds reads the properties from it.
    Ref<MonsterDefinition> Definition;

private:
    void ShowDamage(int, DamageType, FixVector2, const HitModifiers&) override { ++Numbers; }
    void ShowHealing(int, FixVector2) override { ++Numbers; }
    void ShowGeneralText(const std::string&, FixVector2, const Engine::Color&) override { }
    void PlayBattleEffect(const BattleEffect&, Engine::Vector2) override { }
    void PlayDangerAreaHitAnimation(Engine::Vector2) override { }
};

} // namespace

TEST_F(Monsters, DieOnceUntilTheyComeBack)
{
    // Ends the boar that the constructor made. Returned is reset after that, so that only the
    // snowman counts.
    Handler->Terminate();
    Returned = 0;
    Appear(MonsterConfigId("snowman"));
    ResurrectionMonsterPropertyConfiguration resurrection;
    resurrection.HealthMultiplier = Fix::Half;
    IActivePropertyView& property = Handler->CreateActiveProperty(resurrection);
    EXPECT_TRUE(Object->IsPlayingAnimationState(AnimationId::Walk));

    // The greatest opacity among the parts of the health bar. It is 0 only if each part is
    // invisible: parts with 0 and 0.8 give 0.8.
    const auto health = [&] {
        float alpha = 0;
        for (const auto* part : Object->Object().FindChild("Health")->GetAllInChildren<Engine::SpriteRenderer>())
            alpha = std::max(alpha, part->GetColor().A);
        return alpha;
    };
    Handler->Hit(5, DamageType::Fire, HitSourceType::Direct, {}, 0, 5, {});
    // The simulation calls it in each tick while the monster is pushed.
    for (int i = 0; i < 10; ++i) {
        // With false the monster may still come back, while the deaths with true below are final
        // and return the object.
        Handler->Die(CauseOfDeath::Tower, false);
        Wait(0.1);
    }
    EXPECT_TRUE(Object->IsPlayingAnimationState(AnimationId::Death));
    // If each of the ten calls started the animation anew, only the last 0.1 seconds of it would
    // have been played by now.
    EXPECT_GT(Object->GetAnimator()->NormalizedTime(), 0.5f);
    EXPECT_EQ(health(), 0);
    // Half of the deaths mirror the figure.
    Object->Object().SetLocalScale({-1, 1, 1});

    // Has to undo what death left behind: the hidden health bar, the mirrored figure and the last
    // animation.
    property.Resurrect();
    Wait(2);
    EXPECT_GT(health(), 0);
    EXPECT_EQ(Object->Object().LocalScale(), Engine::Vector3::One);
    EXPECT_TRUE(Object->IsPlayingAnimationState(AnimationId::Walk));
    // The object must stay with the monster through death and return, or another monster could
    // take it meanwhile.
    EXPECT_EQ(Returned, 0);

    Handler->Die(CauseOfDeath::Tower, true);
    Wait(2);
    EXPECT_EQ(Returned, 1);
}

TEST_F(Monsters, IgnoreTheBattleAfterTheirEnd)
{
    const BomberMonsterPropertyConfiguration bomber;
    IActivePropertyView& property = Handler->CreateActiveProperty(bomber);
    Handler->Hit(5, DamageType::Fire, HitSourceType::Direct, {}, 10, 15, {});
    // Proves that a hit on a living monster is counted, without which the same check at the end
    // would say nothing.
    EXPECT_EQ(Numbers, 1);
    Handler->Die(CauseOfDeath::Tower, true);
    Wait(1);
    // The calls below matter only if the handler has really ended, so the test stops here
    // otherwise.
    ASSERT_TRUE(Handler->IsTerminated());

    Handler->Hit(5, DamageType::Fire, HitSourceType::Direct, {}, 0, 15, {});
    Handler->UpdateCrosshairMarks(1);
    Handler->Push();
    Handler->Recover();
    // A second death, like the Terminate below, must not give the object back again: Returned
    // would become 2.
    Handler->Die(CauseOfDeath::DangerArea, true);
    property.Tick();
    property.Immune();
    Handler->Terminate();
    EXPECT_EQ(Numbers, 1);
    EXPECT_EQ(Returned, 1);
}

/// Otherwise dead monsters would stay on the road, and their pool would run empty.
TEST_F(Monsters, OfAllKindsAreGivenBackAfterTheirDeath)
{
    // The constructor's boar is not part of the loop and would keep its object.
    Handler->Terminate();
    // Sounds are missing, since only battles load them.
    QorCore::LogRecorder log;
    for (const MonsterConfigId& id : Rules->Battle->Monsters.Keys()) {
        SCOPED_TRACE(id.ToString());
        EXPECT_NE(&Records->GetMonsterData(id).GetTemplate(), Records->MissingMonsterTemplate.Get());
        Returned = 0;
        Appear(id);
        const bool splits = GLH::Any(Definition->Properties,
            [](const auto& property) { return property->GetMonsterPropertyType() == MonsterPropertyType::Splitting; });
        // The split has to come before the death, which then shows the splitting animation instead
        // of the usual one.
        if (splits)
            Handler->CreateActiveProperty(SplittingMonsterPropertyConfiguration()).Split();
        Handler->Die(CauseOfDeath::Tower, true);
        EXPECT_TRUE(Object->IsPlayingAnimationState(splits ? AnimationId::Split : AnimationId::Death));
        Wait(3);
        EXPECT_EQ(Returned, 1);
    }
}

} // namespace Client
