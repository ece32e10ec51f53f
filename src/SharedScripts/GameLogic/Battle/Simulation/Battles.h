#pragma once

#include "GameLogic/Battle/Simulation/BattleSimulation.h"

namespace GameLogic {

/// Creates the simulation for the kind of battle.
std::unique_ptr<BattleSimulation> CreateBattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder,
    const Ref<BattleData>& battleData, const Ref<LogicConfiguration>& logicConfig);

/// Replays any kind of battle, without views.
Ref<BattleResult> ReplayBattle(const Ref<BattleData>& battleData, const Ref<LogicConfiguration>& logicConfig,
    const List<Ref<PlayerAction>>& playerActions);

} // namespace GameLogic
