#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Pointer/PointerHandlers.h"

namespace Engine {

/// A value in a range, shown by a fill and a handle at its end. Players can move it when it is interactable.
class Slider final : public Component, public PointerDownHandler, public DragHandler {
    DESCRIBED_CLASS(Slider, Component);

public:
    float Min() const { return _min; }
    float Max() const { return _max; }
    /// The value is clamped to it.
    void SetRange(float min, float max);

    float Value() const { return _value; }
    void SetValue(float value);
    void SetValueQuietly(float value);

    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable) { _isInteractable = isInteractable; }

    Event<float> Changed;

    void OnPointerDown(PointerEvent& event) override { Follow(event); }
    void OnDrag(PointerEvent& event) override { Follow(event); }

private:
    void OnRestored() override { Show(); }
    void OnAnimated() override { Show(); }

    void Follow(const PointerEvent& event);
    void Show() const;

    float _min = 0;
    float _max = 1;
    float _value = 0;
    bool _isInteractable = true;
    Handle<Rectangle> _fill;
    Handle<Rectangle> _handle;
};

} // namespace Engine
