#pragma once

#include "Support/Enum.h"

namespace GameLogic {

enum class StatusEffectAttributeType { Slow, DamageOverTime, Wind };
ENUM_NAMES(StatusEffectAttributeType, Slow, DamageOverTime, Wind)

} // namespace GameLogic
