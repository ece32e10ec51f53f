#include "Engine/Core/SceneObject.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Client {

/// Turns an object to show that the player has to wait, also while the game is paused.
class RotatingIndicator final : public Engine::Component {
    DESCRIBED_CLASS(RotatingIndicator, Engine::Component);

protected:
    void OnFrame() override
    {
        const auto turn
            = Engine::Quaternion::AroundZ(_rotationSpeed * Engine::World::Current().Clock().UnscaledDeltaTime());
        for (const auto& container : {_rotatingContainer, _rotatingContainerShadow}) {
            if (container)
                container->SetLocalRotation(container->LocalRotation() * turn);
        }
    }

private:
    Engine::Handle<Engine::SceneObject> _rotatingContainer;
    Engine::Handle<Engine::SceneObject> _rotatingContainerShadow;
    /// Degrees per second, counter-clockwise.
    float _rotationSpeed = -180;
};

DESCRIBE_CLASS(RotatingIndicator)
{
    describe.Field("turns", &RotatingIndicator::_rotatingContainer)
        .Field("shadow", &RotatingIndicator::_rotatingContainerShadow)
        .Field("speed", &RotatingIndicator::_rotationSpeed);
}

} // namespace Client
