#pragma once

#include "Support/Enum.h"

namespace GameLogic {

/// What takes part in a battle.
enum class EntityType { Castle, Tower, Monster, Weapon, DangerArea, Spell };
ENUM_NAMES(EntityType, Castle, Tower, Monster, Weapon, DangerArea, Spell)

} // namespace GameLogic
