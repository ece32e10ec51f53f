/*
 * Tests buttons and tabs in small widget trees that are built from text. A simulated finger, or a
 * direct call of OnPointerClick, gives the input, and Frame and Wait let time pass in between,
 * which decides whether a touch counts as a click, a long press or nothing. Callbacks append words
 * to a string or count, so the tests check the order and number of clicks along with scale,
 * pictures and layout.
 */
#include "CommonUI/Buttons/ClickGate.h"
#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Buttons/Tabs.h"
#include "Engine/Pointer/Finger.h"
#include "Engine/Widgets/ScrollView.h"
#include "QorCore/LogRecorder.h"
#include "Scripts/CommonUI/WidgetWorld.h"

using namespace Client;
using namespace Support;
using Engine::Finger;

namespace {

// A widget of 400 by 200 around Middle reaches 100 up and down. Elsewhere is 540 away and thus
// well outside it.
constexpr Vector2 Middle {540, 960}, Elsewhere {540, 1500};

} // namespace

TEST(Buttons, TakeOneClickInTwoFrames)
{
    WidgetWorld world("    Left + QorButton\n    Right + QorButton\n");
    std::string clicked;
    auto& left = world.At<QorButton>("Left");
    auto& right = world.At<QorButton>("Right");
    left.OnClick = [&] { clicked += "left "; };
    right.OnClick = [&] { clicked += "right "; };
    Engine::PointerEvent event;
    // A click on a disabled button must not use up the turn, so the right button still gets its
    // click in the same frame. That one then blocks the left button in this frame and the next,
    // and the third try succeeds.
    left.SetIsInteractable(false);
    left.OnPointerClick(event);
    right.OnPointerClick(event);
    left.SetIsInteractable(true);
    left.OnPointerClick(event);
    world.Frame();
    left.OnPointerClick(event);
    EXPECT_EQ(clicked, "right ");
    world.Frame();
    left.OnPointerClick(event);
    EXPECT_EQ(clicked, "right left ");

    // A click may give the button another action, and destroy it.
    left.OnClick = [&, text = std::string("gone ")] {
        // This assignment clears the function that is just running, and the next line destroys its
        // button. The captured text can be read afterwards only if the button keeps the action
        // alive until it returns.
        left.OnClick = nullptr;
        DestroyNow(&left.Object());
        clicked += text;
    };
    // The click before must be far enough back, or this one would be dropped.
    world.Wait(0.1);
    left.OnPointerClick(event);
    EXPECT_EQ(clicked, "right left gone ");
}

TEST(Buttons, ShrinkUnderTheFinger)
{
    WidgetWorld world("    Play size=400,200 + Image sprite=button-blue + QorButton\n");
    const SceneObject& play = *world.Page->FindChild("Play");
    Finger finger(world);
    finger.Press(Middle);
    world.Wait(0.2);
    EXPECT_NEAR(play.LocalScale().X, 0.92f, 1e-4f);
    finger.Release();
    // The growth takes time, so right after the release the button is still smaller than its full
    // size.
    EXPECT_LT(play.LocalScale().X, 1);
    // A new press ends the growth at once and shrinks from full size.
    finger.Press(Middle);
    EXPECT_NEAR(play.LocalScale().X, 1, 0.001f);
    finger.Release();
    world.Wait(0.2);
    EXPECT_EQ(play.LocalScale().X, 1);
    // It also grows back when it was disabled while pressed, as when another finger has opened something.
    finger.Press(Middle);
    world.Wait(0.2);
    world.At<QorButton>("Play").SetIsInteractable(false);
    finger.Release();
    world.Wait(0.2);
    EXPECT_EQ(play.LocalScale().X, 1);
}

TEST(Buttons, SwapTheirPictureUnderTheFinger)
{
    WidgetWorld world("    Page size=400,200 + Image sprite=button-blue\n"
                      "        + QorButton feedback=SpriteSwap pressedSprite=button-blue-pressed\n");
    const auto sprite = [&] { return world.At<QorButton>("Page").ButtonImage()->GetSprite()->Path(); };
    Finger finger(world);
    finger.Press(Middle);
    EXPECT_EQ(sprite(), "button-blue-pressed");
    finger.Release();
    EXPECT_EQ(sprite(), "button-blue");
}

TEST(Buttons, CanBeHeld)
{
    WidgetWorld world("    Card size=400,200 + Image + LongClickQorButton\n");
    auto& card = world.At<LongClickQorButton>("Card");
    std::string heard;
    card.OnClick = [&] { heard += "click "; };
    card.OnLongClick = [&] { heard += "long "; };
    // After 0.3 seconds there is only a click. After 0.8 the long click has come, and the release
    // still counts as a click; after 1.2 it no longer does. The long click thus falls between 0.3
    // and 0.8 seconds, and the limit for a click between 0.8 and 1.2.
    const struct {
        double Seconds;
        const char* Heard;
    } presses[] = {{0.3, "click "}, {0.8, "long click "}, {1.2, "long "}};
    for (const auto& [seconds, expected] : presses) {
        Finger finger(world);
        finger.Press(Middle);
        world.Wait(seconds);
        finger.Release();
        // The exchange also empties the string for the next round.
        EXPECT_EQ(std::exchange(heard, ""), expected);
        world.Wait(0.1);
    }
    Finger finger(world);
    finger.Press(Middle);
    // This affects the touch that is already down. Without it, 0.8 seconds would bring a long
    // click, as in the second round above.
    card.BlockLongPress();
    world.Wait(0.8);
    EXPECT_EQ(heard, "");
    // The release still gives a click, which is the one compared below. The press after it leaves
    // the card and must add no long click, although it lasts a second.
    finger.Release();
    finger.Press(Middle);
    finger.Move(Elsewhere);
    world.Wait(1);
    EXPECT_EQ(std::exchange(heard, ""), "click ");
    finger.Release();
    // Another finger has opened something while this one was down.
    finger.Press(Middle);
    // With the gate shut the long click must stay away, though the finger rests on the card long
    // enough.
    ClickGate::Instance().IsShut = [] { return true; };
    world.Wait(1);
    EXPECT_EQ(heard, "");
}

TEST(Buttons, ForgetThePressWhenTheirScreenGoes)
{
    WidgetWorld world("    Card size=400,200 + Image + LongClickQorButton\n");
    auto& card = world.At<LongClickQorButton>("Card");
    card.OnLongClick = [] { ADD_FAILURE() << "It is not held any more"; };
    Finger finger(world);
    finger.Press(Middle);
    world.Wait(0.3);
    // The finger is lifted while the card is inactive and can't be told of it. The card has to
    // drop the press when it is deactivated, or the long click would come after it returns and the
    // card would stay small.
    card.Object().SetActive(false);
    finger.Release();
    card.Object().SetActive(true);
    world.Wait(1);
    EXPECT_EQ(card.Object().LocalScale().X, 1);
}

TEST(Buttons, AreNotHeldAfterTheyStoppedAList)
{
    WidgetWorld world("    List size=400,200 + Image + ScrollView content=Card\n"
                      "        Card size=400,800 + Image + LongClickQorButton\n");
    auto& card = *world.Page->GetInChildren<LongClickQorButton>();
    card.OnClick = card.OnLongClick = [] { ADD_FAILURE() << "The touch stops the list"; };
    // The list is moving when the finger lands, so the touch belongs to the list. Either handler
    // of the card fails the test.
    world.At<Engine::ScrollView>("List").SetVelocity({0, 500});
    Finger(world, true).Tap(Middle);
    world.Wait(1);
    // Nor does a touch that only stops a moving list.
    world.At<Engine::ScrollView>("List").SetVelocity({0, 500});
    Finger finger(world);
    finger.Press(Middle);
    world.Wait(1);
    // The finger is still down here, so the full size shows that the card never took the press.
    EXPECT_EQ(card.Object().LocalScale().X, 1);
}

TEST(GenericButtons, FitTheirTextAndShowTheirState)
{
    WidgetWorld world("    Ok :button-green text=common.ok\n    Long :button text=common.coming_soon at=0,300\n"
                      "    Leave :button-close at=0,-300\n    Own at=0,-600 + GenericButton\n");
    auto& ok = world.At<GenericButton>("Ok");
    const UiStyles& styles = UiStyles::Instance();
    const GenericButtonSizeData& usual = styles.GetGenericButtonSizeData(GenericButtonSize::Default);
    world.Frame();
    // The width follows the text between two bounds: the short "OK" gets the minimum, and the long
    // text is held at the maximum. The frame before lets the layout settle.
    EXPECT_EQ(ok.Rectangle().Size(), Vector2(float(usual.MinWidth), float(usual.Height)));
    EXPECT_EQ(world.At<GenericButton>("Long").Rectangle().Size().X, float(usual.MaxWidth));
    EXPECT_EQ(ok.Button().ButtonText()->Text(), "OK");
    EXPECT_TRUE(world.At<GenericButton>("Leave").Button().ButtonIcon()->Object().IsActive());

    int clicks = 0;
    ok.SetOnClick([&] { ++clicks; });
    const auto sprite = [&] { return ok.Button().ButtonImage()->GetSprite()->Path(); };
    // The height is read before the press, because the label moves by 5 together with the pressed
    // picture.
    const float height = ok.Button().ButtonText()->Object().Position().Y;
    Finger finger(world);
    finger.Press(Middle);
    EXPECT_EQ(sprite(), "button-green-pressed");
    EXPECT_EQ(ok.Button().ButtonText()->Object().Position().Y, height - 5);
    finger.Release();
    EXPECT_EQ(sprite(), "button-green");
    EXPECT_EQ(clicks, 1);
    ok.SetIsInteractable(false);
    EXPECT_EQ(sprite(), "button-disabled");
    world.Frame();
    finger.Tap(Middle);
    EXPECT_EQ(clicks, 1);

    // The style None keeps the current one, and an empty text hides the label.
    auto& own = world.At<GenericButton>("Own");
    own.Configure("common.ok", nullptr, GenericButtonStyle::Red);
    own.Configure({}, nullptr);
    EXPECT_EQ(own.Style(), GenericButtonStyle::Red);
    EXPECT_FALSE(own.Button().ButtonText()->Object().IsActive());
}

TEST(Tabs, OpenOneAtATime)
{
    using enum TabType;
    WidgetWorld world("    Bar :tabs\n        :tab\n        :tab\n        :tab\n");
    QorCore::LogRecorder log;
    auto& tabs = world.At<Tabs>("Bar");
    // The bar has three buttons for two tabs. That is logged and not thrown, and the bar can be
    // set up again afterwards.
    tabs.SetupTabs({ShopResources, ShopCardPacks});
    EXPECT_EQ(log.Take(), "Layout has incorrect amount of buttons, button count should be: 2\n");

    // The second list names the tabs that can be used. OptionsAbout is missing from it and
    // therefore gets the disabled picture.
    tabs.SetupTabs({OptionsSettings, OptionsSupport, OptionsAbout}, Tabs::TabTypes {OptionsSettings, OptionsSupport});
    std::string heard;
    tabs.OnTabSwitched.Subscribe([&](TabType tab) { heard += ToText(tab) + " "; });
    // A switch made by code is reported like one by touch, so the string begins with this tab.
    tabs.SwitchTab(OptionsSettings);
    const auto looks = [&] {
        std::string all;
        for (const TabType tab : {OptionsSettings, OptionsSupport, OptionsAbout})
            all += tabs.GetTabRectangle(tab).Object().Require<Engine::Image>().GetSprite()->Path() + " ";
        return all;
    };
    EXPECT_EQ(looks(), "tab-selected tab tab-disabled ");
    world.Frame();
    Finger finger(world);
    finger.Tap(Middle);
    world.Frame();
    finger.Tap(Middle + Vector2 {340, 0});
    EXPECT_EQ(looks(), "tab tab-selected tab-disabled ");
    world.Frame();
    // The tap is aimed at the disabled tab by its own rectangle, so it can't miss. It must not be
    // reported.
    finger.Tap(tabs.GetTabRectangle(OptionsAbout).WorldArea().Center());
    EXPECT_EQ(heard, "OptionsSettings OptionsSupport ");

    // The third list names the tabs to hide, so the button of OptionsSupport becomes inactive.
    tabs.SetupTabs({OptionsSettings, OptionsSupport, OptionsAbout}, std::nullopt, {OptionsSupport});
    EXPECT_FALSE(tabs.GetTabRectangle(OptionsSupport).Object().IsActive());
}
