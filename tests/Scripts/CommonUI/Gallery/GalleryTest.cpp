#include "Engine/Core/Scenes.h"
#include "Engine/Drawing/PaintedWorld.h"
#include "Engine/Pointer/Finger.h"

using namespace Engine;

/// What the program "Preview" shows of these pages, touched and closed.
TEST(Gallery, ScrollsThroughCardsAndLetsThemGo)
{
    PaintedWorld world({270, 540});
    world.AddFile(
        "screen.tree", "Screen + Canvas + CanvasScaler + PointerRaycaster\n    :Scripts/CommonUI/Gallery/Cards\n");
    world.Scenes().SetList({"screen"});
    for (int visit = 0; visit < 2; ++visit) {
        world.Scenes().Load(0);
        world.Frame();
        const SceneObject& rows = *world.Scenes().FindObject("Content");
        EXPECT_EQ(rows.ChildCount(), 75);
        const Color edge = world.Draw().At(40, 15);
        const float height = rows.Position().Y;

        Finger finger(world);
        finger.Press({100, 100});
        finger.Move({100, 120});
        finger.Move({100, 260});
        finger.Release();
        EXPECT_GT(rows.Position().Y, height + 100);
        EXPECT_NE(world.Draw().At(40, 15).ToHex(), edge.ToHex());

        world.Scenes().Unload(0);
        world.Frame();
        EXPECT_EQ(world.Scenes().FindAll<Component>(true).Count(), 0);
    }
}
