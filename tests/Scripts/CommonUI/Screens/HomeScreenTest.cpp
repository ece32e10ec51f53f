/*
 * Opens the home screen from a template file and checks its colours, its layout on several devices
 * and its behaviour under a finger. OpenHome serves both kinds of world: a PaintedWorld yields
 * pixels, while HomeWorld keeps the list of drawn items, which tells whether a sprite was drawn
 * without looking at pixels. The test of behaviour is one long sequence in which each touch builds
 * on the state left by the one before.
 */
#include "CommonUI/Buttons/QorButton.h"
#include "Engine/Data/FieldPath.h"
#include "Engine/Drawing/PaintedWorld.h"
#include "Engine/Host/Screen.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Pointer/Finger.h"
#include "ScreenChecks.h"

#include <fstream>

using namespace Engine;

namespace {

/// The home screen, made of templates alone.
SceneObject& OpenHome(HeadlessWorld& world)
{
    std::ifstream file("tests/Scripts/CommonUI/Screens/home.tree");
    world.AddFile("home.tree", {std::istreambuf_iterator<char>(file), {}});
    // The tests work on a copy of the loaded template. One frame runs before anyone looks at it,
    // so callers get a screen that has been updated once.
    SceneObject& home = Copy(*world.Resources().Load<SceneObject>("home"));
    world.Frame();
    return home;
}

/// The same as data, without a picture.
class HomeWorld : public TestWorld {
public:
    explicit HomeWorld(Vector2 screen)
    {
        UseContent();
        Part<Screen>().SetSize(screen);
        // This has to be set before OpenHome, which already runs a frame.
        Part<Painter>().KeepItems(true);
        Home = &OpenHome(*this);
    }

    template <typename T> T& At(std::string_view name) { return FindInside(*Home, name)->Require<T>(); }

    bool IsSeen(std::string_view sprite)
    {
        const auto& items = Part<Painter>().Items();
        // Items without a sprite are passed over.
        return std::any_of(items.begin(), items.end(),
            [&](const DrawnItem& item) { return item.Sprite && item.Sprite->Path() == sprite; });
    }

    SceneObject* Home;
};

} // namespace

TEST(HomeScreen, LooksAsItWasDrawn)
{
    PaintedWorld world({1080, 1920});
    OpenHome(world);
    const PixelImage picture = world.Draw();
    KeepPicture(picture, "home-screen");

    // Several places come in pairs that lie close together, such as the dash at 210 and the gap at
    // 240 in the same row, so even a small shift of the trail shows.
    const Place places[] = {
        {"the sky", 540, 10, "#3C2A87"},
        {"sunlight on it", 540, 480, "#D297CB"},
        {"the hills", 60, 1120, "#D56E9E"},
        {"the light of a lamp", 60, 1320, "#9E5BA2"},
        {"the end of the sign, which keeps its shape", 770, 1162, "#2A1746"},
        {"the foot of a wide button", 540, 1424, "#C4660A"},
        {"a letter", 450, 1340, "#FFFFFF"},
        {"its outline", 500, 1300, "#2A1746"},
        {"the top of golden digits", 250, 214, "#FFF3A0"},
        {"their foot", 250, 232, "#FFC33E"},
        {"a dash of the trail", 210, 1595, "#FF9F1C"},
        {"the gap after it", 240, 1595, "#FBECD1"},
        {"paper where the list is cut off", 100, 1595, "#FBECD1"},
        {"the glow behind the suitcase", 980, 1460, "#5D3B93"},
        {"the open entry of the menu", 540, 1740, "#FFB149"},
        {"the dark inside of its tent", 560, 1800, "#2F2F2F"},
    };
    ExpectColors(picture, places);
}

TEST(HomeScreen, FitsOnEveryDevice)
{
    // The reference of 1080 by 2160 has a ratio of 2. The slender phone has 2532 / 1170 = 2.16 and
    // matches by width (0); the other two have 1.78 and 1.33 and match by height (1).
    struct {
        const char* Device;
        Vector2 Size;
        float Match;
    } const devices[]
        = {{"16:9 phone", {1080, 1920}, 1}, {"19.5:9 phone", {1170, 2532}, 0}, {"tablet", {1536, 2048}, 1}};
    for (const auto& [device, size, match] : devices) {
        SCOPED_TRACE(device);
        HomeWorld world(size);
        auto& scaler = world.Home->Require<CanvasScaler>();
        scaler.SetReferenceResolution({1080, 2160});
        scaler.SetMatch(match);
        // The land lies below everything else; the tag of the monster rush stands on the sign.
        constexpr int landCount = 2, touching = 4;
        const auto& parts = world.Home->Children();
        ExpectRoom({parts.begin() + landCount, parts.end()}, touching);
    }
}

TEST(HomeScreen, Lives)
{
    HomeWorld world({1080, 1920});
    std::string told;
    world.At<Client::QorButton>("Play").OnClick = [&] { told += "play "; };
    world.At<Client::QorButton>("Goal").OnClick = [&] { told += "goal "; };
    Finger finger(world);
    // The finger counts from the lower edge, unlike the places of a picture: 580 here is row 1920
    // - 580 = 1340 there, where a letter of the button is checked.
    finger.Tap({540, 580});
    EXPECT_EQ(told, "play ");

    // The list of milestones lies on a strip that can be pressed as a whole.
    const SceneObject& way = *FindInside(*world.Home, "Way");
    const float rest = way.Position().X;
    // The press begins on the goal button but turns into a drag, so no click may follow. From 520
    // to 692 the finger covers 172; the tolerance of 20 leaves open whether the first step from
    // 500 to 520 moves the list too.
    finger.Press({500, 325});
    finger.Move({520, 325});
    finger.Move({692, 325});
    EXPECT_NEAR(way.Position().X, rest + 172, 20);
    finger.Release();
    // While it glides, a touch only stops it.
    finger.Tap({500, 325});
    EXPECT_EQ(told, "play ");
    finger.Tap({500, 325});
    EXPECT_EQ(told, "play goal ");

    // The island floats, and now and then a light runs over the main button.
    EXPECT_FALSE(world.IsSeen("gleam"));
    const SceneObject& ground = *FindInside(*world.Home, "Ground");
    const float height = ground.Position().Y;
    // The height is compared only after the last frame, so another number of frames could catch
    // the island near its starting height.
    for (int frame = 0; frame < 220; ++frame)
        world.Frame();
    EXPECT_GT(std::abs(ground.Position().Y - height), 5);
    EXPECT_TRUE(world.IsSeen("gleam"));
}
