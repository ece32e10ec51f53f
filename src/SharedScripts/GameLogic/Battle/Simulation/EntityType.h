#pragma once

#include "Support/Enum.h"

namespace GameLogic {

/// What takes part in a battle.
DEFINE_ENUM(EntityType, Castle, Tower, Monster, Weapon, DangerArea, Spell);

} // namespace GameLogic
