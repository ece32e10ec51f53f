#pragma once

#include "SharedScripts/GameLogic/Battle/Simulation/Fighter.h"

#include <random>

namespace GameLogic {

/// A newcomer, who merges a card when its tower is there, and otherwise places any card on a free slot. They need about
/// as many tries for a level as somebody who has never played such a game.
class ClumsyPlayer final : public Fighter {
public:
    ClumsyPlayer(Ref<LogicConfiguration> config, int64_t seed)
        : _config(std::move(config)), _random(std::mt19937::result_type(seed))
    {
    }

    Ref<PlayerAction> ChooseAction(const BattleSimulation& simulation, const BattleData& battleData) override;

private:
    const Ref<LogicConfiguration> _config;
    std::mt19937 _random;
};

} // namespace GameLogic
