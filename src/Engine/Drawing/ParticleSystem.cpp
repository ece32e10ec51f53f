#include "ParticleSystem.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"

namespace Engine {

DESCRIBE_CLASS(ParticleSystem)
{
    describe.Field("sprite", &ParticleSystem::_sprite)
        .Field("burst", &ParticleSystem::_burst)
        .Field("rate", &ParticleSystem::_rate)
        .Field("duration", &ParticleSystem::_duration)
        .Field("box", &ParticleSystem::_box)
        .Field("direction", &ParticleSystem::_direction)
        .Field("spread", &ParticleSystem::_spread)
        .Field("staysBehind", &ParticleSystem::_staysBehind)
        .Field("gravity", &ParticleSystem::_gravity)
        .Field("lifetime", &ParticleSystem::_lifetime)
        .Field("speed", &ParticleSystem::_speed)
        .Field("particleSize", &ParticleSystem::_particleSize)
        .Field("rotation", &ParticleSystem::_rotation)
        .Field("spin", &ParticleSystem::_spin)
        .Field("growth", &ParticleSystem::_growth)
        .Field("colors", &ParticleSystem::_colors)
        .Field("simulationSpeed", &ParticleSystem::_simulationSpeed);
}

namespace {

/// A mistake in a template must not fill the memory.
constexpr size_t MostParticles = 2000;

float Between(Vector2 range)
{
    return Random::Range(range.X, range.Y);
}

/// Moves all particles in their step of the frame.
class ParticleSteps {
public:
    explicit ParticleSteps(World& world)
    {
        world.OnPhase(FramePhase::Particles, [this, &world] {
            for (ParticleSystem* system : _systems)
                system->Step(world.Clock().DeltaTime());
        });
    }

    void Add(ParticleSystem& system) { _systems.push_back(&system); }
    void Remove(ParticleSystem& system) { std::erase(_systems, &system); }

private:
    std::vector<ParticleSystem*> _systems;
};

} // namespace

void ParticleSystem::OnEnable()
{
    Renderer::OnEnable();
    World::Current().Part<ParticleSteps>().Add(*this);
    Restart();
}

void ParticleSystem::OnDisable()
{
    Renderer::OnDisable();
    World::Current().Part<ParticleSteps>().Remove(*this);
}

void ParticleSystem::Restart()
{
    _particles.clear();
    _time = 0;
    _due = float(_burst);
}

void ParticleSystem::Step(float seconds)
{
    seconds *= _simulationSpeed;
    if (seconds <= 0)
        return;
    for (Particle& particle : _particles) {
        particle.Age += seconds;
        particle.Velocity += _gravity * seconds;
        particle.Position += particle.Velocity * seconds;
        particle.Rotation += particle.Spin * seconds;
    }
    std::erase_if(_particles, [](const Particle& particle) { return particle.Age >= particle.Lifetime; });
    Emit(seconds);
}

void ParticleSystem::Emit(float seconds)
{
    // Whoever switches it on may have moved it far before.
    if (_time == 0)
        _lastPlace = Object().Position().XY();
    const float born = _duration <= 0 || _time < _duration ? _rate * _emissionMultiplier * seconds : 0;
    _time += seconds;
    _due = std::min(_due + born, float(MostParticles));
    for (; _due >= 1; --_due) {
        if (_particles.size() >= MostParticles)
            continue;
        AddParticle();
        if (_staysBehind)
            LeaveBehind(_particles.back(), born > 0 ? std::min(1.f, (_due - 1) / born) : 0);
    }
    _lastPlace = Object().Position().XY();
}

void ParticleSystem::AddParticle()
{
    const float angle = (_direction + Random::Range(-_spread, _spread)) * DegreesToRadians;
    const Vector2 place {Random::Range(-0.5f, 0.5f), Random::Range(-0.5f, 0.5f)};
    const Vector2 velocity = Vector2 {std::cos(angle), std::sin(angle)} * Between(_speed);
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

void ParticleSystem::LeaveBehind(Particle& particle, float wayBack) const
{
    const SceneObject& object = Object();
    const Vector2 place = object.Position().XY();
    particle.Velocity = object.ToWorld(particle.Velocity).XY() - place;
    particle.Position = object.ToWorld(particle.Position).XY() + (_lastPlace - place) * wayBack;
    particle.Size *= std::abs(object.Scale().X);
}

Color ParticleSystem::ColorAt(float phase) const
{
    if (_colors.empty())
        return Color::White;
    const float place = phase * float(_colors.size() - 1);
    const size_t index = std::min(size_t(place), _colors.size() - 1);
    const size_t next = std::min(index + 1, _colors.size() - 1);
    return Color::Lerp(_colors[index], _colors[next], place - float(index));
}

void ParticleSystem::Draw(Painter& painter, const Matrix4& worldToPixels)
{
    if (!_sprite)
        return;
    _shape.Clear();
    for (const Particle& particle : _particles) {
        const float phase = particle.Age / particle.Lifetime;
        const float size = particle.Size * (_growth.Keys().empty() ? 1 : _growth.Evaluate(phase));
        const float angle = particle.Rotation * DegreesToRadians;
        const Vector2 right = Vector2 {std::cos(angle), std::sin(angle)} * size, up {-right.Y, right.X};
        const uint32_t color = ColorAt(phase).ToBytes();
        const int first = int(_shape.Vertices.size());
        for (size_t i = 0; i < 4; ++i) {
            const Vector2 corner = _sprite->Vertices()[i];
            _shape.Add({particle.Position + right * corner.X + up * corner.Y, color, _sprite->Uvs()[i]});
        }
        _shape.AddTriangle(first, first + 1, first + 2);
        _shape.AddTriangle(first + 2, first + 1, first + 3);
    }

    const Handle<Texture> texture = _sprite->GetTexture();
    const Matrix4 toPixels = _staysBehind ? worldToPixels : worldToPixels * Object().LocalToWorld();
    DrawItem item = ItemOf(_shape, toPixels);
    item.Pictures = {&texture, 1};
    item.Sprite = _sprite.Get();
    painter.Draw(item);
}

} // namespace Engine
