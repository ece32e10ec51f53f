#include "../../TestConfiguration.h"
#include "BattlePlayer.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/BattleDataRecorder.h"
#include "GameLogic/Battle/Simulation/ServerBattleDataRecorder.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "Support/GLH.h"
#include "Support/Json/JsonHandler.h"

#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

/// Each battle is played live, its actions are written and read, and a replay of them must agree in every bit.
class Replays : public testing::Test {
protected:
    const Ref<LogicConfiguration> Config = ReadTestConfiguration();

    template <typename Data> Ref<Data> MakeBattle(int seed)
    {
        const auto data = New<Data>();
        PrepareBattle(*data, *Config, seed, seed * 4, 4);
        return data;
    }

    Ref<BattleResult> PlayTwice(const Ref<BattleData>& data, BattlePlayer player)
    {
        IBattleSimulationView view;
        const auto liveRecorder = New<BattleDataRecorder>();
        const auto live = CreateBattleSimulation(view, liveRecorder, data, Config);
        live->EnableDebugDataLogging();
        player.Play(*live, *data);

        const auto replayRecorder = New<ServerBattleDataRecorder>();
        const auto replay = CreateBattleSimulation(view, replayRecorder, data, Config);
        replay->EnableDebugDataLogging();
        replay->Replay(JsonHandler::Read<List<Ref<PlayerAction>>>(JsonHandler::Write(data->PlayerActions)));

        ExpectEqualLogs(live->DebugData()->TickData, replay->DebugData()->TickData);
        EXPECT_EQ(live->Random.GetState(), replay->Random.GetState());
        ExpectEqualStatistics(*liveRecorder, *replayRecorder);
        for (int i = 0; i < 50; ++i)
            live->Tick();
        EXPECT_EQ(live->GetResult()->ToString(), replay->GetResult()->ToString()) << "What comes later counts no more";
        return live->GetResult();
    }

private:
    static void ExpectEqualLogs(const List<BattleTickDebugData>& live, const List<BattleTickDebugData>& replay)
    {
        ASSERT_EQ(live.Count(), replay.Count());
        for (int i = 0; i < live.Count(); ++i)
            ASSERT_EQ(live[i].GetHash(), replay[i].GetHash()) << "Tick " << i << "\n" << live[i].Diff(replay[i]);
    }

    /// One recorder sums up by weapons, the other one by placements.
    static void ExpectEqualStatistics(const BattleDataRecorder& live, const ServerBattleDataRecorder& replay)
    {
        MergeRankTowerRecord sum;
        int damage = 0;
        for (const auto& [suid, tower] : live.TowerDataRecorders) {
            for (const MergeRankTowerRecord& record : tower->MergeRankTowerRecords) {
                damage += record.TotalAppliedDamage();
                sum.ShotCount += record.ShotCount;
                sum.ActiveTickCount += record.ActiveTickCount;
            }
        }
        EXPECT_EQ(damage, replay.AppliedDamage());
        EXPECT_EQ(sum.ShotCount, GLH::SumInt(replay.PlacementStatsRecorders, [](const auto& p) { return p->Shots; }));
        EXPECT_EQ(sum.ActiveTickCount,
            GLH::SumInt(replay.PlacementStatsRecorders, [](const auto& p) { return p->ActiveTicks; }));
    }
};

} // namespace

TEST_F(Replays, OfLevelsGoAsTheBattleWent)
{
    const auto level = Config->Progression->MainLevels.GetAt(0).Value;
    level->DangerAreaId = DangerAreaConfigId("lava");
    AddAllMonsters(*level, *Config);
    level->MonsterHealthMultiplier = Fix::Ratio100(2);
    int victories = 0;
    for (int seed = 1; seed <= 6; ++seed) {
        SCOPED_TRACE(seed);
        const auto data = MakeBattle<MainLevelBattleData>(seed);
        data->LevelId = level->Id;
        victories += PlayTwice(data, BattlePlayer(seed))->IsVictory;
    }
    EXPECT_GT(victories, 0);
    EXPECT_LT(victories, 6);
}

TEST_F(Replays, OfPlayersGoAsTheBattleWent)
{
    const auto monsters = Config->Battle->Monsters.Keys();
    for (int seed = 1; seed <= 6; ++seed) {
        SCOPED_TRACE(seed);
        const auto data = MakeBattle<PvpBattleData>(seed);
        data->OpponentData = New<OpponentData>();
        for (int i = 0; i < 3; ++i)
            data->OpponentData->MonsterDeck.Add({monsters[(seed * 3 + i) % monsters.Count()], 1});
        PlayTwice(data, BattlePlayer(seed));
    }
}

TEST_F(Replays, OfHordesGoAsTheBattleWent)
{
    const auto horde = Config->Alliances->Hordes.GetAt(0).Value;
    AddAllMonsters(*horde->LevelConfig, *Config);
    for (int seed = 1; seed <= 6; ++seed) {
        SCOPED_TRACE(seed);
        const auto data = MakeBattle<HordeBattleData>(seed);
        data->HordeConfigId = horde->Id;
        data->HordeLevel = 2;
        data->HordeHp = 60;
        data->HordeEscapeTime = INT64_MAX;
        PlayTwice(data, BattlePlayer(seed));
    }
}

TEST_F(Replays, EndWithAFlight)
{
    const auto data = MakeBattle<MainLevelBattleData>(1);
    data->LevelId = Config->Progression->MainLevels.GetAt(0).Key;
    BattlePlayer player(1);
    player.FleesAt = 50;
    const Ref<BattleResult> result = PlayTwice(data, std::move(player));
    EXPECT_TRUE(result->Fled);
    EXPECT_FALSE(result->IsVictory);
    EXPECT_EQ(result->Ticks, 50);
}
