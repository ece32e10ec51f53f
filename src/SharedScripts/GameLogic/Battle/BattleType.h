#pragma once

#include "Support/Enum.h"

namespace GameLogic {

DEFINE_ENUM(BattleType, TutorialLevel, MainLevel, QuestLevel, Pvp, Horde);

/// Whether the monsters are another player's deck.
bool IsPvp(BattleType type);
/// Whether they come from a configured level.
bool IsPve(BattleType type);

} // namespace GameLogic
