#pragma once

#include "GameLogic/Enums.h"
#include "Support/Fix.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

/// The cost of one level for cards of a rarity. The costs of a rarity follow each other, from level 1 on.
class LevelUpCostConfiguration {
public:
    RarityType Rarity {};
    int GoldCost = 0;
    /// By the emblems' rarity.
    List<int> EmblemCost;

    static JsonInfo GetJsonInfo();
};

/// How much a card's level adds to one stat of the battle.
class LevelStatIncreaseConfiguration {
public:
    LevelStatIncreaseConfigId Id;
    GameLogic::StatType StatType {};
    /// From level 1 on; later levels keep the last factor.
    List<Fix> LevelFactors;

    Fix GetFactorForLevel(int level) const;

    static JsonInfo GetJsonInfo();
};

/// The levels of cards: when they are unlocked, what they cost and what they change.
class CardLevelUpConfiguration {
public:
    bool Enabled = false;
    /// Main level index.
    int LevelUnlocked = 0;
    List<Ref<LevelUpCostConfiguration>> LevelUpCosts;
    IndexedDictionary<LevelStatIncreaseConfigId, Ref<LevelStatIncreaseConfiguration>> LevelStatIncreaseConfigurations;

    void Init();

    int GetMaxLevel(RarityType rarity) const;
    /// The cost of the step from the given level to the next; throws at the highest level.
    const Ref<LevelUpCostConfiguration>& GetLevelUpCost(RarityType rarity, int level) const;

    /// The sum of the listed increases for the stat; 0 without a list.
    Fix GetFixStatLevelIncrease(
        const List<LevelStatIncreaseConfigId>& levelStatIncreases, StatType statType, int level) const;
    Fix GetFixStatLevelIncrease(
        const std::optional<List<LevelStatIncreaseConfigId>>& levelStatIncreases, StatType statType, int level) const
    {
        return levelStatIncreases ? GetFixStatLevelIncrease(*levelStatIncreases, statType, level) : Fix::Zero;
    }

    static JsonInfo GetJsonInfo();

private:
    IndexedDictionary<RarityType, List<Ref<LevelUpCostConfiguration>>> _levelUpCostsByRarity;
};

} // namespace GameLogic
