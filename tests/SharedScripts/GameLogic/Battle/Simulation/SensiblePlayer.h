#pragma once

#include "Fighter.h"

#include <map>

namespace GameLogic {

/// Somebody who plays the card that raises a tower highest, where it guards the road that needs it most. It measures
/// how hard a battle is for a player who takes some care.
class SensiblePlayer final : public Fighter {
public:
    explicit SensiblePlayer(Ref<LogicConfiguration> config) : _config(std::move(config)) { }

    /// Places a tower, or discards a hand that is of no use once he may.
    Ref<PlayerAction> ChooseAction(const BattleSimulation& simulation, const BattleData& battleData) override;

private:
    /// What towers do to monsters on each road.
    using Guard = std::vector<double>;

    struct Tower {
        bool Hurts = false;
        /// The part of each road that it reaches from a slot, where 1 is all that it reaches from its best slot.
        std::vector<Guard> ReachBySlot;
    };

    Guard GuardOf(const BattlefieldConfiguration& field, int slot, const TowerConfigId& id, int rank);
    const Tower& Know(const TowerConfigId& id, const BattlefieldConfiguration& field);

    const Ref<LogicConfiguration> _config;
    /// Those that were met in the battle.
    std::map<std::string, Tower> _towers;
};

} // namespace GameLogic
