#include "Engine/Data/Describe.h"
#include "Engine/HeadlessWorld.h"
#include "Figures.h"

using namespace Engine;

namespace {

/// Moves its object a little, as the monsters of a battle do.
class Mover : public Component {
    DESCRIBED_CLASS(Mover, Component);

protected:
    void OnFrame() override { Object().SetLocalPosition(Object().LocalPosition() + Vector3(0.001f, 0, 0)); }
};

DESCRIBE_CLASS(Mover) { }

} // namespace

/// A frame of 2,000 objects, a tenth of them moving, without drawing.
static const AddFigure stepFigure("engine.step-ms", "ms", [] {
    HeadlessWorld world;
    SceneObject& root = SceneObject::Create("Root");
    for (int i = 0; i < 200; ++i) {
        SceneObject& group = SceneObject::Create("Group", &root);
        group.Add<Mover>();
        for (int j = 0; j < 9; ++j)
            SceneObject::Create("Part", &group).Add<Component>();
    }
    return SecondsPerCall({[&] { world.Frame(); }})[0] * 1000;
});
