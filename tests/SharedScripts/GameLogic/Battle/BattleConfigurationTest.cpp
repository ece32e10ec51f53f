/*
 * Checks the parts of a battle's configuration without running a battle: stats that grow with the
 * merge rank, the dates from which monsters can be owned, and the multipliers between damage
 * types. Tests about monsters add them to the fixture's configuration, and the last test validates
 * the complete test configuration.
 */
#include "../TestConfiguration.h"
#include "BattleFixture.h"
#include "GameLogic/Battle/MergeRankStat.h"

#include <thread>

using namespace GameLogic;

using BattleCards = BattleFixture;

TEST(MergeRankStat, GoesOnInItsLastStep)
{
    struct Case {
        IntMergeRankStat Stat;
        std::vector<int> ByRank;
    };
    // Past the end of the list the last step is repeated: after 10, 12, 15 comes 15 + 3 = 18. A
    // single value has no step and stays, and an empty list gives 0.
    for (const Case& c : std::initializer_list<Case> {{{List<int> {10, 12, 15}}, {10, 12, 15, 18, 21, 24}},
             {{List<int> {7}}, {7, 7, 7}}, {{List<int>()}, {0, 0}}, {{}, {0, 0}}}) {
        for (size_t rank = 0; rank < c.ByRank.size(); ++rank)
            EXPECT_EQ(c.Stat.Compute(int(rank)), c.ByRank[rank]);
    }
    const FixMergeRankStat falling {List<Fix> {Fix::One, Fix::Ratio100(75)}};
    EXPECT_EQ(falling.Compute(5), -Fix::Ratio100(25)) << "There is no lower limit";
}

TEST_F(BattleCards, CanBeOwnedFromTheirDateOn)
{
    AddMonster("old");
    AddMonster("new")->CanBeReceivedDate = 100;
    AddMonster("newer")->CanBeReceivedDate = 200;
    AddMonster("wild")->PvpDetails = nullptr;
    const auto before = Battle().GetOwnableMonsters(99);
    EXPECT_EQ(before->Count(), 1);
    EXPECT_EQ(Battle().GetOwnableMonsters(0), before) << "Nothing changes until the next date";
    EXPECT_EQ(Battle().GetOwnableMonsters(100)->Count(), 2);
    EXPECT_EQ(Battle().GetOwnableMonsters(INT64_MAX - 1)->Count(), 3);
    EXPECT_EQ(before->Count(), 1) << "Who walks a table keeps it";
}

TEST_F(BattleCards, CanBeOwnedWhileSeveralThreadsAsk)
{
    for (int date = 1; date <= 5; ++date)
        AddMonster("m" + std::to_string(date))->CanBeReceivedDate = date;
    std::atomic<int> wrong = 0;
    const auto ask = [&] {
        // On date d the monsters m1 to md can be owned, so the count must equal the date. Both
        // threads add their mismatches, hence the atomic.
        for (int i = 0; i < 10'000; ++i)
            wrong += Battle().GetOwnableMonsters(1 + i % 5)->Count() != 1 + i % 5;
    };
    std::thread other(ask);
    ask();
    other.join();
    EXPECT_EQ(wrong, 0);
}

TEST(DamageTypes, RelateHitsToMonsters)
{
    DamageTypeConfiguration types;
    using enum DamageType;
    // A relation names the hit first and the monster second; GetMultipliers takes them the other
    // way round. The values are added to 1: 0.25 gives 1.25, and a pushback of 1 gives 2.
    types.DamageTypeRelations = {{Fire, Water, -Fix::Half}, {Fire, Nature, Fix::Half}, {Fire, Water, Fix::Ratio100(25)},
        {Cold, Fire, Fix::Zero, Fix::One}, {Wind, Water, -Fix::Half}};
    types.Init();
    // The lists expected below hold no doubles although Init runs twice.
    types.Init();
    EXPECT_EQ(types.GetMultipliers(Water, Fire).Damage, 1 + Fix::Ratio100(25)) << "The later relation holds";
    EXPECT_EQ(types.GetMultipliers(Fire, Water).Damage, Fix::One);
    EXPECT_EQ(types.GetMultipliers(Fire, Cold).Pushback, Fix::Two);
    EXPECT_EQ(types.GetWeakAgainstForDamageType(Fire), (List<DamageType> {Nature, Water}));
    EXPECT_EQ(types.GetStrongAgainstForDamageType(Wind), List<DamageType> {Water});
    EXPECT_EQ(types.GetResistancesForDamageType(Water), List<DamageType> {Wind});
    // Fire comes once for Water and once for Nature; Metal has no relation and adds nothing.
    EXPECT_EQ(types.GetWeaknessesForDamageTypes({Water, Metal, Nature}), (List<DamageType> {Fire, Fire}));
    EXPECT_THROW(types.GetMultipliers(DamageType(10), Fire), IndexOutOfRangeException);
}

TEST(BattleConfiguration, WithEverythingInItIsValid)
{
    ReadTestConfiguration()->Validate();
}
