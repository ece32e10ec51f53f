/*
 * Text is held as UTF-8, and this code decodes, converts, measures, cuts, splits and formats it.
 * NextCharacter is the one decoder: the UTF-16 functions, Printable and Trim step through text
 * with it, and it moves on by at least one byte, so their loops end on broken input too. Lengths
 * and order are also offered in UTF-16 units, where a character above U+FFFF counts as two. Case
 * changes touch ASCII letters only and leave all other bytes alone.
 */
#include "Support/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Support {

static constexpr char32_t Replacement = 0xFFFD;

// Decodes the character at position, which must be inside the text, and moves position behind it.
// On an invalid sequence only the first byte is consumed, so the bytes after it are decoded afresh
// and a valid character among them isn't lost.
char32_t NextCharacter(std::string_view text, size_t& position)
{
    const auto lead = static_cast<uint8_t>(text[position++]);
    if (lead < 0x80)
        return lead;
    // The number of continuation bytes. 0xC0, 0xC1 and everything from 0xF5 can't begin a valid
    // character, nor can a stray continuation byte.
    const int more = lead >= 0xF0 && lead < 0xF5 ? 3
        : lead >= 0xE0 && lead < 0xF0            ? 2
        : lead >= 0xC2 && lead < 0xE0            ? 1
                                                 : 0;
    if (more == 0 || position + more > text.size())
        return Replacement;
    // The mask keeps the payload of the lead byte: 0x1F, 0x0F or 0x07. E2 82 AC gives 2, then
    // 0x82, then 0x20AC.
    char32_t character = lead & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        const auto next = static_cast<uint8_t>(text[position + i]);
        if ((next & 0xC0) != 0x80)
            return Replacement;
        character = character << 6 | (next & 0x3F);
    }
    // The smallest character that needs each number of continuation bytes; anything below is an
    // overlong form. Surrogates are refused as well, so decoded text can't contain half a pair.
    static constexpr char32_t Smallest[] = {0, 0x80, 0x800, 0x10000};
    if (character < Smallest[more] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000))
        return Replacement;
    position += more;
    return character;
}

// Each branch writes its lead byte and falls through to the continuation bytes that longer forms
// share: 0x20AC writes E2, 82, AC. Nothing is checked here; ToUtf8 replaces lone surrogates before
// it calls this.
void AppendCharacter(std::string& text, char32_t character)
{
    if (character < 0x80) {
        text += char(character);
        return;
    }
    if (character < 0x800) {
        text += char(0xC0 | character >> 6);
    } else {
        if (character < 0x10000) {
            text += char(0xE0 | character >> 12);
        } else {
            text += char(0xF0 | character >> 18);
            text += char(0x80 | (character >> 12 & 0x3F));
        }
        text += char(0x80 | (character >> 6 & 0x3F));
    }
    text += char(0x80 | (character & 0x3F));
}

std::u16string ToUtf16(std::string_view text)
{
    std::u16string units;
    // Enough for any text, as no character takes more UTF-16 units than UTF-8 bytes.
    units.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        const char32_t character = NextCharacter(text, i);
        if (character < 0x10000) {
            units += char16_t(character);
        } else {
            // The offset above 0x10000 has 20 bits, the upper ten in the high surrogate and the
            // lower ten in the low one. U+1F600 becomes D83D DE00.
            units += char16_t(0xD800 + ((character - 0x10000) >> 10));
            units += char16_t(0xDC00 + ((character - 0x10000) & 0x3FF));
        }
    }
    return units;
}

std::string ToUtf8(std::u16string_view text)
{
    std::string result;
    result.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t character = text[i];
        const bool isHigh = character >= 0xD800 && character < 0xDC00;
        // The increment also consumes the low half of the pair. A surrogate without its partner
        // becomes the replacement character.
        if (isHigh && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000)
            character = 0x10000 + ((character - 0xD800) << 10) + (text[++i] - 0xDC00);
        else if (character >= 0xD800 && character < 0xE000)
            character = Replacement;
        AppendCharacter(result, character);
    }
    return result;
}

int Utf16Length(std::string_view text)
{
    int length = 0;
    for (size_t i = 0; i < text.size();)
        length += NextCharacter(text, i) < 0x10000 ? 1 : 2;
    return length;
}

// Cuts only between characters: one that needs two units is left out whole when a single unit
// remains, so the result may be a unit shorter than the limit.
std::string CutToUtf16Length(std::string_view text, int maxUnits)
{
    int length = 0;
    for (size_t i = 0; i < text.size();) {
        const size_t start = i;
        length += NextCharacter(text, i) < 0x10000 ? 1 : 2;
        if (length > maxUnits)
            return std::string(text.substr(0, start));
    }
    return std::string(text);
}

// Orders by UTF-16 units, which differs from byte order: a character above U+FFFF starts with a
// surrogate and so sorts before U+E000 to U+FFFF. Only the sign of the result carries the order,
// and a prefix comes before the longer text.
int CompareUtf16(std::string_view a, std::string_view b)
{
    const std::u16string unitsA = ToUtf16(a);
    const std::u16string unitsB = ToUtf16(b);
    for (size_t i = 0; i < unitsA.size() && i < unitsB.size(); ++i) {
        if (unitsA[i] != unitsB[i])
            return int(unitsA[i]) - int(unitsB[i]);
    }
    return int(unitsA.size()) - int(unitsB.size());
}

// Writes control characters and invalid bytes as hexadecimal escapes, so a line feed becomes \x0A
// and can't break a log line. A control character of two bytes gives two escapes.
std::string Printable(std::string_view text)
{
    constexpr char Digits[] = "0123456789ABCDEF";
    std::string line;
    for (size_t i = 0; i < text.size();) {
        const size_t start = i;
        const char32_t character = NextCharacter(text, i);
        // A replacement character that was really in the text takes three bytes, so it passes
        // unchanged.
        const bool isControl = character < 0x20 || (character >= 0x7F && character < 0xA0);
        // A single invalid byte gives the replacement character, which is longer.
        const bool isBroken = character == Replacement && i == start + 1;
        for (const char byte : text.substr(start, i - start)) {
            if (isControl || isBroken)
                line += {'\\', 'x', Digits[uint8_t(byte) >> 4], Digits[byte & 15]};
            else
                line += byte;
        }
    }
    return line;
}

std::string ToLowerAscii(std::string_view text)
{
    std::string result(text);
    for (char& c : result)
        c = c >= 'A' && c <= 'Z' ? char(c + 32) : c;
    return result;
}

std::string ToUpperAscii(std::string_view text)
{
    std::string result(text);
    for (char& c : result)
        c = c >= 'a' && c <= 'z' ? char(c - 32) : c;
    return result;
}

std::string Trim(std::string_view text)
{
    const auto isSpace = [](char32_t c) {
        return (c >= 0x09 && c <= 0x0D) || c == 0x20 || c == 0x85 || c == 0xA0 || c == 0x1680
            || (c >= 0x2000 && c <= 0x200A) || c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F || c == 0x3000;
    };
    // Starts as an empty range, which stays empty if nothing but spaces is found. Otherwise it
    // runs from the first character that is no space to the end of the last.
    size_t begin = text.size();
    size_t end = 0;
    for (size_t i = 0; i < text.size();) {
        const size_t start = i;
        if (isSpace(NextCharacter(text, i)))
            continue;
        begin = std::min(begin, start);
        end = i;
    }
    return begin < end ? std::string(text.substr(begin, end - begin)) : "";
}

std::string ReplaceAll(std::string text, std::string_view what, std::string_view with)
{
    // The search resumes behind the inserted text, so a replacement that contains the searched
    // text isn't replaced again. An empty search text would match everywhere and changes nothing.
    for (size_t i = text.find(what); !what.empty() && i != std::string::npos; i = text.find(what, i + with.size()))
        text.replace(i, what.size(), with);
    return text;
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator)
{
    std::string text;
    for (size_t i = 0; i < parts.size(); ++i) {
        if (i > 0)
            text += separator;
        text += parts[i];
    }
    return text;
}

std::vector<std::string> Split(std::string_view text, char separator)
{
    std::vector<std::string> parts;
    for (size_t start = 0;;) {
        const size_t end = text.find(separator, start);
        // For the last part end is npos, and substr cuts the excess length. Empty parts are kept:
        // "a,,b" gives three, and an empty text gives one.
        parts.emplace_back(text.substr(start, end - start));
        if (end == std::string_view::npos)
            return parts;
        start = end + 1;
    }
}

std::string Format(std::string_view pattern, const std::vector<std::string>& arguments)
{
    std::string text;
    for (size_t i = 0; i < pattern.size(); ++i) {
        size_t index = 0;
        const char* const begin = pattern.data() + i + 1;
        const char* const end = pattern.data() + pattern.size();
        if (pattern[i] == '{') {
            const auto [next, error] = std::from_chars(begin, end, index);
            // Only a number in range with a closing brace directly behind it is a placeholder; any
            // other brace is copied as it stands. Inserted arguments aren't searched for
            // placeholders. The pattern {{0}} gives the argument in single braces.
            if (error == std::errc() && next != end && *next == '}' && index < arguments.size()) {
                text += arguments[index];
                i = size_t(next - pattern.data());
                continue;
            }
        }
        text += pattern[i];
    }
    return text;
}

// Rounds halves away from zero, judged by the exact binary value: 2.5 without decimals gives 3,
// and 0.125 with two gives 0.13.
std::string FormatFixed(double value, int decimals)
{
    // Rounding twice would be wrong, so the number is expanded far beyond the deciding digit.
    constexpr int Beyond = 50;
    char digits[512];
    const auto result
        = std::to_chars(digits, digits + sizeof(digits), std::fabs(value), std::chars_format::fixed, decimals + Beyond);
    // Must come before the digits are cut, as the text of an infinity or NaN is shorter than the
    // part cut off.
    if (result.ec != std::errc() || !std::isfinite(value))
        return std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity";
    std::string text(digits, result.ptr);
    const bool up = text[text.size() - Beyond] >= '5';
    text.resize(text.size() - Beyond);
    // Without decimals the point is left at the end.
    if (decimals == 0)
        text.pop_back();
    size_t i = text.size();
    // Carries the rounding to the left, over the point: 9.96 with one decimal is cut to 9.9, goes
    // to 0.0 and gets a 1 in front, giving 10.0.
    for (bool carry = up; carry;) {
        if (i == 0) {
            text.insert(text.begin(), '1');
            break;
        }
        char& digit = text[--i];
        if (digit == '.')
            continue;
        carry = digit == '9';
        digit = carry ? '0' : char(digit + 1);
    }
    // A negative value that rounds to zero loses its sign: -0.04 with one decimal gives 0.0.
    const bool isZero = text.find_first_not_of("0.") == std::string::npos;
    return value < 0 && !isZero ? "-" + text : text;
}

// The fewest digits that read back as the same float, never with an exponent. The buffer holds any
// float in this form; the largest takes 39 digits.
std::string FormatShortest(float value)
{
    char digits[64];
    // Adding 0 removes the sign of a zero.
    const auto result = std::to_chars(digits, digits + sizeof(digits), value + 0.0f, std::chars_format::fixed);
    return std::string(digits, result.ptr);
}

} // namespace Support
