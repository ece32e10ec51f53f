#pragma once

#include "GameLogic/LogicConfiguration.h"

namespace GameLogic {

/// What players may hold keeps its id for ever: whoever has a card, a quest or a share of a horde's loot that the rules
/// don't know could not play on. Throws for new rules that lack what the present ones have, with its ids.
void RefuseWithdrawal(const LogicConfiguration& present, const LogicConfiguration& next);

} // namespace GameLogic
