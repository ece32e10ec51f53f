/*
 * Builds a scene once and then times frames of it, moving the sprites before each frame, so the
 * result covers the moves and the frame but not the setup.
 */
#include "Engine/Core/SceneObject.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "Engine/HeadlessWorld.h"
#include "Engine/Text/WorldText.h"
#include "Figures.h"

using namespace Engine;

/// Sorts, places and batches 200 moving sprites and 100 outlined texts, without the GPU.
static const AddFigure drawFigure("engine.draw-ms", "ms", [] {
    HeadlessWorld world;
    world.UseContent();
    world.Part<SceneDrawer>();
    SceneObject::Create("Eye").Add<Camera>().SetOrthographicSize(30);
    std::vector<SceneObject*> movers;
    for (int i = 0; i < 200; ++i) {
        SceneObject& object = SceneObject::Create("Sprite");
        object.Add<SpriteRenderer>().SetSprite(world.Resources().Load<Sprite>(i % 2 ? "boar" : "tower-fire"));
        // Columns run from x = -10 to 9 while y climbs slowly: sprite 45 stands at x = -5, y =
        // 2.25.
        object.SetLocalPosition({float(i % 20) - 10, float(i) / 20, 0});
        movers.push_back(&object);
        // Odd sprites stay without text. The other texts are children of their sprites, so they
        // move with them.
        if (i % 2 == 0)
            continue;
        auto& text = SceneObject::Create("Text", &object).Add<WorldText>();
        text.SetFont(world.Resources().Load<Font>("fonts/display"));
        text.SetText("Wave 5/8");
        text.SetFontSize(2);
    }
    return SecondsPerCall({[&] {
        for (SceneObject* object : movers)
            object->SetLocalPosition(object->LocalPosition() + Vector3(0.001f, 0, 0));
        world.Frame();
    }})[0]
        * 1000;
});
