#pragma once

#include "GameLogic/Battle/DeckData.h"
#include "Support/IRandom.h"

namespace GameServer {

using namespace GameLogic;

/// A deck for an invented opponent: other cards, each of the rarity of one of the player's. They have the average level
/// of the player's towers, which they will fight.
List<CardDefinition> InventDeck(List<CardDefinition> cards, const DeckData& towers, const LogicConfiguration& config,
    int64_t time, IRandom& random);

} // namespace GameServer
