#pragma once

#include "Engine/Interface/Canvas.h"

namespace Client {

/// Scales the interface so that the whole reference resolution fits the display: by its width on narrow displays, by
/// its height on wide ones.
class QorCanvasScaler final : public Engine::CanvasScaler {
    DESCRIBED_CLASS(QorCanvasScaler, Engine::CanvasScaler);

public:
    static constexpr Engine::Vector2 Resolution18By9 {1080, 2160};
    static constexpr Engine::Vector2 Resolution21By9 {972, 2268};

protected:
    float MatchFor(Engine::Vector2 screen) const override;
};

} // namespace Client
