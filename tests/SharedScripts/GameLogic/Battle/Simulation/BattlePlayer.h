#pragma once

#include "GameLogic/Battle/Simulation/Battles.h"

namespace GameLogic {

/// Somebody who plays cards at random, as soon as the energy is there.
class BattlePlayer {
public:
    explicit BattlePlayer(int seed) : _random(DeterministicRandom::WithSeed(seed)) { }

    /// From this tick on the player flees.
    int FleesAt = INT32_MAX;

    /// Plays the battle to its end and notes what was done in the battle data.
    void Play(BattleSimulation& simulation, BattleData& battleData);
    /// Does what the player wants to do before the next tick.
    void ActIfPossible(BattleSimulation& simulation, BattleData& battleData);

private:
    Ref<PlayerAction> ChooseAction(const BattleSimulation& simulation, const BattleData& battleData);

    DeterministicRandom _random;
};

/// Fills in what all battles have in common: a deck of so many towers from one on, a spell and jokers.
void PrepareBattle(BattleData& data, const LogicConfiguration& config, int seed, int firstTower, int towerCount);

/// Lets every kind of monster come on the level, three kinds in each wave.
void AddAllMonsters(LevelConfiguration& level, const LogicConfiguration& config);

} // namespace GameLogic
