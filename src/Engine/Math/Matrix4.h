#pragma once

#include "Quaternion.h"
#include "Vector4.h"

namespace Engine {

/// A transformation of space, stored as four columns, as shaders expect it.
struct Matrix4 {
    Vector4 Columns[4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};

    static const Matrix4 Identity;

    /// Scales, then rotates, then moves.
    static Matrix4 FromPlacement(Vector3 position, const Quaternion& rotation, Vector3 scale);

    const float* Data() const { return &Columns[0].X; }

    /// Applies the right one first.
    Matrix4 operator*(const Matrix4& other) const;
    Vector4 operator*(Vector4 vector) const;
    Vector3 TransformPoint(Vector3 point) const;
    /// Without the translation.
    Vector3 TransformVector(Vector3 vector) const;

    /// The inverse of a matrix that rotates, scales and moves. An axis scaled to 0 stays 0, so that flat objects can
    /// still be hit and converted.
    Matrix4 Inverse() const;

    bool operator==(const Matrix4&) const = default;
};

inline constexpr Matrix4 Matrix4::Identity {};

} // namespace Engine
