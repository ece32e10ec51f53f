/*
 * Sets up and rates a battle against another player on top of BattleSimulation. The constructor
 * sets the time limit and counts the monsters of all waves, and the result turns the outcome into
 * a change of trophies.
 */
#include "GameLogic/Battle/Simulation/PvpBattleSimulation.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/Battles.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"

namespace GameLogic {

PvpBattleSimulation::PvpBattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder,
    const Ref<PvpBattleData>& battle, const Ref<LogicConfiguration>& logicConfig)
    : BattleSimulation(view, std::move(recorder), battle, logicConfig)
{
    _maxTicks = BattleConfig().MaxPvpBattleDurationSeconds * TicksPerSecond;
    _totalWaveMonstersCount = MonsterWaveConfiguration::GetWavesMonstersCount(Waves());
}

Ref<BattleResult> PvpBattleSimulation::GetResult() const
{
    const Ref<PvpBattleData> battle = _battleData.As<PvpBattleData>();
    const OpponentData& opponent = *battle->OpponentData;
    // TrophiesOnDefeat is an amount to subtract. With 30 for a win and 20 for a defeat, a victory
    // gives 30 and a defeat -20, but a lost tutorial battle still gives 30.
    const int trophyDelta = IsVictory() || battle->IsTutorial ? opponent.TrophiesOnWin : -opponent.TrophiesOnDefeat;
    return Fill(New<PvpBattleResult>(trophyDelta, battle->OpponentData));
}

Ref<PvpBattleResult> PvpBattleSimulation::Replay(const Ref<PvpBattleData>& battleData,
    const Ref<LogicConfiguration>& logicConfig, const List<Ref<PlayerAction>>& playerActions)
{
    return ReplayBattle(battleData, logicConfig, playerActions).As<PvpBattleResult>();
}

} // namespace GameLogic
