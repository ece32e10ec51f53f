#pragma once

#include "GameLogic/Battle/Simulation/BattleSimulation.h"

namespace GameLogic {

/// A battle against the monster deck of another player.
class PvpBattleSimulation final : public BattleSimulation {
public:
    PvpBattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder,
        const Ref<PvpBattleData>& battle, const Ref<LogicConfiguration>& logicConfig);

    static Ref<PvpBattleResult> Replay(const Ref<PvpBattleData>& battleData, const Ref<LogicConfiguration>& logicConfig,
        const List<Ref<PlayerAction>>& playerActions);

    /// A tutorial battle wins trophies in any case.
    Ref<BattleResult> GetResult() const override;
};

} // namespace GameLogic
