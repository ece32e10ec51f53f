/*
 * Checks how waves and levels count their monsters, how a level and a quest find their strongest
 * monster, and how a formation places a group. Waves are shared by reference, so a test can change
 * the groups of a wave after its level has been put into a quest. The counts exist only after
 * Init, while the strongest monster is looked up in the configuration on each call.
 */
#include "GameLogic/Levels/LevelConfiguration.h"

#include "../Battle/BattleFixture.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "Support/DeterministicRandom.h"
#include "Support/InvalidRandom.h"

using namespace GameLogic;

using Levels = BattleFixture;

TEST_F(Levels, CountMonstersAndEnergy)
{
    // Each imp group has a base amount of three: 1.5 times 3 is 4.5 and 1.4 times 3 is 4.2.
    // Rounding happens per group, for the unrounded sum of 8.7 would also give nine.
    AddMonster("imp");
    const auto wave = New<MonsterWaveConfiguration>();
    wave->MonsterAmountMultiplier = Fix::One;
    wave->GroupsByPath = {{MakeGroup("imp", Fix::Ratio10(15))}, {MakeGroup("imp", Fix::Ratio10(14))}};
    LevelConfiguration level;
    level.MonsterAmountMultiplier = Fix::One;
    level.Waves = {wave, wave};
    // The second Init must replace the counts and not add to them. The wave also stands twice in
    // the level, so it has to bear being initialized repeatedly.
    level.Init(*Config);
    level.Init(*Config);
    EXPECT_EQ(wave->MonstersCount, 5 + 4) << "4.5 monsters are 5, 4.2 are 4";
    EXPECT_EQ(wave->EnergyShares, Fix::FromInt(18));
    EXPECT_EQ(level.MonstersCount(), 18);
    EXPECT_EQ(MonsterWaveConfiguration::GetWavesMonsterIds(level.Waves).Count(), 1);
}

TEST_F(Levels, NameTheirStrongestMonster)
{
    AddMonster("imp", MonsterCategory::Minor);
    AddMonster("ogre", MonsterCategory::Champion);
    AddMonster("king", MonsterCategory::Boss);
    AddMonster("queen", MonsterCategory::Boss);
    const auto level = New<MixedRewardLevelConfiguration>();
    // A level without waves falls back to the lowest category instead of failing.
    EXPECT_EQ(level->GetHighestMonsterCategory(*Config), MonsterCategory::Minor);

    const auto wave = New<MonsterWaveConfiguration>();
    wave->GroupsByPath = {{MakeGroup("imp"), MakeGroup("king")}, {MakeGroup("queen"), MakeGroup("ogre")}};
    level->Id = LevelConfigId("last");
    level->Waves = {wave};
    EXPECT_EQ(level->GetHighestMonsterCategory(*Config), MonsterCategory::Boss);

    QuestConfiguration quest;
    quest.Levels.Add(LevelConfigId("first"), New<MixedRewardLevelConfiguration>());
    quest.Levels.Add(level->Id, level);
    // King and queen are both bosses, and the one in the later path is named. Only the last level
    // has waves here, the first one is empty.
    EXPECT_EQ(quest.GetFinalBoss(*Config)->Id, MonsterConfigId("queen"));
    wave->GroupsByPath = {{MakeGroup("ogre")}, {MakeGroup("imp")}};
    EXPECT_EQ(quest.GetFinalBoss(*Config)->Id, MonsterConfigId("ogre"));
}

TEST(MonsterGroupFormation, PlacesMonstersInRows)
{
    MonsterGroupFormation formation;
    // Offsets go in steps of two, so that rows of even width are centred as well: 2 * i - (width -
    // 1) gives -1 and 1 for width 2. Width 0 counts as width 1.
    for (const auto& [width, offsets] :
        std::initializer_list<std::pair<int, std::vector<int>>> {{3, {-2, 0, 2}}, {2, {-1, 1}}, {1, {0}}, {0, {0}}}) {
        formation.Width = width;
        for (size_t i = 0; i < offsets.size(); ++i)
            EXPECT_EQ(formation.GetMonsterWaypointOffset(int(i), 0), offsets[i]);
    }
    // Any draw from this generator throws, so an unscattered group must not touch it.
    InvalidRandom noRandom;
    EXPECT_EQ(formation.GetMonsterPositionOffset(noRandom), FixVector2::Zero);

    formation.Scattered = true;
    formation.Width = 4;
    DeterministicRandom random = DeterministicRandom::WithSeed(7);
    DeterministicRandom sameRandom = random.Copy();
    const FixVector2 offset = formation.GetMonsterPositionOffset(random);
    // The order matters: x is drawn before y. With width 4 each lies between -0.125 and 0.125, and
    // the equal states prove that exactly two numbers were drawn.
    const Fix x = Fix::RandomInclusive(sameRandom, -Fix::Half, Fix::Half);
    const Fix y = Fix::RandomInclusive(sameRandom, -Fix::Half, Fix::Half);
    EXPECT_EQ(offset, FixVector2(x, y) / 4);
    EXPECT_EQ(random.GetState(), sameRandom.GetState());
}
