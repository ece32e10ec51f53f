#pragma once

#include "Engine/Drawing/Particles.h"
#include "Graphic.h"

namespace Engine {

/// Particles on a canvas. All lengths are units of the canvas; a particle's size is its width.
class CanvasParticles final : public Graphic, public Particles {
    DESCRIBED_CLASS(CanvasParticles, Graphic);

public:
    CanvasParticles();

    Sprite* GetSprite() const override { return Particles::GetSprite(); }
    void Step(float seconds) override;

private:
    void OnEnable() override { Begin(); }
    void OnDisable() override { End(); }
    void FillMesh(Mesh& mesh) override;
    const SceneObject& Source() const override { return Object(); }
};

} // namespace Engine
