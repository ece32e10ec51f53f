#pragma once

#include "GameLogic/Ids.h"

namespace GameLogic {

// Enumerations that several features share; a feature's own lie with it.

enum class CurrencyType {
    None,
    Gems,
    Gold,
    FuseCoin,
    Trophies,
    JokerBonusToken,
    BasicCommonCardToken,
    BasicUncommonCardToken,
    BasicRareCardToken,
};
ENUM_NAMES(CurrencyType, None, Gems, Gold, FuseCoin, Trophies, JokerBonusToken, BasicCommonCardToken,
    BasicUncommonCardToken, BasicRareCardToken)

enum class EnergyType { None, PveEnergy, PvpEnergy, QuestEnergy, HordeEnergy };
ENUM_NAMES(EnergyType, None, PveEnergy, PvpEnergy, QuestEnergy, HordeEnergy)

enum class RarityType { Common, Uncommon, Rare, Epic, Legendary };
ENUM_NAMES(RarityType, Common, Uncommon, Rare, Epic, Legendary)

enum class CardType { Tower, Monster };
ENUM_NAMES(CardType, Tower, Monster)

/// The kinds of damage, which are also the elements of cards and emblems.
enum class DamageType { None, Metal, Nature, Fire, Earth, Electric, Poison, Cold, Wind, Water };
ENUM_NAMES(DamageType, None, Metal, Nature, Fire, Earth, Electric, Poison, Cold, Wind, Water)

} // namespace GameLogic
