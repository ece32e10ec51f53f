/*
 * Opens the information box beside targets in a simulated page and checks its place, its width and
 * which touches close it. BoxWorld holds two buttons, Target and Other, and the box itself;
 * Explain makes the payload with a title and a message that the tests adapt and pass to Show.
 * Since Show leaves an open box as it is, the tests that compare several payloads dismiss the box
 * after each. Y grows upwards.
 */
#include "CommonUI/InformationBox/InformationBox.h"

#include "Engine/Host/Screen.h"
#include "Engine/Pointer/Finger.h"
#include "Scripts/CommonUI/WidgetWorld.h"

using namespace Client;
using Engine::Finger;
using Engine::Rectangle;

using VerticalPosition = InformationBox::VerticalPosition;
using HorizontalPosition = InformationBox::HorizontalPosition;

namespace {

class BoxWorld : public WidgetWorld {
public:
    BoxWorld()
        : WidgetWorld("    Target size=100 + Image + QorButton\n    Other at=300,0 size=100 + Image + QorButton\n    "
                      ":information-box\n")
    {
    }

    InformationBox& Box() { return At<InformationBox>("information-box"); }
    Rectangle& Panel() { return *Rectangle::Of(*Box().Object().FindChild("Panel")); }
    Rectangle& Target() { return *Rectangle::Of(*Page->FindChild("Target")); }
    bool IsOpen() { return Box().IsOpen(); }
};

InformationBox::Payload Explain(const std::string& text, const Rectangle& target)
{
    // Literal texts keep the tests independent of any translation.
    const auto literal = [](const std::string& shown) { return QorCore::Language::Literal(shown); };
    return {.Content = {InformationBoxTitle {{literal("Burning")}}, InformationBoxMessage {{literal(text)}}},
        .TargetTransform = target};
}

} // namespace

TEST(InformationBox, StandsBesideItsTargetAndOnTheScreen)
{
    BoxWorld world;
    // Auto puts the panel on the side towards the middle of the screen: below a target at 300,
    // above one at -300. A target at 490, 910 touches the upper right corner, as its centre lies
    // at 1030, 1870 and it is 100 wide and high. With Top there is no room above it, so only the
    // screen limits are checked.
    const struct {
        Vector2 Target;
        VerticalPosition Vertical;
        HorizontalPosition Horizontal;
        /// The side of the target on which the panel lies; 0 where the edge of the screen decides.
        int Side;
    } cases[] = {
        {{0, 300}, VerticalPosition::Auto, HorizontalPosition::AlignedCenter, -1},
        {{0, -300}, VerticalPosition::Auto, HorizontalPosition::AlignedCenter, 1},
        {{0, 300}, VerticalPosition::Top, HorizontalPosition::AlignedRight, 1},
        {{0, -300}, VerticalPosition::Bottom, HorizontalPosition::AlignedLeft, -1},
        {{490, 910}, VerticalPosition::Auto, HorizontalPosition::AlignedRight, -1},
        {{-490, -910}, VerticalPosition::Auto, HorizontalPosition::AlignedLeft, 1},
        {{490, 910}, VerticalPosition::Top, HorizontalPosition::AlignedCenter, 0},
    };
    for (const auto& [place, vertical, horizontal, side] : cases) {
        world.Target().SetAnchoredPosition(place);
        InformationBox::Payload payload = Explain("Takes health every second.", world.Target());
        payload.VerticalPosition = vertical;
        payload.HorizontalPosition = horizontal;
        world.Box().Show(payload);
        world.Wait(0.2);
        const Engine::Rect panel = world.Panel().WorldArea(), target = world.Target().WorldArea();
        if (side) {
            // The gap between the facing edges, which is 20 on either side.
            const float distance = side > 0 ? panel.Min.Y - target.Max().Y : target.Min.Y - panel.Max().Y;
            EXPECT_NEAR(distance, 20, 0.1f);
        }
        EXPECT_GE(panel.Min.X, 24);
        EXPECT_LE(panel.Max().X, 1080 - 24);
        EXPECT_LE(panel.Max().Y, 1920);
        world.Box().Dismiss();
    }
}

TEST(InformationBox, IsAsWideAsItsTextIsLong)
{
    BoxWorld world;
    // The lengths lie on both sides of each step: the width changes between 100 and 101 letters
    // and again between 1500 and 1501.
    const std::pair<int, float> widths[] = {{100, 460}, {101, 580}, {1500, 580}, {1501, 840}};
    for (const auto& [length, width] : widths) {
        world.Box().Show(Explain(std::string(size_t(length), 'a'), world.Target()));
        // Read without a frame in between, so Show itself has to set the width.
        EXPECT_EQ(world.Panel().Size().X, width);
        world.Box().Dismiss();
    }
}

TEST(InformationBox, GoesWithTheNextTouchElsewhere)
{
    BoxWorld world;
    int presses = 0;
    InformationBox::Payload payload = Explain("Water puts it out.", world.Target());
    payload.Content.push_back(InformationBoxButton {{"common.ok", [&] { ++presses; }}});
    const Vector2 elsewhere {1000, 100};
    Finger palm(world), finger(world);
    // The palm is down before the box opens and stays down to the end. Neither it nor the tap
    // straight after Show may close the box.
    palm.Press(elsewhere);
    world.Box().Show(payload);
    finger.Tap(elsewhere);
    EXPECT_TRUE(world.IsOpen());
    world.Wait(0.3);

    // An open box stays, and its button too.
    world.Box().Show(Explain("Another text", world.Target()));
    // The second payload has no button, so finding one proves that the first content is still
    // there.
    const auto& button = *world.Panel().Object().GetInChildren<GenericButton>();
    const Vector2 middle = button.Rectangle().WorldArea().Center();
    EXPECT_TRUE(world.Panel().Contains(middle));
    finger.Tap(middle);
    EXPECT_EQ(presses, 1);
    EXPECT_TRUE(world.IsOpen());
    // Pressing is enough to close the box; it does not wait for the release.
    finger.Press(elsewhere);
    EXPECT_FALSE(world.IsOpen());
    world.Frame();
    // The content is gone after one more frame, so the next Show finds an empty panel.
    EXPECT_EQ(world.Panel().Object().ChildCount(), 0);
}

TEST(InformationBox, ClosesWithASecondTapOnTheSameThing)
{
    BoxWorld world;
    for (const char* name : {"Target", "Other"}) {
        auto& button = world.At<QorButton>(name);
        // The reference captured here leads to the component itself, so the handler stays valid
        // after the loop.
        button.OnClick = [&world, &button] { world.Box().Show(Explain("It burns.", button.Rectangle())); };
    }
    // A quick tap begins and ends within a frame.
    for (const bool isQuick : {false, true}) {
        const auto tap = [&](const char* name) {
            const Vector2 place = world.At<Rectangle>(name).WorldArea().Center();
            auto& input = world.Part<Engine::Input>();
            const int finger = input.NewPointer();
            // The events go straight to the input. A quick tap posts both before any time passes,
            // a slow one waits a tenth of a second after each.
            for (const auto what : {Engine::InputEvent::Kind::PointerDown, Engine::InputEvent::Kind::PointerUp}) {
                input.Post({.What = what, .Pointer = finger, .Position = place});
                if (!isQuick)
                    world.Wait(0.1);
            }
            world.Wait(0.3);
            return world.IsOpen();
        };
        // The box must know that a touch which closes it came from its own target, or the click
        // would open it again at once. Other is a different target, so it gets the box with its
        // first tap. The sequence ends with a closed box, from which the second round can start.
        EXPECT_TRUE(tap("Target"));
        EXPECT_FALSE(tap("Target"));
        EXPECT_TRUE(tap("Target"));
        EXPECT_TRUE(tap("Other"));
        EXPECT_FALSE(tap("Other"));
    }
}
