/*
 * Converts colors between four float channels, hex text and a 32-bit number whose bytes lie in
 * memory as red, green, blue, alpha. Both ways out go through ToByte, so a channel outside 0 to 1
 * is cut off there and does not survive a round trip.
 */
#include "Color.h"

#include <cstring>

namespace Engine {

namespace {

int HexDigit(char character)
{
    if (character >= '0' && character <= '9')
        return character - '0';
    // Setting bit 0x20 turns "A" to "F" into lower case, so both cases are read.
    const char lower = char(character | 0x20);
    return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : -1;
}

// Adding one half rounds to the nearest byte: 0.5 gives 127.5 + 0.5 = 128.
uint8_t ToByte(float channel)
{
    // The comparison also turns NaN into 0.
    return channel > 0 ? uint8_t(std::min(channel, 1.0f) * 255 + 0.5f) : 0;
}

} // namespace

std::optional<Color> Color::Parse(std::string_view text)
{
    if (text.starts_with('#'))
        text.remove_prefix(1);
    if (text.size() != 3 && text.size() != 6 && text.size() != 8)
        return std::nullopt;
    const size_t digitsPerChannel = text.size() == 3 ? 1 : 2;
    float channels[4] = {0, 0, 0, 1};
    for (size_t i = 0; i < text.size() / digitsPerChannel; ++i) {
        const int high = HexDigit(text[i * digitsPerChannel]);
        // With one digit per channel both indexes equal i, so "f" counts as "ff": 15 * 16 + 15 =
        // 255.
        const int low = HexDigit(text[(i + 1) * digitsPerChannel - 1]);
        if (high < 0 || low < 0)
            return std::nullopt;
        channels[i] = float(high * 16 + low) / 255;
    }
    return Color {channels[0], channels[1], channels[2], channels[3]};
}

std::string Color::ToHex(bool withAlpha) const
{
    static constexpr char Digits[] = "0123456789abcdef";
    std::string text = "#";
    for (const float channel : {R, G, B, A}) {
        text += Digits[ToByte(channel) >> 4];
        text += Digits[ToByte(channel) & 15];
    }
    return withAlpha ? text : text.substr(0, 7);
}

uint32_t Color::ToBytes() const
{
    const uint8_t bytes[4] = {ToByte(R), ToByte(G), ToByte(B), ToByte(A)};
    uint32_t result;
    std::memcpy(&result, bytes, sizeof result);
    return result;
}

Color Color::FromBytes(uint32_t bytes)
{
    uint8_t parts[4];
    std::memcpy(parts, &bytes, sizeof parts);
    return Color {float(parts[0]), float(parts[1]), float(parts[2]), float(parts[3])} * (1 / 255.0f);
}

} // namespace Engine
