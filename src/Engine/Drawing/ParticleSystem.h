#pragma once

#include "Particles.h"
#include "Renderer.h"

namespace Engine {

/// Particles in the world. At size 1 they are as large as the sprite.
class ParticleSystem final : public Renderer, public Particles {
    DESCRIBED_CLASS(ParticleSystem, Renderer);

public:
    void Draw(Painter& painter, const Matrix4& worldToPixels) override;

private:
    void OnEnable() override;
    void OnDisable() override;
    const SceneObject& Source() const override { return Object(); }

    Mesh _shape;
};

} // namespace Engine
