#include "Engine/Data/Describe.h"
#include "Engine/Drawing/SceneDrawer.h"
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

void AddPictures(HeadlessWorld& world)
{
    world.AddFile("sorting-layers.tree", "+ SortingLayers names=[OnGround0 AboveGround0]");
    world.AddFile("sprites/table", "dot page 0 0 10 10 0 0 0 0 0 0 0 0 0.5 0.5 10\n");
    world.AddFile("presets.tree", R"(
preset picture + SpriteRenderer sprite=dot
preset label + WorldText text="Some text"
)");
}

/// 60 rows of five widgets each.
SceneObject& LoadScreen(HeadlessWorld& world)
{
    std::string screen = "Screen\n";
    for (int i = 0; i < 60; ++i)
        screen += "    :picture\n        Icon :picture\n        Title :label\n        Count :label\n        Mark "
                  ":picture\n";
    world.AddFile("screen.tree", screen);
    return *world.Resources().Load<SceneObject>("screen");
}

} // namespace

/// A screen of 300 widgets, copied from its template and taken away again.
static const AddFigure copyFigure("engine.copy-screen-ms", "ms", [] {
    HeadlessWorld world;
    AddPictures(world);
    const SceneObject& screen = LoadScreen(world);
    return SecondsPerCall({[&] {
        DestroyNow(&Copy(screen));
        // Its memory goes at the end of the frame.
        world.Frame();
    }})[0]
        * 1000;
});

/// A frame of 2,000 objects with a screen of 300 widgets and 200 moving sprites, up to what the driver gets to draw.
static const AddFigure frameFigure("engine.frame-ms", "ms", [] {
    HeadlessWorld world;
    AddPictures(world);
    world.Part<SceneDrawer>();
    SceneObject::Create("Eye").Add<Camera>();
    Copy(LoadScreen(world));
    world.AddFile("monster.tree", "Monster :picture");
    for (int i = 0; i < 200; ++i) {
        SceneObject& monster = Copy(*world.Resources().Load<SceneObject>("monster"));
        monster.Add<Mover>();
        for (int j = 0; j < 7; ++j)
            SceneObject::Create("Part", &monster).Add<Component>();
    }
    return SecondsPerCall({[&] { world.Frame(); }})[0] * 1000;
});
