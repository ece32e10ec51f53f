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

constexpr char32_t ArabicDecimalSeparator = 0x066B;

Direction FindDirection(char32_t code)
{
    for (const auto& [first, last] : RightToLeftRanges) {
        if (code >= first && code <= last)
            return DirRTL;
    }
    if (code == '(' || code == '[')
        return DirOpen;
    if (code == ')' || code == ']')
        return DirClose;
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
    default:
        return DirLTR;
    }
}

/// While lines are drawn from the right, the two directions change places, and all but letters belongs to the other
/// one.
Direction GetBidi(char32_t code, bool isFlipped)
{
    static constexpr size_t Count = 0x10000;
    static const auto Bidi = [] {
        auto directions = std::make_unique<Direction[]>(Count);
        for (char32_t c = 0; c < Count; ++c)
            directions[c] = FindDirection(c);
        return directions;
    }();
    if (code >= Count)
        return DirNeutral;
    if (isFlipped)
        return Bidi[code] == DirRTL ? DirLTR : DirRTL;
    return Bidi[code];
}

char32_t Mirror(char32_t code)
{
    switch (code) {
    case '(':
        return ')';
    case ')':
        return '(';
    case '[':
        return ']';
    case ']':
        return '[';
    default:
        return code;
    }
}

class DirectionFixer {
public:
    DirectionFixer(std::u32string_view line, bool isFlipped) : _line(line), _isFlipped(isFlipped) { }

    std::u32string Fix()
    {
        if (_line.size() < 2)
            return std::u32string(_line);
        Direction direction = DirectionAt(0) == DirRTL ? DirRTL : DirLTR;
        size_t start = 0;
        // Behind the last character that surely belongs to the run.
        size_t end = 0;
        for (size_t i = 0; i < _line.size(); ++i) {
            const Direction next = DirectionAt(i);
            if (next == direction || (next != DirRTL && direction == DirLTR)) {
                end = i + 1;
            } else if (next == DirRTL || next == DirLTR) {
                AddRun(direction, start, end);
                direction = next;
                start = end;
                end = i + 1;
            }
        }
        AddRun(direction, start, _line.size());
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
        const bool isSeparator = _line[i] == '.' || _line[i] == ',';
        return isSeparator && i > start && i + 1 < end && DirectionAt(i - 1) == DirDigit
            && DirectionAt(i + 1) == DirDigit;
    }

    std::u32string_view _line;
    bool _isFlipped;
    std::u32string _result;
};

/// Whether the text has letters before those that are written from right to left, and no others.
bool HasOnlyEarlyScripts(const std::string& text)
{
    constexpr unsigned char FirstByteOfHebrew = 0xD6;
    return std::ranges::all_of(text, [](char c) { return static_cast<unsigned char>(c) < FirstByteOfHebrew; });
}

} // namespace

std::string TextFinalizer::FinalizeText(std::string text)
{
    const bool isRightToLeft = Language::RightToLeft();
    if (!isRightToLeft && HasOnlyEarlyScripts(text)) {
        if (text.ends_with('\n'))
            text.pop_back();
        return text;
    }

    std::string result;
    std::u32string line;
    for (size_t i = 0; i < text.size();) {
        const char32_t code = Support::NextCharacter(text, i);
        if (code != '\n')
            line += code;
        if (code != '\n' && i < text.size())
            continue;
        for (const char32_t fixed : DirectionFixer(ArabicSupport::Fix(line), isRightToLeft).Fix())
            Support::AppendCharacter(result, fixed);
        if (i < text.size())
            result += '\n';
        line.clear();
    }
    return result;
}

} // namespace QorCore
