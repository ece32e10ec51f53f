/*
 * Advances two rotations and one pulse in every frame, using unscaled time so that they go on at
 * the same pace when game time is slowed or stopped. The rotations add up from frame to frame,
 * while the pulse is computed afresh from the clock.
 */
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Tools/MathUtils.h"

namespace Client {

/// Turns rays and lets a glow between them pulsate.
class GlowAnimator final : public Engine::Component {
    DESCRIBED_CLASS(GlowAnimator, Engine::Component);

protected:
    void OnFrame() override
    {
        const Engine::Clock& clock = Engine::World::Current().Clock();
        const auto turn = [&](const auto& container, float speed) {
            if (container)
                container->SetLocalRotation(
                    container->LocalRotation() * Engine::Quaternion::AroundZ(speed * clock.UnscaledDeltaTime()));
        };
        turn(_rotatingContainer, _rotationSpeed);
        turn(_rotatingContainer2, _rotationSpeed2);
        if (!_pulsingContainer)
            return;
        // The speed is in radians per second, so 5 gives a full pulse in about 1.26 seconds.
        const auto wave = float(std::sin(_pulsingSpeed * clock.UnscaledTime()));
        // The starting scale is the largest size. With a range of 0.2, a wave of -1 gives 0.8, 0
        // gives 0.9 and 1 gives 1.
        const float scale = QorCore::MathUtils::MapClamped(wave, -1, 1, 1 - _pulsingScaleRange, 1);
        // Built from the starting scale and not from the current one, or the factor would multiply
        // up with each frame.
        _pulsingContainer->SetLocalScale({_startingScale.X * scale, _startingScale.Y * scale, 1});
    }

private:
    // Each may be missing.
    Engine::Handle<Engine::SceneObject> _rotatingContainer;
    Engine::Handle<Engine::SceneObject> _rotatingContainer2;
    Engine::Handle<Engine::SceneObject> _pulsingContainer;
    // Degrees per second, counter-clockwise.
    float _rotationSpeed = -60;
    float _rotationSpeed2 = -60;
    float _pulsingSpeed = 5;
    /// How much smaller it gets, from 0 to 1.
    float _pulsingScaleRange = 0.2f;
    // Set as a field and not read from the object, so the pulse replaces whatever X and Y scale
    // the object had.
    Engine::Vector3 _startingScale = Engine::Vector3::One;
};

DESCRIBE_CLASS(GlowAnimator)
{
    describe.Field("turns", &GlowAnimator::_rotatingContainer)
        .Field("turns2", &GlowAnimator::_rotatingContainer2)
        .Field("breathes", &GlowAnimator::_pulsingContainer)
        .Field("speed", &GlowAnimator::_rotationSpeed)
        .Field("speed2", &GlowAnimator::_rotationSpeed2)
        .Field("breathSpeed", &GlowAnimator::_pulsingSpeed)
        .Field("breathRange", &GlowAnimator::_pulsingScaleRange)
        .Field("startScale", &GlowAnimator::_startingScale);
}

} // namespace Client
