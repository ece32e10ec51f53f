/*
 * Moves, ages and emits particles and turns them into textured quads. Begin registers a system
 * with the world's particle phase, which calls Step; Step moves the existing particles, drops the
 * expired ones and then lets Emit add new ones. The fraction in _due carries over between steps,
 * and _lastPlace lets a trail fill the way that the object moved since the last emission. AddTo
 * only reads the result.
 */
#include "Particles.h"

#include "Engine/Core/World.h"
#include "Engine/Math/Random.h"

namespace Engine {

namespace {

/// Limits the damage of a mistake in a template.
constexpr size_t MostParticles = 2000;

float Between(Vector2 range)
{
    return Random::Range(range.X, range.Y);
}

/// Updates all enabled particles in their step of the frame.
class ParticleSteps {
public:
    explicit ParticleSteps(World& world)
    {
        world.OnPhase(FramePhase::Particles, [this, &world] {
            // Step must not enable or disable a particle system, because Add and Remove change the
            // vector that this loop walks.
            for (Particles* particles : _systems)
                particles->Step(world.Clock().DeltaTime());
        });
    }

    void Add(Particles& particles) { _systems.push_back(&particles); }
    void Remove(Particles& particles) { std::erase(_systems, &particles); }

private:
    std::vector<Particles*> _systems;
};

} // namespace

void Particles::Begin()
{
    World::Current().Part<ParticleSteps>().Add(*this);
    Restart();
}

void Particles::End()
{
    World::Current().Part<ParticleSteps>().Remove(*this);
}

void Particles::Restart()
{
    // The burst is not created here but left in _due for the next Emit, where the time of 0 also
    // resets _lastPlace.
    _particles.clear();
    _time = 0;
    _due = float(_burst);
}

void Particles::Step(float seconds)
{
    seconds *= _simulationSpeed;
    if (seconds <= 0)
        return;
    // In world space the object's scale applies to the gravity, too.
    const Vector2 gravity = _gravity * (_staysBehind ? std::abs(Source().Scale().X) : 1);
    for (Particle& particle : _particles) {
        particle.Age += seconds;
        // The velocity changes before the position: with a gravity of -10 and a step of 0.1, a
        // resting particle gets velocity -1 and moves by -0.1.
        particle.Velocity += gravity * seconds;
        particle.Position += particle.Velocity * seconds;
        particle.Rotation += particle.Spin * seconds;
    }
    std::erase_if(_particles, [](const Particle& particle) { return particle.Age >= particle.Lifetime; });
    Emit(seconds);
}

void Particles::Emit(float seconds)
{
    // The object may have been moved far before it was enabled.
    if (_time == 0)
        _lastPlace = Source().Position().XY();
    const float born = _duration <= 0 || _time < _duration ? _rate * _emissionMultiplier * seconds : 0;
    _time += seconds;
    _due = std::min(_due + born, float(MostParticles));
    for (; _due >= 1; --_due) {
        // Skipping still lowers _due, so particles beyond the limit are dropped, not postponed.
        if (_particles.size() >= MostParticles)
            continue;
        AddParticle();
        // With 4 born and _due at 4, the ways back are 3/4, 2/4, 1/4 and 0, which spreads the
        // particles evenly. A burst can give more than 1, which is cut to the previous place.
        if (_staysBehind)
            LeaveBehind(_particles.back(), born > 0 ? std::min(1.f, (_due - 1) / born) : 0);
    }
    _lastPlace = Source().Position().XY();
}

void Particles::AddParticle()
{
    const float angle = (_direction + Random::Range(-_spread, _spread)) * DegreesToRadians;
    const Vector2 place {Random::Range(-0.5f, 0.5f), Random::Range(-0.5f, 0.5f)};
    const Vector2 velocity = Vector2 {std::cos(angle), std::sin(angle)} * Between(_speed);
    // The lifetime must stay above 0 because AddTo divides by it.
    _particles.push_back({
        .Position = _box * place,
        .Velocity = velocity,
        .Rotation = Between(_rotation),
        .Spin = Between(_spin),
        .Size = Between(_particleSize),
        .Age = 0,
        .Lifetime = std::max(0.01f, Between(_lifetime)),
    });
}

void Particles::LeaveBehind(Particle& particle, float wayBack) const
{
    const SceneObject& object = Source();
    const Vector2 place = object.Position().XY();
    // ToWorld treats the velocity as a point, so subtracting the object's place leaves only its
    // rotation and scale.
    particle.Velocity = object.ToWorld(particle.Velocity).XY() - place;
    particle.Position = object.ToWorld(particle.Position).XY() + (_lastPlace - place) * wayBack;
    particle.Size *= std::abs(object.Scale().X);
}

Color Particles::ColorAt(float phase) const
{
    if (_colors.empty())
        return _tint;
    // With three colours, a phase of 0.75 gives place 1.5, halfway between colours 1 and 2. With a
    // single colour both indexes are 0.
    const float place = phase * float(_colors.size() - 1);
    const size_t index = std::min(size_t(place), _colors.size() - 1);
    const size_t next = std::min(index + 1, _colors.size() - 1);
    return Color::Lerp(_colors[index], _colors[next], place - float(index)) * _tint;
}

// The sprite must be set if there are particles.
void Particles::AddTo(Mesh& mesh, float spriteScale) const
{
    for (const Particle& particle : _particles) {
        const float phase = particle.Age / particle.Lifetime;
        const float size = particle.Size * (_growth.Keys().empty() ? 1 : _growth.Evaluate(phase)) * spriteScale;
        const float angle = particle.Rotation * DegreesToRadians;
        const Vector2 right = Vector2 {std::cos(angle), std::sin(angle)} * size, up {-right.Y, right.X};
        const uint32_t color = ColorAt(phase).ToBytes();
        const int first = int(mesh.Vertices.size());
        for (size_t i = 0; i < 4; ++i) {
            const Vector2 corner = _sprite->Vertices()[i];
            mesh.Add({particle.Position + right * corner.X + up * corner.Y, color, _sprite->Uvs()[i]});
        }
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first + 2, first + 1, first + 3);
    }
}

} // namespace Engine
