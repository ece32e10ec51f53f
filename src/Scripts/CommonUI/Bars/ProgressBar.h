#pragma once

#include "Engine/Interface/Rectangle.h"

namespace Client {

/// A bar that is filled from the left.
class ProgressBar final : public Engine::Component {
    DESCRIBED_CLASS(ProgressBar, Engine::Component);

public:
    /// It is full at the maximum and above, and for a maximum of 0.
    void SetFill(float current, float max);

protected:
    void OnEnable() override { _maxLength = _parent->Size().X; }

private:
    Engine::Handle<Engine::Rectangle> _parent;
    Engine::Handle<Engine::Rectangle> _fill;
    /// The width of the parent when the bar appeared.
    float _maxLength = 0;
};

} // namespace Client
