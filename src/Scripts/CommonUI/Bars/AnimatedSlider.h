/*
 * Declares a bar with a value, an optional preview and a maximum. SetValue and SetPreviewValue
 * replace a running fill task with a new one, while the public routines leave that to the caller,
 * who yields them in a task of his own and can so wait for their end.
 */
#pragma once

#include "Engine/Interface/Image.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Tasks/Task.h"

namespace Client {

/// A bar that can preview a change: the part that would be gained or lost blinks.
class AnimatedSlider final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AnimatedSlider, QorCore::QorBehaviour);

public:
    /// The colours of the bar from a phase on, from 0 to 1.
    struct SliderColoring {
        DESCRIBED_RECORD(SliderColoring);

        // Applies up to the next higher threshold in the list.
        float PhaseThreshold = 0;
        Engine::Color ColorDefault = Engine::Color::White;
        Engine::Color IncreaseColor = Engine::Color::White;
        Engine::Color DecreaseColor = Engine::Color::White;
    };
    /// The colours follow the value.
    static constexpr float AutomaticColor = -1;
    // Lies below the limit in IsPreview, so that 0 remains a real preview, that of an empty bar.
    static constexpr float NoPreview = -2;

    float Value() const { return _value; }
    /// At once.
    void ConfigureSlider(
        float maxValue, float currentValue, float colorPhase = AutomaticColor, float previewValue = NoPreview);
    void SetValue(float newValue);
    void SetPreviewValue(float newPreviewValue, float colorPhase = AutomaticColor);
    void ClearPreview(bool animated);

    // The same as routines for a task.

    Engine::Routine ValueChangedAnimation(float newValue);
    Engine::Routine PreviewValueChangedAnimation(float newPreviewValue);
    // Makes the previewed value the real one and then removes the preview.
    Engine::Routine ConfirmPreviewedValueChangeAnimation();

protected:
    void OnEnable() override { RefreshFills(); }

private:
    static bool IsPreview(float preview) { return preview > -1; }
    static bool HasPreview(float value, float preview);
    void EnsureValues();
    void RefreshFills();
    Engine::Routine AnimateFills(float duration, float earlierValue, float earlierPreview);
    void UpdateFills(float value, float preview);
    void UpdateColors(float value, float preview);
    const SliderColoring& GetColoringForColorPhase(float phase) const;
    Engine::Color GetBlinkColor(const Engine::Color& main) const;
    void StartBlinkingLoopIfNeeded(float value, float preview);
    void StopBlinkingLoop();

    Engine::Handle<Engine::Image> _sliderDefaultFill;
    Engine::Handle<Engine::Image> _sliderIncreaseFill;
    Engine::Handle<Engine::Image> _sliderDecreaseFill;
    float _value = 0;
    float _previewValue = NoPreview;
    float _maxValue = 1;
    Support::List<SliderColoring> _sliderColorings;

    // The two tags differ so that a fill animation can stop the blinking without ending itself.
    const QorCore::TaskTag _fillAnimationTaskTag {"animated_slider_fill_animation"};
    const QorCore::TaskTag _blinkTag {"animated_slider_blink"};
    // Set by ConfigureSlider, SetPreviewValue and ClearPreview; SetValue keeps it, so a fixed
    // phase outlasts a change of value.
    float _colorPhase = AutomaticColor;
    // Kept because the blinking needs its colours after UpdateColors has chosen them.
    SliderColoring _currentColoring;
};

} // namespace Client
