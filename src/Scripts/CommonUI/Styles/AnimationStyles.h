/*
 * Holds the timing of common animations, each as a length with a curve. Users take a record from
 * Instance(), measure their progress against its Duration and turn that share into a value with
 * CurvePhase.
 */
#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Data/Curve.h"

namespace Client {

/// Durations and curves of common animations, from "UiStyles/AnimationStyles".
class AnimationStyles final : public Engine::DataAsset {
    DESCRIBED_CLASS(AnimationStyles, Engine::DataAsset);

public:
    struct AnimationData {
        DESCRIBED_RECORD(AnimationData);

        /// Seconds.
        float Duration = 0;
        /// By the share of the duration, from 0 to 1.
        Engine::Curve AnimationCurve;

        // Takes a share and not seconds: 0.1 seconds into a Duration of 0.4 is a phase of 0.25.
        float CurvePhase(float phase) const { return AnimationCurve.Evaluate(phase); }
    };

    static const AnimationStyles& Instance();

    AnimationData ButtonScaleAnimation;
    AnimationData SliderAnimation;

    AnimationData DialogScaleRevealAnimation;
    AnimationData DialogSlideUpRevealAnimation;
    AnimationData DialogDimmerFadeAnimation;
    AnimationData InfoBoxRevealAnimation;

    AnimationData BellCurve;
    AnimationData Overshoot;
    AnimationData Bounce;

    AnimationData FanLayoutXPositionCurve;
    AnimationData FanLayoutYPositionCurve;
};

} // namespace Client
