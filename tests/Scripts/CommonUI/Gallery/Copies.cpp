#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"

namespace Client {

/// Fills its object with copies of a template, as lists do.
class Copies final : public Engine::Component {
    DESCRIBED_CLASS(Copies, Engine::Component);

protected:
    void OnWake() override
    {
        for (int i = 0; i < _count; ++i)
            Copy(*_of, &Object());
    }

private:
    Engine::Handle<Engine::SceneObject> _of;
    int _count = 0;
};

DESCRIBE_CLASS(Copies)
{
    describe.Field("of", &Copies::_of).Field("count", &Copies::_count);
}

} // namespace Client
