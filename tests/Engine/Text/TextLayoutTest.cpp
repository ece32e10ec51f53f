/*
 * Checks how text is broken into lines, aligned, coloured and cleared of markup. Most tests look
 * at the mesh that a layout produces, in which each drawn letter is a rectangle of four vertices,
 * in the order of the text. Fonts may still be opening on another thread, so tests that need all
 * of them wait first.
 */
#include "Engine/Text/TextLayout.h"

#include "Engine/Drawing/Painter.h"
#include "Engine/TestWorld.h"
#include "Support/Text.h"

using namespace Engine;

namespace {

/// A world with the game's fonts.
class TextWorld : public TestWorld {
public:
    TextWorld()
    {
        UseContent();
        Part<Painter>();
        Format.Font = Resources().Load<Font>("fonts/text");
        Format.Size = 10;
    }

    /// Waits for the fonts that are opened on another thread.
    void OpenAllFonts()
    {
        // No font has this character, so its layout is complete only when every font has been
        // opened and searched.
        while (!TextLayout("\uE123", Format, 100).IsComplete())
            Frame();
    }

    TextFormat Format;
};

constexpr Rect Area {{0, 0}, {100, 100}};

Mesh ShapeOf(const TextLayout& layout, const TextPaint& paint = {})
{
    Mesh mesh;
    std::vector<Handle<Texture>> pictures;
    layout.AddTo(mesh, pictures, Area, VerticalAlign::Top, paint);
    return mesh;
}

/// The drawn text without blanks, split into lines by the height of each letter's rectangle.
std::string LinesOf(const std::string& text, const TextLayout& layout)
{
    const Mesh mesh = ShapeOf(layout);
    // The average height, which assumes that all lines are equally high.
    const float lineHeight = layout.Size().Y / float(layout.LineCount());
    std::string lines;
    int line = 0;
    size_t corner = 0;
    for (size_t position = 0; position < text.size();) {
        const char32_t character = Support::NextCharacter(text, position);
        // Blanks, line breaks and the no-break space have no rectangle, so they must not use up
        // vertices.
        if (character <= ' ' || character == 0xA0)
            continue;
        // Vertices 0 and 2 are opposite corners, so this is the middle of the letter's height.
        const float middle = (mesh.Vertices.at(corner).Position.Y + mesh.Vertices.at(corner + 2).Position.Y) / 2;
        for (; line < int((Area.Max().Y - middle) / lineHeight); ++line)
            lines += '|';
        Support::AppendCharacter(lines, character);
        corner += 4;
    }
    // Fails if the layout drew more or fewer letters than the text has.
    EXPECT_EQ(corner, mesh.Vertices.size());
    return lines;
}

} // namespace

TEST(TextLayout, BreaksLines)
{
    TextWorld world;
    world.OpenAllFonts();
    struct Case {
        const char* Text;
        float Width;
        const char* Lines;
    };
    // A bar marks a new line. A word that is wider than the line is split, and a no-break space or
    // hyphen holds its neighbours together. Three Japanese characters would fit into 35, but then
    // the full stop would begin a line, so the character before it moves down, too.
    const Case cases[] = {
        {"one two three", 1000, "onetwothree"},
        {"one two three", 45, "onetwo|three"},
        {"one   two", 20, "one|two"},
        {"a\n\nb\n", 1000, "a||b"},
        {"one\u00A0two three", 35, "onetw|othree"},
        {"one two\u00A0three", 60, "one|twothree"},
        {"well-known", 35, "well-|known"},
        {"so well\u2011known", 60, "so|well\u2011known"},
        {"日本語。日本語", 35, "日本|語。日|本語"},
        {"日本語\u2011語", 35, "日本|語\u2011語"},
    };
    for (const Case& test : cases)
        EXPECT_EQ(LinesOf(test.Text, TextLayout(test.Text, world.Format, test.Width)), test.Lines) << test.Text;
    EXPECT_TRUE(TextLayout("one two\u00A0three", world.Format, 35).BreaksWords());
    // Japanese may break between characters, which doesn't count as breaking a word.
    EXPECT_FALSE(TextLayout("one two three 日本語", world.Format, 35).BreaksWords());
}

TEST(TextLayout, FitsIntoItsOwnSize)
{
    TextWorld world;
    for (const char* voice : {"fonts/text", "fonts/display"}) {
        world.Format.Font = world.Resources().Load<Font>(voice);
        const TextLayout free("More\nwonderful offers", world.Format, INFINITY);
        // Slightly less than the measured width must still do, so that rounding can't push a word
        // into a third line.
        EXPECT_EQ(TextLayout("More\nwonderful offers", world.Format, free.Size().X * 0.9999f).LineCount(), 2) << voice;
    }
}

TEST(TextLayout, UnderstandsMarkup)
{
    TextWorld world;
    struct Case {
        std::string Text;
        const char* Visible;
    };
    // Unknown tags and wrong values stay visible as they are, and the bar between [%0] and [%] is
    // hidden. The literal with "D x" is in two parts because the D would otherwise be read as a
    // digit of the escape before it.
    const Case cases[] = {
        {"<b>a</b><i>b</i> <color=#ff0000>c</color><align=\"right\">d", "ab cd"},
        {"<b>a<i>b</b>c</i><align=up>", "abc<align=up>"},
        {"<style=highlight>a</style> <style=nothing>b</style>", "a <style=nothing>b</style>"},
        {"1 < 2 > 0, <c>, </b>, [x], [#], [", "1 < 2 > 0, <c>, </b>, [x], [#], ["},
        {"[*] [#!]a[#] [#00ff00]b[#] c [%%]|[%%] d[%0]|[%]", " a b c | d"},
        {"\x01Uäß straße ж\x01"
         "D x",
            "Äß STRAßE Ж x"},
        {PlainText("<b>[*]</b>\x01Ux"), "<b>[*]</b>Ux"},
    };
    for (const Case& test : cases)
        EXPECT_EQ(VisibleText(test.Text), test.Visible) << test.Text;
}

TEST(TextLayout, PlacesAndPaintsLetters)
{
    TextWorld world;
    const auto firstX
        = [&](const char* text) { return ShapeOf(TextLayout(text, world.Format, 100)).Vertices.at(0).Position.X; };
    const float left = firstX("ab");
    const float width = TextLayout("ab", world.Format, 100).Size().X;
    // Aligning right moves the text by all the space left over, centring by half of it.
    EXPECT_NEAR(firstX("<align=\"right\">ab</align>"), left + 100 - width, 1e-3);
    world.Format.Align = TextAlign::Center;
    EXPECT_NEAR(firstX("ab"), left + (100 - width) / 2, 1e-3);

    // From right to left, the first letter is to the right of the second.
    world.Format.IsRightToLeft = true;
    const Mesh reversed = ShapeOf(TextLayout("ab", world.Format, 100));
    // Vertices keep the order of the text, so 0 belongs to the a and 4 to the b.
    EXPECT_GT(reversed.Vertices.at(0).Position.X, reversed.Vertices.at(4).Position.X);

    // All outlines are below all letters. Letters with a colour of their own have no gradient.
    world.Format.Font = world.Resources().Load<Font>("fonts/display");
    const Color top {1, 0, 0}, bottom {0, 0, 1};
    const TextPaint paint {.Gradient = TextGradient {top, top, bottom, bottom}, .Drop = 0};
    const Mesh loud = ShapeOf(TextLayout("H<color=#00ff00>i", world.Format, 100), paint);
    // Vertices 0 and 4 begin the outlines of both letters and 8 begins the H itself, which has the
    // gradient's top colour.
    EXPECT_EQ(Color::FromBytes(loud.Vertices.at(0).Color).ToHex(), "#2a1746");
    EXPECT_EQ(Color::FromBytes(loud.Vertices.at(4).Color).ToHex(), "#2a1746");
    EXPECT_EQ(Color::FromBytes(loud.Vertices.at(8).Color).ToHex(), "#ff0000");
    EXPECT_EQ(Color::FromBytes(loud.Vertices.back().Color).ToHex(), "#00ff00");
}

TEST(TextLayout, ShowsSpritesAndBoxesForWhatNoFontHas)
{
    TextWorld world;
    const float lineHeight = TextLayout("a", world.Format, 100).Size().Y;
    EXPECT_FLOAT_EQ(TextLayout("<sprite name=\"gold\">", world.Format, 100).Size().X, lineHeight);
    // A sprite that doesn't exist takes the same room as one that does.
    EXPECT_FLOAT_EQ(TextLayout("<sprite name=\"nothing\">", world.Format, 100).Size().X, lineHeight);

    int warnings = 0;
    // Added before the fonts are opened, as that lays out the missing character, too. However
    // often it is used, there is one warning.
    const int listener = Log::AddListener(
        [&](const std::string&, const std::string&, LogKind kind) { warnings += kind == LogKind::Warning; });
    world.OpenAllFonts();
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(ShapeOf(TextLayout("\uE123", world.Format, 100)).Vertices.size(), 4u);
    EXPECT_EQ(warnings, 1);
    // The listener refers to a local variable, so it must not outlive this test.
    Log::RemoveListener(listener);
}
