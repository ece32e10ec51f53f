/*
 * Plays a tween that turns time into a curve value, the curve value into a number between two
 * limits, and that number into a scale or a position.
 */
#include "CommonUI/Animations/SimpleUiAnimation.h"

#include "Engine/Data/Describe.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using QorCore::Task;

DESCRIBE_CLASS(SimpleUiAnimation)
{
    describe.Field("moves", &SimpleUiAnimation::_rectangle)
        .Field("target", &SimpleUiAnimation::_target)
        .Field("from", &SimpleUiAnimation::_minValue)
        .Field("to", &SimpleUiAnimation::_maxValue)
        .Field("curve", &SimpleUiAnimation::_curve)
        .Field("seconds", &SimpleUiAnimation::_duration)
        .Field("resets", &SimpleUiAnimation::_resetAfterAnimationDone)
        .Field("plays", &SimpleUiAnimation::_playOnEnable);
}

void SimpleUiAnimation::OnEnable()
{
    if (_playOnEnable)
        PlayAnimation();
}

Support::Ref<Task> SimpleUiAnimation::PlayAnimation()
{
    return QorCore::StartTask(*this, Animate());
}

Engine::Routine SimpleUiAnimation::Animate()
{
    // The lerp isn't clamped, so a curve may overshoot: with limits 0 and 100, a curve value of
    // 1.2 shows 120.
    co_yield Task::GenericTween(
        _duration, [this](float phase) { Show(std::lerp(_minValue, _maxValue, _curve.Evaluate(phase))); });
    if (_resetAfterAnimationDone)
        ResetRectangle();
}

void SimpleUiAnimation::Show(float value)
{
    // The position is read anew on each call, so the axis that isn't animated keeps what others
    // have set in the meantime.
    const Engine::Vector2 place = _rectangle->AnchoredPosition();
    switch (_target) {
    case SimpleUiAnimationTarget::LocalScale:
        return _rectangle->Object().SetLocalScale({value, value, 1});
    case SimpleUiAnimationTarget::AnchoredPositionX:
        return _rectangle->SetAnchoredPosition({value, place.Y});
    case SimpleUiAnimationTarget::AnchoredPositionY:
        return _rectangle->SetAnchoredPosition({place.X, value});
    }
}

} // namespace Client
