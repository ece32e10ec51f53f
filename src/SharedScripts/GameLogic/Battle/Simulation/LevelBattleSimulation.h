#pragma once

#include "GameLogic/Battle/Simulation/BattleSimulation.h"

namespace GameLogic {

/// A battle on a main, quest or tutorial level.
class LevelBattleSimulation final : public BattleSimulation {
public:
    LevelBattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder,
        const Ref<LevelBattleData>& battle, const Ref<LogicConfiguration>& logicConfig);

    /// Plays the battle again from what the player did in it, without views. The battle data stays as it is, but for
    /// the running chance of a joker.
    static Ref<LevelBattleResult> Replay(const Ref<LevelBattleData>& battleData,
        const Ref<LogicConfiguration>& logicConfig, const List<Ref<PlayerAction>>& playerActions);

    Ref<BattleResult> GetResult() const override;
};

} // namespace GameLogic
