#pragma once

#include "GameLogic/Enums.h"

namespace Client {

/// The pictures that texts can hold. In content their names are written like "rarity_star".
DEFINE_ENUM(TextSpriteType, Wind = 0, Metal = 1, Earth = 2, Cold = 3, Nature = 4, Fire = 5, Electric = 6, Poison = 7,
    Water = 8, Gold = 9, Gem = 10, EnergyPve = 11, EnergyQuest = 12, EnergyPvp = 13, Trophy = 14, Missing = 15,
    ArrowLeft = 16, ArrowRight = 17, BulletPoint = 18, ThumbsUp = 22, RarityStar = 23, EmblemWind = 24,
    EmblemMetal = 25, EmblemEarth = 26, EmblemCold = 27, EmblemNature = 28, EmblemFire = 29, EmblemElectric = 30,
    EmblemPoison = 31, EmblemWater = 32, BasicCommonCardToken = 37, BasicUncommonCardToken = 38,
    BasicRareCardToken = 39, EnergyHorde = 40, StatHealth = 44, FuseCoin = 60);

/// The pictures for values of the rules; Missing for a value without one. The damage type None throws.
class TextSpriteTypes {
public:
    static TextSpriteType FromCurrencyType(GameLogic::CurrencyType currency);
    static TextSpriteType FromEnergyType(GameLogic::EnergyType energy);
    static TextSpriteType FromDamageType(GameLogic::DamageType damage);
    static TextSpriteType EmblemFromDamageType(GameLogic::DamageType damage);
};

} // namespace Client
