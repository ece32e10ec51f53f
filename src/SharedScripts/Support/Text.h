#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Support {

// Texts are UTF-8. The rules and the hash count UTF-16 units, so these helpers speak of units.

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
