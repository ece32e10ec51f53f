/*
 * Puts widgets on a WidgetWorld page, calls them as a screen would, lets time pass in steps of
 * 0.05 seconds and reads the result from the scene: sizes, anchors, positions, scales, colours and
 * sprites. Checks between two waits catch a state in the middle of an animation, so their order
 * and the waiting times belong together. The last test starts several animations at once and
 * checks them after one common wait.
 */
#include "CommonUI/Animations/SimpleUiAnimation.h"
#include "CommonUI/Animations/UIElementTweener.h"
#include "CommonUI/Bars/AnimatedSlider.h"
#include "CommonUI/Bars/ProgressBar.h"
#include "CommonUI/Buttons/ButtonScalerOnEnterAndExit.h"
#include "CommonUI/Layout/ConditionalPositioning.h"
#include "CommonUI/Lists/HorizontalScrollSnap.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "QorCore/Components/ComponentExtension.h"
#include "Scripts/CommonUI/WidgetWorld.h"

using namespace Client;

TEST(ProgressBar, IsFilledFromTheLeft)
{
    WidgetWorld world("    Bar size=200,40 + ProgressBar inside=Inside fill=Fill\n"
                      "        Inside left=0 right=0 top=0 bottom=0\n"
                      "            Fill left=0 size=10,40 + Image\n");
    auto& bar = world.At<ProgressBar>("Bar");
    const auto fill = [&](float current, float max) {
        bar.SetFill(current, max);
        return Engine::Rectangle::Of(*world.Page->FindChild("Bar")->FindChild("Inside")->FindChild("Fill"))->Size().X;
    };
    // Inside is stretched over the whole bar, so a full fill is 200 wide and 30 of 100 gives 60.
    EXPECT_FLOAT_EQ(fill(30, 100), 60);
    EXPECT_FLOAT_EQ(fill(150, 100), 200);
    // A maximum of 0 counts as full, so nothing is divided by zero here.
    EXPECT_FLOAT_EQ(fill(0, 0), 200);
}

/// The part of its bar that each fill covers, with its blinking colour.
TEST(AnimatedSlider, ShowsAChangeBeforeItHappens)
{
    WidgetWorld world(
        "    Bar size=100,40\n"
        "        + AnimatedSlider fill=Fill increaseFill=More decreaseFill=Less\n"
        "            colorings=[{color=#F00 increase=#FF0 decrease=#800} {from=0.5 color=#0F0 increase=#FFF}]\n"
        "        More anchorMin=0,0 anchorMax=0,1 size=0 + Image\n"
        "        Fill anchorMin=0,0 anchorMax=0,1 size=0 + Image\n"
        "        Less anchorMin=0,0 anchorMax=0,1 size=0 + Image\n");
    auto& bar = world.At<AnimatedSlider>("Bar");
    const auto& object = bar.Object();
    // Lists the active fills in percent of the bar, taken from their anchors: an anchorMax of 0.2
    // gives "Fill0-20". Hidden fills are left out, so the text also tells which previews are on.
    const auto seen = [&] {
        std::string fills;
        for (const char* name : {"Fill", "More", "Less"}) {
            const auto& fill = object.FindChild(name)->Require<Engine::Image>();
            if (fill.Object().IsActive()) {
                const auto& place = fill.GetRectangle();
                fills += std::string(name) + std::to_string(std::lround(place.AnchorMin().X * 100)) + "-"
                    + std::to_string(std::lround(place.AnchorMax().X * 100)) + " ";
            }
        }
        return fills;
    };
    const auto color = [&](const char* name) { return object.FindChild(name)->Require<Engine::Image>().GetColor(); };

    // Value 20 with a preview of 60. More starts at 0 as well and comes before Fill in the tree,
    // so it lies behind it and shows from 20 to 60.
    bar.ConfigureSlider(100, 20, AnimatedSlider::AutomaticColor, 60);
    EXPECT_EQ(seen(), "Fill0-20 More0-60 ");
    EXPECT_EQ(color("Fill").ToHex(), "#ff0000");
    world.Wait(0.3);
    EXPECT_NE(color("More").ToHex(), "#ffff00") << "It blinks";

    // Without animation the preview is gone at once, with no frame in between.
    bar.ClearPreview(false);
    EXPECT_EQ(seen(), "Fill0-20 ");
    bar.SetValue(40);
    world.Wait(0.35);
    // The preview already reaches the new value while the fill still stands at the old one. The
    // fill follows during the next wait, and then the preview is hidden.
    EXPECT_EQ(seen(), "Fill0-20 More0-40 ");
    world.Wait(2);
    EXPECT_EQ(bar.Value(), 40);
    EXPECT_EQ(seen(), "Fill0-40 ");
    // The automatic colour follows the value: red at 20, green at 40.
    EXPECT_EQ(color("Fill").ToHex(), "#00ff00");

    bar.SetPreviewValue(-20);
    world.Wait(0.5);
    // The preview is a value to reach, not a difference. As -20 lies below the bar, Less covers
    // all that is filled, from 0 to 40, and ends at 0.
    EXPECT_EQ(seen(), "Fill0-40 Less0-40 ");
    bar.ClearPreview(true);
    world.Wait(0.5);
    EXPECT_EQ(seen(), "Fill0-40 ");
}

TEST(UIElementTweener, PlaysOneTimeLessThanItCounts)
{
    WidgetWorld world(
        "    Thing size=10 + UIElementTweener moves=Thing offset=0,100 count=3 seconds=1 pause=1 straight=true\n");
    auto& tweener = world.At<UIElementTweener>("Thing");
    tweener.RunTween(0);
    int rises = 0;
    float last = 0;
    for (int i = 0; i < 120; ++i) {
        world.Wait(0.05);
        const float height = tweener.Object().LocalPosition().Y;
        // A rise counts when the height passes 50, half of the offset of 100. Each turn is one
        // frame, and 120 of them cover 6 seconds.
        rises += last < 50 && height >= 50;
        last = height;
    }
    // A count of 3 gives two rises, and the thing rests at its starting height again.
    EXPECT_EQ(rises, 2);
    EXPECT_EQ(last, 0);
}

/// These widgets aren't used by any screen.
TEST(Widgets, WaitForTheirFirstScreen)
{
    WidgetWorld world(
        "    Pages size=100 + Image + ScrollView content=Row horizontal=true vertical=false inertia=false "
        "+ HorizontalScrollSnap\n"
        "        Row size=540,100 pivot=0,0.5\n"
        "    Grows size=10 + SimpleUiAnimation moves=Grows from=1 to=2 curve=0:0,1:1 seconds=0.5 resets=false "
        "plays=true\n"
        "    Hovered size=200 at=0,-500 + Image + PlainButton + ButtonScalerOnEnterAndExit button=Hovered "
        "pressedScale=0.9\n"
        "    Drawer size=10\n");
    auto& pages = world.At<HorizontalScrollSnap>("Pages");
    const SceneObject& row = pages.Object().Child(0);
    pages.Initialize(5, 10);
    pages.SelectItem(2, false);
    // An item is 100 wide with a gap of 10, and 5 * 100 + 4 * 10 = 540 is the width of the row.
    // The left edge of Pages is at -50, so item 2 puts the row at -50 - 2 * 110 = -270, and item 1
    // at -160.
    EXPECT_EQ(row.LocalPosition().X, -270);
    pages.SelectItem(1, true);

    const SceneObject& hovered = *world.Page->FindChild("Hovered");
    Engine::PointerEvent event;
    hovered.Require<ButtonScalerOnEnterAndExit>().OnPointerEnter(event);

    auto& drawer = *Engine::Rectangle::Of(*world.Page->FindChild("Drawer"));
    const ConditionalPositioning positions(drawer, {0, 100}, {0, -100}, false);
    // False selects the second position, and the constructor applies it at once. The task below
    // moves the drawer to the first one.
    EXPECT_EQ(drawer.AnchoredPosition().Y, -100);
    QorCore::StartTask(drawer, positions.Move(0.5f, true));

    world.AddFile("steps.tree", "+ Animations\n    states =\n        Walk = {loop=true curves={position.x=0:0,1:9}}");
    world.AddFile("world.tree",
        "World\n"
        "    Film + SpriteRenderer sprite=gift + SpriteFlipAnimation plays=true frames=[gift gems]\n"
        "    Sheet + SpriteRenderer sprite=gift material=shaders/tiled\n"
        "        + TextureOffsetAnimator material=shaders/tiled columns=4 rows=2 period=0.1\n"
        "    Walker + Animator animations=steps + StartAtRandomFrame state=Walk\n");
    SceneObject& scenery = Copy(*world.Resources().Load<SceneObject>("world"));
    world.Frame();
    EXPECT_GT(scenery.FindChild("Walker")->LocalPosition().X, 0.1f);
    const auto& film = scenery.FindChild("Film")->Require<Engine::SpriteRenderer>();
    EXPECT_EQ(film.GetSprite()->Path(), "gift");

    // Long enough for everything started above to end, such as the half seconds of Grows and
    // Drawer. Grows keeps its size of 2 because of resets=false.
    world.Wait(2);
    EXPECT_EQ(row.LocalPosition().X, -160);
    EXPECT_EQ(world.Page->FindChild("Grows")->LocalScale().X, 2);
    EXPECT_NEAR(hovered.LocalScale().X, 0.9f, 1e-5f);
    EXPECT_EQ(drawer.AnchoredPosition().Y, 100);
    EXPECT_EQ(film.GetSprite()->Path(), "gems");
    const Engine::Vector4 frame
        = scenery.FindChild("Sheet")->Require<Engine::SpriteRenderer>().SharedMaterial()->MainTexturePlace();
    // One of 4 columns and one of 2 rows: a frame covers 1/4 by 1/2 of the texture.
    EXPECT_EQ(frame.X, 0.25f);
    EXPECT_EQ(frame.Y, 0.5f);
    EXPECT_EQ(world.TakeErrors(), "");
}
