/*
 * Runs a battle made of template files and checks its colours, its draw calls and its layout on
 * several devices. RunBattle fills a headless world, and BattleWorld adds drawing and a camera
 * that can be fitted to a screen. Colours are read at fixed pixels, so the battle has to reach the
 * same state whenever it runs for the same number of frames.
 */
#include "Engine/Data/FieldPath.h"
#include "Engine/Drawing/PaintedWorld.h"
#include "Engine/Interface/Canvas.h"
#include "ScreenChecks.h"

#include <fstream>

using namespace Engine;

namespace {

/// Runs the battle of the templates beside this file for a second: what the towers shoot is in the air then.
void RunBattle(HeadlessWorld& world)
{
    // The path is relative, so the tests have to start in the directory that contains the tests
    // folder. The files must be in the world before the scene list refers to them.
    for (const auto& entry : std::filesystem::directory_iterator("tests/Scripts/CommonUI/Screens/battle")) {
        std::ifstream file(entry.path());
        world.AddFile("scenery/battle/" + entry.path().filename().string(), {std::istreambuf_iterator<char>(file), {}});
    }
    world.Scenes().SetList({"scenery/battle/battle"});
    world.Scenes().Load(0);
    for (int i = 0; i < 59; ++i)
        world.Frame();
}

class BattleWorld : public PaintedWorld {
public:
    explicit BattleWorld(Vector2 largestScreen) : PaintedWorld(largestScreen)
    {
        // Nobody sees these frames, and a tiny screen is drawn at once.
        Part<Screen>().SetSize({1, 1});
        RunBattle(*this);
        Part<Screen>().SetSize(largestScreen);
    }

    /// Shows the whole width of the field above the hand, whatever shape the screen has.
    void ShowOn(Vector2 screen)
    {
        constexpr Vector2 reference {972, 2268};
        constexpr float fieldWidth = 32, lowestPlace = -13.93f;
        Part<Screen>().SetSize(screen);
        // A screen less slender than the reference, where 2268 / 972 is 2.33, matches by height
        // (1), a more slender one by width (0). A phone of 1440 by 2560 has 1.78 and gets 1. This
        // comes first because the scale factor read next depends on it.
        Scenes().Find<CanvasScaler>()->SetMatch(screen.Y / screen.X < reference.Y / reference.X);
        // At a scale factor of 1, a unit of the world covers 972 / 32 = 30.375 pixels. A screen
        // 2268 pixels high then gets an orthographic size, which is half the visible height, of
        // 37.33. The eye moves up to -13.93 + 37.33 = 23.4, so the lowest place stays on the lower
        // edge.
        const float pixels = Scenes().Find<Canvas>()->ScaleFactor() * reference.X / fieldWidth;
        Eye().SetOrthographicSize(screen.Y / 2 / pixels);
        Eye().Object().SetPosition({0, lowestPlace + Eye().OrthographicSize(), 0});
    }

    // Only the background changes between two calls in a row, so their pictures differ where it
    // can be seen.
    PixelImage DrawAgainOn(const Color& background)
    {
        Eye().SetBackground(background);
        Frame(0);
        return Part<Painter>().ReadScreen();
    }

private:
    Camera& Eye() { return *Scenes().Find<Camera>(); }
};

} // namespace

TEST(BattleScreen, LooksAsItWasDrawn)
{
    BattleWorld world({1080, 1920});
    const PixelImage picture = world.Draw();
    KeepPicture(picture, "battle-screen");
    // ExpectColors wants each channel to differ by less than 0.04, so 10 steps of 255 still pass
    // and 11 do not.
    const Place places[] = {
        {"the ground", 1000, 640, "#77BE5E"},
        {"the shade at the upper edge", 200, 20, "#7E9C60"},
        {"light before the portal", 130, 335, "#C3B9C1"},
        {"a rat that has turned to the right", 190, 358, "#B5C2C8"},
        {"a dot of the chili's trail", 658, 386, "#F5A278"},
        {"poison on the road", 640, 985, "#C486C1"},
        {"the rhino's health", 520, 578, "#EA3D59"},
        {"what it has lost", 575, 580, "#3E266A"},
        {"the top of golden digits", 505, 527, "#FFF3A0"},
        {"their foot", 505, 560, "#FFB52B"},
        {"the glow of lightning", 490, 660, "#A1AF79"},
        {"a lost heart", 610, 1190, "#5F3836"},
        {"glow above the full bar", 400, 1490, "#BBC3E2"},
        {"light between two cards", 540, 1750, "#F3BE9B"},
        {"a level on a turned card", 222, 1620, "#FFFFFF"},
        {"a spell", 700, 1650, "#6ED0CA"},
    };
    ExpectColors(picture, places);
}

TEST(BattleScreen, TakesFewDrawCalls)
{
    TestWorld world;
    world.UseContent();
    world.Part<SceneDrawer>();
    RunBattle(world);
    EXPECT_LE(world.Part<Painter>().DrawCallCount(), 8);
}

TEST(BattleScreen, FitsOnEveryDevice)
{
    // This is the widest width and the tallest height of the devices below; a larger device needs
    // a larger value here.
    BattleWorld world({1536, 2560});
    struct {
        const char* Device;
        Vector2 Size;
    } const devices[] = {{"16:9 phone", {1440, 2560}}, {"19.5:9 phone", {1170, 2532}}, {"tablet", {1536, 2048}}};
    for (const auto& [device, size] : devices) {
        SCOPED_TRACE(device);
        world.ShowOn(size);
        std::vector<SceneObject*> parts;
        for (const char* name : {"Pause", "Wave", "Monsters", "Bow", "Trident", "Firecracker", "Lightning"})
            parts.push_back(FindInside(world.Scenes().Find<Canvas>()->Object(), name));
        ExpectRoom(parts);
        // Nothing shines through between two tiles.
        EXPECT_TRUE(world.DrawAgainOn(Color::Black).Bytes == world.DrawAgainOn(Color::White).Bytes);
    }
}
