/*
 * Checks text components on a canvas: which text they show for a key, how they follow a change of
 * language, and how they count down. The fixture writes language tables and templates as files of
 * a test world, loads them, and hands out copies of the templates. Loading a language reaches the
 * active texts by itself, so the tests call Load and then read the texts again.
 */
#include "Engine/Interface/Canvas.h"
#include "Engine/TestWorld.h"
#include "QorCore/UI/QorText.h"
#include "QorCore/UI/QorTextUIWithTimer.h"
#include "Support/RulesHost.h"

using namespace QorCore;
using Engine::SceneObject;

namespace {

class TextTest : public testing::Test {
protected:
    TextTest()
    {
        World.UseContent();
        Load(LanguageType::English, "title,Home\ncoins,{0} coins\nends,Ends in {0}\n");
        Canvas.Add<Engine::Canvas>();
    }
    // The current language is static and outlives the world, so a test that changed it would
    // affect the next one.
    ~TextTest() override { Support::RulesHost::CurrentLanguage = LanguageType::English; }

    void Load(LanguageType language, const std::string& rows)
    {
        // The file has to exist before the language is loaded. A second call for the same language
        // replaces its rows.
        World.AddFile("Languages/" + Support::ToText(language) + ".csv", "KEY,TEXT\n" + rows);
        Language::Load(language);
    }

    /// A copy of a template with that component, on the canvas.
    template <typename T> T& Make(const std::string& component)
    {
        World.AddFile("text.tree", "Text + " + component);
        const SceneObject& original = *World.Resources().Load<SceneObject>("text");
        T& text = Engine::Copy(original, &Canvas).Require<T>();
        // Each call writes the same file name, so the template is unloaded to make the next call
        // read the new content. The copy lives on under the canvas.
        World.Resources().Unload(const_cast<SceneObject&>(original));
        return text;
    }

    // Must stay before Canvas: members are initialized in this order, and creating the canvas
    // object needs a world.
    Engine::TestWorld World;
    SceneObject& Canvas = SceneObject::Create("Canvas");
};

} // namespace

TEST_F(TextTest, ShowsItsKeyInTheLanguageOfTheDay)
{
    auto& authored = Make<QorTextUI>("QorTextUI key=title");
    auto& given = Make<QorText>("QorText key=title");
    given.SetKey({"coins", 5});
    auto& hidden = Make<QorTextUI>("QorTextUI key=title");
    hidden.Object().SetActive(false);
    EXPECT_EQ(authored.Text(), "Home");
    EXPECT_EQ(given.Text(), "5 coins");

    Load(LanguageType::German, "title,Heim\ncoins,{0} Taler\n");
    EXPECT_EQ(authored.Text(), "Heim");
    EXPECT_EQ(given.Text(), "5 Taler");
    // An inactive text misses the change of language and catches up when it is switched on.
    EXPECT_EQ(hidden.Text(), "Home");
    hidden.Object().SetActive(true);
    EXPECT_EQ(hidden.Text(), "Heim");

    // The third value asks for the short form, so 12'345 becomes 12K.
    given.SetKey({"coins", 12'345, true});
    EXPECT_EQ(given.Text(), "12K Taler");
    // Returns from the key given in code to the one authored in the template, title.
    given.SetKeyFromStaticKey();
    given.Refresh();
    EXPECT_EQ(given.Text(), "Heim");
    // An empty text replaces the template's, too.
    given.SetKey(Language::Empty);
    EXPECT_EQ(given.Text(), "");
    // A text that is driven by keys refuses to be set directly.
    EXPECT_THROW(given.SetText("Heim"), Support::InvalidOperationException);
    World.Frame();
}

TEST_F(TextTest, SuitsItsGroundAndTheDirectionOfWriting)
{
    auto& white = Make<QorTextUI>("QorTextUI color=#fff align=Left");
    auto& black = Make<QorTextUI>("QorTextUI color=#000 align=Right");
    auto& middle = Make<QorTextUI>("QorTextUI color=#000 align=Center");
    for (QorTextUI* text : {&white, &black, &middle})
        text->SetKey(TextKey::Highlight("title"));
    // The style depends on the text's own color: white letters get the bright one.
    EXPECT_EQ(white.Text(), "<style=highlightBright>Home</style>");
    EXPECT_EQ(black.Text(), "<style=highlight>Home</style>");

    for (QorTextUI* text : {&white, &black, &middle})
        text->SetLiteralText("\u062F");
    // The table has no rows, and the literal texts stay. They are only laid out anew for the
    // direction of writing.
    Load(LanguageType::Arabic, "");
    // Left and right change places, while centered text needs no tag.
    EXPECT_EQ(white.Text(), "<align=\"right\">\u062F</align>");
    EXPECT_EQ(black.Text(), "<align=\"left\">\u062F</align>");
    EXPECT_EQ(middle.Text(), "\u062F");
    EXPECT_TRUE(middle.IsRightToLeft());
}

TEST_F(TextTest, CountsDown)
{
    auto& text = Make<QorTextUIWithTimer>("QorTextUIWithTimer");
    int64_t left = 61;
    int ended = 0;
    // Reads the variable anew at each call, so the test moves time by assigning to it.
    const auto timer = [&left] { return left; };
    // The callback runs inside the frame that finds the time at 0. It starts a countdown without a
    // key or callback, which is why the bare 5s is shown right after that frame.
    text.SetKeyWithTimer(timer, "ends", 2, [&] {
        ++ended;
        // The callback's own countdown goes on.
        left = 5;
        text.SetKeyWithTimer(timer);
    });
    EXPECT_EQ(text.Text(), "Ends in 1m 1s");
    left = 60;
    World.Frame();
    EXPECT_EQ(text.Text(), "Ends in 1m 0s");
    left = 0;
    World.Frame();
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(text.Text(), "5s");
    // Without a callback it goes on after the end.
    for (const int64_t next : {0, 3}) {
        left = next;
        World.Frame();
        // The text follows the timer down to 0 and up again, so reaching 0 doesn't stop it.
        EXPECT_EQ(text.Text(), std::to_string(next) + "s");
    }
    EXPECT_EQ(ended, 1);

    // A literal text ends the countdown; otherwise the next frame would show 2s.
    text.SetLiteralText("Over");
    left = 2;
    World.Frame();
    EXPECT_EQ(text.Text(), "Over");
}
