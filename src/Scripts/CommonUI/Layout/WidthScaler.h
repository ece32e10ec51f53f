#pragma once

#include "Engine/Interface/Rectangle.h"

namespace Client {

/// Draws its object larger where there is more room than it was drawn for, and always as wide as what it lies in.
class WidthScaler final : public Engine::Component {
    DESCRIBED_CLASS(WidthScaler, Engine::Component);

protected:
    void OnEnable() override { OnFrame(); }
    void OnFrame() override;

private:
    /// The width that it was drawn for.
    float _width = 1080;
    float _largest = 1.6f;
};

} // namespace Client
