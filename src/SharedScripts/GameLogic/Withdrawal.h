#pragma once

#include "GameLogic/LogicConfiguration.h"

namespace GameLogic {

/// Throws when new rules lack an id that players may hold, such as a card or a quest, and lists these ids. Players who
/// have one could not go on playing.
void RefuseWithdrawal(const LogicConfiguration& present, const LogicConfiguration& next);

} // namespace GameLogic
