#pragma once

#include "GameLogic/Battle/DeckData.h"
#include "Support/IRandom.h"

namespace GameLogic {

/// A deck for an opponent whom nobody plays: other cards, each as rare as one of the player's. They have the average
/// level of his towers, for these they meet.
List<CardDefinition> InventDeck(List<CardDefinition> cards, const DeckData& towers, const LogicConfiguration& config,
    int64_t time, IRandom& random);

} // namespace GameLogic
