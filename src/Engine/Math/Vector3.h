/*
 * Extends the plane's arithmetic to three floats and adds the cross product. A Vector2 converts
 * implicitly to a point at depth 0, so both kinds mix in calls, while the way back needs XY and
 * drops the depth.
 */
#pragma once

#include "Vector2.h"

namespace Engine {

struct Vector3 {
    float X = 0;
    float Y = 0;
    float Z = 0;

    static const Vector3 Zero;
    static const Vector3 One;

    // Has to be declared, because the other constructors suppress the implicit one; it leaves all
    // components at 0.
    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : X(x), Y(y), Z(z) { }
    /// A point in the plane, at depth 0.
    constexpr Vector3(Vector2 point) : X(point.X), Y(point.Y) { }
    constexpr Vector2 XY() const { return {X, Y}; }

    constexpr Vector3 operator+(Vector3 other) const { return {X + other.X, Y + other.Y, Z + other.Z}; }
    constexpr Vector3 operator-(Vector3 other) const { return {X - other.X, Y - other.Y, Z - other.Z}; }
    constexpr Vector3 operator-() const { return {-X, -Y, -Z}; }
    constexpr Vector3 operator*(float factor) const { return {X * factor, Y * factor, Z * factor}; }
    constexpr Vector3 operator*(Vector3 other) const { return {X * other.X, Y * other.Y, Z * other.Z}; }
    constexpr Vector3 operator/(float divisor) const { return {X / divisor, Y / divisor, Z / divisor}; }
    constexpr Vector3& operator+=(Vector3 other) { return *this = *this + other; }
    constexpr Vector3& operator-=(Vector3 other) { return *this = *this - other; }
    constexpr Vector3& operator*=(float factor) { return *this = *this * factor; }
    // Exact like the one of Vector2, though 0 and -0 count as equal; a vector holding NaN doesn't
    // even equal itself.
    constexpr bool operator==(const Vector3&) const = default;

    float Length() const { return std::hypot(X, Y, Z); }
    constexpr float SquaredLength() const { return X * X + Y * Y + Z * Z; }
    /// The same direction with length 1; zero stays zero.
    Vector3 Normalized() const
    {
        const float length = Length();
        // The check avoids 0 / 0, which would fill the vector with NaN.
        return length > 0 ? *this / length : *this;
    }

    static constexpr float Dot(Vector3 a, Vector3 b) { return a.X * b.X + a.Y * b.Y + a.Z * b.Z; }
    static constexpr Vector3 Cross(Vector3 a, Vector3 b)
    {
        // The order matters: x cross y gives (0, 0, 1), y cross x gives (0, 0, -1). Parallel
        // vectors or a zero vector give zero, and the length otherwise grows with both inputs, so
        // normalize where a direction is needed.
        return {a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X};
    }
    static float Distance(Vector3 a, Vector3 b) { return (a - b).Length(); }
    /// The phase is clamped to 0..1.
    static constexpr Vector3 Lerp(Vector3 a, Vector3 b, float phase)
    {
        // The clamp prevents overshooting. At phase 1 the result can still miss b by a rounding
        // error, since b is reached through the difference.
        return a + (b - a) * std::clamp(phase, 0.0f, 1.0f);
    }
};

inline constexpr Vector3 Vector3::Zero {};
inline constexpr Vector3 Vector3::One {1, 1, 1};

constexpr Vector3 operator*(float factor, Vector3 vector)
{
    return vector * factor;
}

} // namespace Engine
