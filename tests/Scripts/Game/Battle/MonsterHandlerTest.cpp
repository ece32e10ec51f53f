#include "Game/Battle/Objects/Monsters/MonsterHandler.h"

#include "Authoring/AuthoredConfiguration.h"
#include "BattleClock.h"
#include "Game/Animation/AnimationId.h"
#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "QorCore/Pools/PoolManager.h"

namespace Client {

namespace {

class Monsters : public BattleClock, IBattleAnimationHandler {
protected:
    Monsters()
    {
        World.UseContent();
        Engine::SceneObject::Create("Persistent");
        _records = World.Resources().Load<BattleClientConfiguration>("Configuration/Battle/BattleConfig");
        _records->ResurrectionEffectTemplate = _records->MissingBattleEffectTemplate;
        _boar = New<MonsterDefinition>(*_game->Battle->Monsters[MonsterConfigId("boar")], 1, 1, Fix::One, Fix::One,
            Fix::One, false, *_game, nullptr);
        const auto& prefab = _records->MonsterObject->Require<MonsterObject>();
        Object
            = QorCore::PoolManager::GetFromPool(prefab, Engine::SceneObject::Create("Field"), {}, Engine::Quaternion());
        Handler = Object->Initialize(*_boar, *_records, Time, {}, *this, [this] { ++Returned; });
    }

    void Wait(double seconds)
    {
        for (; seconds > 0; seconds -= 0.05)
            World.Frame(0.05);
    }

    Engine::Handle<MonsterObject> Object;
    std::unique_ptr<MonsterHandler> Handler;
    int Returned = 0;
    int Numbers = 0;

private:
    void ShowDamage(int, DamageType, FixVector2, const HitModifiers&) override { ++Numbers; }
    void ShowHealing(int, FixVector2) override { ++Numbers; }
    void ShowGeneralText(const std::string&, FixVector2, const Engine::Color&) override { }
    void PlayBattleEffect(const BattleEffect&, Engine::Vector2) override { }
    void PlayDangerAreaHitAnimation(Engine::Vector2) override { }

    const Ref<LogicConfiguration> _game = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    Engine::Handle<BattleClientConfiguration> _records;
    Ref<MonsterDefinition> _boar;
};

} // namespace

TEST_F(Monsters, DieOnceUntilTheyComeBack)
{
    ResurrectionMonsterPropertyConfiguration resurrection;
    resurrection.HealthMultiplier = Fix::Half;
    IActivePropertyView& property = Handler->CreateActiveProperty(resurrection);
    EXPECT_TRUE(Object->IsPlayingAnimationState(AnimationId::Walk));

    // The simulation tells it in every tick while the monster is pushed.
    for (int i = 0; i < 5; ++i) {
        Handler->Die(CauseOfDeath::Tower, false);
        Wait(0.1);
    }
    EXPECT_TRUE(Object->IsPlayingAnimationState(AnimationId::Death));
    EXPECT_GT(Object->GetAnimator()->NormalizedTime(), 0.5f);

    property.Resurrect();
    Wait(2);
    EXPECT_TRUE(Object->IsPlayingAnimationState(AnimationId::Walk));
    EXPECT_EQ(Returned, 0);

    Handler->Die(CauseOfDeath::Tower, true);
    Wait(1);
    EXPECT_EQ(Returned, 1);
}

TEST_F(Monsters, IgnoreTheBattleAfterTheirEnd)
{
    const BomberMonsterPropertyConfiguration bomber;
    IActivePropertyView& property = Handler->CreateActiveProperty(bomber);
    Handler->Hit(5, DamageType::Fire, HitSourceType::Direct, {}, 10, 15, {});
    EXPECT_EQ(Numbers, 1);
    Handler->Die(CauseOfDeath::Tower, true);
    Wait(1);
    ASSERT_TRUE(Handler->IsTerminated());

    Handler->Hit(5, DamageType::Fire, HitSourceType::Direct, {}, 0, 15, {});
    Handler->UpdateCrosshairMarks(1);
    Handler->Push();
    Handler->Recover();
    Handler->Die(CauseOfDeath::DangerArea, true);
    property.Tick();
    property.Immune();
    Handler->Terminate();
    EXPECT_EQ(Numbers, 1);
    EXPECT_EQ(Returned, 1);
}

} // namespace Client
