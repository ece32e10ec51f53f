#pragma once

#include "GameLogic/Enums.h"
#include "Support/Fix.h"
#include "Support/List.h"

namespace GameLogic {

/// Jokers: towers from outside the deck that sometimes come in a hand.
class JokerConfiguration {
public:
    bool Enabled = false;
    /// Main level index.
    int LevelUnlocked = 0;
    Fix BaseDrawChance;
    Fix DrawChanceIncreasePerTurn;
    int AdditionalJokerRank = 0;
    int MaxRandomJokerUpgrades = 0;
    RarityType MinimumJokerRarity {};
    int MinimumJokerRank = 0;
    List<TowerConfigId> BlackListedTowers;
    bool RetryWithJokerBonusEnabled = false;
    int RetryWithJokerBonusGemCost = 0;
    /// The hands, counted from 1, that always hold a joker after such a retry.
    List<int> RetryJokerBonusFixedJokerHands;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
