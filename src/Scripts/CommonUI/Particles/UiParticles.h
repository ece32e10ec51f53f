#pragma once

#include "Engine/Interface/Graphic.h"

namespace Client {

/// The base of particles on a canvas that a shader moves. Their mesh is made once, and a frame costs a few values of
/// the shader.
class UiParticles : public Engine::Graphic {
    DESCRIBED_CLASS(UiParticles, Engine::Graphic);

public:
    UiParticles();

    Engine::Sprite* GetSprite() const override { return _sprite.Get(); }
    void SetParticleSprite(Engine::Sprite* sprite);

    Engine::Texture* MainTexture() override;
    /// Its own copy, which nobody else changes.
    Engine::Material* MaterialForRendering() override;

protected:
    void OnDestroy() override;

    /// What the shader knows of a particle, besides what chance decides.
    void AddParticle(Engine::Mesh& mesh, Engine::Vector2 start, float delay) const;
    Engine::ShaderValues& Values() { return MaterialForRendering()->Values(); }

private:
    Engine::Handle<Engine::Sprite> _sprite;
    /// Half as high as the smallest and the largest, in units of the canvas.
    Engine::Vector2 _particleMinMaxScale {5, 5};
    /// How far they leave the straight way, at most.
    float _pathVariation = 0;
    Engine::Handle<Engine::Material> _materialForRendering;
};

} // namespace Client
