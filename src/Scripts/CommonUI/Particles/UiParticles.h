#pragma once

#include "Engine/Interface/Graphic.h"

namespace Client {

/// The base of particles on a canvas that are moved by a shader. Their mesh is built once; each frame sets a few values
/// of the shader.
class UiParticles : public Engine::Graphic {
    DESCRIBED_CLASS(UiParticles, Engine::Graphic);

public:
    UiParticles();

    Engine::Sprite* GetSprite() const override { return _sprite.Get(); }
    void SetParticleSprite(Engine::Sprite* sprite);

    Engine::Texture* MainTexture() override;
    /// A copy of its own.
    Engine::Material* MaterialForRendering() override;

protected:
    void OnDestroy() override;

    /// Adds a particle's vertices, with a random size and path.
    void AddParticle(Engine::Mesh& mesh, Engine::Vector2 start, float delay) const;
    Engine::ShaderValues& Values() { return MaterialForRendering()->Values(); }

private:
    Engine::Handle<Engine::Sprite> _sprite;
    /// Half as high as the smallest and the largest, in units of the canvas.
    Engine::Vector2 _particleMinMaxScale {5, 5};
    /// The largest distance from the straight path.
    float _pathVariation = 0;
    Engine::Handle<Engine::Material> _materialForRendering;
};

} // namespace Client
