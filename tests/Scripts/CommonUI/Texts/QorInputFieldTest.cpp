/*
 * Drives two input fields on a small page with taps, typed text and key presses, and checks their
 * text, their labels and the events they raise. The fixture writes the events of Chat into one
 * string as they come, so a single comparison covers both what was raised and in which order.
 * Input is posted first and handled in the frame that follows, which is why the helpers run one.
 */
#include "CommonUI/Texts/QorInputField.h"

#include "Engine/Host/TouchKeyboard.h"
#include "Engine/Pointer/Finger.h"
#include "Scripts/CommonUI/WidgetWorld.h"

using namespace Client;
using namespace Engine;

namespace {

class QorInputFieldTest : public testing::Test {
protected:
    QorInputFieldTest()
    {
        Field.OnSubmit.Subscribe([this](const std::string& text) { Events += "sent " + text + " "; });
        Field.OnKeyboardClosed.Subscribe([this] { Events += "closed "; });
        Field.OnInputModified.Subscribe([this] { Events += "* "; });
    }

    void Type(const std::string& text)
    {
        World.Part<Input>().Post({.What = InputEvent::Kind::Text, .Text = text});
        World.Frame();
    }
    void Press(Key key)
    {
        World.Part<Input>().Post({.What = InputEvent::Kind::KeyDown, .Key = key});
        World.Frame();
    }
    // Gives "-" for a hidden label, so that a hidden one differs from an empty one.
    std::string Shown(const char* name) const
    {
        const SceneObject& text = *Field.Object().FindChild(name);
        return text.IsActive() ? text.Require<QorCore::QorTextUI>().Text() : "-";
    }

    WidgetWorld World {"    Chat :input at=0,300 placeholderKey=common.ok limit=10 submitsOnClose=true\n"
                       "    Name :input at=0,-300 placeholderKey=common.ok lines=2\n"};
    QorInputField& Field = World.At<QorInputField>("Chat");
    std::string Events;
};

} // namespace

TEST_F(QorInputFieldTest, SendsWhatIsWritten)
{
    EXPECT_EQ(Shown("Placeholder"), "OK");
    // The middle of the page is 540,960 and Chat lies 300 above it, so this hits its centre.
    Finger(World).Tap({540, 1260});
    EXPECT_EQ(Shown("Placeholder"), "-");
    Type("<b>");
    EXPECT_EQ(Shown("Left"), "-");
    Type("Grüße an dich");
    // The limit of 10 counts letters, not bytes: 3 for "<b>" and 7 for "Grüße a", although ü and ß
    // take two bytes each in UTF-8.
    EXPECT_EQ(Field.Text(), "<b>Grüße a");
    EXPECT_NE(Shown("Written"), Field.Text()) << "It is no markup";
    EXPECT_TRUE(Shown("Left").ends_with("0</color> left")) << Shown("Left");
    Press(Key::Backspace);
    Press(Key::Enter);
    // Backspace took the "a". Of the two spaces at the end, one belongs to the text and one to the
    // log.
    EXPECT_EQ(Events, "* * sent <b>Grüße  ");
    EXPECT_FALSE(Field.KeyboardOpen());

    Events.clear();
    Field.ClearTextOnStartEdit = true;
    Field.StartEdit("x");
    Press(Key::Escape);
    // Escape sends nothing, even though Chat has submitsOnClose=true.
    EXPECT_EQ(Events, "* closed ");
    EXPECT_EQ(Shown("Placeholder"), "OK");

    auto& twoLines = World.At<QorInputField>("Name");
    twoLines.SetText("One\nTwo\nThree");
    // With lines=2 the second line break becomes a space, so the words stay apart.
    EXPECT_EQ(twoLines.Text(), "One\nTwo Three");
}

TEST_F(QorInputFieldTest, ShowsWhereTheNextLetterComes)
{
    const auto& caret = *Field.Object().FindChild("Written")->FindChild("Caret");
    Field.StartEdit("");
    float before = caret.Position().X;
    for (const char* letter : {"a", " ", " ", "b"}) {
        Type(letter);
        // The exchange hands out the last position while it stores the new one. Spaces at the end
        // of the text have to move the caret too.
        EXPECT_GT(caret.Position().X, std::exchange(before, caret.Position().X)) << letter;
    }
}

TEST_F(QorInputFieldTest, SharesTheKeyboard)
{
    auto& other = World.At<QorInputField>("Name");
    other.AutoCorrectEnabled = false;
    int edits = 0;
    QorInputField::OnNewEditStarted().Subscribe([&] { ++edits; });
    Field.StartEdit("One");
    other.StartEdit("Two");
    Type("!");
    EXPECT_EQ(Field.Text() + other.Text(), "OneTwo!");
    EXPECT_EQ(edits, 2);
    EXPECT_FALSE(World.Part<TouchKeyboard>().CorrectsTyping());
    other.SetEditingEnabled(false);
    Type("!");
    EXPECT_EQ(Field.Text() + other.Text(), "OneTwo!");
    Field.StartEdit("");
    // Field refers to a destroyed component from here on, so nothing may use it afterwards.
    DestroyNow(&Field.Object());
    EXPECT_FALSE(World.Part<TouchKeyboard>().IsActive());
}
