/*
 * Declares a one-shot animation of one property of a rectangle, started by a call or on enabling;
 * playing, skipping and resetting all set the property through Show.
 */
#pragma once

#include "Engine/Data/Curve.h"
#include "Engine/Interface/Rectangle.h"
#include "QorCore/Tasks/Task.h"

namespace Client {

DEFINE_ENUM(SimpleUiAnimationTarget, LocalScale, AnchoredPositionX, AnchoredPositionY);

/// Moves or scales something once, along a curve.
class SimpleUiAnimation final : public Engine::Component {
    DESCRIBED_CLASS(SimpleUiAnimation, Engine::Component);

public:
    Support::Ref<QorCore::Task> PlayAnimation();
    void SkipToEnd() { Show(_maxValue); }
    void ResetRectangle() { Show(_minValue); }

protected:
    void OnEnable() override;

private:
    void Show(float value);
    Engine::Routine Animate();

    Engine::Handle<Engine::Rectangle> _rectangle;
    SimpleUiAnimationTarget _target {};
    float _minValue = 0;
    float _maxValue = 100;
    Engine::Curve _curve;
    /// Seconds.
    float _duration = 0.5f;
    // When true, the element jumps back to the start value as soon as the tween is done; otherwise
    // it stays where the curve ended.
    bool _resetAfterAnimationDone = true;
    bool _playOnEnable = false;
};

} // namespace Client
