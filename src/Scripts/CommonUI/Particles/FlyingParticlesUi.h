#pragma once

#include "CommonUI/Particles/UiParticles.h"
#include "QorCore/Audio/SoundReferences.h"

namespace Client {

/// Particles that stream from a reward to its counter.
class FlyingParticlesUi final : public UiParticles {
    DESCRIBED_CLASS(FlyingParticlesUi, UiParticles);

public:
    /// Seconds that each of them flies.
    float ParticleLifeTime = 1;
    /// Whether they sound when they arrive.
    bool DestroySoundEnabled = true;

    void SetTarget(Engine::Handle<Engine::Rectangle> target) { _target = target; }
    /// The particles set out within so many seconds. An amount of 0 or above the maximum gives the maximum.
    void Emit(float newEmissionDuration, int particlesAmount, float startScale);
    void StopEmitting();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void FillMesh(Engine::Mesh& mesh) override;

private:
    void PlaySounds();

    QorCore::OptionalUiSfxVariantReference _particleCreationSoundReference;
    QorCore::OptionalUiSfxVariantReference _particleArrivalSoundReference;
    int _maxNumberOfParticles = 20;
    /// Their scale on arrival, relative to their size.
    float _finalScale = 1;
    /// Where they set out, to the right of the object and above it.
    Engine::Vector2 _initialPositionAreaSize;
    Engine::Handle<Engine::Rectangle> _target;

    int _numberOfParticles = 0;
    bool _emitting = false;
    // Unscaled seconds.
    float _emissionDuration = 0;
    float _simulationTime = 0;
    float _delayBetweenParticles = 0;
    float _timeSinceLastParticleCreated = 0;
    float _timeSinceLastParticleDestroyed = 0;
};

} // namespace Client
