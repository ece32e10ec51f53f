/*
 * Exercises status effects on one spawned monster, from the hit that brings them to their end or
 * removal. Helpers build slow and poison configurations, a hit hands one to the monster under a
 * numbered source, and ticking then lets time pass. Results are read from the monster's health,
 * which starts at 100, and from the slow its registry reports, which is zero while none is at
 * work.
 */
#include "../Battle/Simulation/MonsterFixture.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"

using namespace GameLogic;

namespace {

class StatusEffects : public MonsterFixture {
protected:
    StatusEffects() : Monster(Spawn(*AddMonster("ogre"))) { }

    template <typename Attribute> static Ref<Attribute> AddAttribute(StatusEffectConfiguration& effect, int duration)
    {
        // The effect and the caller share this one object, so fields set on the returned reference
        // still reach the effect.
        const auto attribute = New<Attribute>();
        attribute->DurationTicks = Stat({duration});
        effect.Attributes.Add(attribute);
        return attribute;
    }

    static StatusEffectConfiguration MakeSlow(Fix percentage, int duration)
    {
        StatusEffectConfiguration effect;
        AddAttribute<SlowStatusEffectAttributeConfiguration>(effect, duration)->PercentageEffect
            = {List<Fix> {percentage}};
        return effect;
    }

    static StatusEffectConfiguration MakePoison(int damage, int interval, int duration)
    {
        StatusEffectConfiguration effect;
        const auto poison = AddAttribute<DamageOverTimeStatusEffectAttributeConfiguration>(effect, duration);
        poison->Damage = Stat({damage});
        poison->DamageIntervalTicks = interval;
        return effect;
    }

    void Hit(const StatusEffectConfiguration& effect, int source = 1000)
    {
        // A deque leaves its elements in place as it grows, so references to earlier sources stay
        // valid through later hits. The effect is passed by pointer too and must outlive its use,
        // hence the named locals in the tests.
        _sources.emplace_back(source);
        Monster.TryHit(_sources.back(), {.HitIntervalTicks = 1, .StatusEffect = &effect}, false);
    }

    Fix Slow() const { return Monster.StatusEffectRegistry.GetAttributeValue(StatusEffectAttributeType::Slow); }

    PathingMonsterEntity& Monster;

private:
    std::deque<TestHitSource> _sources;
};

} // namespace

TEST_F(StatusEffects, DamageComesAtItsIntervalUpToTheLastTick)
{
    const StatusEffectConfiguration poison = MakePoison(10, 10, 30);
    Tick(Monster, 5);
    Hit(poison);
    std::vector<int> ticksWithDamage;
    for (int tick = 5; tick < 60; ++tick) {
        const int before = Monster.Health();
        Tick(Monster);
        if (Monster.Health() < before)
            ticksWithDamage.push_back(tick);
    }
    // The hit lands before tick 5, so the first damage comes a full interval later, and the third
    // falls exactly on the end, 5 + 30.
    EXPECT_EQ(ticksWithDamage, (std::vector<int> {15, 25, 35}));
}

TEST_F(StatusEffects, AnIntervalOfZeroHitsInEveryTick)
{
    const StatusEffectConfiguration poison = MakePoison(1, 0, 3);
    Tick(Monster);
    Hit(poison);
    Tick(Monster, 10);
    EXPECT_EQ(Monster.Health(), 97);
}

TEST_F(StatusEffects, AnEndBetweenTwoHitsLeavesTheNextPoisonAtWork)
{
    const StatusEffectConfiguration uneven = MakePoison(1, 10, 25);
    const StatusEffectConfiguration poison = MakePoison(10, 10, 30);
    Tick(Monster);
    Hit(uneven, 1);
    Tick(Monster, 29);
    // Of 25 ticks only the 10th and 20th bring damage. The five left over bring none, and must not
    // shift the next poison, whose three hits take 98 to 68.
    EXPECT_EQ(Monster.Health(), 98);
    Hit(poison, 2);
    Tick(Monster, 50);
    EXPECT_EQ(Monster.Health(), 68);
}

TEST_F(StatusEffects, SlowsDontLockAMonster)
{
    const StatusEffectConfiguration slow = MakeSlow(Fix::Half, 10);
    Hit(slow);
    EXPECT_EQ(Slow(), Fix::Half);
    Tick(Monster, 11);
    EXPECT_EQ(Slow(), Fix::Zero);

    Monster.BaseDefinition->StunLockPreventionDurationTicks = 20;
    int ticks = 11;
    // Each round ticks before it hits, so the hit that succeeds follows tick 30 and the counter
    // ends at 31. The bound of 100 ends the loop should no slow ever take hold.
    for (; Slow() == Fix::Zero && ticks < 100; ++ticks) {
        Tick(Monster);
        Hit(slow);
    }
    EXPECT_EQ(ticks, 31) << "The slow ended in tick 10 and bars others up to tick 30";
}

TEST_F(StatusEffects, TheStrongestSlowCounts)
{
    const StatusEffectConfiguration strong = MakeSlow(Fix::Half, 10);
    const StatusEffectConfiguration weak = MakeSlow(Fix::Ratio10(2), 20);
    Hit(strong, 1);
    Hit(weak, 2);
    EXPECT_EQ(Slow(), Fix::Half);
    Tick(Monster, 11);
    EXPECT_EQ(Slow(), Fix::Ratio10(2));
    // This source is a new object with the same number, so the removal can't depend on the address
    // of the one that hit.
    Monster.RemoveEffects(TestHitSource(2), {.StatusEffect = &weak});
    EXPECT_EQ(Slow(), Fix::Zero);
}

TEST_F(StatusEffects, OnlyDamagePassesAResistance)
{
    StatusEffectConfiguration both = MakeSlow(Fix::Half, 20);
    both.Attributes.AddRange(MakePoison(10, 10, 20).Attributes);
    Monster.BaseDefinition->StatusEffectResistances = {DamageType::None};
    Hit(both);
    EXPECT_EQ(Slow(), Fix::Zero);
    Monster.BaseDefinition->StatusEffectResistances = {};
    Tick(Monster, 11);
    // One interval has passed, so 10 is gone: the same hit that failed to slow did bring the
    // poison.
    EXPECT_EQ(Monster.Health(), 90);
}

TEST_F(StatusEffects, PersistentOnesComeOnce)
{
    StatusEffectConfiguration poison = MakePoison(5, 10, 0);
    poison.Attributes.First()->Persistent = true;
    Tick(Monster);
    Hit(poison, 1);
    Hit(poison, 2);
    EXPECT_EQ(Monster.Health(), 100);
    Tick(Monster, 100);
    EXPECT_EQ(Monster.Health(), 100) << "A persistent effect waits for the next one to set it off";
    // This one deals no damage itself, so the 5 lost below are the persistent poison's. Had both
    // earlier hits been kept, it would be 10.
    const StatusEffectConfiguration other = MakePoison(0, 10, 10);
    Hit(other, 3);
    Tick(Monster, 12);
    EXPECT_EQ(Monster.Health(), 95);
}
