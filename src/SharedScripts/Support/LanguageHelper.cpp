/*
 * Strips markup and unsupported characters from text and tidies its spaces. CleanUpInput chains
 * the steps: tags go line by line, then units outside the allowed ranges turn into spaces, then
 * the ends are trimmed. The tables hold single UTF-16 units, so a character above U+FFFF is judged
 * by its two surrogates; neither is allowed, and each becomes a space.
 */
#include "Support/LanguageHelper.h"

#include "Support/Text.h"

#include <algorithm>

namespace Support {

namespace {

struct UnitRange {
    char16_t First;
    char16_t Last;
};

constexpr UnitRange AllowedUnicodeRanges[]
    = {{0x0000, 0x000D}, {0x0020, 0x007E}, {0x00A0, 0x0377}, {0x037A, 0x037F}, {0x0384, 0x038A}, {0x038C, 0x038C},
        {0x038E, 0x03A1}, {0x03A3, 0x03E1}, {0x03F0, 0x052F}, {0x1AB0, 0x1AC0}, {0x1AC5, 0x1AC5}, {0x1AC7, 0x1ACE},
        {0x1C80, 0x1C88}, {0x1D00, 0x1DF9}, {0x1DFB, 0x1F15}, {0x1F18, 0x1F1D}, {0x1F20, 0x1F45}, {0x1F48, 0x1F4D},
        {0x1F50, 0x1F57}, {0x1F59, 0x1F59}, {0x1F5B, 0x1F5B}, {0x1F5D, 0x1F5D}, {0x1F5F, 0x1F7D}, {0x1F80, 0x1FB4},
        {0x1FB6, 0x1FC4}, {0x1FC6, 0x1FD3}, {0x1FD6, 0x1FDB}, {0x1FDD, 0x1FEF}, {0x1FF2, 0x1FF4}, {0x1FF6, 0x1FFE},
        {0x2000, 0x2064}, {0x2066, 0x2071}, {0x2074, 0x208E}, {0x2090, 0x209C}, {0x20A0, 0x20C0}, {0x2100, 0x214F},
        {0x2C60, 0x2C7F}, {0x2DE0, 0x2E5D}, {0xA640, 0xA69F}, {0xA700, 0xA7CA}, {0xA7D0, 0xA7D1}, {0xA7D3, 0xA7D3},
        {0xA7D5, 0xA7D9}, {0xA7F2, 0xA7FF}, {0xAB30, 0xAB6B}, {0xFB00, 0xFB06}, {0xFE20, 0xFE2F}};

constexpr UnitRange InvisibleRanges[] = {{0x0000, 0x0009}, {0x000B, 0x001F}, {0x007F, 0x009F}, {0x00AD, 0x00AD},
    {0x0600, 0x0604}, {0x061C, 0x061C}, {0x06DD, 0x06DD}, {0x070F, 0x070F}, {0x180E, 0x180E}, {0x200C, 0x200F},
    {0x202A, 0x202E}, {0x2060, 0x206F}, {0xD800, 0xDFFF}, {0xFEFF, 0xFEFF}, {0xFFF9, 0xFFFB}, {0xFFFE, 0xFFFF}};

template <size_t Size> bool IsInAny(const UnitRange (&ranges)[Size], char16_t unit)
{
    for (const UnitRange& range : ranges) {
        if (unit >= range.First && unit <= range.Last)
            return true;
    }
    return false;
}

// Names are matched as prefixes, so in the strict form "<bar>" is a tag because of "b"; in the
// loose form it stays.
constexpr std::string_view StrictTags[] = {"b", "color", "i"};
constexpr std::string_view Tags[] = {"align", "allcaps", "alpha", "br", "cspace", "font", "font-weight", "gradient",
    "indent", "line-height", "line-indent", "link", "lowercase", "margin", "mark", "mspace", "nobr", "noparse", "page",
    "pos", "rotate", "s", "size", "smallcaps", "space", "sprite", "strikethrough", "style", "sub", "sup", "u",
    "uppercase", "voffset", "width"};

template <size_t Size> bool BeginsWithAny(const std::string_view (&names)[Size], std::string_view text)
{
    for (const std::string_view name : names) {
        if (text.starts_with(name))
            return true;
    }
    return false;
}

/// Whether the text behind a "<" is a tag. More may follow the name, so "<sad>" counts as "s".
bool IsTag(std::string_view text, bool strict)
{
    // A closing tag counts like its opening one.
    if (text.starts_with('/'))
        text.remove_prefix(1);
    return BeginsWithAny(Tags, text) || (strict && BeginsWithAny(StrictTags, text));
}

void RemoveTagsFromLine(std::string& line, bool strict)
{
    const size_t end = line.rfind('>');
    if (end == std::string::npos)
        return;
    // Strict turns "a <b>x</b> c" into "a  c", with both spaces left. A "<" that begins no tag is
    // passed over, and the loop ends at the last ">" or when find returns npos, which is never
    // below end.
    for (size_t i = line.find('<'); i < end; i = line.find('<', i + 1)) {
        if (IsTag(std::string_view(line).substr(i + 1), strict)) {
            line.erase(i, end + 1 - i);
            return;
        }
    }
}

} // namespace

std::string LanguageHelper::CleanUpInput(std::string_view text, bool strict)
{
    // The order matters: removed tags can leave double spaces, which the strict replacement then
    // merges, and replaced characters can leave spaces at the ends, which Trim takes last.
    return Trim(RemoveUnsupportedCharacters(RemoveFormattingTags(text, strict), strict));
}

std::string LanguageHelper::RemoveFormattingTags(std::string_view text, bool strict)
{
    // Each line is handled alone, so a tag can't take text from the next one with it.
    std::vector<std::string> lines = Split(text, '\n');
    for (std::string& line : lines)
        RemoveTagsFromLine(line, strict);
    return Join(lines, "\n");
}

std::string LanguageHelper::RemoveUnsupportedCharacters(std::string_view text, bool strict)
{
    std::u16string result;
    for (char16_t unit : ToUtf16(text)) {
        if (!IsInAny(AllowedUnicodeRanges, unit))
            unit = u' ';
        // Tested after the replacement, so unsupported units merge with real spaces: "a", an emoji
        // and " b" give "a b", where the loose form leaves three spaces.
        if (strict && unit == u' ' && result.ends_with(u' '))
            continue;
        result += unit;
    }
    return ToUtf8(result);
}

std::string LanguageHelper::JoinLines(std::string text)
{
    // Swaps letter for letter, so "\r\n" becomes two spaces.
    std::ranges::replace_if(
        text, [](char letter) { return letter == '\r' || letter == '\n'; }, ' ');
    return text;
}

std::string LanguageHelper::RemoveMultipleSpaces(std::string_view text)
{
    std::vector<std::string> words = Split(text, ' ');
    // Neighbouring spaces and those at the ends yield empty words; without them Join sets exactly
    // one space between the rest.
    std::erase(words, "");
    return Join(words, " ");
}

bool LanguageHelper::IsInvisibleCharacter(char16_t unit)
{
    // Surrogates are in the table, so each half of a pair counts as invisible when asked about
    // alone.
    return IsInAny(InvisibleRanges, unit);
}

} // namespace Support
