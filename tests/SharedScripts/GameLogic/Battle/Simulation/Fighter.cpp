/*
 * Asks ChooseAction() at most once before each tick, so a refused action is neither recorded nor
 * tried again before that tick.
 */
#include "Fighter.h"

namespace GameLogic {

void Fighter::Play(BattleSimulation& simulation, BattleData& battleData)
{
    simulation.Start();
    while (!simulation.IsOver()) {
        if (simulation.EnergyFull()) {
            const Ref<PlayerAction> action = ChooseAction(simulation, battleData);
            if (simulation.PerformAction(*action) == PlayerActionResult::Success)
                battleData.PlayerActions.Add(action);
        }
        simulation.Tick();
    }
}

} // namespace GameLogic
