/*
 * Builds, applies, chains and inverts transformations whose first three columns are the images of
 * the axes and whose last is the translation. FromPlacement writes that layout, and
 * TransformPoint, TransformVector and Inverse rely on it: they read only the upper three rows,
 * while the two products use all four.
 */
#include "Matrix4.h"

namespace Engine {

namespace {

constexpr Vector3 Head(Vector4 column)
{
    return {column.X, column.Y, column.Z};
}

/// A direction of length 1 perpendicular to the given one.
Vector3 AnyPerpendicular(Vector3 direction)
{
    // The chosen axis can't be parallel to the direction, as that would make the cross product 0:
    // (0, 1, 0) is paired with the x axis, (1, 0, 0) with the y axis.
    const Vector3 other = std::abs(direction.X) < std::abs(direction.Y) ? Vector3(1, 0, 0) : Vector3(0, 1, 0);
    return Vector3::Cross(direction, other).Normalized();
}

} // namespace

Matrix4 Matrix4::FromPlacement(Vector3 position, const Quaternion& rotation, Vector3 scale)
{
    Matrix4 result;
    result.Columns[3] = {position.X, position.Y, position.Z, 1};
    // Without a rotation the scale goes straight onto the diagonal; the other elements are already
    // 0 from the identity that a new matrix holds.
    if (rotation == Quaternion::Identity) {
        result.Columns[0].X = scale.X;
        result.Columns[1].Y = scale.Y;
        result.Columns[2].Z = scale.Z;
        return result;
    }
    const Vector3 x = rotation * Vector3(scale.X, 0, 0);
    const Vector3 y = rotation * Vector3(0, scale.Y, 0);
    const Vector3 z = rotation * Vector3(0, 0, scale.Z);
    result.Columns[0] = {x.X, x.Y, x.Z, 0};
    result.Columns[1] = {y.X, y.Y, y.Z, 0};
    result.Columns[2] = {z.X, z.Y, z.Z, 0};
    return result;
}

Vector4 Matrix4::operator*(Vector4 vector) const
{
    return Columns[0] * vector.X + Columns[1] * vector.Y + Columns[2] * vector.Z + Columns[3] * vector.W;
}

Matrix4 Matrix4::operator*(const Matrix4& other) const
{
    Matrix4 result;
    // Each column of the product is the other matrix's column sent through this one, which is why
    // the right matrix acts first.
    for (int i = 0; i < 4; ++i)
        result.Columns[i] = *this * other.Columns[i];
    return result;
}

Vector3 Matrix4::TransformPoint(Vector3 point) const
{
    return TransformVector(point) + Head(Columns[3]);
}

Vector3 Matrix4::TransformVector(Vector3 vector) const
{
    return Head(Columns[0]) * vector.X + Head(Columns[1]) * vector.Y + Head(Columns[2]) * vector.Z;
}

Matrix4 Matrix4::Inverse() const
{
    Vector3 axes[3] = {Head(Columns[0]), Head(Columns[1]), Head(Columns[2])};
    // Recorded before the loop below overwrites the zero axes, since the rows need to know which
    // ones were flat.
    bool isFlat[3];
    for (int i = 0; i < 3; ++i)
        isFlat[i] = axes[i] == Vector3::Zero;
    // Axes of scale 0 get a substitute direction for the computation; their part of the result is 0.
    for (int i = 0; i < 3; ++i) {
        // Substitutes found earlier in this loop count as real axes later. With only z left, x
        // becomes a perpendicular of z, then y the cross product of both.
        if (axes[i] != Vector3::Zero)
            continue;
        const Vector3 next = axes[(i + 1) % 3];
        const Vector3 last = axes[(i + 2) % 3];
        if (next != Vector3::Zero && last != Vector3::Zero)
            axes[i] = Vector3::Cross(next.Normalized(), last.Normalized()).Normalized();
        else if (next != Vector3::Zero || last != Vector3::Zero)
            axes[i] = AnyPerpendicular(next != Vector3::Zero ? next : last);
        else
            axes[i] = {1, 0, 0};
    }

    const float determinant = Vector3::Dot(axes[0], Vector3::Cross(axes[1], axes[2]));
    Matrix4 result;
    Vector3 rows[3];
    for (int i = 0; i < 3; ++i) {
        const bool isLost = isFlat[i] || determinant == 0;
        // Each row is perpendicular to the other two axes and gives 1 with its own. For scales 2,
        // 0 and 4 the substitute y has length 1, the determinant is 8, and the rows scale by 0.5,
        // 0 and 0.25.
        rows[i] = isLost ? Vector3::Zero : Vector3::Cross(axes[(i + 1) % 3], axes[(i + 2) % 3]) / determinant;
    }
    const Vector3 position = Head(Columns[3]);
    result.Columns[0] = {rows[0].X, rows[1].X, rows[2].X, 0};
    result.Columns[1] = {rows[0].Y, rows[1].Y, rows[2].Y, 0};
    result.Columns[2] = {rows[0].Z, rows[1].Z, rows[2].Z, 0};
    result.Columns[3]
        = {-Vector3::Dot(rows[0], position), -Vector3::Dot(rows[1], position), -Vector3::Dot(rows[2], position), 1};
    return result;
}

} // namespace Engine
