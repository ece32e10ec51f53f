#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Components/Registry.h"
#include "Social/SocialLoginHelper.h"

namespace Client {

/// Registers the sign-in, which managers get injected, without waking it. Must come before the managers.
class SleepingSignIn final : public Engine::Component {
    DESCRIBED_CLASS(SleepingSignIn, Engine::Component);

protected:
    void OnWake() override
    {
        auto& object = Engine::SceneObject::Create("SleepingSignIn");
        object.SetActive(false);
        QorCore::Registry::Instance().RegisterComponent(object.Add<SocialLoginHelper>());
    }
};
DESCRIBE_CLASS(SleepingSignIn) { }

} // namespace Client
