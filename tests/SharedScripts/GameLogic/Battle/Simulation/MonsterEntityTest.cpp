/*
 * Checks how a monster takes hits, gives energy, dies, walks and finds its way. The fixture
 * provides the battlefield and counts rewards and deaths. A test sets up a monster configuration
 * and its properties, spawns an entity from it and then alternates hits or moves with ticks. The
 * hit sources carry an id, by which a monster tells whether it may be hit again, and add up the
 * damage they really did.
 */
#include "MonsterFixture.h"

using namespace GameLogic;

using Monsters = MonsterFixture;

namespace {

constexpr HitData DamageOf(int amount, int interval = 1)
{
    return {.BaseAmount = amount, .HitIntervalTicks = interval};
}

} // namespace

TEST_F(Monsters, TakeDamageByTheirKind)
{
    const auto ogre = AddMonster("ogre");
    ogre->MonsterDamageType = DamageType::Water;
    const auto multiplier = AddProperty<DamageTypeMultiplierPropertyConfiguration>(*ogre);
    multiplier->DamageType = DamageType::Fire;
    multiplier->DamageMultiplier = Fix::Half;
    multiplier->PushbackMultiplier = Fix::One;
    const auto immunity = AddProperty<StatusEffectImmunityMonsterPropertyConfiguration>(*ogre);
    immunity->StatusEffectTypeResistance = DamageType::Cold;
    const auto armour = AddProperty<DirectDamageMultiplierMonsterPropertyConfiguration>(*ogre);
    armour->DirectDamageMultiplier = Fix::Two;
    Battle().DamageTypeConfiguration->DamageTypeRelations = {{DamageType::Fire, DamageType::Water, Fix::Ratio100(50)}};
    Battle().DamageTypeConfiguration->Init();
    // Spawned last, so that the monster has all the properties added above.
    const MonsterEntity& monster = Spawn(*ogre);

    struct Case {
        HitSourceType Source;
        DamageType Type;
        bool IsCritical;
        int Damage;
    };
    using enum HitSourceType;
    // The armour doubles direct hits, 10 to 20 and critical 30 to 60, but leaves lava and status
    // effects alone. Fire would be halved to 5, yet its relation to water lifts that to 8. The
    // immunity turns cold into 0.
    for (const Case& c : {Case {Environment, DamageType::None, false, 10}, Case {Direct, DamageType::None, false, 20},
             Case {Direct, DamageType::None, true, 60}, Case {Environment, DamageType::Fire, false, 8},
             Case {StatusEffect, DamageType::Cold, false, 0}, Case {StatusEffect, DamageType::Fire, false, 8}}) {
        HitModifiers modifiers;
        const HitData hit {.BaseAmount = 10, .DamageType = c.Type, .CriticalHitAmount = 30};
        EXPECT_EQ(monster.CalculateDamage(c.Source, hit, c.IsCritical, modifiers), c.Damage);
    }
}

TEST_F(Monsters, AreHitAgainAfterTheInterval)
{
    PathingMonsterEntity& monster = Spawn(*AddMonster("ogre"));
    TestHitSource arrow(1);
    TestHitSource saw(2);
    EXPECT_FALSE(monster.TryHit(arrow, DamageOf(-5), false)) << "There is nothing to heal";
    EXPECT_TRUE(monster.TryHit(arrow, DamageOf(10, 0), false));
    EXPECT_TRUE(monster.TryHit(saw, DamageOf(10, 5), false));
    // Each round brings a new source that always hits, while the saw, which hit before the loop,
    // gets through again in rounds 5, 10 and 15.
    for (int i = 0; i < 20; ++i) {
        TestHitSource other(100 + i);
        EXPECT_TRUE(monster.TryHit(other, DamageOf(1, 1), false));
        EXPECT_EQ(monster.TryHit(saw, DamageOf(0, 5), false), i > 0 && i % 5 == 0);
        Tick(monster);
    }
    EXPECT_FALSE(monster.TryHit(arrow, DamageOf(10, 0), false)) << "Never again";
    // The hits so far took 10 + 10 + 20 of 100 health. Healing stops at the maximum, so 40 of the
    // 100 count, and they are subtracted from the damage of the saw.
    EXPECT_TRUE(monster.TryHit(saw, DamageOf(-100, 5), false));
    EXPECT_EQ(monster.Health(), 100);
    EXPECT_EQ(saw.AppliedDamage, 10 - 40);
    TestHitSource stone(3);
    EXPECT_TRUE(monster.TryHit(stone, DamageOf(1, INT32_MAX), false));
    EXPECT_FALSE(monster.TryHit(stone, DamageOf(1), false)) << "The end of the interval is beyond all ticks";
}

TEST_F(Monsters, HaveHealthEvenWhenItRoundsToZero)
{
    const auto ogre = AddMonster("ogre");
    // A thousandth of 100 health is 0.1, which would round to a monster that is dead from the
    // start.
    EXPECT_EQ(ogre->ToPveDefinition(Fix::One, Fix::Ratio1000(1), *Config, nullptr)->Health, 1);
    PathingMonsterEntity& monster = Spawn(*ogre);
    monster.Resurrect(Fix::Ratio1000(1));
    EXPECT_TRUE(monster.IsAlive());
}

TEST_F(Monsters, GiveTheirEnergyInParts)
{
    // Has to be set before the monster is spawned. Each part then stands for 25 of 100 health.
    Battle().MonsterCategoryConfigurations[MonsterCategory::Regular]->HealthEnergyFractions = 4;
    PathingMonsterEntity& monster = Spawn(*AddMonster("ogre"));
    TestHitSource source;
    // Falling from 100 to 40 passes 75 and 50, so two parts are paid at once.
    monster.TryHit(source, DamageOf(60, -1), false);
    EXPECT_EQ(RewardedEnergy, Fix::FromInt(4)) << "Two of four parts of 8";
    TestHitSource other(1);
    monster.TryHit(other, DamageOf(500), false);
    EXPECT_EQ(RewardedEnergy, Fix::FromInt(8));
    // Damage beyond the remaining health does not count for the source.
    EXPECT_EQ(other.AppliedDamage, 40);
    EXPECT_TRUE(monster.Done);
    EXPECT_EQ(Deaths, 1);
}

TEST_F(Monsters, FlyOnWhenTheLastHitPushes)
{
    PathingMonsterEntity& monster = Spawn(*AddMonster("ogre"));
    TestHitSource source;
    source.Push = {Fix::Ratio10(5), Fix::Zero};
    monster.TryHit(source, DamageOf(1), false);
    EXPECT_TRUE(monster.IsBeingPushed());
    monster.AddMarking(HittableMarking::WithinPushShield);
    TestHitSource other(1);
    other.Push = source.Push;
    monster.TryHit(other, DamageOf(500), false);
    EXPECT_NEAR(monster.PushSpeed().Double(), 0.5, 1e-3) << "The shield keeps it from being pushed further";
    // The blow was deadly, but the monster is done only when the earlier push has run out. Until
    // then it can no longer be targeted.
    EXPECT_FALSE(monster.Done);
    EXPECT_FALSE(monster.CanBeTargeted());
    int ticks = 0;
    // The limit keeps a monster that never comes to rest from hanging the test.
    while (!monster.Done && ++ticks < 20)
        Tick(monster);
    // The push loses 0.1 of its speed in each tick, so it covers 1.5 in five ticks.
    EXPECT_NEAR(monster.Position.GetX().Double(), 0.5 + 0.4 + 0.3 + 0.2 + 0.1, 1e-3);
    EXPECT_LE(ticks, 6);

    PathingMonsterEntity& burnt = Spawn(*AddMonster("troll"));
    // The same source can hit here, because each monster keeps its own record of hits.
    burnt.TryHit(source, DamageOf(1), false);
    TestHitSource lava(2);
    lava.Type = HitSourceType::Environment;
    burnt.TryHit(lava, DamageOf(500), false);
    EXPECT_TRUE(burnt.Done) << "But not from lava";
}

TEST_F(Monsters, WalkToTheCastle)
{
    PathingMonsterEntity& monster = Spawn(*AddMonster("ogre"));
    EXPECT_EQ(monster.WaypointDistanceFromCastle(), 10);
    // The first tick is spent on the waypoint at 18. Ten more at 0.2 each lead to 16, and 20
    // further ones would lead to 12.
    Tick(monster, 11);
    EXPECT_NEAR(monster.Position.GetY().Double(), 16, 0.01) << "The first waypoint is where it began";
    EXPECT_NEAR(monster.EstimatedFuturePosition(20).GetY().Double(), 12, 0.01);
    Tick(monster, 75);
    EXPECT_NEAR(monster.Position.GetY().Double(), 1, 0.01);
    EXPECT_EQ(monster.WaypointDistanceFromCastle(), 1);

    // Going back ends at the first waypoint. Going forward by more than the path holds does not
    // move the monster at all.
    monster.MoveBack(Fix::FromInt(100));
    EXPECT_EQ(monster.Position, BattlefieldConfig->WaypointsByPath[0][0].Position);
    monster.MoveForward(Fix::FromInt(100));
    EXPECT_EQ(monster.Position, BattlefieldConfig->WaypointsByPath[0][0].Position) << "There is no path that far";
    // Five steps from the start at 18 lead to 13.
    monster.MoveForward(Fix::FromInt(5));
    EXPECT_NEAR(monster.Position.GetY().Double(), 13, 0.01);
    Tick(monster, 200);
    monster.MoveBack(Fix::Ratio10(1));
    EXPECT_EQ(monster.WaypointDistanceFromCastle(), 1) << "There is no waypoint behind the castle";
    // Walking on after being moved back at the castle must not fail.
    Tick(monster, 11);
}

TEST_F(Monsters, EvadeACrowdButNotTooFar)
{
    PathingMonsterEntity& monster = Spawn(*AddMonster("ogre"), {.WaypointOffset = 8, .NavigateTowardsCenter = true});
    while (monster.WaypointOffset() == 8)
        Tick(monster);
    EXPECT_EQ(monster.WaypointOffset(), 7) << "It closes in on the middle, as long as nobody is in its way";
    const FixVector2 place = monster.Position;
    for (int i = 0; i < 100; ++i) {
        // Putting the monster back after each tick makes it look blocked. It gives way by one
        // offset, back to the 8 it started with, and goes no further even after 100 ticks.
        Tick(monster);
        monster.Position = place;
    }
    EXPECT_EQ(monster.WaypointOffset(), 8);
}

TEST_F(Monsters, FindBackToTheirPathAfterAPush)
{
    const auto ogre = AddMonster("ogre");
    PathingMonsterEntity& dumb = Spawn(*ogre);
    // Added between the two spawns, so that only the second monster has it.
    AddProperty<SmartMonsterPropertyConfiguration>(*ogre);
    PathingMonsterEntity& smart = Spawn(*ogre);
    for (PathingMonsterEntity* monster : {&dumb, &smart}) {
        monster->Position = FixVector2::FromInt(1, 9);
        // Recovering is the moment in which a smart monster picks a new waypoint. The other one
        // keeps the waypoint it had before it was moved.
        monster->Halt();
        monster->Recover();
    }
    EXPECT_EQ(dumb.WaypointDistanceFromCastle(), 10);
    EXPECT_EQ(smart.WaypointDistanceFromCastle(), 10 - 5) << "It heads for the waypoint after the closest one";
}
