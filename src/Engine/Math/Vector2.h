/*
 * Provides arithmetic on pairs of floats, by value and without checks for division by 0. The
 * compound operators go through the plain ones, and Normalized and Distance go through Length.
 */
#pragma once

#include <algorithm>
#include <cmath>

namespace Engine {

struct Vector2 {
    float X = 0;
    float Y = 0;

    static const Vector2 Zero;
    static const Vector2 One;

    constexpr Vector2 operator+(Vector2 other) const { return {X + other.X, Y + other.Y}; }
    constexpr Vector2 operator-(Vector2 other) const { return {X - other.X, Y - other.Y}; }
    constexpr Vector2 operator-() const { return {-X, -Y}; }
    constexpr Vector2 operator*(float factor) const { return {X * factor, Y * factor}; }
    constexpr Vector2 operator*(Vector2 other) const { return {X * other.X, Y * other.Y}; }
    constexpr Vector2 operator/(float divisor) const { return {X / divisor, Y / divisor}; }
    // Divides each component by its own divisor, so a single 0 in the other vector makes only that
    // component infinite or NaN.
    constexpr Vector2 operator/(Vector2 other) const { return {X / other.X, Y / other.Y}; }
    constexpr Vector2& operator+=(Vector2 other) { return *this = *this + other; }
    constexpr Vector2& operator-=(Vector2 other) { return *this = *this - other; }
    constexpr Vector2& operator*=(float factor) { return *this = *this * factor; }
    // Compares exactly, without a tolerance, so results that differ by rounding are unequal.
    constexpr bool operator==(const Vector2&) const = default;

    // hypot avoids overflow in the squares, which SquaredLength can't; that one saves the root
    // when only comparing.
    float Length() const { return std::hypot(X, Y); }
    constexpr float SquaredLength() const { return X * X + Y * Y; }
    /// The same direction with length 1; zero stays zero.
    Vector2 Normalized() const
    {
        const float length = Length();
        return length > 0 ? *this / length : *this;
    }

    static constexpr float Dot(Vector2 a, Vector2 b) { return a.X * b.X + a.Y * b.Y; }
    static float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
    /// The phase is clamped to 0..1.
    static constexpr Vector2 Lerp(Vector2 a, Vector2 b, float phase)
    {
        // Phase 0.25 from 2 to 10 gives 2 + 8 * 0.25 = 4.
        return a + (b - a) * std::clamp(phase, 0.0f, 1.0f);
    }
};

// Defined after the struct, since a constexpr object needs the complete type.
inline constexpr Vector2 Vector2::Zero {};
inline constexpr Vector2 Vector2::One {1, 1};

constexpr Vector2 operator*(float factor, Vector2 vector)
{
    return vector * factor;
}

} // namespace Engine
