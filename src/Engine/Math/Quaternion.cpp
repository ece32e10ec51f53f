/*
 * Creates rotations from an axis or Euler angles, combines and blends them, applies them to
 * vectors and turns them back into angles. Applying, inverting and reading angles assume a
 * quaternion of length 1, which Slerp restores after mixing. Degrees appear only at the borders;
 * the trigonometry works in radians.
 */
#include "Quaternion.h"

namespace Engine {

namespace {

float WithinTurn(float degrees)
{
    // The remainder keeps the sign of its input, so -450 gives -90 here and 270 after the
    // correction.
    const float angle = std::fmod(degrees, 360.0f);
    // A tiny negative angle plus 360 rounds to 360, which is 0 again.
    const float positive = angle < 0 ? angle + 360 : angle;
    return positive < 360 ? positive : 0;
}

} // namespace

Quaternion Quaternion::AroundAxis(Vector3 axis, float degrees)
{
    // A quaternion holds the sine and cosine of half the angle, because it acts twice on a vector.
    const float half = degrees * DegreesToRadians / 2;
    const Vector3 part = axis.Normalized() * std::sin(half);
    return {part.X, part.Y, part.Z, std::cos(half)};
}

Quaternion Quaternion::AroundZ(float degrees)
{
    const float half = degrees * DegreesToRadians / 2;
    return {0, 0, std::sin(half), std::cos(half)};
}

Quaternion Quaternion::FromEuler(Vector3 degrees)
{
    // Skips two products for rotations in the plane and keeps X and Y exactly 0.
    if (degrees.X == 0 && degrees.Y == 0)
        return AroundZ(degrees.Z);
    return AroundAxis({0, 1, 0}, degrees.Y) * AroundAxis({1, 0, 0}, degrees.X) * AroundZ(degrees.Z);
}

Vector3 Quaternion::ToEuler() const
{
    // Rounding can push the sine slightly beyond 1, for which asin would return NaN.
    const float sinX = std::clamp(2 * (W * X - Y * Z), -1.0f, 1.0f);
    Vector3 radians;
    if (std::abs(sinX) > 0.99999f) {
        // Gimbal lock: y and z rotate around the same axis, so all of it is given as y.
        radians = {std::copysign(1.5707963f, sinX), 2 * std::atan2(Y, W), 0};
    } else {
        radians = {std::asin(sinX), std::atan2(2 * (W * Y + X * Z), 1 - 2 * (X * X + Y * Y)),
            std::atan2(2 * (W * Z + X * Y), 1 - 2 * (X * X + Z * Z))};
    }
    const Vector3 degrees = radians * RadiansToDegrees;
    return {WithinTurn(degrees.X), WithinTurn(degrees.Y), WithinTurn(degrees.Z)};
}

Quaternion Quaternion::operator*(const Quaternion& other) const
{
    return {W * other.X + X * other.W + Y * other.Z - Z * other.Y,
        W * other.Y + Y * other.W + Z * other.X - X * other.Z, W * other.Z + Z * other.W + X * other.Y - Y * other.X,
        W * other.W - X * other.X - Y * other.Y - Z * other.Z};
}

Vector3 Quaternion::operator*(Vector3 vector) const
{
    // Gives the same result as multiplying by the quaternion on the left and its inverse on the
    // right, with just two cross products.
    const Vector3 axis {X, Y, Z};
    const Vector3 twice = Vector3::Cross(axis, vector) * 2;
    return vector + twice * W + Vector3::Cross(axis, twice);
}

Quaternion Quaternion::Slerp(const Quaternion& a, const Quaternion& b, float phase)
{
    const float t = std::clamp(phase, 0.0f, 1.0f);
    const float dot = a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W;
    // A quaternion and its negative are the same rotation. The absolute value measures the shorter
    // way, and the sign change of weightB below takes it.
    const float cosine = std::min(std::abs(dot), 1.0f);
    float weightA = 1 - t;
    float weightB = t;
    // For nearly equal rotations the sine of the angle approaches 0 and the division would become
    // inaccurate or 0 / 0, so the linear weights stay.
    if (cosine < 0.9995f) {
        const float angle = std::acos(cosine);
        weightA = std::sin(angle * weightA) / std::sin(angle);
        weightB = std::sin(angle * weightB) / std::sin(angle);
    }
    if (dot < 0)
        weightB = -weightB;
    const Quaternion mix {a.X * weightA + b.X * weightB, a.Y * weightA + b.Y * weightB, a.Z * weightA + b.Z * weightB,
        a.W * weightA + b.W * weightB};
    const float length = std::sqrt(mix.X * mix.X + mix.Y * mix.Y + mix.Z * mix.Z + mix.W * mix.W);
    return length > 0 ? Quaternion {mix.X / length, mix.Y / length, mix.Z / length, mix.W / length} : a;
}

} // namespace Engine
