#pragma once

#include "Engine/Pointer/PointerHandlers.h"
#include "Engine/Widgets/Button.h"

namespace Client {

/// Scales one of the engine's plain buttons while a pointer is over it.
class ButtonScalerOnEnterAndExit final : public Engine::Component,
                                         public Engine::PointerEnterHandler,
                                         public Engine::PointerExitHandler {
    DESCRIBED_CLASS(ButtonScalerOnEnterAndExit, Engine::Component);

public:
    void OnPointerEnter(Engine::PointerEvent&) override { _targetScale = _buttonPressedScale; }
    void OnPointerExit(Engine::PointerEvent&) override { _targetScale = 1; }

protected:
    void OnFrame() override;

private:
    Engine::Handle<Engine::PlainButton> _button;
    float _buttonPressedScale = 1;
    float _targetScale = 1;
};

} // namespace Client
