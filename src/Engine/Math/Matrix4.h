#pragma once

#include "Quaternion.h"
#include "Vector4.h"

namespace Engine {

/// A transformation of space, by its four columns as the shaders take them.
struct Matrix4 {
    Vector4 Columns[4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};

    static const Matrix4 Identity;

    /// Scales, then rotates, then moves.
    static Matrix4 FromPlacement(Vector3 position, const Quaternion& rotation, Vector3 scale);

    const float* Data() const { return &Columns[0].X; }

    /// First the right one, then the left one.
    Matrix4 operator*(const Matrix4& other) const;
    Vector4 operator*(Vector4 vector) const;
    Vector3 TransformPoint(Vector3 point) const;
    /// Ignores the movement.
    Vector3 TransformVector(Vector3 vector) const;

    /// The way back, for matrices that rotate, scale and move. An axis that was scaled to 0 comes back as 0, so flat
    /// things can still be hit and converted.
    Matrix4 Inverse() const;

    bool operator==(const Matrix4&) const = default;
};

inline constexpr Matrix4 Matrix4::Identity {};

} // namespace Engine
