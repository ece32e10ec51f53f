/*
 * Builds small screens from text and checks where widgets land in pixels, what is drawn in which
 * order and which widgets a pointer hits. ScreenWorld puts the widgets under one canvas and turns
 * the painter's items and the pointer's hits into strings of names. The two run in opposite order:
 * drawing goes from back to front, hits from front to back. The painter's items are those of the
 * last frame, so tests run a frame after a change before they read them. One test reads the pixels
 * of a painted image instead.
 */
#include "Engine/Interface/Canvas.h"

#include "Engine/Allocations.h"
#include "Engine/Data/Describe.h"
#include "Engine/Data/FieldPath.h"
#include "Engine/Drawing/PaintedWorld.h"
#include "Engine/Host/Screen.h"
#include "Engine/Interface/CanvasGroup.h"
#include "Engine/Interface/CanvasText.h"
#include "Engine/Interface/Image.h"
#include "Engine/Pointer/Pointers.h"
#include "Engine/TestWorld.h"

using namespace Engine;

namespace {

/// A screen of 1000 × 1000 pixels whose frames are read as data.
class ScreenWorld : public TestWorld {
public:
    explicit ScreenWorld(const std::string& widgets)
    {
        UseContent();
        Part<Screen>().SetSize({1000, 1000});
        Part<Painter>().KeepItems(true);
        // Tests write :box for this image of 100 × 100, whose lower left corner lies on its
        // parent's unless they move it.
        AddFile("presets.tree", "preset box size=100 pivot=0,0 left=0 bottom=0 + Image");
        // Indentation makes the tree, so the widgets have to be indented to become children of
        // Root.
        AddFile("screen.tree", "Root + Canvas + PointerRaycaster\n" + widgets);
        Root = &Copy(*Resources().Load<SceneObject>("screen"));
    }

    template <typename T> T& At(std::string_view name) { return FindInside(*Root, name)->Require<T>(); }

    /// What the next frame draws, from back to front, with the lower left corners.
    std::string Drawn()
    {
        Frame();
        std::string result;
        // An item knows its graphic just by id, so the tree is searched for each one. Items from
        // outside Root add nothing, and a graphic with several items is named several times.
        for (const DrawnItem& item : Part<Painter>().Items()) {
            Root->Visit([&](const SceneObject& object) {
                const auto* graphic = object.Get<Graphic>();
                if (graphic && graphic->Id() == item.SourceId)
                    result += object.Name() + Show(item.Area.Min) + " ";
                return true;
            });
        }
        return result;
    }

    std::string HitsAt(Vector2 point)
    {
        std::string result;
        for (const SceneObject* hit : Part<Pointers>().FindHits(point))
            result += hit->Name() + " ";
        return result;
    }

private:
    // Cuts off fractions, so 450.9 shows as 450.
    static std::string Show(Vector2 place) { return std::to_string(int(place.X)) + "," + std::to_string(int(place.Y)); }

public:
    SceneObject* Root;
};

} // namespace

TEST(Canvas, MakesPositionsPixels)
{
    TestWorld world;
    world.Part<Screen>().SetSize({540, 1200});
    world.AddFile("canvas.tree", R"(
Canvas + Canvas + CanvasScaler reference=1080,2160
    Corner left=100 bottom=200 size=50 pivot=0,0
        Inner left=0 bottom=0 pivot=0,0 + Canvas order=5
)");
    SceneObject& canvas = Copy(*world.Resources().Load<SceneObject>("canvas"));
    const SceneObject& corner = *canvas.FindChild("Corner");
    // The width decides the scale at first: 540 / 1080 = 0.5. So the place 100, 200 becomes pixel
    // 50, 100, and the canvas measures 540 / 0.5 = 1080 by 1200 / 0.5 = 2400 units.
    EXPECT_EQ(corner.Position(), Vector3(50, 100, 0));
    // The nested canvas must not scale its place a second time.
    EXPECT_EQ(corner.Child(0).Position(), Vector3(50, 100, 0));
    EXPECT_EQ(Rectangle::Of(canvas)->Size(), Vector2(1080, 2400));

    canvas.Get<CanvasScaler>()->SetReferenceResolution({540, 600});
    EXPECT_EQ(corner.Position(), Vector3(100, 200, 0));
    // Now the height decides: 1200 / 600 = 2. Once the screen is 600 high, the scale is 1 again.
    canvas.Get<CanvasScaler>()->SetMatch(1);
    EXPECT_EQ(corner.Position(), Vector3(200, 400, 0));
    world.Part<Screen>().SetSize({540, 600});
    EXPECT_EQ(corner.Position(), Vector3(100, 200, 0));
    // Without the scaler a unit is a pixel, and the canvas has the size of the screen.
    canvas.Get<CanvasScaler>()->SetEnabled(false);
    EXPECT_EQ(corner.Position(), Vector3(100, 200, 0));
    EXPECT_EQ(Rectangle::Of(canvas)->Size(), Vector2(540, 600));
    canvas.Get<CanvasScaler>()->SetEnabled(true);
    // The canvas size is the screen's divided by the scale, which would be 0 / 0 here. Positions
    // must stay finite all the same.
    world.Part<Screen>().SetSize({0, 0});
    EXPECT_TRUE(std::isfinite(corner.Position().X));
}

TEST(Canvas, DrawsLaterThingsAboveAndFindsThemFirst)
{
    ScreenWorld world(R"(
    Back :box
        Inside :box
    Raised + Canvas order=3 overridesSorting=true + PointerRaycaster
        High :box
    Window left=100 bottom=100 size=200 + Mask
        Cut :box left=-50
        Whole :box left=-50 maskable=false
        Outside :box left=-150
    Ghost left=0 bottom=0 size=100 + CanvasGroup alpha=0.5 blocksPointers=false
        Pale :box color=#ffffff80
    Front :box pointerTarget=false
    Off :box active=false
    Unreachable + Canvas
        Deaf :box
)");
    // Cut begins at 50, but the mask shows it from 100 on. Whole ignores the mask, and Outside,
    // from -50 to 50, lies beyond it and isn't drawn. Deaf and High sit in canvases of the default
    // size 100 in the middle, hence 450. High comes last by its order 3, though Raised is second
    // in the tree.
    EXPECT_EQ(world.Drawn(), "Back0,0 Inside0,0 Cut100,100 Whole50,100 Pale0,0 Front0,0 Deaf450,450 High450,450 ");
    // Front and Pale cover this point as well, but one is no pointer target and the other is in a
    // group that lets pointers through.
    EXPECT_EQ(world.HitsAt({50, 50}), "Inside Back ");
    // Deaf lies here, too, but its canvas has no PointerRaycaster.
    EXPECT_EQ(world.HitsAt({460, 460}), "High ");
    // Cut reaches from 50 to 150, but can be hit only where the window shows it, from 100 on.
    EXPECT_EQ(world.HitsAt({75, 150}), "Whole ");
    EXPECT_EQ(world.HitsAt({120, 150}), "Whole Cut ");
    // Item 4 is Pale. Its own alpha, 0x80 of 0xff or about 0.5, is multiplied by the group's 0.5.
    EXPECT_NEAR(world.Part<Painter>().Items()[4].Tint.A, 0.25, 0.01);
}

TEST(Canvas, MasksCutToTheirOwnShape)
{
    PaintedWorld world({100, 100});
    world.AddFile("screen.tree", R"(
Root + Canvas + PointerRaycaster
    Window size=60 rotation=45 + Mask
        Red size=200 + Image color=#f00
    View left=0 bottom=0 size=30,30 + Mask
        Round left=15 bottom=0 size=30,30 + Mask radius=15
            Green size=200 + Image color=#0f0
)");
    Copy(*world.Resources().Load<SceneObject>("screen"));
    const PixelImage image = world.Draw();
    // The turned window reaches 30 × √2, about 42.4, from its middle, so its upper corner is at
    // 92.4. The offsets of 75, 75 add up to 50, which is outside. Round is a circle of radius 15
    // around 30, 15, of which View shows the part left of 30. The point 17, 2 is 18.4 from that
    // centre, but 29, 28 only 13.
    const struct {
        const char* What;
        Vector2 Point;
        const char* Color;
        size_t Hits;
    } places[] = {
        {"the middle of the turned one", {50, 50}, "#ff0000", 1},
        {"its upper corner", {50, 90}, "#ff0000", 1},
        {"beside it, in its upright box", {75, 75}, "#000000", 0},
        {"the round one", {27, 15}, "#00ff00", 1},
        {"beyond its corner", {17, 2}, "#000000", 0},
        {"where the outer one cuts it off, without a new corner", {29, 28}, "#00ff00", 1},
        {"beyond that edge", {32, 15}, "#000000", 0},
    };
    for (const auto& [what, point, color, hits] : places) {
        // Rows of the image count from the top and points from the bottom, so a height of 90 is
        // row 9.
        EXPECT_EQ(image.At(int(point.X), 99 - int(point.Y)).ToHex(), color) << what;
        EXPECT_EQ(world.Part<Pointers>().FindHits(point).size(), hits) << what;
    }
}

TEST(Canvas, DrawsParticlesBetweenPictures)
{
    ScreenWorld world(R"(
    Low :box
    Window left=0 bottom=0 size=200 scale=2 pivot=0,0 + Mask + CanvasGroup alpha=0.5
        Spark + CanvasParticles sprite=dot burst=1 rate=0 lifetime=9,9 speed=40 particleSize=20 colors=[#fff]
    High :box
)");
    // Item 1 is Spark, drawn between Low and High.
    const auto areaAfter = [&](double seconds) {
        world.Frame(seconds);
        return world.Part<Painter>().Items().at(1).Area;
    };
    EXPECT_EQ(world.Drawn().substr(0, 12), "Low0,0 Spark");
    EXPECT_NEAR(world.Part<Painter>().Items()[1].Tint.A, 0.5, 0.01);
    // A frame of no time moves nothing. The window's scale of 2 turns the size 20 into 40 pixels
    // and the speed 40 into 80 a second, which is 20 in a quarter of a second.
    const Rect area = areaAfter(0);
    EXPECT_NEAR(area.Width(), 40, 2);
    EXPECT_NEAR(areaAfter(0.25).Min.Y, area.Min.Y + 20, 0.01);
    // It leaves the window.
    for (int i = 0; i < 8; ++i)
        areaAfter(0.25);
    // After 2.5 seconds it has climbed about 200 pixels. The window is 200 × 2 = 400 high, and the
    // mask cuts the particle off there.
    EXPECT_NEAR(areaAfter(0.25).Max().Y, 400, 0.01);
}

TEST(Canvas, KeepsItsPlaceAmongOthersWhenItComesBack)
{
    ScreenWorld world("    Low :box\n");
    SceneObject& other = Copy(*world.Resources().Load<SceneObject>("screen"));
    other.Child(0).SetName("High");
    world.Root->SetActive(false);
    world.Root->SetActive(true);
    // Coming back doesn't lift the first screen above the one that was added later.
    EXPECT_EQ(world.HitsAt({50, 50}), "High Low ");
    // The front is that of the order among siblings. What comes first there is drawn first, so
    // this screen now lies behind the other.
    other.MoveToFront();
    EXPECT_EQ(world.HitsAt({50, 50}), "Low High ");
}

TEST(Canvas, RebuildsWhatHasChanged)
{
    ScreenWorld world(R"(
    Text size=300 + CanvasText text=Hello
    Picture size=200,50 + Image sprite=bar fill=0.25 fillFrom=Right
)");
    const auto areaOf = [&](int item) { return world.Part<Painter>().Items()[size_t(item)].Area; };
    world.Drawn();
    // The picture spans 400 to 600, and a quarter filled from the right leaves 550 to 600.
    EXPECT_EQ(areaOf(1).Min.X, 550);
    // A frame in which nothing changed allocates no memory. Without a count the check passes.
    EXPECT_EQ(AllocationsIn([&] { world.Frame(); }).value_or(0), 0);

    const float width = areaOf(0).Width();
    world.At<CanvasText>("Text").SetText("Hello, you");
    world.At<Image>("Picture").SetFillAmount(0.5);
    Rectangle::Of(world.At<Image>("Picture").Object())->SetSize({400, 50});
    world.Frame();
    EXPECT_GT(areaOf(0).Width(), width * 1.5);
    // It now spans 300 to 700, and its right half begins at 500.
    EXPECT_EQ(areaOf(1).Min.X, 500);
}

TEST(Canvas, ShrinksTextsThatNeedMoreRoom)
{
    ScreenWorld world(R"(
    Line size=200,50 + CanvasText text="Wonderful offers" wraps=false shrinks=true
    Lines size=200,110 + CanvasText text="Wonderful offers for everybody" shrinks=true
    Small size=900,50 + CanvasText text="Wonderful offers" shrinks=true
    Stiff size=200,50 + CanvasText text="Wonderful offers" wraps=false
)");
    world.Frame();
    const auto layoutOf
        = [&](const char* name) -> const TextLayout& { return world.At<CanvasText>(name).ShownLayout(); };
    // Line may not wrap, so its font shrinks until the width fits. Lines may wrap and shrinks to
    // fit its height. Small has room enough and keeps its size of 40, and Stiff may do neither and
    // runs over its 200.
    EXPECT_NEAR(layoutOf("Line").Size().X, 200, 1);
    EXPECT_LT(layoutOf("Lines").Size().Y, 120);
    EXPECT_LT(layoutOf("Lines").FontSize(), 40);
    EXPECT_EQ(layoutOf("Small").FontSize(), 40);
    EXPECT_GT(layoutOf("Stiff").Size().X, 250);
}

TEST(Canvas, ShowsLettersOfLargeFontsOnceTheyAreOpen)
{
    ScreenWorld world("    Text size=300 + CanvasText text=日本語 + SizeFitter\n");
    world.Frame();
    // The font with these letters isn't open in the first frame. Later frames have to lay the text
    // out again although the test changes nothing.
    EXPECT_FALSE(world.At<CanvasText>("Text").ShownLayout().IsComplete());
    for (int i = 0; i < 20; ++i)
        world.Frame();
    EXPECT_TRUE(world.At<CanvasText>("Text").ShownLayout().IsComplete());
    EXPECT_GT(world.Part<Painter>().Items().at(0).Area.Width(), 100);
}
