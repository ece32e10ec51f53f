#pragma once

#include "Support/Fix.h"
#include "Support/Ref.h"

namespace GameLogic {

using namespace Support;

class DeckData;
class LogicConfiguration;

class SpellHelper {
public:
    /// The average estimated damage per tick of the player's damaging towers, at their card levels and before any
    /// merge; 1 without such towers. Spells have no levels, so this makes them as strong as the towers.
    static Fix CalculateSpellDamageMultiplier(const DeckData& deck, const Ref<LogicConfiguration>& logicConfig);
};

} // namespace GameLogic
