/*
 * Names the kinds of attribute; their order indexes the groups in StatusEffectRegistry.
 */
#pragma once

#include "Support/Enum.h"

namespace GameLogic {

DEFINE_ENUM(StatusEffectAttributeType, Slow, DamageOverTime, Wind);

} // namespace GameLogic
