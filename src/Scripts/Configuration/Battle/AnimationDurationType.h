#pragma once

#include "Support/Enum.h"

namespace Client {

/// How an animation is fitted to the ticks in which the simulation does what it shows.
enum class AnimationDurationType {
    /// It isn't.
    AnimationClip,
    ShortenIfTooLong,
    FitPerfectly,
};
ENUM_NAMES(AnimationDurationType, AnimationClip, ShortenIfTooLong, FitPerfectly)

} // namespace Client
