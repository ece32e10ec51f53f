#pragma once

#include "GameLogic/Cards/CardInstance.h"
#include "Support/Fix.h"
#include "Support/List.h"
#include "Support/Ref.h"

namespace GameLogic {

/// Two cards that are fused into one.
class FusionCardPair {
public:
    FusionCardPair(CardDefinition card1, CardDefinition card2) : Card1(std::move(card1)), Card2(std::move(card2)) { }

    /// Pairs the rarest card with the next one, the third with the fourth, and so on; cards of one rarity stay in the
    /// order of the selection. An odd card is left over.
    static List<FusionCardPair> GroupCardPile(
        const List<Ref<const CardInstance>>& cards, const LogicConfiguration& config);

    CardDefinition Card1;
    CardDefinition Card2;

    int AverageLevelWithBonus(const LogicConfiguration& config) const;
    /// How close both are to their highest levels. The rarer card counts more.
    Fix GetLevelPercentage(const LogicConfiguration& config) const;
};

} // namespace GameLogic
