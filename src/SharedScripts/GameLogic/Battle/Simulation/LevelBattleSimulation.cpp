/*
 * Sets up a battle from a level's configuration: the constructor turns it into the time limit, the
 * monster count and the monster multipliers that the base class works with. GetResult stamps the
 * outcome with the level's id.
 */
#include "GameLogic/Battle/Simulation/LevelBattleSimulation.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/Battles.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"

namespace GameLogic {

LevelBattleSimulation::LevelBattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder,
    const Ref<LevelBattleData>& battle, const Ref<LogicConfiguration>& logicConfig)
    : BattleSimulation(view, std::move(recorder), battle, logicConfig)
{
    const LevelConfiguration& level = *battle->GetLevelConfig(*logicConfig);
    // The duration is configured in seconds, but the limit is counted in ticks. The base
    // constructor has already run, so BattleConfig and Waves can be used here.
    _maxTicks = BattleConfig().MaxLevelBattleDurationSeconds * TicksPerSecond;
    _totalWaveMonstersCount = MonsterWaveConfiguration::GetWavesMonstersCount(Waves());
    _battleMonsterHealthMultiplier = level.MonsterHealthMultiplier;
    _battleMonsterAmountMultiplier = level.MonsterAmountMultiplier;
}

Ref<BattleResult> LevelBattleSimulation::GetResult() const
{
    return Fill(New<LevelBattleResult>(_battleData.As<LevelBattleData>()->LevelId));
}

Ref<LevelBattleResult> LevelBattleSimulation::Replay(const Ref<LevelBattleData>& battleData,
    const Ref<LogicConfiguration>& logicConfig, const List<Ref<PlayerAction>>& playerActions)
{
    // The cast relies on ReplayBattle handing back the type that GetResult creates.
    return ReplayBattle(battleData, logicConfig, playerActions).As<LevelBattleResult>();
}

} // namespace GameLogic
