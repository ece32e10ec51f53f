/*
 * Turns marked-up text into a list of characters, each with an index into a list of styles. A
 * Reader makes one pass: at a position it tries a tag, then a marker, then a case mark, and
 * otherwise takes an ordinary character, so unknown tags stay visible as text. Open tags are kept
 * in a list from which the current style is worked out anew when one opens or closes. PlainText
 * swaps opening brackets for private characters, and the Reader restores them when they can no
 * longer act as markup.
 */
#include "Markup.h"

#include "Engine/Core/Resources.h"
#include "Engine/Core/World.h"
#include "Support/Text.h"
#include "TextStyles.h"

#include <algorithm>
#include <array>

namespace Engine {

namespace {

// Private characters that replace the brackets in players' texts.
constexpr char32_t PrivateAngle = 0xE03C;
constexpr char32_t PrivateSquare = 0xE05B;
constexpr char CaseMark = '\x01';

constexpr std::array<std::string_view, 2> Separators = {"[%%]", "[%0]|[%]"};

/// The lower-case letters of alphabets with two cases: their range, the distance to the capitals, and whether both
/// cases alternate.
struct SmallLetters {
    char32_t First, Last;
    int Distance;
    bool TakeTurns = false;
};
// The first range that holds a character wins, so exceptions must stand before the range around
// them: 0x3C2 lies within 0x3B1 to 0x3CB but needs -31 to reach 0x3A3.
constexpr SmallLetters SmallLetterTable[] = {
    {'a', 'z', -32},
    {0xE0, 0xF6, -32},
    {0xF8, 0xFE, -32},
    {0xFF, 0xFF, 121},
    {0x101, 0x12F, -1, true},
    {0x131, 0x131, -232},
    {0x133, 0x137, -1, true},
    {0x13A, 0x148, -1, true},
    {0x14B, 0x177, -1, true},
    {0x17A, 0x17E, -1, true},
    {0x3AC, 0x3AC, -38},
    {0x3AD, 0x3AF, -37},
    {0x3C2, 0x3C2, -31},
    {0x3B1, 0x3CB, -32},
    {0x3CC, 0x3CC, -64},
    {0x3CD, 0x3CE, -63},
    {0x430, 0x44F, -32},
    {0x450, 0x45F, -80},
    {0x461, 0x481, -1, true},
    {0x1E01, 0x1E95, -1, true},
    {0x1EA1, 0x1EFF, -1, true},
};

char32_t ToUpper(char32_t character)
{
    for (const SmallLetters& letters : SmallLetterTable) {
        if (character < letters.First || character > letters.Last)
            continue;
        // In alternating ranges First is a small letter, so odd offsets are capitals and stay:
        // 0x101 becomes 0x100, while 0x102, at offset 1, is returned unchanged.
        const bool isCapital = letters.TakeTurns && (character - letters.First) % 2;
        return isCapital ? character : char32_t(int(character) + letters.Distance);
    }
    return character;
}

class Reader {
public:
    explicit Reader(std::string_view text) : _text(text) { }

    MarkedText Read()
    {
        _result.Characters.reserve(_text.size());
        while (_position < _text.size()) {
            if (!ReadTag() && !ReadMarker() && !ReadCaseMark())
                AddCharacter();
        }
        return std::move(_result);
    }

private:
    using Style = MarkedText::Style;

    /// An open tag and its style.
    struct Open {
        // A view into the text or of a literal, so the text must outlive the Reader.
        std::string_view Tag;
        Style Says;
    };

    std::string_view _text;
    size_t _position = 0;
    MarkedText _result;
    Style _style;
    std::vector<Open> _open;
    bool _isUpperCase = false;

    std::string_view Rest() const { return _text.substr(_position); }

    void AddCharacter()
    {
        char32_t character = Support::NextCharacter(_text, _position);
        // Tags and markers have already been tried at this position, so a restored bracket can't
        // start one.
        character = character == PrivateAngle ? '<' : character == PrivateSquare ? '[' : character;
        _result.Characters.push_back({_isUpperCase ? ToUpper(character) : character, {}, StyleIndex()});
    }

    // Compares with the latest style only, so a style that returns later is stored again: three
    // letters with only the middle one bold give three styles. The first character adds a style
    // even without open tags, so its index is valid.
    int StyleIndex()
    {
        if (_result.Styles.empty() || !(_result.Styles.back() == _style))
            _result.Styles.push_back(_style);
        return int(_result.Styles.size()) - 1;
    }

    void AddSprite(const std::string& name)
    {
        Resources& resources = World::Current().Resources();
        Sprite* sprite = resources.LoadForGood<Sprite>("text/" + name);
        if (!sprite)
            sprite = resources.LoadForGood<Sprite>("text/missing");
        // Code 0 marks an entry without a character, which VisibleText relies on to skip it.
        _result.Characters.push_back({0, sprite, StyleIndex()});
    }

    void OpenStyle(std::string_view tag, const Style& style)
    {
        _open.push_back({tag, style});
        JoinStyles();
    }

    /// Closes the innermost open tag of that name, since tags may overlap. False when there is none.
    bool CloseStyle(std::string_view tag)
    {
        const auto last
            = std::find_if(_open.rbegin(), _open.rend(), [tag](const Open& open) { return open.Tag == tag; });
        if (last == _open.rend())
            return false;
        // base() of a reverse iterator points one element past the found one, hence the step
        // forward. With b and i open, closing b removes only b, and i stays in effect.
        _open.erase(std::next(last).base());
        JoinStyles();
        return true;
    }

    // Goes from the outermost tag inwards, so the innermost colour and alignment win while bold
    // and italic add up. Starting from nothing lets a tag be removed from the middle of the list.
    void JoinStyles()
    {
        _style = {};
        for (const auto& [tag, style] : _open) {
            _style.Ink = style.Ink ? style.Ink : _style.Ink;
            _style.Align = style.Align ? style.Align : _style.Align;
            _style.IsBold |= style.IsBold;
            _style.IsItalic |= style.IsItalic;
        }
    }

    bool ReadTag()
    {
        const size_t length = Rest().find('>');
        if (Rest()[0] != '<' || length == std::string_view::npos)
            return false;
        const std::string_view tag = Rest().substr(1, length - 1);
        // A refused tag leaves the position alone, so only its '<' becomes text. If "<3" comes
        // before a bold tag, the first try runs up to that tag's '>' and fails, and the bold tag
        // is still found later.
        if (!ApplyTag(tag))
            return false;
        _position += length + 1;
        return true;
    }

    bool ApplyTag(std::string_view tag)
    {
        if (tag.starts_with('/'))
            return CloseStyle(tag.substr(1));
        const size_t nameLength = tag.find_first_of("= ");
        const std::string_view name = tag.substr(0, nameLength);
        std::string_view value = nameLength == std::string_view::npos ? "" : tag.substr(nameLength + 1);
        Style style;
        // A sprite opens nothing, so it returns before a style is pushed and has no closing tag.
        if (name == "sprite" && value.starts_with("name=")) {
            AddSprite(std::string(Unquote(value.substr(5))));
            return true;
        }
        value = Unquote(value);
        if (name == "b" && value.empty()) {
            style.IsBold = true;
        } else if (name == "i" && value.empty()) {
            style.IsItalic = true;
        } else if (name == "color") {
            style.Ink = value.starts_with('#') ? Color::Parse(value) : std::nullopt;
            if (!style.Ink)
                return false;
        } else if (name == "style") {
            style.Ink = TextStyles::Find(value);
            if (!style.Ink)
                return false;
        } else if (name == "align") {
            style.Align = AlignOf(value);
            if (!style.Align)
                return false;
        } else {
            return false;
        }
        OpenStyle(name, style);
        return true;
    }

    static std::optional<TextAlign> AlignOf(std::string_view value)
    {
        return value == "left"  ? std::optional(TextAlign::Left)
            : value == "center" ? std::optional(TextAlign::Center)
            : value == "right"  ? std::optional(TextAlign::Right)
                                : std::nullopt;
    }

    static std::string_view Unquote(std::string_view value)
    {
        const bool isQuoted = value.size() >= 2 && value.front() == '"' && value.back() == '"';
        return isQuoted ? value.substr(1, value.size() - 2) : value;
    }

    bool ReadMarker()
    {
        if (Rest()[0] != '[')
            return false;
        // Separators must be tried first: the second one has a ']' as its fourth character, so the
        // search below would cut it short and refuse it.
        for (const std::string_view separator : Separators) {
            if (Rest().starts_with(separator)) {
                _position += separator.size();
                return true;
            }
        }
        const size_t length = Rest().find(']');
        if (length == std::string_view::npos || !ApplyMarker(Rest().substr(1, length - 1)))
            return false;
        _position += length + 1;
        return true;
    }

    bool ApplyMarker(std::string_view marker)
    {
        constexpr std::string_view Tag = "#";
        if (marker == "*") {
            AddSprite("bullet_point");
            return true;
        }
        // This and "#!" must be checked before the general case, as they start with '#' too. Both
        // kinds of colour share one tag name, so "[#]" closes whichever was opened last.
        if (marker == "#")
            return CloseStyle(Tag);
        Style style;
        if (marker == "#!")
            style.Ink = TextStyles::Find("highlight");
        else if (marker.starts_with('#'))
            style.Ink = Color::Parse(marker);
        else
            return false;
        if (!style.Ink)
            return false;
        OpenStyle(Tag, style);
        return true;
    }

    bool ReadCaseMark()
    {
        if (Rest()[0] != CaseMark)
            return false;
        const char next = Rest().size() > 1 ? Rest()[1] : '\0';
        if (next == 'U' || next == 'D')
            _isUpperCase = next == 'U';
        // A mark without U or D behind it is dropped alone, and the case stays as it was.
        _position += next == 'U' || next == 'D' ? 2 : 1;
        return true;
    }
};

} // namespace

MarkedText ReadMarkup(std::string_view text)
{
    return Reader(text).Read();
}

// Can work byte by byte, since in UTF-8 neither the brackets nor the case mark occur inside a
// longer character. Closing brackets may stay, as they mean nothing without an opening one.
// Without its case mark, a player's text can't change the case of what follows it.
std::string PlainText(std::string_view text)
{
    std::string plain;
    for (const char byte : text) {
        if (byte == '<')
            Support::AppendCharacter(plain, PrivateAngle);
        else if (byte == '[')
            Support::AppendCharacter(plain, PrivateSquare);
        else if (byte != CaseMark)
            plain += byte;
    }
    return plain;
}

std::string VisibleText(std::string_view text)
{
    std::string visible;
    for (const MarkedText::Character& character : ReadMarkup(text).Characters) {
        if (character.Code)
            Support::AppendCharacter(visible, character.Code);
    }
    return visible;
}

} // namespace Engine
