#pragma once

#include "GameLogic/Battle/Simulation/Battles.h"

namespace GameLogic {

/// A player who plays random cards as soon as the energy is full.
class BattlePlayer {
public:
    explicit BattlePlayer(int seed) : _random(DeterministicRandom::WithSeed(seed)) { }

    /// The player flees in this tick.
    int FleesAt = INT32_MAX;

    /// Plays the battle to its end and records the actions in the battle data.
    void Play(BattleSimulation& simulation, BattleData& battleData);
    /// Carries out the action before the next tick.
    void ActIfPossible(BattleSimulation& simulation, BattleData& battleData);

private:
    Ref<PlayerAction> ChooseAction(const BattleSimulation& simulation, const BattleData& battleData);

    DeterministicRandom _random;
};

/// Fills in the common members: a deck of that many towers from the given one on, a spell and jokers.
void PrepareBattle(BattleData& data, const LogicConfiguration& config, int seed, int firstTower, int towerCount);

/// Adds every kind of monster to the level, three in each wave.
void AddAllMonsters(LevelConfiguration& level, const LogicConfiguration& config);

} // namespace GameLogic
