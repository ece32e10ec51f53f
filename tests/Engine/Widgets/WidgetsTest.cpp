/*
 * Tests button, toggle, slider, drop-down and input field by tapping, dragging and typing, and by
 * setting values from code. Most tests build a WidgetWorld around one widget, subscribe to its
 * events, and in the end compare all that was told with one expected list, so both a missing and a
 * surplus notification fail. The last test instead draws an input field and looks at the pixels.
 */
#include "Engine/Drawing/PaintedWorld.h"
#include "Engine/Host/Screen.h"
#include "Engine/Host/TouchKeyboard.h"
#include "Engine/Pointer/Finger.h"
#include "Engine/TestWorld.h"
#include "Engine/Widgets/Button.h"
#include "Engine/Widgets/DropDown.h"
#include "Engine/Widgets/InputField.h"
#include "Engine/Widgets/Slider.h"

using namespace Engine;

namespace {

// Shows one widget of 400 × 100 in the middle of a screen of 1000 × 1000, so a tap at 500,500 hits
// it and one at 100,100 misses.
class WidgetWorld : public TestWorld {
public:
    // The text continues the line of the widget. Children go on lines of their own, indented by
    // eight spaces to lie below it.
    explicit WidgetWorld(const std::string& widget)
    {
        UseContent();
        Part<Screen>().SetSize({1000, 1000});
        AddFile("test.tree", "Canvas + Canvas + PointerRaycaster\n    Widget size=400,100 + Image + " + widget);
        Widget = Copy(*Resources().Load<SceneObject>("test")).FindChild("Widget");
        Frame();
    }

    SceneObject* Widget;
};

} // namespace

TEST(Widgets, ButtonAndToggleAnswerClicks)
{
    WidgetWorld world("PlainButton + Toggle mark=Mark\n        Mark");
    auto& button = world.Widget->Require<PlainButton>();
    auto& toggle = world.Widget->Require<Toggle>();
    std::string told;
    // A failing subscriber affects neither the others nor the caller.
    toggle.Changed.Subscribe([](bool) { throw Support::InvalidOperationException("Boom"); });
    button.Clicked.Subscribe([&] { told += "click "; });
    toggle.Changed.Subscribe([&](bool isOn) { told += isOn ? "on " : "off "; });
    EXPECT_FALSE(world.Widget->Child(0).IsActiveSelf());

    Finger finger(world);
    finger.Tap({500, 500});
    EXPECT_TRUE(world.Widget->Child(0).IsActiveSelf());
    button.SetInteractable(false);
    toggle.SetOn(true);
    toggle.SetOnQuietly(false);
    finger.Tap({500, 500});
    // One tap reaches both components, the button first. All that follows may add just one more
    // "on ", and the two errors match the two changes told.
    EXPECT_EQ(told, "click on on ");
    EXPECT_EQ(world.TakeErrors(),
        "InvalidOperationException: Boom [Canvas/Widget Toggle]\n"
        "InvalidOperationException: Boom [Canvas/Widget Toggle]\n");
}

TEST(Widgets, SliderShowsAndTakesItsValue)
{
    WidgetWorld world("Slider max=200 value=50 fill=Fill handle=Handle\n"
                      "        Fill left=0 top=0 bottom=0 anchorMin=0,0 anchorMax=1,1 size=0\n"
                      "        Handle size=10");
    auto& slider = world.Widget->Require<Slider>();
    const Rectangle& fill = *Rectangle::Of(*world.Widget->FindChild("Fill"));
    Support::List<float> told;
    slider.Changed.Subscribe([&](float value) { told.Add(value); });
    // 50 of 200 is a quarter of the width of 400.
    EXPECT_EQ(fill.Size().X, 100);
    Finger finger(world);
    finger.Press({500, 500});
    // This is beyond the right end of the slider at 700, so the value stops at its maximum of 200.
    finger.Move({900, 500});
    finger.Release();
    slider.SetValueQuietly(20);
    // An empty range moves the value from 20 to 40, which is told, unlike the quiet change before.
    // The fill must then be 0 wide, though the range has no length to divide by.
    slider.SetRange(40, 40);
    EXPECT_EQ(told, (Support::List<float> {100, 200, 40}));
    EXPECT_EQ(fill.Size().X, 0);
}

TEST(Widgets, DropDownOffersItsOptions)
{
    WidgetWorld world("DropDown options=[One Two] label=Label list=List item=Item\n"
                      "        Label + CanvasText\n"
                      "        List active=false size=400,400 bottom=-400 + VerticalGroup\n"
                      "            Item active=false size=400,50 + CanvasText");
    auto& dropDown = world.Widget->Require<DropDown>();
    const auto& label = world.Widget->FindChild("Label")->Require<CanvasText>();
    const SceneObject& list = *world.Widget->FindChild("List");
    Support::List<int> told;
    dropDown.Changed.Subscribe([&](int index) { told.Add(index); });
    EXPECT_EQ(label.Text(), "One");

    dropDown.SetOptions({"Red", "Green", "Blue"});
    Finger finger(world);
    finger.Tap({500, 500});
    // The template stays the first child and each of the three options adds one, so Child(3) is
    // "Blue" with index 2. Closing the list leaves just the template.
    ASSERT_EQ(list.ChildCount(), 4);
    finger.Tap(list.Child(3).Position().XY());
    EXPECT_EQ(label.Text(), "Blue");
    EXPECT_FALSE(list.IsActive());
    EXPECT_EQ(list.ChildCount(), 1);
    dropDown.SetIndexQuietly(0);
    // Without options the label is empty. Replacing the options tells subscribers nothing, so the
    // one index told is that of the tap.
    dropDown.SetOptions({});
    EXPECT_EQ(label.Text(), "");
    EXPECT_EQ(told, (Support::List<int> {2}));
}

TEST(Widgets, InputFieldTakesTyping)
{
    WidgetWorld world("InputField limit=5 shown=Text placeholder=Hint\n        Text + CanvasText\n        Hint");
    auto& field = world.Widget->Require<InputField>();
    const SceneObject& hint = *world.Widget->FindChild("Hint");
    Support::List<std::string> told;
    field.Changed.Subscribe([&](const std::string& text) { told.Add(text); });
    field.EditingEnded.Subscribe([&] { told.Add("end"); });
    const auto type = [&](const std::string& text) {
        world.Part<Input>().Post({.What = InputEvent::Kind::Text, .Text = text});
        world.Frame();
    };
    Finger finger(world);
    // Nobody edits the field yet, so this text must be lost.
    type("deaf");
    finger.Tap({500, 500});
    EXPECT_TRUE(field.IsEdited());
    EXPECT_FALSE(hint.IsActive());
    type("<b>");
    // After the three letters of "<b>", the limit of 5 leaves room for "ab" alone.
    type("abcd");
    // The typed "<b>" must show as letters and not act as markup, so the text is compared as
    // VisibleText gives it. The bar at the end belongs to the display: the keyboard's text lacks
    // it.
    EXPECT_EQ(VisibleText(world.Widget->FindChild("Text")->Require<CanvasText>().Text()), "<b>ab|");
    EXPECT_EQ(world.Part<TouchKeyboard>().Text(), "<b>ab");
    // A tap elsewhere ends the editing. The hint was hidden during it, and returns once the field
    // is empty and not edited.
    finger.Tap({100, 100});
    EXPECT_FALSE(field.IsEdited());
    field.SetTextQuietly("");
    EXPECT_TRUE(hint.IsActive());
    EXPECT_EQ(told, (Support::List<std::string> {"<b>", "<b>ab", "end"}));

    field.SetInteractable(false);
    finger.Tap({500, 500});
    EXPECT_FALSE(field.IsEdited());
}

TEST(Widgets, InputFieldShowsWhatIsWritten)
{
    PaintedWorld world({200, 50});
    world.AddFile("test.tree", R"(
Canvas + Canvas
    Field size=100,50 + InputField shown=Text
        Text left=0 right=0 top=0 bottom=0 + CanvasText fontSize=30
)");
    auto& field = *Copy(*world.Resources().Load<SceneObject>("test")).GetInChildren<InputField>();
    /// The quarters of the screen that show letters; the field covers the middle two.
    const auto written = [&](const std::string& text) {
        field.SetText(text);
        const PixelImage image = world.Draw();
        std::string quarters = "    ";
        for (int i = 0; i < image.Width * image.Height; ++i) {
            const int x = i % image.Width;
            if (image.At(x, i / image.Width).R > 0.5f)
                quarters[size_t(x) * 4 / size_t(image.Width)] = '#';
        }
        return quarters;
    };
    // Letters at both ends with a gap too wide for the field, so the picture tells which end is in
    // view: the start normally, the end during editing.
    const std::string wide = "HH" + std::string(40, ' ') + "HH";
    EXPECT_EQ(written(wide), " #  ");
    EXPECT_EQ(written("HHHH"), " ## ");
    field.Edit();
    EXPECT_EQ(written(wide), "  # ");
    // This text is wider than the field, but the outer quarters must stay empty.
    EXPECT_EQ(written(std::string(20, 'H')), " ## ");
}
