/*
 * Turns clicks into events, and keeps a toggle's mark in step with its state.
 */
#include "Button.h"

#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(PlainButton)
{
    describe.Field("interactable", &PlainButton::_isInteractable);
}

DESCRIBE_CLASS(Toggle)
{
    describe.Field("on", &Toggle::_isOn).Field("mark", &Toggle::_mark);
}

void PlainButton::OnPointerClick(PointerEvent&)
{
    if (_isInteractable)
        Clicked.Fire();
}

void Toggle::SetOn(bool isOn)
{
    if (isOn == _isOn)
        return;
    SetOnQuietly(isOn);
    // Fired last, so that handlers already find the new state and mark.
    Changed.Fire(isOn);
}

void Toggle::SetOnQuietly(bool isOn)
{
    _isOn = isOn;
    if (_mark)
        _mark->SetActive(isOn);
}

} // namespace Engine
