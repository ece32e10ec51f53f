#pragma once

#include "GameLogic/Battle/Simulation/Battles.h"

#include <map>

namespace GameLogic {

/// Somebody who plays the card that adds the most damage along the road, as soon as the energy is there. It measures
/// how hard a battle is for a player who takes some care.
class SensiblePlayer {
public:
    explicit SensiblePlayer(Ref<LogicConfiguration> config) : _config(std::move(config)) { }

    /// Plays a new battle to its end and notes what was done in the battle data.
    void Play(BattleSimulation& simulation, BattleData& battleData, const BattlefieldConfiguration& battlefield);

private:
    Ref<PlayerAction> ChooseAction(const BattleSimulation& simulation, const BattlefieldConfiguration& battlefield);
    /// What the tower does to monsters that walk past, at this place and rank.
    double Worth(
        const TowerConfigId& tower, int level, int rank, FixVector2 place, const BattlefieldConfiguration& battlefield);

    const Ref<LogicConfiguration> _config;
    std::map<std::tuple<std::string, int, int>, std::pair<double, double>> _damageAndRange;
};

} // namespace GameLogic
