/*
 * Runs single monsters tick by tick and checks what each kind of property does to them: hiding,
 * exploding, healing, resurrecting, splitting, teleporting and calling others. A test first adds a
 * property to the ogre or another definition, then spawns from it, and advances only the monsters
 * it passes to Tick. Spawned collects the monsters in order of appearance, and the shared Random
 * lets a test prove that nothing was drawn.
 */
#include "../Battle/Simulation/MonsterFixture.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"

using namespace GameLogic;

namespace {

// Gives each test a fresh ogre with 100 health, to which it adds the property in question before
// spawning.
class MonsterProperties : public MonsterFixture {
protected:
    const Ref<PathingMonsterConfiguration> Ogre = AddMonster("ogre");

    /// The number of monsters besides the first one.
    int Minions() const { return int(Spawned.size()) - 1; }

    static void Kill(MonsterEntity& monster)
    {
        // The damage is far above the health of the ogre, so one hit is enough.
        TestHitSource source(NoSuid.ToInt());
        monster.TryHit(source, {.BaseAmount = 1000}, false);
    }
};

/// Records the calls to the view of a property.
class PropertyView final : public IMonsterView, public IActivePropertyView {
public:
    std::string Seen;

    // Returning itself puts the calls to the monster's view and to the property's view into one
    // string, which shows their order across both.
    IActivePropertyView& CreateActiveProperty(const MonsterPropertyConfiguration&) override { return *this; }
    void Halt() override { Seen += "halt "; }
    void Recover() override { Seen += "recover "; }
    void Spawn(int duration) override { Seen += "spawn" + std::to_string(duration) + " "; }
};

} // namespace

TEST_F(MonsterProperties, GhostsComeAndGo)
{
    const auto property = AddProperty<GhostMonsterPropertyConfiguration>(*Ogre);
    property->ImmunityPeriodTicks = 30;
    property->VulnerabilityPeriodTicks = 20;
    PathingMonsterEntity& ghost = Spawn(*Ogre);
    std::vector<int> changes;
    // The ghost starts out visible for 20 ticks and then hides for 30, until tick 50. Since tick
    // 50 already counts as visible, only 19 more follow before it hides at 69, and 30 later it is
    // back at 99.
    for (int tick = 1; tick < 100; ++tick) {
        const bool before = ghost.CanBeTargeted();
        Tick(ghost);
        if (ghost.CanBeTargeted() != before)
            changes.push_back(tick);
    }
    EXPECT_EQ(changes, (std::vector<int> {20, 50, 69, 99})) << "The tick in which it appears counts already";
}

TEST_F(MonsterProperties, BombersExplode)
{
    AddProperty<BomberMonsterPropertyConfiguration>(*Ogre)->LifetimeTicks = 5;
    PathingMonsterEntity& bomber = Spawn(*Ogre);
    // A lifetime of 5 means that the fifth tick is the last: after four the bomber still lives.
    Tick(bomber, 4);
    EXPECT_FALSE(bomber.Done);
    Tick(bomber);
    EXPECT_TRUE(bomber.Done);
}

TEST_F(MonsterProperties, HealersHealWhoIsNear)
{
    PathingMonsterEntity& near = Spawn(*Ogre);
    // Places this ogre outside the healer's range of two, while the other one and the healer share
    // the default position.
    PathingMonsterEntity& far = Spawn(*Ogre, {}, FixVector2::FromInt(5, 18));
    const auto shaman = AddMonster("shaman");
    const auto property = AddProperty<HealerMonsterPropertyConfiguration>(*shaman);
    property->IntervalTicks = 3;
    property->Range = Fix::Two;
    property->HealingAmount = 10;
    PathingMonsterEntity& healer = Spawn(*shaman);
    TestHitSource source;
    for (MonsterEntity* monster : {&near, &far})
        monster->TryHit(source, {.BaseAmount = 50}, false);
    // With an interval of 3 the healer does nothing in its first two ticks. It heals 10 in the
    // third and again in the sixth, which takes the near ogre from 50 to 60 and 70.
    Tick(healer, 2);
    EXPECT_EQ(near.Health(), 50);
    Tick(near);
    Tick(healer);
    EXPECT_EQ(near.Health(), 60);
    Tick(near);
    Tick(healer, 3);
    EXPECT_EQ(near.Health(), 70);
    EXPECT_EQ(far.Health(), 50);
}

TEST_F(MonsterProperties, TheResurrectedLoseTheirPoison)
{
    const auto property = AddProperty<ResurrectionMonsterPropertyConfiguration>(*Ogre);
    property->HealthMultiplier = Fix::Half;
    property->Chance = Fix::One;
    property->MaxAmount = 1;
    property->DurationTicks = 3;
    StatusEffectConfiguration poison;
    // Three attributes of 60 damage each are more than needed: the first leaves 40 of 100 health
    // and the second kills. Death has to end the effect while its attributes are still being gone
    // through.
    for (int i = 0; i < 3; ++i) {
        const auto attribute = New<DamageOverTimeStatusEffectAttributeConfiguration>();
        attribute->Damage = {List<int> {60}};
        attribute->DamageIntervalTicks = 2;
        attribute->DurationTicks = IntMergeRankStat {List<int> {100}};
        poison.Attributes.Add(attribute);
    }
    PathingMonsterEntity& monster = Spawn(*Ogre);
    TestHitSource source;
    monster.TryHit(source, {.StatusEffect = &poison}, false);
    Tick(monster, 3);
    EXPECT_EQ(monster.Health(), 0) << "The second of three poisons kills, and none is left for the third";
    // A monster waiting for its resurrection has no health but is not done, so it must not be
    // removed yet.
    EXPECT_FALSE(monster.Done);
    Tick(monster, 3);
    EXPECT_EQ(monster.Health(), 50);
    // The poison would last 100 ticks, so unchanged health after 20 more shows that it did not
    // survive the death.
    Tick(monster, 20);
    EXPECT_EQ(monster.Health(), 50);

    const int64_t state = Random.GetState();
    Kill(monster);
    EXPECT_TRUE(monster.Done);
    // The first death, which led to the resurrection, is not counted.
    EXPECT_EQ(Deaths, 1);
    EXPECT_EQ(Random.GetState(), state) << "Nothing is drawn once the last life is spent";
}

TEST_F(MonsterProperties, SplittingMonstersLeaveMinions)
{
    AddMonster("imp");
    const auto property = AddProperty<SplittingMonsterPropertyConfiguration>(*Ogre);
    property->SpawningMonster = MonsterConfigId("imp");
    property->Amount = 4;
    Kill(Spawn(*Ogre));
    EXPECT_EQ(Minions(), 4);
    EXPECT_TRUE(Spawned[1]->IsMinion);
    EXPECT_EQ(Spawned[1]->BaseDefinition->Id, MonsterConfigId("imp"));
    // Spawned now holds the first ogre, its four imps and this second ogre, so Minions gives five.
    // Any imps left at the castle would raise that number.
    EXPECT_EQ(Spawn(*Ogre).HitCastle(), 1);
    EXPECT_EQ(Minions(), 5) << "Whoever reaches the castle leaves none";
}

TEST_F(MonsterProperties, TeleportedMonstersBeginFartherOn)
{
    const auto property = AddProperty<TeleportMonsterPropertyConfiguration>(*Ogre);
    // With equal bounds there is no distance to choose, so the generator must keep its state.
    property->MinDistance = property->MaxDistance = Fix::FromInt(5);
    const int64_t state = Random.GetState();
    EXPECT_NEAR(Spawn(*Ogre).Position.GetY().Double(), 13, 0.01);
    EXPECT_EQ(Random.GetState(), state);
}

TEST_F(MonsterProperties, SpawningMonstersCallOthersRowByRow)
{
    AddMonster("imp")->PveDetails->Amount = 5;
    MonsterGroupConfiguration imps = MakeGroup("imp");
    // Five imps in rows of two make 2, 2 and 1. The phase begins at tick 20, the delay of 2 puts
    // the first row at 22, and the interval of 3 puts the others at 25 and 28.
    imps.Formation = New<MonsterGroupFormation>();
    imps.Formation->Width = 2;
    imps.Formation->SpawnIntervalSubTicks = Fix::FromInt(3);
    imps.DelaySubTicks = Fix::Two;
    const auto property = AddProperty<SpawningMonsterPropertyConfiguration>(*Ogre);
    property->Phases.emplace_back().Groups = {imps};
    property->Phases[0].IntervalTicks = 20;
    property->Phases.emplace_back().Groups = {imps};
    property->Phases[1].HealthPercentage = Fix::Half;

    PropertyView view;
    // Must be set before Spawn, which hands the view to the new monster.
    NextView = &view;
    PathingMonsterEntity& monster = Spawn(*Ogre);
    std::string minions;
    for (int tick = 1; tick <= 30; ++tick) {
        const int before = Minions();
        Tick(monster);
        if (Minions() > before)
            minions += std::to_string(tick) + ":" + std::to_string(Minions() - before) + " ";
    }
    EXPECT_EQ(minions, "22:2 25:2 28:1 ");
    EXPECT_EQ(view.Seen, "halt spawn5 recover ");

    view.Seen.clear();
    TestHitSource source;
    source.Push = FixVector2::Up;
    // This leaves 50 of 100 health, which makes the second phase due, but the push holds it back
    // for all of the 12 ticks.
    monster.TryHit(source, {.BaseAmount = 50}, false);
    Tick(monster, 12);
    EXPECT_EQ(Minions(), 5) << "A monster that is pushed calls nobody";
    monster.TryHit(source, {.BaseAmount = 10}, false);
    TestHitSource other(1);
    // The last hit comes from another source that does not push, and now the phase that was held
    // back begins with a halt and a call.
    monster.TryHit(other, {.BaseAmount = 10}, false);
    Tick(monster, 3);
    EXPECT_EQ(view.Seen, "recover halt spawn5 ");
    // The source gets its push only after its hit, while the monster is busy calling, and this
    // must not count as being pushed.
    other.Push = FixVector2::Up;
    Tick(monster, 2);
    EXPECT_FALSE(monster.IsBeingPushed());
}

TEST_F(MonsterProperties, AMonsterWithoutAnyDuePhaseWalksOn)
{
    AddMonster("imp")->PveDetails->Amount = 50;
    const auto property = AddProperty<SpawningMonsterPropertyConfiguration>(*Ogre);
    property->Phases.emplace_back().Groups = {MakeGroup("imp")};
    property->Phases.emplace_back().Groups = {MakeGroup("imp")};
    property->Phases[1].HealthPercentage = Fix::Half;
    property->Phases[1].TimeTicks = 1000;
    PathingMonsterEntity& monster = Spawn(*Ogre);
    // The first phase has no conditions, so it is due at once and halts the monster as soon as it
    // is spawned.
    EXPECT_EQ(monster.State(), MonsterStateType::Halted);
    TestHitSource source;
    // At 40 of 100 health the second phase meets its health condition but not its time of 1000
    // ticks. The monster must then leave the halted state instead of waiting for that time.
    monster.TryHit(source, {.BaseAmount = 60}, false);
    Tick(monster);
    EXPECT_EQ(monster.State(), MonsterStateType::Pathing);
}
