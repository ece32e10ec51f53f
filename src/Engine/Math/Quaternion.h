#pragma once

#include "Vector3.h"

namespace Engine {

inline constexpr float DegreesToRadians = 0.017453292519943295f;
inline constexpr float RadiansToDegrees = 57.29577951308232f;

/// A rotation. Angles are degrees; around z they run counter-clockwise.
struct Quaternion {
    float X = 0;
    float Y = 0;
    float Z = 0;
    float W = 1;

    static const Quaternion Identity;

    /// Rotates around z first, then x, then y.
    static Quaternion FromEuler(Vector3 degrees);
    static Quaternion AroundZ(float degrees);
    static Quaternion AroundAxis(Vector3 axis, float degrees);
    /// Takes the shorter way round. The phase is clamped to 0..1.
    static Quaternion Slerp(const Quaternion& a, const Quaternion& b, float phase);

    /// Each angle from 0 (included) to 360 (not included).
    Vector3 ToEuler() const;
    constexpr Quaternion Inverse() const { return {-X, -Y, -Z, W}; }
    /// Applies the right one first.
    Quaternion operator*(const Quaternion& other) const;
    Vector3 operator*(Vector3 vector) const;
    constexpr bool operator==(const Quaternion&) const = default;
};

inline constexpr Quaternion Quaternion::Identity {};

} // namespace Engine
