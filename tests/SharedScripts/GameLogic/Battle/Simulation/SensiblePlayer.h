#pragma once

#include "Fighter.h"

#include <map>

namespace GameLogic {

/// Plays each card where it strengthens the defence most. Shows how hard a battle is for players who take some care.
class SensiblePlayer final : public Fighter {
public:
    explicit SensiblePlayer(Ref<LogicConfiguration> config) : _config(std::move(config)) { }

    /// Places a tower, or discards a useless hand once that is allowed.
    Ref<PlayerAction> ChooseAction(const BattleSimulation& simulation, const BattleData& battleData) override;

private:
    /// The strength of the towers at each road.
    using Guard = std::vector<double>;

    struct Tower {
        bool Hurts = false;
        /// The share of each road that is within reach of the slot, relative to the best slot.
        std::vector<Guard> ReachBySlot;
    };

    Guard GuardOf(const BattlefieldConfiguration& field, int slot, const TowerConfigId& id, int rank);
    const Tower& Know(const TowerConfigId& id, const BattlefieldConfiguration& field);

    const Ref<LogicConfiguration> _config;
    /// The towers seen in the battle.
    std::map<std::string, Tower> _towers;
};

} // namespace GameLogic
