/*
 * Picks the simulation class that fits the type of the battle data, and plays a recorded battle
 * through it to obtain the result. The replay gets its simulation from the same function that
 * other callers use, so it follows the same rules. A new battle type needs a case in the switch
 * before it can be created or replayed.
 */
#include "GameLogic/Battle/Simulation/Battles.h"

#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/HordeBattleSimulation.h"
#include "GameLogic/Battle/Simulation/LevelBattleSimulation.h"
#include "GameLogic/Battle/Simulation/PvpBattleSimulation.h"
#include "GameLogic/Battle/Simulation/Views.h"

namespace GameLogic {

std::unique_ptr<BattleSimulation> CreateBattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder,
    const Ref<BattleData>& battleData, const Ref<LogicConfiguration>& logicConfig)
{
    switch (battleData->GetBattleType()) {
    case BattleType::TutorialLevel:
    case BattleType::MainLevel:
    case BattleType::QuestLevel:
        // The level types share one class. The cast relies on the class of the data agreeing with
        // the type it reports.
        return std::make_unique<LevelBattleSimulation>(
            view, std::move(recorder), battleData.As<LevelBattleData>(), logicConfig);
    case BattleType::Pvp:
        return std::make_unique<PvpBattleSimulation>(
            view, std::move(recorder), battleData.As<PvpBattleData>(), logicConfig);
    case BattleType::Horde:
        return std::make_unique<HordeBattleSimulation>(
            view, std::move(recorder), battleData.As<HordeBattleData>(), logicConfig);
    }
    // Reached only by a type without a case above.
    throw ArgumentOutOfRangeException("Unhandled battle type " + ToText(battleData->GetBattleType()));
}

Ref<BattleResult> ReplayBattle(const Ref<BattleData>& battleData, const Ref<LogicConfiguration>& logicConfig,
    const List<Ref<PlayerAction>>& playerActions)
{
    // Declared before the simulation, which refers to it and must therefore be destroyed first.
    IBattleSimulationView view;
    const auto simulation = CreateBattleSimulation(view, New<IBattleDataRecorder>(), battleData, logicConfig);
    simulation->Replay(playerActions);
    return simulation->GetResult();
}

} // namespace GameLogic
