#pragma once

#include "GameLogic/Battle/Simulation/Battles.h"

namespace GameLogic {

/// A player who acts as soon as the energy is full. Each battle needs a new one.
class Fighter {
public:
    virtual ~Fighter() = default;

    /// Plays a new battle to its end and records the actions in the battle data.
    void Play(BattleSimulation& simulation, BattleData& battleData);
    /// Chooses the action at full energy.
    virtual Ref<PlayerAction> ChooseAction(const BattleSimulation& simulation, const BattleData& battleData) = 0;
};

} // namespace GameLogic
