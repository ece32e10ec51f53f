/*
 * Shows a value as the length of one fill, and the difference to a previewed value with a second
 * or third fill. The public calls store new targets and then either refresh the fills at once or
 * run routines that end in AnimateFills. Both ways clamp the values first, stop the blinking,
 * place the fills and last set the colours, which starts the blinking again if a preview remains.
 * A change of value passes through a preview of itself, unless one is already shown.
 */
#include "CommonUI/Bars/AnimatedSlider.h"

#include "CommonUI/Styles/AnimationStyles.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Approximately.h"
#include "QorCore/Tasks/TaskManager.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using Engine::Color;
using Engine::Routine;
using QorCore::StartTask;
using QorCore::Task;
using QorCore::TaskManager;
using QorCore::UiTools;
using SliderColoring = AnimatedSlider::SliderColoring;

DESCRIBE_RECORD(SliderColoring)
{
    describe.Field("from", &SliderColoring::PhaseThreshold)
        .Field("color", &SliderColoring::ColorDefault)
        .Field("increase", &SliderColoring::IncreaseColor)
        .Field("decrease", &SliderColoring::DecreaseColor);
}

DESCRIBE_CLASS(AnimatedSlider)
{
    describe.Field("fill", &AnimatedSlider::_sliderDefaultFill)
        .Field("increaseFill", &AnimatedSlider::_sliderIncreaseFill)
        .Field("decreaseFill", &AnimatedSlider::_sliderDecreaseFill)
        .Field("value", &AnimatedSlider::_value)
        .Field("preview", &AnimatedSlider::_previewValue)
        .Field("max", &AnimatedSlider::_maxValue)
        .Field("colorings", &AnimatedSlider::_sliderColorings);
}

// ---- Values --------------------------------------------------------------------------------------------------------

void AnimatedSlider::ConfigureSlider(float maxValue, float currentValue, float colorPhase, float previewValue)
{
    _maxValue = maxValue;
    _value = currentValue;
    _colorPhase = colorPhase;
    _previewValue = previewValue;
    RefreshFills();
}

void AnimatedSlider::SetValue(float newValue)
{
    // Only one fill animation may run, since each of them writes the same values and fills.
    TaskManager::KillAllWithTag(_fillAnimationTaskTag);
    StartTask(*this, ValueChangedAnimation(newValue), {_fillAnimationTaskTag});
}

void AnimatedSlider::SetPreviewValue(float newPreviewValue, float colorPhase)
{
    _colorPhase = colorPhase;
    TaskManager::KillAllWithTag(_fillAnimationTaskTag);
    // Clamped here already, because a negative number could be taken for NoPreview further on: -5
    // becomes 0, the preview of an empty bar. The inner maximum keeps the upper bound from falling
    // below the lower one, which std::clamp doesn't allow.
    StartTask(*this, PreviewValueChangedAnimation(std::clamp(newPreviewValue, 0.0f, std::max(_maxValue, 0.0f))),
        {_fillAnimationTaskTag});
}

void AnimatedSlider::ClearPreview(bool animated)
{
    _colorPhase = AutomaticColor;
    StopBlinkingLoop();
    // Without a visible difference there is nothing to animate, and the preview is dropped at
    // once.
    if (animated && HasPreview(_value, _previewValue)) {
        StartTask(*this, PreviewValueChangedAnimation(NoPreview));
        return;
    }
    _previewValue = NoPreview;
    RefreshFills();
}

bool AnimatedSlider::HasPreview(float value, float preview)
{
    // A preview equal to the value counts as none, so after a finished change, when both are the
    // same, no part is shown as gained or lost.
    return IsPreview(preview) && !Engine::Approximately(value, preview);
}

void AnimatedSlider::EnsureValues()
{
    const float max = std::max(_maxValue, 0.0f);
    _value = std::clamp(_value, 0.0f, max);
    // The lower bound is NoPreview and not 0, so that the mark for a missing preview survives.
    _previewValue = std::clamp(_previewValue, NoPreview, max);
}

// ---- Changes -------------------------------------------------------------------------------------------------------

/// Previews the change, blinks, and then changes the value.
Routine AnimatedSlider::ValueChangedAnimation(float newValue)
{
    constexpr float Pause = 0.04f;
    StopBlinkingLoop();
    // A preview that is on show isn't animated again; the routine goes straight to the blink.
    if (!HasPreview(_value, _previewValue)) {
        co_yield PreviewValueChangedAnimation(newValue);
        // The preview animation ends by starting the endless loop, which would compete with the
        // single blink below for the colour of the same fill.
        StopBlinkingLoop();
    }
    co_yield Task::WaitForSeconds(Pause);
    if (_value < _previewValue) {
        const Color color = _currentColoring.IncreaseColor;
        co_yield UiTools::BlinkColors(_sliderIncreaseFill, color, GetBlinkColor(color));
    } else if (_value > _previewValue) {
        const Color color = _currentColoring.DecreaseColor;
        co_yield UiTools::BlinkColors(_sliderDecreaseFill, color, GetBlinkColor(color));
    }
    co_yield Task::WaitForSeconds(Pause);
    // The preview stays in place while the value catches up. From 20 to 50, the preview has
    // already reached 50, and now the default fill grows from 20 to 50; then both are equal and
    // the blinking isn't started again.
    const float earlierValue = std::exchange(_value, newValue);
    co_yield AnimateFills(AnimationStyles::Instance().SliderAnimation.Duration, earlierValue, _previewValue);
}

Routine AnimatedSlider::PreviewValueChangedAnimation(float newPreviewValue)
{
    // Starts from the preview on show, or grows out of the value if there is none. The value
    // itself stays the same.
    const float earlierPreview = IsPreview(_previewValue) ? _previewValue : _value;
    _previewValue = newPreviewValue;
    co_yield AnimateFills(AnimationStyles::Instance().SliderAnimation.Duration / 1.5f, _value, earlierPreview);
}

Routine AnimatedSlider::ConfirmPreviewedValueChangeAnimation()
{
    // The preview must be set before, as its number becomes the new value.
    co_yield ValueChangedAnimation(_previewValue);
    ClearPreview(false);
}

// Animates from the earlier numbers to the present members, so callers store the new targets
// before they yield this.
Routine AnimatedSlider::AnimateFills(float duration, float earlierValue, float earlierPreview)
{
    EnsureValues();
    StopBlinkingLoop();
    // NoPreview must not be interpolated as if it were an amount. When a preview of 50 is cleared
    // at a value of 30, the preview runs from 50 to 30 and its fill closes up to the value.
    const float previewStart = IsPreview(earlierPreview) ? earlierPreview : earlierValue;
    const float previewEnd = IsPreview(_previewValue) ? _previewValue : _value;
    co_yield Task::GenericTween(duration, [=, this](float phase) {
        // The preview follows the curve of the style, while the value moves evenly. The clamp
        // below keeps a curve that overshoots from going past the end.
        const float curve = AnimationStyles::Instance().SliderAnimation.CurvePhase(phase);
        UpdateFills(std::lerp(earlierValue, _value, std::min(phase, 1.0f)),
            std::lerp(previewStart, previewEnd, std::clamp(curve, 0.0f, 1.0f)));
    });
    // Colours change at the end, not during the movement, and this call resumes the blinking for a
    // remaining preview.
    UpdateColors(_value, _previewValue);
}

// ---- Looks ---------------------------------------------------------------------------------------------------------

void AnimatedSlider::RefreshFills()
{
    EnsureValues();
    StopBlinkingLoop();
    UpdateFills(_value, _previewValue);
    UpdateColors(_value, _previewValue);
}

void AnimatedSlider::UpdateFills(float value, float preview)
{
    const bool hasPreview = HasPreview(value, preview);
    const auto part = [this](float amount) { return _maxValue > 0 ? amount / _maxValue : 0; };
    const auto show = [](Engine::Image& fill, bool isSeen, float from, float to) {
        fill.Object().SetActive(isSeen);
        if (isSeen)
            fill.GetRectangle().SetAnchors({from, 0}, {to, 1});
    };
    // The default and the increase fill keep the left edge they have and move just the right one.
    const auto start = [](const Engine::Image& fill) { return fill.GetRectangle().AnchorMin().X; };
    show(*_sliderDefaultFill, true, start(*_sliderDefaultFill), part(value));
    show(*_sliderIncreaseFill, hasPreview && value < preview, start(*_sliderIncreaseFill), part(preview));
    // This fill covers the lost part alone: with a value of 80, a preview of 50 and a maximum of
    // 100 it spans 0.5 to 0.8.
    show(*_sliderDecreaseFill, hasPreview && value >= preview, part(preview), part(value));
}

void AnimatedSlider::UpdateColors(float value, float preview)
{
    // All colours are reached when the bar is half full.
    const float ownPhase = _maxValue > 0 ? std::clamp(2 * value / _maxValue, 0.0f, 1.0f) : 0;
    // A phase set by the caller wins over the one from the value. With an empty list the last
    // coloring stays, and the check also protects the access to the first element in
    // GetColoringForColorPhase.
    if (!_sliderColorings.IsEmpty())
        _currentColoring = GetColoringForColorPhase(_colorPhase > AutomaticColor ? _colorPhase : ownPhase);
    _sliderDefaultFill->SetColor(_currentColoring.ColorDefault);
    _sliderIncreaseFill->SetColor(_currentColoring.IncreaseColor);
    _sliderDecreaseFill->SetColor(_currentColoring.DecreaseColor);
    StartBlinkingLoopIfNeeded(value, preview);
}

/// The one with the highest threshold up to the phase, or the first in the list.
const SliderColoring& AnimatedSlider::GetColoringForColorPhase(float phase) const
{
    const SliderColoring* best = nullptr;
    for (const SliderColoring& coloring : _sliderColorings) {
        // The list needn't be sorted: with thresholds 0.7, 0 and 0.3, a phase of 0.5 picks 0.3. Of
        // equal thresholds the first in the list wins.
        if (coloring.PhaseThreshold <= phase && (!best || coloring.PhaseThreshold > best->PhaseThreshold))
            best = &coloring;
    }
    return best ? *best : _sliderColorings[0];
}

Color AnimatedSlider::GetBlinkColor(const Color& main) const
{
    return Color::Lerp(main, _currentColoring.ColorDefault, 0.4f);
}

// Doesn't end an earlier loop; RefreshFills and AnimateFills call StopBlinkingLoop before they get
// here.
void AnimatedSlider::StartBlinkingLoopIfNeeded(float value, float preview)
{
    constexpr float Transition = 0.5f, Pause = 0.15f;
    if (!HasPreview(value, preview))
        return;
    const bool isIncrease = value < preview;
    const Color main = isIncrease ? _currentColoring.IncreaseColor : _currentColoring.DecreaseColor;
    StartTask(*this,
        UiTools::TweenColors(
            isIncrease ? _sliderIncreaseFill : _sliderDecreaseFill, main, GetBlinkColor(main), Transition, Pause, -1),
        {_blinkTag});
}

void AnimatedSlider::StopBlinkingLoop()
{
    TaskManager::KillAllWithTag(_blinkTag);
}

} // namespace Client
