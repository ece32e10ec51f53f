#pragma once

#include "Vector4.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// Red, green, blue and alpha from 0 to 1; intermediate results may leave that range.
struct Color {
    float R = 0;
    float G = 0;
    float B = 0;
    float A = 1;

    static const Color White;
    static const Color Black;
    static const Color Clear;

    constexpr Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }
    constexpr Vector4 ToVector4() const { return {R, G, B, A}; }
    constexpr Color operator*(const Color& other) const { return {R * other.R, G * other.G, B * other.B, A * other.A}; }
    constexpr Color operator*(float factor) const { return {R * factor, G * factor, B * factor, A * factor}; }
    constexpr Color operator+(const Color& other) const { return {R + other.R, G + other.G, B + other.B, A + other.A}; }
    constexpr bool operator==(const Color&) const = default;

    /// The phase is clamped to 0..1.
    static constexpr Color Lerp(const Color& a, const Color& b, float phase)
    {
        const float t = std::clamp(phase, 0.0f, 1.0f);
        return a * (1 - t) + b * t;
    }

    /// Reads "#rgb", "#rrggbb" or "#rrggbbaa", with or without the "#".
    static std::optional<Color> Parse(std::string_view text);
    /// Writes "#rrggbb" or, with alpha, "#rrggbbaa".
    std::string ToHex(bool withAlpha = false) const;
    /// Four bytes in memory order: red, green, blue, alpha.
    uint32_t ToBytes() const;
    static Color FromBytes(uint32_t bytes);
};

inline constexpr Color Color::White {1, 1, 1, 1};
inline constexpr Color Color::Black {0, 0, 0, 1};
inline constexpr Color Color::Clear {0, 0, 0, 0};

} // namespace Engine
