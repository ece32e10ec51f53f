#pragma once

#include "GameLogic/Battle/Simulation/BattleSimulation.h"

namespace GameLogic {

/// Creates the simulation for the kind of battle.
std::unique_ptr<BattleSimulation> CreateBattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder,
    const Ref<BattleData>& battleData, const Ref<LogicConfiguration>& logicConfig);

/// Plays any kind of battle again from what the player did in it, without views. The battle data stays as it is, but
/// for the running chance of a joker.
Ref<BattleResult> ReplayBattle(const Ref<BattleData>& battleData, const Ref<LogicConfiguration>& logicConfig,
    const List<Ref<PlayerAction>>& playerActions);

} // namespace GameLogic
