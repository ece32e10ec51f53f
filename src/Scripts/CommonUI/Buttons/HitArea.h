#pragma once

#include "Engine/Interface/Graphic.h"

namespace Client {

/// Takes touches and shows nothing.
class HitArea final : public Engine::Graphic {
    DESCRIBED_CLASS(HitArea, Engine::Graphic);

public:
    /// Only in the ellipse that touches the sides of the rectangle.
    bool Elliptic = false;

    bool IsHit(Engine::Vector2 screenPoint) const override;

private:
    void FillMesh(Engine::Mesh&) override { }
};

} // namespace Client
