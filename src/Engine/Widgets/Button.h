#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Core/Event.h"
#include "Engine/Pointer/PointerHandlers.h"

namespace Engine {

/// Raises an event when it is clicked.
class PlainButton final : public Component, public PointerClickHandler {
    DESCRIBED_CLASS(PlainButton, Component);

public:
    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable) { _isInteractable = isInteractable; }

    Event<> Clicked;

    void OnPointerClick(PointerEvent& event) override;

private:
    bool _isInteractable = true;
};

/// A switch with a mark that shows while it is on.
class Toggle final : public Component, public PointerClickHandler {
    DESCRIBED_CLASS(Toggle, Component);

public:
    bool IsOn() const { return _isOn; }
    void SetOn(bool isOn);
    void SetOnQuietly(bool isOn);

    Event<bool> Changed;

    void OnPointerClick(PointerEvent&) override { SetOn(!_isOn); }

private:
    void OnRestored() override { SetOnQuietly(_isOn); }

    bool _isOn = false;
    Handle<SceneObject> _mark;
};

} // namespace Engine
