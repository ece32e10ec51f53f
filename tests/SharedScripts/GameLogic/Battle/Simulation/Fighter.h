#pragma once

#include "GameLogic/Battle/Simulation/Battles.h"

namespace GameLogic {

/// Somebody who does something as soon as the energy is there. Each battle needs a new one.
class Fighter {
public:
    virtual ~Fighter() = default;

    /// Plays a new battle to its end and notes what was done in the battle data.
    void Play(BattleSimulation& simulation, BattleData& battleData);
    /// What the player does with full energy.
    virtual Ref<PlayerAction> ChooseAction(const BattleSimulation& simulation, const BattleData& battleData) = 0;
};

} // namespace GameLogic
