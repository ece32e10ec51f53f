#include "Engine/Audio/Mixer.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Drawing/PaintedWorld.h"
#include "Engine/Pointer/Finger.h"

using namespace Engine;

namespace {

/// Shows one of the pages beside this file, as the program "Preview" does.
class GalleryWorld : public PaintedWorld {
public:
    explicit GalleryWorld(const std::string& page) : PaintedWorld({270, 540})
    {
        AddFile("screen.tree",
            "Screen + Canvas + CanvasScaler + PointerRaycaster\n    :Scripts/CommonUI/Gallery/" + page + "\n");
        Scenes().SetList({"screen"});
    }
};

} // namespace

TEST(Gallery, ScrollsThroughCardsAndLetsThemGo)
{
    GalleryWorld world("Cards");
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

TEST(Gallery, PlaysTheSoundThatIsTouched)
{
    GalleryWorld world("Sounds");
    world.Scenes().Load(0);
    world.Frame();
    auto& mixer = world.Part<Mixer>();
    mixer.KeepSamples(true);
    world.Frame(0.1);
    EXPECT_EQ(mixer.TakeSamples(), std::vector<float>(Mixer::Rate / 10 * 2));
    Finger(world).Tap({40, 495});
    world.Frame(0.1);
    const std::vector<float> samples = mixer.TakeSamples();
    EXPECT_GT(*std::max_element(samples.begin(), samples.end()), 0.01f);
}
