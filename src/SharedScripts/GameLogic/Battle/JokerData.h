#pragma once

#include "Generated/OneOfN/CardConfigId.h"
#include "Support/Fix.h"
#include "Support/List.h"

namespace GameLogic {

/// When a battle's hands hold a joker: a tower from outside the deck.
class JokerData {
public:
    static JokerData GetDisabledJokerData() { return {}; }

    bool JokersEnabled = false;
    Fix DrawChanceStartingValue;
    CardConfigId ForcedJokerCard;
    /// The hands, counted from 1, that always hold one. Without a list each hand draws for it.
    std::optional<List<int>> FixedJokerHands;

    /// The current chance. The simulation updates it here, and the next battle starts with it.
    Fix JokerDrawChance;

    bool HasFixedJokers() const { return FixedJokerHands.has_value(); }
    bool HandContainsFixedJoker(int handNumber) const
    {
        return FixedJokerHands && FixedJokerHands->Contains(handNumber);
    }

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
