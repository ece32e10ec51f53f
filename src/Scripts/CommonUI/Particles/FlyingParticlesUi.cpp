/*
 * Runs bursts of particles whose movement isn't computed here but left to the values that the
 * drawing reads. Emit resets the timers and values and marks the mesh as dirty, FillMesh gives
 * each particle a random start and a delay, and OnFrame passes on the time and the target's place
 * and plays the sounds. Times are handed over as fractions of ParticleLifeTime. FillMesh reads the
 * number and the duration, so Emit sets both before it asks for a new mesh.
 */
#include "CommonUI/Particles/FlyingParticlesUi.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"

namespace Client {

using Engine::PropertyId;
using Engine::Random;

DESCRIBE_CLASS(FlyingParticlesUi)
{
    describe.Field("creationSound", &FlyingParticlesUi::_particleCreationSoundReference)
        .Field("arrivalSound", &FlyingParticlesUi::_particleArrivalSoundReference)
        .Field("most", &FlyingParticlesUi::_maxNumberOfParticles)
        .Field("finalScale", &FlyingParticlesUi::_finalScale)
        .Field("area", &FlyingParticlesUi::_initialPositionAreaSize);
}

static const int SimulationTime = PropertyId("_SimulationTime");
static const int FinalPosition = PropertyId("_FinalPosition");
static const int FinalScale = PropertyId("_FinalScale");
static const int StartScale = PropertyId("_StartScale");

void FlyingParticlesUi::OnEnable()
{
    _particleCreationSoundReference.Load();
    _particleArrivalSoundReference.Load();
}

void FlyingParticlesUi::OnDisable()
{
    _particleCreationSoundReference.Release();
    _particleArrivalSoundReference.Release();
}

void FlyingParticlesUi::Emit(float newEmissionDuration, int particlesAmount, float startScale)
{
    // An amount out of range isn't clamped but replaced by the maximum: with 50, both 0 and 80
    // give 50.
    const bool isPossible = particlesAmount > 0 && particlesAmount <= _maxNumberOfParticles;
    _numberOfParticles = isPossible ? particlesAmount : _maxNumberOfParticles;
    _emissionDuration = newEmissionDuration;
    // With a lifetime of 1 second, 10 particles in 0.5 seconds are 0.05 seconds apart.
    _delayBetweenParticles = std::min(ParticleLifeTime, _emissionDuration) / float(_numberOfParticles);
    // The first one sounds at once.
    _timeSinceLastParticleCreated = _timeSinceLastParticleDestroyed = _delayBetweenParticles;
    _simulationTime = 0;
    _emitting = true;
    Values().SetFloat(SimulationTime, 0);
    Values().SetFloat(StartScale, startScale);
    Values().SetFloat(FinalScale, _finalScale);
    SetAllDirty();
}

void FlyingParticlesUi::StopEmitting()
{
    if (std::exchange(_emitting, false))
        Values().SetFloat(SimulationTime, 0);
}

void FlyingParticlesUi::FillMesh(Engine::Mesh& mesh)
{
    const float lastDelay = std::min(_emissionDuration / ParticleLifeTime, 1.0f);
    for (int i = 0; i < _numberOfParticles; ++i) {
        const float x = Random::Value();
        const float y = Random::Value();
        // Later ones are drawn below.
        const float delay = (float(_numberOfParticles - i) - 0.99f) / float(_numberOfParticles);
        // Of 10 particles, the first one added gets 9.01 / 10 = 0.901 of lastDelay and the last
        // one 0.001, so the last starts almost at once.
        AddParticle(mesh, {_initialPositionAreaSize.X * x, _initialPositionAreaSize.Y * y}, delay * lastDelay);
    }
}

void FlyingParticlesUi::OnFrame()
{
    if (!_emitting)
        return;
    // Worked out anew in each frame of the burst, so the particles follow a target that moves.
    if (_target) {
        const Engine::Vector3 end = Object().ToLocal(_target->WorldArea().Center());
        Values().SetVector(FinalPosition, {end.X, end.Y});
    }
    Values().SetFloat(SimulationTime, _simulationTime / ParticleLifeTime);
    // A particle that starts at the end of the emission still has its whole lifetime ahead.
    _emitting = _simulationTime <= _emissionDuration + ParticleLifeTime;

    const float passed = Engine::World::Current().Clock().UnscaledDeltaTime();
    _simulationTime += passed;
    _timeSinceLastParticleCreated += passed;
    _timeSinceLastParticleDestroyed += passed;
    PlaySounds();
}

/// At most one of each kind in a frame, since the delay can be 0.
void FlyingParticlesUi::PlaySounds()
{
    const auto playIfDue = [this](float begin, float& timeSinceLast, const auto& sound) {
        // Arrivals have the same span as creations, shifted by one lifetime through begin.
        const bool isTime = _simulationTime >= begin && _simulationTime <= begin + _emissionDuration;
        if (!isTime || timeSinceLast < _delayBetweenParticles)
            return;
        timeSinceLast = 0;
        sound.Play();
    };
    if (DestroySoundEnabled)
        playIfDue(ParticleLifeTime, _timeSinceLastParticleDestroyed, _particleArrivalSoundReference);
    playIfDue(0, _timeSinceLastParticleCreated, _particleCreationSoundReference);
}

} // namespace Client
