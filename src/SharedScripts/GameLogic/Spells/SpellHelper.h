#pragma once

#include "Support/Fix.h"
#include "Support/Ref.h"

namespace GameLogic {

using namespace Support;

class DeckData;
class LogicConfiguration;

class SpellHelper {
public:
    /// Spells have no levels. In each battle they are as strong as the player's towers are on average, at their card
    /// levels and before any merge; 1 when no tower does damage.
    static Fix CalculateSpellDamageMultiplier(const DeckData& deck, const Ref<LogicConfiguration>& logicConfig);
};

} // namespace GameLogic
