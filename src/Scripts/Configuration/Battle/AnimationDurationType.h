#pragma once

#include "Support/Enum.h"

namespace Client {

/// How an animation is fitted to the ticks of what it shows.
DEFINE_ENUM(AnimationDurationType, /// At its own speed.
    AnimationClip, ShortenIfTooLong, FitPerfectly);

} // namespace Client
