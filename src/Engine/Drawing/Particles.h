#pragma once

#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Curve.h"
#include "Engine/Math/Color.h"
#include "Sprite.h"

namespace Engine {

template <typename T> class ClassBuilder;

/// Many small sprites that are born in a box, fly and fade: what particles in the world and in the interface have in
/// common. They begin anew whenever their object is activated.
class Particles {
public:
    virtual ~Particles() = default;

    Sprite* GetSprite() const { return _sprite.Get(); }
    void SetSprite(Sprite* sprite) { _sprite = sprite; }

    /// Their colours are multiplied by it.
    void SetTint(const Color& tint) { _tint = tint; }

    /// 1 is the speed of the game's clock, 0 stands still.
    float SimulationSpeed() const { return _simulationSpeed; }
    void SetSimulationSpeed(float speed) { _simulationSpeed = speed; }

    /// Where particles are born, around the object.
    Vector2 BoxSize() const { return _box; }
    void SetBoxSize(Vector2 size) { _box = size; }

    /// How many times the usual number of particles are born.
    float EmissionMultiplier() const { return _emissionMultiplier; }
    void SetEmissionMultiplier(float multiplier) { _emissionMultiplier = multiplier; }

    int ParticleCount() const { return int(_particles.size()); }
    /// Forgets all particles and begins anew.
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

    // They move while their component is enabled.
    void Begin();
    void End();

    /// They stay where they were born when the object moves on, which makes a trail.
    bool StayBehind() const { return _staysBehind; }
    /// Adds their triangles in the object's space, or in the world's when they stay behind. One of size 1 is so many
    /// times as large as the sprite.
    void AddTo(Mesh& mesh, float spriteScale) const;

    // Each particle has a value between the two.
    Vector2 _speed = {1, 1};
    Vector2 _particleSize = {1, 1};

private:
    struct Particle {
        /// In the object's space, or in the world when they stay behind.
        Vector2 Position;
        Vector2 Velocity;
        float Rotation;
        float Spin;
        float Size;
        float Age;
        float Lifetime;
    };

    /// The object that they come from.
    virtual const SceneObject& Source() const = 0;

    void Emit(float seconds);
    void AddParticle();
    /// Puts a new particle into the world, so far back on the object's way in this step: 0 is where it is now, 1 where
    /// it was before.
    void LeaveBehind(Particle& particle, float wayBack) const;
    Color ColorAt(float phase) const;

    Handle<Sprite> _sprite;
    /// Born at the start, and each second after it.
    int _burst = 0;
    float _rate = 10;
    /// How long particles are born, in seconds; 0 is for ever.
    float _duration = 0;
    Vector2 _box;
    /// Where they fly: degrees, 90 is up, and how far from that to both sides.
    float _direction = 90;
    float _spread = 0;
    /// Added to the speed in every second.
    Vector2 _gravity;
    bool _staysBehind = false;
    // Each particle has a value between the two.
    Vector2 _lifetime = {1, 1};
    Vector2 _rotation;
    Vector2 _spin;
    /// What becomes of the size over a particle's life, from 0 to 1.
    Curve _growth;
    /// From birth to death.
    std::vector<Color> _colors = {Color::White, Color::White.WithAlpha(0)};

    Color _tint = Color::White;
    float _simulationSpeed = 1;
    float _emissionMultiplier = 1;
    float _time = 0;
    /// Particles that are due; the rest of one stays for the next step.
    float _due = 0;
    /// Where the object was at the last step.
    Vector2 _lastPlace;
    std::vector<Particle> _particles;
};

} // namespace Engine
