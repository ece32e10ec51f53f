#pragma once

#include "GameLogic/Enums.h"

namespace GameLogic {

/// What monster, tower and spell cards have in common.
class ICardConfiguration {
public:
    RarityType Rarity {};
    /// The damage type that the card shows.
    DamageType MonsterDamageType {};
};

} // namespace GameLogic
