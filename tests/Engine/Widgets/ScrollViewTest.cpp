/*
 * Drives a scroll view with fingers, raw input events and direct calls, and checks where its
 * content ends up. Each test builds a ScrollWorld, whose constructor makes the canvas from text,
 * keeps pointers to canvas and view, and collects the reported positions in Told. Vertically,
 * position 1 shows the top of the content and 0 its bottom. With the default content of 1000
 * units, the window of 400 leaves 600 units to scroll, which are 1200 pixels.
 */
#include "Engine/Widgets/ScrollView.h"

#include "Engine/Host/Screen.h"
#include "Engine/Pointer/Finger.h"
#include "Engine/TestWorld.h"
#include "Engine/Widgets/Button.h"

using namespace Engine;

namespace {

/// A window of 200 × 400 in the lower left corner of the screen, on a canvas of two pixels per unit.
class ScrollWorld : public TestWorld {
public:
    // The first text continues the line of the scroll view, the second that of its content, so a
    // test can add properties as well as components.
    explicit ScrollWorld(const std::string& list = "content=Content", const std::string& content = "size=200,1000")
    {
        Part<Screen>().SetSize({1000, 1000});
        AddFile("test.tree",
            "Canvas + Canvas + CanvasScaler reference=500,500 + PointerRaycaster\n"
            "    List left=0 bottom=0 size=200,400 + Image + ScrollView "
                + list + "\n        Content top=0 pivot=0.5,1 " + content);
        Canvas = &Copy(*Resources().Load<SceneObject>("test"));
        View = Canvas->GetInChildren<ScrollView>();
        // Keeps the first four characters of each vertical position, so 0.8 is noted as "0.80 ".
        View->Changed.Subscribe([this](Vector2 position) { Told += std::to_string(position.Y).substr(0, 4) + " "; });
        Frame();
    }

    float Position() const { return View->NormalizedPosition(Axis::Vertical); }

    SceneObject* Canvas;
    ScrollView* View;
    std::string Told;
};

} // namespace

TEST(ScrollView, FollowsTheFinger)
{
    ScrollWorld world;
    EXPECT_EQ(world.Position(), 1);
    EXPECT_EQ(world.Told, "");
    Finger finger(world);
    finger.Press({100, 100});
    finger.Move({100, 110});
    finger.Move({100, 350});
    // The way from 110 to 350 counts: 240 pixels are 120 units, and 1 - 120 / 600 is 0.8. Told
    // shows that the small first move reported nothing.
    EXPECT_FLOAT_EQ(world.Position(), 0.8);
    EXPECT_EQ(world.Told, "0.80 ");

    // It glides on, ever slower, until the end or the next touch.
    finger.Release();
    const float released = world.Position();
    world.Frame(0.1);
    EXPECT_LT(world.Position(), released);
    finger.Press({100, 100});
    EXPECT_EQ(world.View->Velocity(), Vector2());
    finger.Release();
    // Fast enough to reach the bottom within the 100 frames. There the speed must drop to zero,
    // and a resting view must report nothing more.
    world.View->SetVelocity({0, 5000});
    for (int i = 0; i < 100; ++i)
        world.Frame();
    EXPECT_EQ(world.Position(), 0);
    EXPECT_EQ(world.View->Velocity(), Vector2());
    world.Told.clear();
    world.Frame();
    EXPECT_EQ(world.Told, "");
}

TEST(ScrollView, StopsUnderAFingerThatPressesNothingElse)
{
    ScrollWorld world("content=Content", "size=200,1000 + Image + PlainButton");
    int clicks = 0;
    world.Canvas->GetInChildren<PlainButton>()->Clicked.Subscribe([&] { ++clicks; });
    world.View->SetVelocity({0, 500});
    // The first tap just stops the glide, so the button stays unclicked. The second finds the
    // content at rest and clicks.
    for (const int expected : {0, 1}) {
        Finger(world).Tap({100, 100});
        EXPECT_EQ(clicks, expected);
    }
    // A touch doesn't stop content that springs back.
    world.View->SetNormalizedPosition(Axis::Vertical, 1.2f);
    world.Frame();
    EXPECT_GT(world.View->Velocity().Length(), 100);
    Finger(world).Tap({100, 100});
    EXPECT_EQ(clicks, 2);
}

TEST(ScrollView, SaysWhichPartIsSeen)
{
    // (window min - content min) / (content size - window size), for a window of 200 × 400.
    const struct {
        // Moved is the anchored position given to the content, and a positive Y pushes it up. With
        // size 200,500 and scale 2, the content measures 400 × 1000. Moved up by 150 from the top
        // edge at 400, its lower end lies at 400 + 150 - 1000 = -450, and 450 / 600 is 0.75. Where
        // the content isn't larger than the window, the position is 0.
        const char* Content;
        Vector2 Moved;
        Vector2 Position;
    } table[] {
        {"size=200,1000", {0, 0}, {0, 1}},
        {"size=200,1000", {0, 150}, {0, 0.75}},
        {"size=200,1000", {0, 600}, {0, 0}},
        {"size=200,1000", {0, 660}, {0, -0.1}},
        {"size=200,1000", {0, -60}, {0, 1.1}},
        {"size=200,500 scale=2", {0, 150}, {0.5, 0.75}},
        {"size=600,400", {100, 0}, {0.25, 0}},
        {"size=150,100", {0, 0}, {0, 0}},
    };
    // The position is a ratio, so it must stay the same whatever scale the canvas takes from the
    // width of the screen.
    for (const float width : {1000, 930, 811, 702, 640, 533, 417, 333}) {
        for (const auto& [content, moved, position] : table) {
            ScrollWorld world("content=Content", content);
            world.Part<Screen>().SetSize({width, 1000});
            world.View->Content()->SetAnchoredPosition(moved);
            EXPECT_NEAR(world.View->NormalizedPosition().X, position.X, 1e-4) << content << " on " << width;
            EXPECT_NEAR(world.View->NormalizedPosition().Y, position.Y, 1e-4) << content << " on " << width;
        }
    }
}

TEST(ScrollView, LeavesTheFingerAsFastAsItWas)
{
    // Quick and slow ones, on quick and slow phones. 1,200 pixels per second are 600 units.
    for (const auto& [frames, seconds] :
        {std::pair(1, 0.4), {2, 1 / 30.}, {3, 1 / 60.}, {20, 1 / 60.}, {30, 1 / 120.}}) {
        ScrollWorld world("content=Content", "size=200,5000");
        const auto touch = [&, seconds = seconds](InputEvent::Kind what, float y) {
            world.Part<Input>().Post({.What = what, .Pointer = 1, .Position = {100, y}});
            world.Frame(seconds);
        };
        touch(InputEvent::Kind::PointerDown, 100);
        // Places the finger by the time passed, so its speed is the same for each frame length: 20
        // frames of 1/60 second cover 400 pixels, 30 frames of 1/120 cover 300. The finger stays
        // down, so the speed is read during the drag.
        for (int i = 1; i <= frames; ++i)
            touch(InputEvent::Kind::PointerMove, 100 + 1200 * float(i * seconds));
        EXPECT_NEAR(world.View->Velocity().Y, 600, 150) << frames << " frames of " << seconds;
    }
}

TEST(ScrollView, FollowsTheLastFinger)
{
    ScrollWorld world;
    Finger thumb(world), finger(world);
    thumb.Press({100, 100});
    thumb.Move({100, 120});
    thumb.Move({100, 220});
    finger.Press({100, 500});
    finger.Move({100, 520});
    const float before = world.Position();
    // The thumb lost the content when the second finger began to drag, so neither its move nor its
    // release may change anything.
    thumb.Move({100, 225});
    thumb.Release();
    EXPECT_EQ(world.Position(), before);
    finger.Move({100, 640});
    // From 520 to 640 are 120 pixels, or 60 of the 600 units.
    EXPECT_NEAR(world.Position(), before - 0.1, 0.001);
}

TEST(ScrollView, ResistsBeyondItsEnds)
{
    ScrollWorld world;
    const SceneObject& content = world.View->Content()->Object();
    const float atEnd = content.LocalPosition().Y;
    Finger finger(world);
    finger.Press({100, 780});
    // The content already shows its top, so this pulls it past its end. It would sink by 200 units
    // if it followed fully, but must sink by 50 to 150.
    finger.Move({100, 380});
    const float pulled = content.LocalPosition().Y;
    EXPECT_LT(pulled, atEnd - 50);
    EXPECT_GT(pulled, atEnd - 150);
    // Touched again, it stops.
    finger.Release();
    finger.Press({100, 380});
    finger.Move({100, 390});
    finger.Release();
    for (int i = 0; i < 100; ++i)
        world.Frame();
    EXPECT_NEAR(content.LocalPosition().Y, atEnd, 0.01);
}

TEST(ScrollView, NeedsNoMoreThanTheirPlaces)
{
    ScrollWorld world;
    // Just the position is filled in, and no OnDrag comes between begin and end. The end must
    // still move the content: 600 pixels are 300 units, half of the 600.
    PointerEvent event {.Position = {100, 100}};
    world.View->OnBeginDrag(event);
    event.Position = {100, 700};
    world.View->OnEndDrag(event);
    EXPECT_FLOAT_EQ(world.Position(), 0.5);

    // Setting the position stops a glide.
    world.View->SetVelocity({0, 1000});
    world.View->SetNormalizedPosition(Axis::Vertical, 0.25);
    world.Frame();
    EXPECT_FLOAT_EQ(world.Position(), 0.25);
    // One step of the wheel moves the content by 100 units. Once the view is disabled, the same
    // event must change nothing.
    world.Part<Input>().Post({.What = InputEvent::Kind::Scroll, .Position = {100, 100}, .Scroll = {0, 1}});
    world.Frame();
    EXPECT_FLOAT_EQ(world.Position(), 0.25 + 100.0 / 600);
    world.View->SetEnabled(false);
    world.Part<Input>().Post({.What = InputEvent::Kind::Scroll, .Position = {100, 100}, .Scroll = {0, 1}});
    world.Frame();
    EXPECT_FLOAT_EQ(world.Position(), 0.25 + 100.0 / 600);
}

TEST(ScrollView, KeepsSmallContentOnItsSide)
{
    ScrollWorld world("content=Content", "size=200,100");
    const SceneObject& content = world.View->Content()->Object();
    const Vector3 top = content.LocalPosition();
    // Content of 100 in a window of 400 has no way to go: setting a position leaves it in place,
    // and reading gives 0.
    for (const float position : {0.f, 0.5f, 1.f}) {
        world.View->SetNormalizedPosition(Axis::Vertical, position);
        EXPECT_EQ(content.LocalPosition(), top);
        EXPECT_EQ(world.Position(), 0);
    }
    // A view without content must accept the same calls and get through a frame.
    ScrollView& empty = SceneObject::Create("Empty").Add<ScrollView>();
    empty.SetNormalizedPosition(Axis::Vertical, 1);
    EXPECT_EQ(empty.NormalizedPosition(), Vector2());
    world.Frame();
}
