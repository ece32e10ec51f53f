/*
 * Keeps a number inside a range and draws it by moving the anchors of a fill and a handle. Presses
 * and drags go through Follow into SetValue, which fires Changed only if the clamped value
 * differs; SetValueQuietly just redraws.
 */
#include "Slider.h"

#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(Slider)
{
    describe.Field("min", &Slider::_min)
        .Field("max", &Slider::_max)
        .Field("value", &Slider::_value)
        .Field("interactable", &Slider::_isInteractable)
        .Field("fill", &Slider::_fill)
        .Field("handle", &Slider::_handle)
        .Requires<Rectangle>();
}

void Slider::SetRange(float min, float max)
{
    _min = min;
    _max = std::max(min, max);
    SetValue(_value);
    Show();
}

void Slider::SetValue(float value)
{
    const float former = _value;
    SetValueQuietly(value);
    if (_value != former)
        Changed.Fire(_value);
}

void Slider::SetValueQuietly(float value)
{
    _value = std::clamp(value, _min, std::max(_min, _max));
    // std::clamp is undefined when its upper bound lies below the lower one, hence the inner
    // std::max.
    Show();
}

void Slider::Follow(const PointerEvent& event)
{
    const Rectangle& rectangle = *Rectangle::Of(Object());
    const float width = rectangle.Size().X;
    if (!_isInteractable || width <= 0)
        return;
    // With a range of 10 to 20 and a width of 200, a pointer 50 from the left edge gives the phase
    // 0.25 and the value 12.5.
    const float phase = (Object().ToLocal(event.Position).X - rectangle.Area().Min.X) / width;
    SetValue(_min + (_max - _min) * phase);
}

void Slider::Show() const
{
    // An empty range would divide by zero, so it shows as 0.
    const float phase = _max > _min ? std::clamp((_value - _min) / (_max - _min), 0.f, 1.f) : 0;
    if (_fill)
        _fill->SetAnchors(_fill->AnchorMin(), {phase, _fill->AnchorMax().Y});
    if (_handle)
        _handle->SetAnchors({phase, _handle->AnchorMin().Y}, {phase, _handle->AnchorMax().Y});
}

} // namespace Engine
