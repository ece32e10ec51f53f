#include "Engine/Data/Describe.h"
#include "Engine/DearestFrame.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Interface/Canvas.h"

using namespace Engine;

namespace {

/// Moves its object a little, as the monsters of a battle do.
class Mover : public Component {
    DESCRIBED_CLASS(Mover, Component);

protected:
    void OnFrame() override { Object().SetLocalPosition(Object().LocalPosition() + Vector3(0.001f, 0, 0)); }
};

DESCRIBE_CLASS(Mover) { }

/// A canvas with nothing on it yet.
SceneObject& MakeCanvas(HeadlessWorld& world)
{
    world.UseContent();
    SceneObject& canvas = SceneObject::Create("Canvas");
    canvas.Add<Canvas>();
    canvas.Add<CanvasScaler>();
    return canvas;
}

/// A list of 60 rows with five widgets each.
void AddScreen(HeadlessWorld& world)
{
    std::string screen = "List left=0 right=0 top=0 bottom=0 + VerticalGroup\n";
    for (int i = 0; i < 60; ++i)
        screen += R"(
    Row size=1000,30 + Image sprite=well
        Icon left=10 size=28 + Image sprite=gems
        Title left=50 size=400,30 + CanvasText text="Bag of gems" fontSize=24
        Price right=60 size=200,30 + CanvasText text="1,250" fontSize=24 font=fonts/display
        Mark right=10 size=28 + Image sprite=icon-check
)";
    world.AddFile("screen.tree", screen);
}

SceneObject& LoadScreen(HeadlessWorld& world)
{
    AddScreen(world);
    return *world.Resources().Load<SceneObject>("screen");
}

} // namespace

/// A screen of 300 widgets: copied from its template to a canvas, laid out, drawn once and destroyed.
static const AddFigure copyFigure("engine.copy-screen-ms", "ms", [] {
    HeadlessWorld world;
    SceneObject& canvas = MakeCanvas(world);
    const Handle<SceneObject> screen = LoadScreen(world);
    return SecondsPerCall({[&] {
        SceneObject& copy = Copy(*screen, &canvas);
        world.Frame();
        DestroyNow(&copy);
        // Its memory is freed at the end of the frame.
        world.Frame();
    }})[0]
        * 1000;
});

/// A frame of 2,000 objects with a screen of 300 widgets and 200 moving sprites, without the driver's work.
static const AddFigure frameFigure("engine.frame-ms", "ms", [] {
    HeadlessWorld world;
    SceneObject& canvas = MakeCanvas(world);
    SceneObject::Create("Eye").Add<Camera>().SetOrthographicSize(30);
    Copy(LoadScreen(world), &canvas);
    world.AddFile("monster.tree", "Monster + SpriteRenderer sprite=boar + Mover");
    for (int i = 0; i < 200; ++i) {
        SceneObject& monster = Copy(*world.Resources().Load<SceneObject>("monster"));
        monster.SetLocalPosition({float(i % 20) - 10, float(i) / 20, 0});
        for (int j = 0; j < 7; ++j)
            SceneObject::Create("Part", &monster).Add<Component>();
    }
    return SecondsPerCall({[&] { world.Frame(); }})[0] * 1000;
});

/// The longest frame while that screen and 50 MB of pictures are loaded asynchronously and first drawn.
static const AddFigure loadFigure("engine.load-frame-ms", "ms", [] {
    return DearestFrame([](HeadlessWorld& world) {
        world.UseContent();
        world.Part<SceneDrawer>();
        AddScreen(world);
        std::string scene = "Screen + Canvas + CanvasScaler\n    :screen\n";
        for (const std::string picture : {"boar", "gems", "card-fire", "home/hills", "tower-fire"})
            scene += "    Picture + Image sprite=" + picture + "\n";
        world.AddFile("scene.tree", scene);
        world.Scenes().SetList({"scene"});
        world.Resources().SetLoadingTime(0.008);
        return [load = world.Scenes().Load(0)] { return load->IsDone(); };
    }) * 1000;
});
