#pragma once

#include "Support/Enum.h"

namespace Client {

/// How an animation is fitted to the ticks of what it shows. AnimationClip plays it at its own speed.
DEFINE_ENUM(AnimationDurationType, AnimationClip, ShortenIfTooLong, FitPerfectly);

} // namespace Client
