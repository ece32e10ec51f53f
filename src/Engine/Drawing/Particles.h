#pragma once

#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Curve.h"
#include "Engine/Math/Color.h"
#include "Sprite.h"

namespace Engine {

template <typename T> class ClassBuilder;

/// Many small sprites that appear in a box, fly and fade: the common part of particles in the world and on canvases.
/// They restart whenever their object is activated.
class Particles {
public:
    virtual ~Particles() = default;

    Sprite* GetSprite() const { return _sprite.Get(); }
    void SetSprite(Sprite* sprite) { _sprite = sprite; }

    /// Multiplies their colours.
    void SetTint(const Color& tint) { _tint = tint; }

    /// 1 is the speed of the game's clock, 0 a standstill.
    float SimulationSpeed() const { return _simulationSpeed; }
    void SetSimulationSpeed(float speed) { _simulationSpeed = speed; }

    /// The area around the object in which particles appear.
    Vector2 BoxSize() const { return _box; }
    void SetBoxSize(Vector2 size) { _box = size; }

    /// A factor for the number of particles.
    float EmissionMultiplier() const { return _emissionMultiplier; }
    void SetEmissionMultiplier(float multiplier) { _emissionMultiplier = multiplier; }

    int ParticleCount() const { return int(_particles.size()); }
    /// Removes all particles and starts again.
    void Restart();
    virtual void Step(float seconds);

protected:
    /// Adds the fields to the description of the component.
    template <typename T> static void DescribeParticles(ClassBuilder<T>& describe)
    {
        describe.Field("sprite", &T::_sprite)
            .Field("burst", &T::_burst)
            .Field("rate", &T::_rate)
            .Field("duration", &T::_duration)
            .Field("box", &T::_box)
            .Field("direction", &T::_direction)
            .Field("spread", &T::_spread)
            .Field("staysBehind", &T::_staysBehind)
            .Field("gravity", &T::_gravity)
            .Field("lifetime", &T::_lifetime)
            .Field("speed", &T::_speed)
            .Field("particleSize", &T::_particleSize)
            .Field("rotation", &T::_rotation)
            .Field("spin", &T::_spin)
            .Field("growth", &T::_growth)
            .Field("colors", &T::_colors)
            .Field("simulationSpeed", &T::_simulationSpeed);
    }

    // Called when the component is enabled and disabled.
    void Begin();
    void End();

    /// Whether particles stay behind when the object moves, which makes a trail.
    bool StayBehind() const { return _staysBehind; }
    /// Adds their triangles in the object's space, or in world space when they stay behind. At size 1 a particle is
    /// that many times as large as the sprite.
    void AddTo(Mesh& mesh, float spriteScale) const;

    // Each particle has a value between the two.
    Vector2 _speed = {1, 1};
    Vector2 _particleSize = {1, 1};

private:
    struct Particle {
        /// In the object's space, or in world space when they stay behind.
        Vector2 Position;
        Vector2 Velocity;
        float Rotation;
        float Spin;
        float Size;
        float Age;
        float Lifetime;
    };

    /// The object that emits them.
    virtual const SceneObject& Source() const = 0;

    void Emit(float seconds);
    void AddParticle();
    /// Moves a new particle into world space, at a point on the object's way during this step: 0 is its current
    /// position, 1 the previous one.
    void LeaveBehind(Particle& particle, float wayBack) const;
    Color ColorAt(float phase) const;

    Handle<Sprite> _sprite;
    /// The number that appear at the start, and in each second.
    int _burst = 0;
    float _rate = 10;
    /// For how many seconds particles appear; 0 is for ever.
    float _duration = 0;
    Vector2 _box;
    /// The direction in degrees, 90 being up, and the largest deviation from it to both sides.
    float _direction = 90;
    float _spread = 0;
    /// The acceleration, per second.
    Vector2 _gravity;
    bool _staysBehind = false;
    // Each particle has a value between the two.
    Vector2 _lifetime = {1, 1};
    Vector2 _rotation;
    Vector2 _spin;
    /// A factor for the size over a particle's life, which runs from 0 to 1.
    Curve _growth;
    /// The colours over a particle's life.
    std::vector<Color> _colors = {Color::White, Color::White.WithAlpha(0)};

    Color _tint = Color::White;
    float _simulationSpeed = 1;
    float _emissionMultiplier = 1;
    float _time = 0;
    /// The number of particles that are due; the fraction stays for the next step.
    float _due = 0;
    /// Where the object was at the last step.
    Vector2 _lastPlace;
    std::vector<Particle> _particles;
};

} // namespace Engine
