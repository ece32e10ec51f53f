/*
 * Checks what battle data is turned into: waves made from an opponent's deck, a hash of the data,
 * and a text that reports the result. The fixture shares one OpponentData between the tests and
 * the PvpBattleData, so a change made through Deck() shows in the next call of GetWaves.
 */
#include "GameLogic/Battle/BattleData.h"

#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "SharedScripts/GameLogic/Battle/BattleFixture.h"
#include "Support/Json/JsonHandler.h"

using namespace GameLogic;

class BattleDataTest : public BattleFixture {
protected:
    BattleDataTest()
    {
        Config->Pvp = New<PvpConfiguration>();
        Config->Pvp->WaveSizes = {1, 2};
        Config->Pvp->WaveMonsterHealthMultiplier = {Fix::One, Fix::Two};
        Pvp.OpponentData = Opponent;
        // With wave sizes 1 and 2, the first wave takes m1 and the second m2 and m3. The level of
        // a card is its place in the deck, as Count() is read before the card is added.
        for (const char* id : {"m1", "m2", "m3"}) {
            AddMonster(id);
            Deck().Add({MonsterConfigId(id), Deck().Count() + 1});
        }
    }

    List<CardDefinition>& Deck() { return Opponent->MonsterDeck; }

    const Ref<OpponentData> Opponent = New<OpponentData>();
    PvpBattleData Pvp;
};

TEST_F(BattleDataTest, AnOpponentsDeckComesInWaves)
{
    const auto waves = Pvp.GetWaves(*Config);
    ASSERT_EQ(waves.Count(), 2);
    EXPECT_EQ(waves[0]->GroupsByPath[0].Count(), 1);
    const MonsterGroupConfiguration& last = waves[1]->GroupsByPath[0][1];
    EXPECT_EQ(last.MonsterId, MonsterConfigId("m3"));
    EXPECT_EQ(last.Level, 3);
    EXPECT_EQ(last.MonsterHealthMultiplier, Fix::Two);
    EXPECT_TRUE(waves[1]->IsPvp);
    // Two groups of 3 monsters, the amount that AddMonster sets.
    EXPECT_EQ(waves[1]->MonstersCount, 6);
}

TEST_F(BattleDataTest, ADeckThatMakesNoWavesIsRefused)
{
    Config->Battle->Monsters[MonsterConfigId("m2")]->PvpDetails = nullptr;
    EXPECT_THROW(Pvp.GetWaves(*Config), GameLogicException);
    Deck()[1].ConfigId = TowerConfigId("t1");
    EXPECT_THROW(Pvp.GetWaves(*Config), GameLogicException);
    // Both cards that are left are valid monsters, but the waves take 1 + 2 = 3.
    Deck().RemoveAt(1);
    EXPECT_THROW(Pvp.GetWaves(*Config), GameLogicException);
}

TEST_F(BattleDataTest, OthersDamageToAHordeLeavesTheHashAlone)
{
    const auto horde = New<HordeBattleData>();
    horde->LevelId = LevelConfigId("level");
    horde->HordeInstanceId = HordeInstanceId(1);
    horde->HordeConfigId = HordeConfigId("horde");
    const auto hash = [&] { return JsonHandler::Hash(Ref<BattleData>(horde)); };
    const uint32_t before = hash();
    // The current health is left out of the hash, while the maximum below counts.
    horde->HordeHp = 10;
    EXPECT_EQ(hash(), before);
    horde->HordeMaxHp = 10;
    EXPECT_NE(hash(), before);
}

TEST(BattleResultTest, TellsHowTheBattleEnded)
{
    PvpBattleResult result(-12, nullptr);
    result.Fled = true;
    result.Ticks = 30;
    result.LivesLeft = 2;
    EXPECT_EQ(result.Outcome(), BattleOutcome::Flight);
    EXPECT_EQ(result.ToString(),
        "<color=magenta>Pvp Battle finished. <b>Defeat</b> (Fled). See details ↴</color>\n"
        "<color=magenta> - trophies: -12</color>\n"
        "<color=magenta> - ticks: 30</color>\n"
        "<color=magenta> - monsters killed: 0</color>\n"
        "<color=magenta> - lives remaining: 2</color>");
    // Fled is still true, so running out of time takes precedence over it.
    result.OutOfTime = true;
    EXPECT_EQ(result.Outcome(), BattleOutcome::Timeout);
}
