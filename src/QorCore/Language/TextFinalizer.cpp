/*
 * Reorders mixed left-to-right and right-to-left text for a renderer that draws in one direction.
 * FinalizeText lets MarkedLines turn the text into 32-bit characters, with the code in the low
 * bits and the index of a style above them. ArabicSupport::Fix then handles each line,
 * DirectionFixer reverses the runs that go against the drawing direction, and MarkedLines::Join
 * writes the tags anew around the moved characters. Code that looks at a character must therefore
 * take ArabicSupport::CodeOf first, and code that replaces one must keep its upper bits.
 */
#include "QorCore/Language/TextFinalizer.h"

#include "QorCore/Language/ArabicSupport.h"
#include "QorCore/Language/Language.h"
#include "Support/Text.h"

#include <algorithm>
#include <hb.h>
#include <memory>

namespace QorCore {

namespace {

/// What a character says about the direction of a line.
enum Direction : char {
    DirRTL = 'R',
    DirLTR = 'L',
    DirDigit = '0',
    DirNeutral = '.',
    DirOpen = '(',
    DirClose = ')',
};

/// The letters that are written from right to left.
constexpr std::pair<char32_t, char32_t> RightToLeftRanges[] = {{0x05BE, 0x05BE}, {0x05C0, 0x05C0}, {0x05C3, 0x05C3},
    {0x05C6, 0x05C6}, {0x05D0, 0x05EA}, {0x05F0, 0x05F4}, {0x0608, 0x0608}, {0x060B, 0x060B}, {0x060D, 0x060D},
    {0x061B, 0x061B}, {0x061E, 0x064A}, {0x066D, 0x066F}, {0x0671, 0x06D5}, {0x06E5, 0x06E6}, {0x06EE, 0x06EF},
    {0x06FA, 0x070D}, {0x0710, 0x0710}, {0x0712, 0x072F}, {0x074D, 0x07A5}, {0x07B1, 0x07B1}, {0x07C0, 0x07EA},
    {0x07F4, 0x07F5}, {0x07FA, 0x07FA}, {0x0800, 0x0815}, {0x081A, 0x081A}, {0x0824, 0x0824}, {0x0828, 0x0828},
    {0x0830, 0x083E}, {0x0840, 0x0858}, {0x085E, 0x085E}, {0x200F, 0x200F}, {0xFB1D, 0xFB1D}, {0xFB1F, 0xFB28},
    {0xFB2A, 0xFB36}, {0xFB38, 0xFB3C}, {0xFB3E, 0xFB3E}, {0xFB40, 0xFB41}, {0xFB43, 0xFB44}, {0xFB46, 0xFBC1},
    {0xFBD3, 0xFD3D}, {0xFD50, 0xFD8F}, {0xFD92, 0xFDC7}, {0xFDF0, 0xFDFC}, {0xFE70, 0xFE74}, {0xFE76, 0xFEFC}};

// Counted as a digit, so that it does not split a number.
constexpr char32_t ArabicDecimalSeparator = 0x066B;

Direction FindDirection(char32_t code)
{
    // The ranges come first, as the general category below says nothing about direction and would
    // send Hebrew and Arabic letters to the default. Arabic digits lie outside the ranges and are
    // found as decimal numbers.
    for (const auto& [first, last] : RightToLeftRanges) {
        if (code >= first && code <= last)
            return DirRTL;
    }
    if (code == '(' || code == '[')
        return DirOpen;
    if (code == ')' || code == ']')
        return DirClose;
    // Tabs and line breaks are control characters by category and would otherwise count as
    // left-to-right.
    if ((code >= 0x09 && code <= 0x0D) || code == 0x85)
        return DirNeutral;
    if (code == ArabicDecimalSeparator)
        return DirDigit;
    switch (hb_unicode_general_category(hb_unicode_funcs_get_default(), code)) {
    case HB_UNICODE_GENERAL_CATEGORY_DECIMAL_NUMBER:
        return DirDigit;
    case HB_UNICODE_GENERAL_CATEGORY_SPACE_SEPARATOR:
    case HB_UNICODE_GENERAL_CATEGORY_LINE_SEPARATOR:
    case HB_UNICODE_GENERAL_CATEGORY_PARAGRAPH_SEPARATOR:
    case HB_UNICODE_GENERAL_CATEGORY_CONNECT_PUNCTUATION:
    case HB_UNICODE_GENERAL_CATEGORY_DASH_PUNCTUATION:
    case HB_UNICODE_GENERAL_CATEGORY_OPEN_PUNCTUATION:
    case HB_UNICODE_GENERAL_CATEGORY_CLOSE_PUNCTUATION:
    case HB_UNICODE_GENERAL_CATEGORY_INITIAL_PUNCTUATION:
    case HB_UNICODE_GENERAL_CATEGORY_FINAL_PUNCTUATION:
    case HB_UNICODE_GENERAL_CATEGORY_OTHER_PUNCTUATION:
        return DirNeutral;
    // Besides letters this takes in symbols, marks and controls, so they start or continue a
    // left-to-right run.
    default:
        return DirLTR;
    }
}

/// Flipped, for lines that are drawn from the right: right-to-left letters count as left-to-right, all else as
/// right-to-left.
Direction GetBidi(char32_t code, bool isFlipped)
{
    static constexpr size_t Count = 0x10000;
    // Filled once, on the first call, for the 65536 codes of the basic plane; later calls just
    // read the array.
    static const auto Bidi = [] {
        auto directions = std::make_unique<Direction[]>(Count);
        for (char32_t c = 0; c < Count; ++c)
            directions[c] = FindDirection(c);
        return directions;
    }();
    code = ArabicSupport::CodeOf(code);
    // Also covers the pictures of MarkedLines, whose codes start at 0xF0000. They stay neutral
    // even when flipped and go along with their surroundings.
    if (code >= Count)
        return DirNeutral;
    // Digits become right-to-left here too, so numbers are reversed: "12" is stored as "21" and
    // reads as 12 again when drawn from the right.
    if (isFlipped)
        return Bidi[code] == DirRTL ? DirLTR : DirRTL;
    return Bidi[code];
}

char32_t Mirror(char32_t character)
{
    constexpr std::u32string_view Brackets = U"()[]";
    const size_t place = Brackets.find(ArabicSupport::CodeOf(character));
    // Pairs lie side by side, so flipping the lowest bit of the place finds the partner: 0 and 1,
    // 2 and 3. Adding the difference of the codes leaves the style bits as they are.
    return place == std::u32string_view::npos ? character : character - Brackets[place] + Brackets[place ^ 1];
}

// Cuts a line into runs of one direction and appends them in drawing order. Runs stay in sequence
// among themselves; only the characters within a right-to-left run are turned round.
class DirectionFixer {
public:
    // The line is viewed, not copied, so its characters must outlive the fixer.
    DirectionFixer(std::u32string_view line, bool isFlipped) : _line(line), _isFlipped(isFlipped) { }

    std::u32string Fix()
    {
        if (_line.size() < 2)
            return std::u32string(_line);
        // The first character decides the starting direction, and anything but a right-to-left
        // letter starts from the left.
        Direction direction = DirectionAt(0) == DirRTL ? DirRTL : DirLTR;
        size_t start = 0;
        // Behind the last character that surely belongs to the run.
        size_t end = 0;
        for (size_t i = 0; i < _line.size(); ++i) {
            const Direction next = DirectionAt(i);
            // A left-to-right run takes in digits and neutral characters at once. In a
            // right-to-left run they match neither branch and wait: end stays put until another
            // right-to-left letter claims them.
            if (next == direction || (next != DirRTL && direction == DirLTR)) {
                end = i + 1;
            } else if (next == DirRTL || next == DirLTR) {
                AddRun(direction, start, end);
                direction = next;
                // Characters that were waiting go to the new run. With A and B as right-to-left
                // letters, "AB 12 cd" is cut after B, and " 12 cd" keeps its order.
                start = end;
                end = i + 1;
            }
        }
        // At the end of the line, waiting characters join the last run, hence the full size
        // instead of end.
        AddRun(direction, start, _line.size());
        // Gives the result away, so a fixer serves for a single call.
        return std::move(_result);
    }

private:
    Direction DirectionAt(size_t i) const { return GetBidi(_line[i], _isFlipped); }

    void AddRun(Direction direction, size_t start, size_t end)
    {
        if (direction == DirLTR) {
            _result += _line.substr(start, end - start);
            return;
        }
        // Numbers keep their order: their digits go where the number began.
        size_t insertion = _result.size();
        // Walks backwards. For "AB12", 2 is inserted at 0 and 1 before it, then B and A are
        // appended: "12BA". Each other character moves the insertion point behind itself, ready
        // for the next number.
        for (size_t i = end; i-- > start;) {
            if (IsInNumber(i, start, end)) {
                _result.insert(insertion, 1, _line[i]);
            } else {
                _result += Mirror(_line[i]);
                insertion = _result.size();
            }
        }
    }

    bool IsInNumber(size_t i, size_t start, size_t end) const
    {
        if (DirectionAt(i) == DirDigit)
            return true;
        const char32_t code = ArabicSupport::CodeOf(_line[i]);
        const bool isSeparator = code == '.' || code == ',';
        // A point or comma belongs to a number just between two digits of the same run, as in
        // "1.5"; the bounds are tested before the neighbours are read. In flipped lines no
        // character is a digit, so this is never true.
        return isSeparator && i > start && i + 1 < end && DirectionAt(i - 1) == DirDigit
            && DirectionAt(i + 1) == DirDigit;
    }

    std::u32string_view _line;
    bool _isFlipped;
    std::u32string _result;
};

/// Splits a text into characters with their styles, since characters change places, and joins them again. A picture is
/// one character.
class MarkedLines {
public:
    // The pictures and styles are views into the text, so it must outlive this object.
    explicit MarkedLines(std::string_view text)
    {
        size_t style = 0;
        while (!text.empty()) {
            const std::string_view tag = text.substr(0, LengthOfTag(text));
            if (tag.empty()) {
                size_t next = 0;
                // The style index takes the bits above the code and must fit there.
                Characters += Support::NextCharacter(text, next) | StyleMark(style);
                text.remove_prefix(next);
                continue;
            }
            if (tag.starts_with("<sprite") || tag == "[*]" || tag.starts_with("[%")) {
                // A picture gets a code of its own, whose distance from FirstPicture is its index
                // in _pictures. It then moves as one character, and Join puts the original markup
                // back.
                Characters += (FirstPicture + char32_t(_pictures.size())) | StyleMark(style);
                _pictures.push_back(tag);
            } else {
                style = StyleAfter(tag, style);
            }
            text.remove_prefix(tag.size());
        }
    }

    std::string Join(std::u32string_view characters) const
    {
        std::string result;
        std::vector<std::string_view> open;
        for (const char32_t character : characters) {
            // Neighbours after reordering may come from different styles, so tags are closed and
            // opened again wherever the style changes.
            SwitchStyle(result, open, _styles[character >> ArabicSupport::CodeBits]);
            const char32_t code = ArabicSupport::CodeOf(character);
            if (code >= FirstPicture && code - FirstPicture < _pictures.size())
                result += _pictures[code - FirstPicture];
            else
                Support::AppendCharacter(result, code);
        }
        // Switching to the empty style closes what is still open.
        SwitchStyle(result, open, {});
        return result;
    }

    std::u32string Characters;

private:
    /// Codes that no text contains.
    static constexpr char32_t FirstPicture = 0xF0000;

    /// The opening tags of a character's styles.
    using Style = std::vector<std::string_view>;

    static char32_t StyleMark(size_t style) { return char32_t(style) << ArabicSupport::CodeBits; }

    static size_t LengthOfTag(std::string_view text)
    {
        constexpr std::string_view Names[] = {"sprite ", "style=", "color=", "align=", "b>", "i>", "/"};
        // D is written as \x44 because a plain D after \x01 would be read as a further hex digit.
        constexpr std::string_view Markers[] = {"[*]", "[%%]", "[%0]|[%]", "\x01U", "\x01\x44"};
        for (const std::string_view marker : Markers) {
            if (text.starts_with(marker))
                return marker.size();
        }
        // Without a closing bracket, find gives npos, and adding 1 wraps it to 0: no tag, so the
        // character is kept as text. The same holds for '>' below.
        if (text.starts_with("[#"))
            return text.find(']') + 1;
        const bool isTag = text.starts_with('<')
            && std::ranges::any_of(Names, [&](std::string_view name) { return text.substr(1).starts_with(name); });
        return isTag ? text.find('>') + 1 : 0;
    }

    static std::string EndOf(std::string_view opening)
    {
        // Takes the name up to '=' or '>': "<color=#FF0000>" gives "</color>" and "<b>" gives
        // "</b>".
        if (opening.starts_with('<'))
            return "</" + std::string(opening.substr(1, opening.find_first_of("=>") - 1)) + ">";
        return opening.starts_with('[') ? "[#]" : "\x01\x44";
    }

    size_t StyleAfter(std::string_view tag, size_t before)
    {
        // Works on a copy, because earlier characters still refer to the old style by its index.
        Style style = _styles[before];
        // Searches from the innermost tag outwards. It need not be the last one opened: after
        // "<b><i></b>" the style is just "<i>".
        const auto closed
            = std::find_if(style.rbegin(), style.rend(), [tag](std::string_view open) { return EndOf(open) == tag; });
        if (closed != style.rend())
            style.erase(std::next(closed).base());
        else
            style.push_back(tag);
        _styles.push_back(std::move(style));
        return _styles.size() - 1;
    }

    static void SwitchStyle(std::string& text, Style& open, const Style& style)
    {
        // The common outer tags stay open. From "<b><i>" to "<b>" only "</i>" is written; inner
        // tags are closed before outer ones.
        const size_t same = size_t(std::ranges::mismatch(open, style).in1 - open.begin());
        for (; open.size() > same; open.pop_back())
            text += EndOf(open.back());
        for (; open.size() < style.size(); open.push_back(style[open.size()]))
            text += style[open.size()];
    }

    std::vector<std::string_view> _pictures;
    // Starts with the empty style at index 0, which text before the first tag uses.
    std::vector<Style> _styles {{}};
};

/// Whether the text has letters before those that are written from right to left, and no others.
bool HasOnlyEarlyScripts(const std::string& text)
{
    // Lead byte in UTF-8 of U+0580 to U+05BF, where the right-to-left ranges begin. Later
    // characters have higher lead bytes, and continuation bytes stay below 0xC0, so comparing
    // single bytes is enough.
    constexpr unsigned char FirstByteOfHebrew = 0xD6;
    return std::ranges::all_of(text, [](char c) { return static_cast<unsigned char>(c) < FirstByteOfHebrew; });
}

} // namespace

std::string TextFinalizer::FinalizeText(std::string text)
{
    const bool isRightToLeft = Language::RightToLeft();
    // Shortcut for text such as Latin, Greek or Cyrillic, which needs no reordering. It drops one
    // newline at the end, as the loop below does.
    if (!isRightToLeft && HasOnlyEarlyScripts(text)) {
        if (text.ends_with('\n'))
            text.pop_back();
        return text;
    }

    const MarkedLines lines(text);
    const std::u32string_view all = lines.Characters;
    std::u32string result;
    for (size_t start = 0; start < all.size();) {
        const size_t end = std::min(all.find(U'\n', start), all.size());
        // The fixer views the shaped line, so both stay in one expression, which keeps temporaries
        // alive until Fix has returned.
        result += DirectionFixer(ArabicSupport::Fix(all.substr(start, end - start)), isRightToLeft).Fix();
        start = end + 1;
        // A newline is written only if something follows it, so "a\n" comes out as "a".
        if (start < all.size())
            result += U'\n';
    }
    return lines.Join(result);
}

} // namespace QorCore
