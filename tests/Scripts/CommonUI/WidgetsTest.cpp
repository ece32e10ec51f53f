#include "CommonUI/Animations/UIElementTweener.h"
#include "CommonUI/Bars/AnimatedSlider.h"
#include "CommonUI/Bars/ProgressBar.h"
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
    EXPECT_FLOAT_EQ(fill(30, 100), 60);
    EXPECT_FLOAT_EQ(fill(150, 100), 200);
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

    bar.ConfigureSlider(100, 20, AnimatedSlider::AutomaticColor, 60);
    EXPECT_EQ(seen(), "Fill0-20 More0-60 ");
    EXPECT_EQ(color("Fill").ToHex(), "#ff0000");
    world.Wait(0.3);
    EXPECT_NE(color("More").ToHex(), "#ffff00") << "It blinks";

    bar.ClearPreview(false);
    EXPECT_EQ(seen(), "Fill0-20 ");
    bar.SetValue(40);
    world.Wait(0.35);
    EXPECT_EQ(seen(), "Fill0-20 More0-40 ");
    world.Wait(2);
    EXPECT_EQ(bar.Value(), 40);
    EXPECT_EQ(seen(), "Fill0-40 ");
    EXPECT_EQ(color("Fill").ToHex(), "#00ff00");

    bar.SetPreviewValue(-20);
    world.Wait(0.5);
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
        rises += last < 50 && height >= 50;
        last = height;
    }
    EXPECT_EQ(rises, 2);
    EXPECT_EQ(last, 0);
}
