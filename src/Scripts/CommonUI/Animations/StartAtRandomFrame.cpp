#include "Engine/Animation/Animator.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"

namespace Client {

/// Starts a state of the object's animator at a random point the first time, so that neighbours don't move in step.
class StartAtRandomFrame final : public Engine::Component {
    DESCRIBED_CLASS(StartAtRandomFrame, Engine::Component);

protected:
    void OnWake() override
    {
        auto& animator = Object().Require<Engine::Animator>();
        animator.OnStateEntered.Subscribe(Engine::WhileAlive(this, [this, &animator](int layer, int state) {
            if (state == Engine::Animator::IdOf(_state) && !std::exchange(_isRandomized, true))
                animator.Play(state, layer, Engine::Random::Value());
        }));
    }

private:
    std::string _state;
    bool _isRandomized = false;
};

DESCRIBE_CLASS(StartAtRandomFrame)
{
    describe.Field("state", &StartAtRandomFrame::_state).Requires<Engine::Animator>();
}

} // namespace Client
