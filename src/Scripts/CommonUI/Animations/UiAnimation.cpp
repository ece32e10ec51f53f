/*
 * Advances a phase by unscaled time if it plays by itself, spreads it over the cycles and passes
 * the fraction to the derived class.
 */
#include "CommonUI/Animations/UiAnimation.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

#include <cmath>

namespace Client {

DESCRIBE_CLASS(UiAnimation)
{
    describe.Field("phase", &UiAnimation::_phase)
        .Field("cycles", &UiAnimation::_cycles)
        .Field("startOffset", &UiAnimation::_startOffset)
        .Field("plays", &UiAnimation::_autoplay)
        .Field("loop", &UiAnimation::_loopedAutoplay)
        .Field("speed", &UiAnimation::_autoplaySpeed);
}

void UiAnimation::Reset()
{
    _phase = 0;
    _autoplayFinished = false;
}

void UiAnimation::OnEnable()
{
    // Without autoplay the phase is left to whatever else moves it.
    if (_autoplay)
        Reset();
}

void UiAnimation::OnFrame()
{
    constexpr float LastPhase = 0.999f;
    if (_autoplay && !_autoplayFinished) {
        _phase += Engine::World::Current().Clock().UnscaledDeltaTime() * _autoplaySpeed;
        if (_phase >= 1) {
            _autoplayFinished = !_loopedAutoplay;
            _phase = _loopedAutoplay ? _phase - std::floor(_phase) : 1;
        }
    }
    // With one cycle and no offset, a finished phase of 1 would wrap to 0 and show the start
    // again. The limit gives 0.999 instead, so the end stays visible.
    const float phase = _startOffset + std::min(_phase, LastPhase) * float(_cycles);
    ShowFrame(phase - std::floor(phase));
}

} // namespace Client
