/*
 * Drives an object between its state on waking and a shifted, scaled one. OnEnable or RunTween
 * starts the Tween routine as a tagged task, which yields TweenOnce for each way, and the steps of
 * both end in SetPhase. KillAnimation finds the task by the same tag.
 */
#include "CommonUI/Animations/UIElementTweener.h"

#include "Engine/Data/Describe.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Tasks/TaskManager.h"

namespace Client {

using QorCore::StartTask;
using QorCore::Task;
using QorCore::TaskManager;

DESCRIBE_CLASS(UIElementTweener)
{
    describe.Field("moves", &UIElementTweener::_elementToBeAnimated)
        .Field("plays", &UIElementTweener::_playOnEnable)
        .Field("seconds", &UIElementTweener::_animationLengthInSeconds)
        .Field("pause", &UIElementTweener::_timeBetweenAnimations)
        .Field("count", &UIElementTweener::_animationCount)
        .Field("returns", &UIElementTweener::_pingPong)
        .Field("straight", &UIElementTweener::_linear)
        .Field("offset", &UIElementTweener::_positionOffset)
        .Field("endScale", &UIElementTweener::_scaleOffset);
}

void UIElementTweener::OnWake()
{
    // Phases are computed from these and not from the present state, so repeated or killed runs
    // don't add up.
    _originalPosition = _elementToBeAnimated->LocalPosition();
    _originalScale = _elementToBeAnimated->LocalScale();
}

void UIElementTweener::OnEnable()
{
    if (_playOnEnable)
        StartTask(*this, Tween(0), {_uiElementTweenerTag});
}

void UIElementTweener::RunTween(float startDelay)
{
    if (!TaskManager::IsTaskWithTagRunning(_uiElementTweenerTag))
        StartTask(*this, Tween(startDelay), {_uiElementTweenerTag});
}

void UIElementTweener::KillAnimation()
{
    TaskManager::KillAllWithTag(_uiElementTweenerTag);
}

void UIElementTweener::SetPhase(float phase)
{
    // Phase 0 is the original state and 1 the far end: from a scale of 1 to an end scale of 3,
    // phase 0.5 gives 2.
    const Engine::Vector3 endScale {_scaleOffset.X, _scaleOffset.Y, 1};
    _elementToBeAnimated->SetLocalPosition(_originalPosition + Engine::Vector3(_positionOffset) * phase);
    _elementToBeAnimated->SetLocalScale(_originalScale + (endScale - _originalScale) * phase);
}

Engine::Routine UIElementTweener::Tween(float startDelay)
{
    co_yield Engine::RealSeconds(startDelay);
    // The count itself is left out, so 3 plays twice and 1 not at all. Counting up from 1 doesn't
    // meet 0.
    for (int cycle = 1; cycle != _animationCount; ++cycle) {
        co_yield TweenOnce(false);
        // Without the way back, the object waits at the far end and then jumps to its original
        // place for the next cycle.
        if (_pingPong)
            co_yield TweenOnce(true);
        co_yield Task::WaitForSeconds(_timeBetweenAnimations);
    }
    SetPhase(0);
}

Engine::Routine UIElementTweener::TweenOnce(bool isBackwards)
{
    const auto tween = _linear ? Task::GenericTween : Task::SoftTween;
    return tween(_animationLengthInSeconds, [=, this](float phase) { SetPhase(isBackwards ? 1 - phase : phase); });
}

} // namespace Client
