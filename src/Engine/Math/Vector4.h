/*
 * Holds four floats with componentwise arithmetic, enough for Matrix4 to build its products from
 * scaled and added columns.
 */
#pragma once

#include "Vector3.h"

namespace Engine {

struct Vector4 {
    float X = 0;
    float Y = 0;
    float Z = 0;
    // Multiplies the translation column in Matrix4, so 0 leaves a vector unmoved.
    float W = 0;

    constexpr Vector4 operator+(Vector4 other) const { return {X + other.X, Y + other.Y, Z + other.Z, W + other.W}; }
    constexpr Vector4 operator-(Vector4 other) const { return {X - other.X, Y - other.Y, Z - other.Z, W - other.W}; }
    constexpr Vector4 operator*(float factor) const { return {X * factor, Y * factor, Z * factor, W * factor}; }
    constexpr bool operator==(const Vector4&) const = default;
};

} // namespace Engine
