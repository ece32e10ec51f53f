#pragma once

#include "Engine/Interface/Rectangle.h"

namespace Client {

/// Scales its object up where its parent is wider than the design, and keeps it as wide as the parent.
class WidthScaler final : public Engine::Component {
    DESCRIBED_CLASS(WidthScaler, Engine::Component);

protected:
    void OnEnable() override { OnFrame(); }
    void OnFrame() override;

private:
    /// The width of the design.
    float _width = 1080;
    float _largest = 1.6f;
};

} // namespace Client
