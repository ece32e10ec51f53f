/*
 * Runs a level's waves on the shared battle simulation, adding the level's own limits and result
 * type. It is constructed for play with a view and recorder, while Replay works from recorded
 * player actions.
 */
#pragma once

#include "GameLogic/Battle/Simulation/BattleSimulation.h"

namespace GameLogic {

/// A battle on a main, quest or tutorial level.
class LevelBattleSimulation final : public BattleSimulation {
public:
    LevelBattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder,
        const Ref<LevelBattleData>& battle, const Ref<LogicConfiguration>& logicConfig);

    static Ref<LevelBattleResult> Replay(const Ref<LevelBattleData>& battleData,
        const Ref<LogicConfiguration>& logicConfig, const List<Ref<PlayerAction>>& playerActions);

    Ref<BattleResult> GetResult() const override;
};

} // namespace GameLogic
