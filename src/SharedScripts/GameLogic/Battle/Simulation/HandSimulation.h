#pragma once

#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Enums.h"

namespace GameLogic {

class JokerConfiguration;

/// The cards that the player can choose from. A hand may hold a joker: a tower from outside the deck, the same during
/// the whole battle.
class HandSimulation {
public:
    List<CardDefinition> Cards;
    const int HandSize;
    /// The joker's position in the hand, or -1.
    int JokerIndex = -1;

    /// Shares the generator of the battle. The battle data keeps the current chance of a joker.
    HandSimulation(DeterministicRandom& random, const LogicConfiguration& config, Ref<BattleData> battleData);

    /// The towers that can be the joker of a battle.
    static List<TowerConfigId> FindJokers(const GameLogic::BattleData& battle, const LogicConfiguration& rules);

    /// Draws a new hand. The first one has the number 1. It takes no time in the rules: the pause until the player has
    /// the cards is the client's, in BattleHand.
    void Draw(int handNumber);

    /// Whether a played card is the hand's joker. A replay has only its id and level to go by.
    bool IsJoker(const CardDefinition& card) const { return JokerIndex >= 0 && Cards[JokerIndex] == card; }

private:
    const JokerConfiguration& JokerConfig() const;
    bool HasJoker(int handNumber);
    /// None when there is no tower to choose from.
    std::optional<CardDefinition> DrawJoker();

    DeterministicRandom& _random;
    const LogicConfiguration& _logicConfig;
    const Ref<BattleData> _battleData;
    List<TowerConfigId> _jokers;
    std::optional<CardDefinition> _previousJoker;
};

} // namespace GameLogic
