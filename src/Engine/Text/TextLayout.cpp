/*
 * Turns marked-up text into lines of placed characters, and those into triangles. The TextLayout
 * constructor reads the markup and lets a TextBreaker fill in characters, lines and size; AddTo
 * only reads them through a TextDrawer, so one layout can be drawn repeatedly and in different
 * areas. Font measures are fractions of the font size, while stored positions are already
 * multiplied by it and count from the start of their line. Without a font both steps do nothing.
 */
#include "TextLayout.h"

#include "Engine/Drawing/SpriteShape.h"

#include <cmath>

namespace Engine {

namespace {

/// How much wider bold letters are on every side, as a fraction of the font size.
constexpr float BoldGrowth = 0.02f;
/// How far italic letters lean, per unit of height.
constexpr float Slant = 0.2f;

// Covers Chinese and Japanese characters with their punctuation and the full-width forms. Korean
// syllables, from 0xAC00, are outside, so Korean text breaks at its blanks.
bool IsIdeograph(char32_t c)
{
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFF00 && c < 0xFFE0) || c >= 0x20000;
}

bool IsOneOf(std::u32string_view characters, char32_t c)
{
    return characters.find(c) != std::u32string_view::npos;
}

/// Whether a line may be broken between the two characters. Scripts without blanks allow it between any two, except
/// before closing marks and small letters and after opening marks.
bool CanBreakBetween(char32_t left, char32_t right)
{
    if (IsOneOf(U" \t\u200B\u2010\u3000", left))
        return true;
    // A minus sign stays with its number: "-5" is kept together, while "A-B" may break after the
    // hyphen.
    if (left == '-')
        return !IsOneOf(U"0123456789", right);
    if (!IsIdeograph(left) && !IsIdeograph(right))
        return false;
    constexpr std::u32string_view Closing = U"、。，．！？：；）」』】〉》ー々…!?,.:;)%\u00A0\u2011"
                                            U"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
    return !IsOneOf(Closing, right) && !IsOneOf(U"（「『【〈《(\u00A0\u2011", left);
}

} // namespace

/// Measures the characters one after the other and breaks them into lines.
class TextBreaker {
public:
    TextBreaker(TextLayout& layout, const MarkedText& text, float width)
        : _layout(layout), _text(text), _format(layout._format), _font(*_format.Font), _width(width)
    {
    }

    // Places one character at a time and goes back only when a line overflows. Take a width of 110
    // and "ab cd" with 25 for each character, without spacing or kerning: d would end at 125, so
    // the line is cut before c, the last break recorded. Then c and d move from 75 and 100 to 0
    // and 25, and the next character starts at 50.
    void Run()
    {
        _layout._characters.reserve(_text.Characters.size());
        for (size_t i = 0; i < _text.Characters.size(); ++i) {
            const MarkedText::Character& character = _text.Characters[i];
            Place(i);
            if (character.Code == '\n') {
                EndLine(i, i + 1);
                continue;
            }
            // Blanks may stick out, as they don't count at a line's end. The first character of a
            // line stays however wide it is; otherwise the line would end empty.
            if (!IsBlank(i) && EndOf(i) > _width + Rounding * _format.Size && i > _start)
                Break(i);
            // Must come after the overflow check, so that Break sees only places up to the current
            // character.
            const bool isLast = i + 1 == _text.Characters.size();
            if (!isLast && CanBreakBetween(character.Code, _text.Characters[i + 1].Code))
                _break = i + 1;
        }
        // Closes the last line, so an empty text has one line, and a text ending in a line break
        // has an empty line after it.
        EndLine(_text.Characters.size(), _text.Characters.size());
        _layout._size = {0, float(_layout._lines.size()) * _font.LineHeight() * _format.Size};
        for (const TextLayout::Line& line : _layout._lines)
            _layout._size.X = std::max(_layout._size.X, line.Width);
    }

private:
    TextLayout& _layout;
    const MarkedText& _text;
    const TextFormat& _format;
    Font& _font;
    float _width;
    /// The position of the next character.
    float _x = 0;
    /// The first character of the line, and the last place where it can end.
    size_t _start = 0;
    size_t _break = 0;

    /// Rectangles may return slightly smaller sizes than they were given.
    static constexpr float Rounding = 0.001f;
    /// The space on both sides of a picture.
    static constexpr float BlankByPicture = 0.5f;

    /// The end of the character if it is the last one of its line.
    float EndOf(size_t i) const
    {
        // The spacing behind a letter is part of its advance but separates nothing at a line's
        // end. Pictures are placed without it.
        const TextLayout::Placed& placed = _layout._characters[i];
        return placed.X + placed.Advance - (placed.Letter ? _font.Spacing() * _format.Size : 0);
    }

    bool IsBlank(size_t i) const
    {
        return IsOneOf(U" \t\n\u200B\u3000", _text.Characters[i].Code) && !_text.Characters[i].Picture;
    }

    // For the first character, Place passes i - 1, which wraps round to the largest size_t and
    // fails the size check.
    bool IsPicture(size_t i) const { return i < _text.Characters.size() && _text.Characters[i].Picture; }

    void Place(size_t i)
    {
        const MarkedText::Character& character = _text.Characters[i];
        TextLayout::Placed placed {
            .X = _x, .Advance = 0, .Letter = nullptr, .Picture = character.Picture, .Style = character.Style};
        if (character.Picture) {
            const Vector2 size = character.Picture->Pixels().Size;
            placed.Advance = _font.LineHeight() * size.X / size.Y;
        } else if (character.Code >= ' ') {
            placed.Letter = &_font.GetGlyph(character.Code);
            _layout._isComplete &= !placed.Letter->IsComing;
            placed.Advance = placed.Letter->Advance + _font.Spacing();
            placed.X += KerningBefore(i, placed) * _format.Size;
        }
        if (IsOneOf(U" \u00A0", character.Code) && (IsPicture(i - 1) || IsPicture(i + 1)))
            placed.Advance *= BlankByPicture;
        placed.Advance *= _format.Size;
        _x = placed.X + placed.Advance;
        // Line breaks and tabs are added too, without letter or width, so that indexes match those
        // of the marked text.
        _layout._characters.push_back(placed);
    }

    float KerningBefore(size_t i, const TextLayout::Placed& placed) const
    {
        // The current character isn't added yet, so back() is the one before it. Nothing is kerned
        // at a line's start or between letters of different font files.
        const TextLayout::Placed* before = i > _start ? &_layout._characters.back() : nullptr;
        if (!before || !before->Letter || !placed.Letter->Face || before->Letter->Face != placed.Letter->Face)
            return 0;
        return placed.Letter->Face->Kerning(_text.Characters[i - 1].Code, _text.Characters[i].Code);
    }

    /// The character doesn't fit: the line ends before its word or, in a word longer than a line, before the character.
    void Break(size_t i)
    {
        // EndLine sets _break to the new line's start, so only a _break beyond _start was found
        // within this line. Both must be read before EndLine resets them.
        const size_t next = _break > _start ? _break : i;
        _layout._breaksWords |= next != _break;
        EndLine(next, next);
        // Taking off the first moved character's position also removes the kerning it had with the
        // character now on the line above.
        const float shift = _layout._characters[next].X;
        for (size_t k = next; k <= i; ++k)
            _layout._characters[k].X -= shift;
        _x = _layout._characters[i].X + _layout._characters[i].Advance;
    }

    void EndLine(size_t end, size_t next)
    {
        // Trailing blanks don't count.
        size_t last = end;
        while (last > _start && IsBlank(last - 1))
            --last;
        const float width = last > _start ? EndOf(last - 1) : 0;
        // The line's first character decides for the whole line; an empty line has none to ask and
        // takes the format's alignment.
        const auto align = _start < end ? StyleOf(_start).Align : std::nullopt;
        _layout._lines.push_back({_start, last, width, align.value_or(_format.Align)});
        _start = _break = next;
        _x = 0;
    }

    const MarkedText::Style& StyleOf(size_t i) const { return _text.Styles[size_t(_text.Characters[i].Style)]; }
};

/// Turns the placed characters into triangles. All outlines are drawn first, so that none covers a neighbouring letter.
class TextDrawer {
public:
    // The font's ink colours outline and drop. Its opacity is multiplied by the paint's, so that
    // they fade with the letters: 0.8 and 0.5 give 0.4.
    TextDrawer(const TextLayout& layout, const TextPaint& paint, Mesh& mesh, std::vector<Handle<Texture>>& pictures)
        : _layout(layout),
          _format(layout._format),
          _paint(paint),
          _font(*_format.Font),
          _mesh(mesh),
          _pictures(pictures),
          _outline(paint.Outline.value_or(_font.Outline())),
          _drop(paint.Drop.value_or(_font.Drop())),
          _ink(_font.Ink().WithAlpha(_font.Ink().A * paint.Ink.A).ToBytes())
    {
    }

    void Run(const Rect& area, VerticalAlign align)
    {
        _area = area;
        _align = align;
        if (_drop > 0) {
            ForEach([&](const auto& placed, Vector2 origin) {
                AddLetter(placed, origin - Vector2 {0, _drop * _format.Size}, _outline, _ink);
            });
        }
        if (_outline > 0)
            ForEach([&](const auto& placed, Vector2 origin) { AddLetter(placed, origin, _outline, _ink); });
        ForEach([&](const auto& placed, Vector2 origin) { AddFace(placed, origin); });
    }

private:
    using Placed = TextLayout::Placed;

    const TextLayout& _layout;
    const TextFormat& _format;
    const TextPaint& _paint;
    const Font& _font;
    Mesh& _mesh;
    std::vector<Handle<Texture>>& _pictures;
    Rect _area;
    VerticalAlign _align = VerticalAlign::Middle;
    float _outline;
    float _drop;
    uint32_t _ink;

    /// Calls the function with each character and its position.
    template <typename Function> void ForEach(Function&& function) const
    {
        const float lineHeight = _font.LineHeight() * _format.Size;
        // Y grows upwards, so lines start at the area's top and go down. A text 40 high in an area
        // of 100 leaves 60 and, in the middle, starts 30 below the top; a text higher than the
        // area sticks out.
        const float room = _area.Height() - _layout._size.Y;
        const float above = _align == VerticalAlign::Top ? 0 : _align == VerticalAlign::Bottom ? room : room / 2;
        float y = _area.Max().Y - above - _font.Baseline() * _format.Size;
        for (const TextLayout::Line& line : _layout._lines) {
            const float side = _area.Width() - line.Width;
            const float left = _area.Min.X
                + (line.Align == TextAlign::Left          ? 0
                        : line.Align == TextAlign::Center ? side / 2
                                                          : side);
            for (size_t i = line.First; i < line.End; ++i) {
                const Placed& placed = _layout._characters[i];
                // Right to left, the line is mirrored: if it is 100 wide, a character at 0 with an
                // advance of 20 goes to 80.
                const float x = _format.IsRightToLeft ? line.Width - placed.X - placed.Advance : placed.X;
                function(placed, Vector2 {left + x, y});
            }
            y -= lineHeight;
        }
    }

    // The caller's list may already hold textures, so the number counts from its start, and a
    // texture found there is used again.
    int PictureOf(const Handle<Texture>& texture)
    {
        const auto found = std::find(_pictures.begin(), _pictures.end(), texture);
        if (found != _pictures.end())
            return int(found - _pictures.begin());
        _pictures.push_back(texture);
        return int(_pictures.size()) - 1;
    }

    const MarkedText::Style& StyleOf(const Placed& placed) const { return _layout._styles[size_t(placed.Style)]; }

    /// Colours of the corners, as Color::ToBytes gives them.
    struct Corners {
        uint32_t TopLeft, TopRight, BottomLeft, BottomRight;
    };

    /// Adds the whole letter in one colour, made bolder by that fraction of the font size.
    void AddLetter(const Placed& placed, Vector2 origin, float width, uint32_t color)
    {
        AddStrip(placed, origin, width, -INFINITY, INFINITY, {color, color, color, color});
    }

    void AddFace(const Placed& placed, Vector2 origin)
    {
        // A tag's colour outranks the gradient and the paint's colour but takes on the paint's
        // opacity. Pictures are added only in this pass, so they have neither outline nor drop.
        const std::optional<Color>& ink = StyleOf(placed).Ink;
        if (placed.Picture)
            AddPicture(placed, origin);
        else if (_paint.Gradient && !ink)
            AddGradient(placed, origin);
        else
            AddLetter(placed, origin, 0, (ink ? ink->WithAlpha(ink->A * _paint.Ink.A) : _paint.Ink).ToBytes());
    }

    /// Adds the letter in strips: the colours change between two heights and are constant above and below.
    void AddGradient(const Placed& placed, Vector2 origin)
    {
        // Heights above the baseline. A letter from -0.1 to 0.8 becomes a strip above 0.525 in the
        // top colours, one from 0.057 to 0.525 with the change, and one below 0.057 in the bottom
        // colours.
        constexpr float Top = 0.525f, Bottom = 0.057f;
        const auto tint = [&](const Color& color) { return (color * _paint.Ink).ToBytes(); };
        const uint32_t topLeft = tint(_paint.Gradient->TopLeft), topRight = tint(_paint.Gradient->TopRight);
        const uint32_t bottomLeft = tint(_paint.Gradient->BottomLeft);
        const uint32_t bottomRight = tint(_paint.Gradient->BottomRight);
        AddStrip(placed, origin, 0, Top, INFINITY, {topLeft, topRight, topLeft, topRight});
        AddStrip(placed, origin, 0, Bottom, Top, {topLeft, topRight, bottomLeft, bottomRight});
        AddStrip(placed, origin, 0, -INFINITY, Bottom, {bottomLeft, bottomRight, bottomLeft, bottomRight});
    }

    /// Adds the part of a letter between two heights.
    void AddStrip(const Placed& placed, Vector2 origin, float width, float bottom, float top, const Corners& corners)
    {
        if (!placed.Letter || !placed.Letter->IsVisible())
            return;
        const MarkedText::Style& style = StyleOf(placed);
        const float growth = _font.Growth() + width + (style.IsBold ? BoldGrowth : 0);
        // The stored distance fields are larger than most letters need.
        constexpr float Smoothing = 0.04f;
        // Reach is 11 / 64 = 0.172 of the font size. A bold letter without other growth needs 0.02
        // + 0.04 of it, so 0.112 is cut off on every side. From a growth of about 0.132 on,
        // nothing is cut; the limit of 0 keeps the rectangle within the stored area.
        const float spare = std::max(0.f, float(GlyphStore::Reach) / GlyphStore::EmSize - growth - Smoothing);
        const Glyph& letter = *placed.Letter;
        Vector2 min = letter.Area.Min + Vector2 {spare, spare}, max = letter.Area.Max() - Vector2 {spare, spare};
        min.Y = std::max(min.Y, bottom);
        max.Y = std::min(max.Y, top);
        if (min.Y >= max.Y)
            return;

        const int picture = PictureOf(letter.Page), first = int(_mesh.Vertices.size());
        const auto add = [&](float x, float y, uint32_t color) {
            // Worked out from the position, so a strip or a trimmed edge still shows its own part
            // of the glyph: 0.5 from the area's corner is 0.5 * 64 / 1024 = 0.03125 of the page.
            const Vector2 uv
                = letter.Uv.Min + (Vector2 {x, y} - letter.Area.Min) * GlyphStore::EmSize / GlyphStore::PageSize;
            // Italic letters lean about the baseline: a point at height 0.7 moves right by 0.14,
            // and one below the baseline moves left.
            const Vector2 place = origin + Vector2 {x + (style.IsItalic ? y * Slant : 0), y} * _format.Size;
            _mesh.Add({place, color, uv, GlyphStore::EdgeOf(growth), picture});
        };
        add(min.X, max.Y, corners.TopLeft);
        add(max.X, max.Y, corners.TopRight);
        add(min.X, min.Y, corners.BottomLeft);
        add(max.X, min.Y, corners.BottomRight);
        _mesh.AddTriangle(first, first + 1, first + 2);
        _mesh.AddTriangle(first + 2, first + 1, first + 3);
    }

    void AddPicture(const Placed& placed, Vector2 origin)
    {
        const Handle<Texture> texture = placed.Picture->GetTexture();
        const float height = _font.LineHeight() * _format.Size;
        const Rect area {origin - Vector2 {0, height - _font.Baseline() * _format.Size}, {placed.Advance, height}};
        const size_t first = _mesh.Vertices.size();
        AddSprite(_mesh, *placed.Picture, area, Color::White.WithAlpha(_paint.Ink.A));
        // AddSprite isn't given the list of pictures, so the number is set afterwards, and only on
        // the vertices it added.
        for (size_t i = first; i < _mesh.Vertices.size(); ++i)
            _mesh.Vertices[i].Picture = PictureOf(texture);
    }
};

TextLayout::TextLayout(std::string_view text, const TextFormat& format, float width) : _format(format)
{
    if (!format.Font)
        return;
    const MarkedText marked = ReadMarkup(text);
    _styles = marked.Styles;
    // No character exceeds an infinite width, so without wrapping only line breaks end a line.
    TextBreaker(*this, marked, format.Wraps ? width : INFINITY).Run();
}

void TextLayout::AddTo(Mesh& mesh, std::vector<Handle<Texture>>& pictures, const Rect& area, VerticalAlign align,
    const TextPaint& paint) const
{
    // The area's width only aligns the lines here; they stay broken for the width given to the
    // constructor.
    if (_format.Font)
        TextDrawer(*this, paint, mesh, pictures).Run(area, align);
}

} // namespace Engine
