#pragma once

#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Enums.h"

namespace GameLogic {

class JokerConfiguration;

/// The cards that the player can choose from. A hand may hold a joker: a tower from outside the deck, always the same
/// in one battle.
class HandSimulation {
public:
    List<CardDefinition> Cards;
    const int HandSize;
    /// The joker's place in the hand, or -1.
    int JokerIndex = -1;

    /// The generator is that of the battle. The battle data keeps the running chance of a joker.
    HandSimulation(DeterministicRandom& random, const LogicConfiguration& config, Ref<BattleData> battleData);

    /// The towers that can come as a battle's joker.
    static List<TowerConfigId> FindJokers(const GameLogic::BattleData& battle, const LogicConfiguration& rules);

    /// Draws a new hand. The first one has the number 1.
    void Draw(int handNumber);

    /// Whether a card that the player plays is the hand's joker. A replay knows it by nothing but its id and level.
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
