#pragma once

#include "CommonUI/Animations/UiAnimation.h"
#include "Engine/Drawing/Material.h"
#include "Engine/Drawing/Sprite.h"

namespace Client {

/// Particles that fly out of one place. A shader moves them; the animation's phase is the time from burst to end.
class ParticleExplosion final : public UiAnimation {
    DESCRIBED_CLASS(ParticleExplosion, UiAnimation);

public:
    void ResetParticles() { Reset(); }

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void ShowFrame(float phase) override;

private:
    void Init();
    void RefreshParticles();

    Engine::Handle<Engine::Sprite> _particleSprite;
    /// The name of one of the gradient definitions.
    std::string _gradient;
    float _opacity = 1;
    int _particleCount = 20;
    /// Half as high as a particle, in units of the canvas.
    float _particleSize = 10;

    // Start and direction, in units of the canvas and in degrees around straight up.
    Engine::Vector2 _startArea;
    float _spreadAngle = 90;
    float _travelDistance = 100;
    /// The variation of the distance, from 0 to 1.
    float _travelDistanceJitterRatio = 0.3f;

    // Changes by the phase of a particle's life, which begins within the time offsets.
    float _particleTimeOffsetMin = 0;
    float _particleTimeOffsetMax = 0;
    float _slowDownStartPhase = 0;
    /// The part of the speed that remains in the end.
    float _finalSpeedRatio = 1;
    float _fadeoutStartPhase = 0;
    Engine::Vector2 _initialScale = Engine::Vector2::One;
    Engine::Vector2 _finalScale = Engine::Vector2::One;
    /// How far they sway, at first and in the end.
    Engine::Vector2 _initialFinalWiggleAmplitude;
    float _wiggleSpeed = 1;

    Engine::Handle<Engine::Material> _material;
};

} // namespace Client
