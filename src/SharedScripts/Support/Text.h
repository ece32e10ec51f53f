#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <vector>

namespace Support {

// Texts are UTF-8. The rules and the hash count UTF-16 units, so these helpers speak of units.

/// Whether both texts are equal; quicker than a call for texts as short as names.
inline bool SameText(std::string_view a, std::string_view b)
{
    const size_t size = a.size();
    if (size != b.size())
        return false;
    // Words at both ends may overlap.
    const auto differ = [&]<typename Word>(size_t position, Word) {
        Word first;
        Word second;
        std::memcpy(&first, a.data() + position, sizeof(Word));
        std::memcpy(&second, b.data() + position, sizeof(Word));
        return Word(first ^ second);
    };
    if (size >= 8) {
        return !(differ(0, uint64_t()) | differ(size - 8, uint64_t()))
            && (size <= 16 || !std::memcmp(a.data() + 8, b.data() + 8, size - 16));
    }
    if (size >= 4)
        return !(differ(0, uint32_t()) | differ(size - 4, uint32_t()));
    return size == 0 || !(differ(0, uint8_t()) | differ(size / 2, uint8_t()) | differ(size - 1, uint8_t()));
}

std::u16string ToUtf16(std::string_view text);
/// Unpaired surrogates become U+FFFD.
std::string ToUtf8(std::u16string_view text);

int Utf16Length(std::string_view text);

/// The text cut to at most that many units, never inside a character.
std::string CutToUtf16Length(std::string_view text, int maxUnits);

/// Negative, zero or positive, by the first differing unit, else by length.
int CompareUtf16(std::string_view a, std::string_view b);

/// Reads the character that starts at the position and moves on behind it. Malformed bytes give U+FFFD, one at a time.
char32_t NextCharacter(std::string_view text, size_t& position);
void AppendCharacter(std::string& text, char32_t character);

/// The text in one printable line: control characters and invalid bytes become "\x1B".
std::string Printable(std::string_view text);

std::string ToLowerAscii(std::string_view text);
std::string ToUpperAscii(std::string_view text);
std::string Trim(std::string_view text);
std::string ReplaceAll(std::string text, std::string_view what, std::string_view with);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::vector<std::string> Split(std::string_view text, char separator);

/// Fills "{0}", "{1}" and so on; a placeholder without an argument stays as it is.
std::string Format(std::string_view pattern, const std::vector<std::string>& arguments);

/// A number with exactly that many decimals, halves away from zero, whatever the locale.
std::string FormatFixed(double value, int decimals);
/// A number with as few decimals as tell it from its neighbours.
std::string FormatShortest(float value);

} // namespace Support
