#pragma once

#include "Support/Enum.h"

namespace Client {

/// How an animation is fitted to the ticks of what it shows.
enum class AnimationDurationType {
    /// At its own speed.
    AnimationClip,
    ShortenIfTooLong,
    FitPerfectly,
};
ENUM_NAMES(AnimationDurationType, AnimationClip, ShortenIfTooLong, FitPerfectly)

} // namespace Client
