/*
 * Checks the home screen of a player with 23 won levels in three ways: by the colours of chosen
 * points in a drawn picture, by its room on different devices, and by its movement over a run of
 * frames. The fixture loads the screen anew for each test, so frames run in one do not shift the
 * picture of another.
 */
#include "Engine/Drawing/PaintedWorld.h"
#include "Scripts/Game/ScreenChecks.h"
#include "Scripts/Game/ShownScreen.h"

using namespace Client;

namespace {

/// The home screen of an advanced player.
class HomeScreen : public testing::Test {
protected:
    ShownScreen Home {"levelsWon=23", "Home"};
};

} // namespace

TEST_F(HomeScreen, LooksAsItWasDrawn)
{
    const Engine::PixelImage picture = Engine::OffscreenWindow(Home).Draw();
    KeepPicture(picture, "home-screen");
    // Many points come in pairs on both sides of an edge, so a small shift shows. The dash at x =
    // 251 and the gap at x = 239 are only 12 apart on the same row.
    const Place places[] = {
        {"the sky", 540, 10, "#3D2B88"},
        {"sunlight on it", 540, 480, "#C587CA"},
        {"the hills", 60, 1200, "#D66E9F"},
        {"the light of a lamp", 66, 1431, "#9E5EA1"},
        {"the end of the sign, which keeps its shape", 745, 1245, "#2A1746"},
        {"the foot of a wide button", 540, 1470, "#C4660A"},
        {"a letter", 461, 1398, "#FFFFFF"},
        {"its outline", 448, 1380, "#2A1746"},
        {"the top of a golden digit", 206, 187, "#FFF3A0"},
        {"its foot", 206, 207, "#FFC23C"},
        {"a dash of the trail", 251, 1632, "#FF9F1C"},
        {"the gap after it", 239, 1632, "#FAECD1"},
        {"the glow behind the suitcase", 980, 1530, "#5B3993"},
        {"the open entry of the menu", 480, 1740, "#FFC156"},
        {"the dark inside of its tent", 560, 1815, "#2F2F2F"},
    };
    ExpectColors(picture, places);
}

TEST_F(HomeScreen, FitsOnEveryDevice)
{
    ExpectRoomOnEveryDevice(Home);
}

TEST_F(HomeScreen, Lives)
{
    auto& painter = Home.Part<Engine::Painter>();
    // Must be on before the frames run, since the drawn items are searched after each of them.
    painter.KeepItems(true);
    const Engine::SceneObject* const ground = Home.Scenes().FindObject("Ground");
    ASSERT_TRUE(ground);
    // Starting from the infinities lets the first frame set both bounds.
    float lowest = INFINITY, highest = -INFINITY;
    int framesWithGleam = 0;
    constexpr int Frames = 100;
    for (int frame = 0; frame < Frames; ++frame) {
        Home.Frame(0.05);
        lowest = std::min(lowest, ground->Position().Y);
        highest = std::max(highest, ground->Position().Y);
        framesWithGleam += std::ranges::any_of(painter.Items(),
            [](const Engine::DrawnItem& item) { return item.Sprite && item.Sprite->Path() == "gleam"; });
    }
    EXPECT_GT(highest - lowest, 10) << "The island floats.";
    EXPECT_GT(framesWithGleam, 0) << "Now and then a light runs over the main button.";
    // The 100 frames of 0.05 make 5 seconds; the gleam must be missing in more than half of them.
    EXPECT_LT(framesWithGleam, Frames / 2);
}
