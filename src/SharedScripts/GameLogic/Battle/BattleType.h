#pragma once

#include "Support/Enum.h"

namespace GameLogic {

enum class BattleType { TutorialLevel, MainLevel, QuestLevel, Pvp, Horde };
ENUM_NAMES(BattleType, TutorialLevel, MainLevel, QuestLevel, Pvp, Horde)

/// Whether the monsters are another player's deck.
bool IsPvp(BattleType type);
/// Whether they come from a configured level.
bool IsPve(BattleType type);

} // namespace GameLogic
