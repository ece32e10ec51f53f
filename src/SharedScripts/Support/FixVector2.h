/*
 * Pairs two Fix values and lifts their arithmetic to vectors. Fix scalars are spread over both
 * components and then take the vector operators, so both paths round alike. Lengths, distances and
 * normalizing run through Dot, while directions go through Fix's sine, cosine and arctangent, so
 * they share the range and rounding of those functions. Results are plain values without shared
 * state, and the constants are defined after the class, where the type is complete.
 */
#pragma once

#include "Support/Fix.h"

namespace Support {

/// A position, direction or size in the battle. Where nothing else is said, an operation treats each component on its
/// own, as Fix does.
class FixVector2 {
public:
    static const FixVector2 Zero, One, Half;
    static const FixVector2 Down, Up, Left, Right;
    static const FixVector2 AxisX, AxisY;

    constexpr FixVector2() = default;
    constexpr FixVector2(Fix x, Fix y) : _x(x), _y(y) { }

    static constexpr FixVector2 FromRaw(int64_t rawX, int64_t rawY) { return {Fix(rawX), Fix(rawY)}; }
    static constexpr FixVector2 FromInt(int x, int y) { return {Fix::FromInt(x), Fix::FromInt(y)}; }
    /// The unit vector of an angle.
    static FixVector2 FromRawAngle(int64_t raw) { return {Fix::Cos(Fix(raw)), Fix::Sin(Fix(raw))}; }

    // Floating point is for views and for importing configuration. An engine's vector is any struct of two floats.
    static FixVector2 FromFloat(float x, float y) { return {Fix::FromFloat(x), Fix::FromFloat(y)}; }
    static FixVector2 FromDouble(double x, double y) { return {Fix::FromDouble(x), Fix::FromDouble(y)}; }
    template <typename TVector> static FixVector2 FromVector2(const TVector& v)
    {
        // The binding takes members in their order of declaration, so the x of the engine's type
        // must come first.
        const auto& [x, y] = v;
        return FromFloat(x, y);
    }
    template <typename TVector> constexpr TVector ToVector2() const { return TVector {_x.Float(), _y.Float()}; }

    constexpr Fix GetX() const { return _x; }
    constexpr Fix GetY() const { return _y; }
    constexpr int64_t GetRawX() const { return _x.GetRaw(); }
    constexpr int64_t GetRawY() const { return _y.GetRaw(); }
    std::string ToString() const;

    // Exact to the last bit, so two ways of computing one point may compare unequal.
    friend constexpr bool operator==(FixVector2 a, FixVector2 b) = default;

    friend constexpr FixVector2 operator-(FixVector2 a) { return {-a._x, -a._y}; }
    friend constexpr FixVector2 operator+(FixVector2 a, FixVector2 b) { return {a._x + b._x, a._y + b._y}; }
    friend constexpr FixVector2 operator-(FixVector2 a, FixVector2 b) { return {a._x - b._x, a._y - b._y}; }
    // By component, unlike Dot: (2, 3) * (4, 5) is (8, 15).
    friend constexpr FixVector2 operator*(FixVector2 a, FixVector2 b) { return {a._x * b._x, a._y * b._y}; }
    // A zero component in the divisor gives 0 there and leaves the other alone: (4, 6) / (0, 2) is
    // (0, 3).
    friend FixVector2 operator/(FixVector2 a, FixVector2 b) { return {a._x / b._x, a._y / b._y}; }
    /// Unlike with Fix, a divisor of 0 leaves the dividend as it is.
    friend constexpr FixVector2 operator%(FixVector2 a, FixVector2 b)
    {
        return FromRaw(RemainderOrDividend(a.GetRawX(), b.GetRawX()), RemainderOrDividend(a.GetRawY(), b.GetRawY()));
    }

    friend constexpr FixVector2 operator+(FixVector2 a, Fix s) { return a + Both(s); }
    friend constexpr FixVector2 operator+(Fix s, FixVector2 a) { return Both(s) + a; }
    friend constexpr FixVector2 operator-(FixVector2 a, Fix s) { return a - Both(s); }
    friend constexpr FixVector2 operator-(Fix s, FixVector2 a) { return Both(s) - a; }
    friend constexpr FixVector2 operator*(FixVector2 a, Fix s) { return a * Both(s); }
    friend constexpr FixVector2 operator*(Fix s, FixVector2 a) { return Both(s) * a; }
    friend FixVector2 operator/(FixVector2 a, Fix s) { return a / Both(s); }
    friend FixVector2 operator/(Fix s, FixVector2 a) { return Both(s) / a; }
    friend constexpr FixVector2 operator%(FixVector2 a, Fix s) { return a % Both(s); }
    friend constexpr FixVector2 operator%(Fix s, FixVector2 a) { return Both(s) % a; }

    // Without this overload an int would not compile, as it has no implicit way to Fix.
    friend constexpr FixVector2 operator*(FixVector2 a, std::same_as<int> auto i) { return {a._x * i, a._y * i}; }
    /// Rounded as between two Fix, though Fix / int is exact.
    friend FixVector2 operator/(FixVector2 a, std::same_as<int> auto i) { return a / Fix::FromInt(i); }

    // Takes a vector or a Fix. An int compiles just with *= and /=, since the other binary
    // operators have no overload for it.
    constexpr FixVector2& operator+=(auto b) { return *this = *this + b; }
    constexpr FixVector2& operator-=(auto b) { return *this = *this - b; }
    constexpr FixVector2& operator*=(auto b) { return *this = *this * b; }
    constexpr FixVector2& operator/=(auto b) { return *this = *this / b; }
    constexpr FixVector2& operator%=(auto b) { return *this = *this % b; }

    // Each product is cut to 32 fraction bits, and the sum must stay below 2^31. For a squared
    // length that means a length of at most about 46340.
    static constexpr Fix Dot(FixVector2 a, FixVector2 b) { return a._x * b._x + a._y * b._y; }
    static constexpr Fix LengthSquared(FixVector2 a) { return Dot(a, a); }
    // No root is taken, so compare it with a squared range: within 5 means at most 25.
    static constexpr Fix DistanceSquared(FixVector2 a, FixVector2 b) { return LengthSquared(a - b); }
    // Components below 2^-16 in magnitude square to 0, so a vector that short has the length 0.
    static Fix LengthExpensive(FixVector2 a) { return Fix::Sqrt(LengthSquared(a)); }
    static Fix DistanceExpensive(FixVector2 a, FixVector2 b) { return LengthExpensive(a - b); }
    // The zero vector stays zero, as RSqrt gives 0 for 0. So does a vector too short for its
    // square to register, so a caller cannot count on unit length without testing for zero.
    static FixVector2 NormalizeExpensive(FixVector2 a) { return a * Fix::RSqrt(LengthSquared(a)); }

    /// The direction from a to b.
    static Fix Angle(FixVector2 a, FixVector2 b) { return Fix::Atan2(b._y - a._y, b._x - a._x); }
    /// A quarter turn counter-clockwise.
    static constexpr FixVector2 Perpendicular(FixVector2 d) { return {-d._y, d._x}; }
    // A positive angle turns from AxisX toward AxisY: (1, 0) becomes (cosine, sine), just as
    // FromRawAngle gives it.
    static FixVector2 Rotate(FixVector2 a, Fix angle)
    {
        const Fix sine = Fix::Sin(angle);
        const Fix cosine = Fix::Cos(angle);
        return {a._x * cosine - a._y * sine, a._x * sine + a._y * cosine};
    }

    static constexpr FixVector2 Min(FixVector2 a, FixVector2 b) { return {Fix::Min(a._x, b._x), Fix::Min(a._y, b._y)}; }
    static constexpr FixVector2 Max(FixVector2 a, FixVector2 b) { return {Fix::Max(a._x, b._x), Fix::Max(a._y, b._y)}; }
    // Where min is above max in a component, the value decides: between 4 and 3, 5 gives 3 but 2
    // gives 4.
    static constexpr FixVector2 Clamp(FixVector2 a, FixVector2 min, FixVector2 max)
    {
        return {Fix::Clamp(a._x, min._x, max._x), Fix::Clamp(a._y, min._y, max._y)};
    }
    static constexpr FixVector2 Clamp(FixVector2 a, Fix min, Fix max) { return Clamp(a, Both(min), Both(max)); }
    static constexpr FixVector2 Floor(FixVector2 a) { return {Fix::Floor(a._x), Fix::Floor(a._y)}; }
    // t is not clamped and is shared by both components, so results lie on the line through a and
    // b, up to rounding.
    static constexpr FixVector2 Lerp(FixVector2 a, FixVector2 b, Fix t)
    {
        return {Fix::Lerp(a._x, b._x, t), Fix::Lerp(a._y, b._y, t)};
    }

    /// Multiplies by the reciprocal, which differs from a / s in the last bits.
    static FixVector2 Div(FixVector2 a, Fix s) { return a * Fix::Rcp(s); }
    static FixVector2 Div(FixVector2 a, FixVector2 b) { return a / b; }
    static FixVector2 Rcp(FixVector2 a) { return {Fix::Rcp(a._x), Fix::Rcp(a._y)}; }
    // Components of 0 or less give 0, and the same holds for RSqrt, Log and Log2.
    static FixVector2 Sqrt(FixVector2 a) { return {Fix::Sqrt(a._x), Fix::Sqrt(a._y)}; }
    static FixVector2 RSqrt(FixVector2 a) { return {Fix::RSqrt(a._x), Fix::RSqrt(a._y)}; }
    static FixVector2 Exp(FixVector2 a) { return {Fix::Exp(a._x), Fix::Exp(a._y)}; }
    static FixVector2 Exp2(FixVector2 a) { return {Fix::Exp2(a._x), Fix::Exp2(a._y)}; }
    static FixVector2 Log(FixVector2 a) { return {Fix::Log(a._x), Fix::Log(a._y)}; }
    static FixVector2 Log2(FixVector2 a) { return {Fix::Log2(a._x), Fix::Log2(a._y)}; }
    static FixVector2 Pow(FixVector2 a, Fix s) { return Pow(a, Both(s)); }
    // A component of 0 or less gives 0, unless its exponent is 0, which gives One.
    static FixVector2 Pow(FixVector2 a, FixVector2 b) { return {Fix::Pow(a._x, b._x), Fix::Pow(a._y, b._y)}; }
    static FixVector2 Sin(FixVector2 a) { return {Fix::Sin(a._x), Fix::Sin(a._y)}; }
    static FixVector2 Cos(FixVector2 a) { return {Fix::Cos(a._x), Fix::Cos(a._y)}; }

    /// The radius is uniform, so points crowd toward the centre.
    static FixVector2 RandomPointInsideUnitSphere(IRandom& random);

private:
    static constexpr FixVector2 Both(Fix s) { return {s, s}; }

    // Fix starts at 0, so a default vector equals Zero.
    Fix _x;
    Fix _y;
};

inline constexpr FixVector2 FixVector2::Zero {Fix::Zero, Fix::Zero};
inline constexpr FixVector2 FixVector2::One {Fix::One, Fix::One};
inline constexpr FixVector2 FixVector2::Half {Fix::Half, Fix::Half};
// The y axis points up, which makes Perpendicular and a positive Rotate counter-clockwise.
inline constexpr FixVector2 FixVector2::Down {Fix::Zero, Fix::Neg1};
inline constexpr FixVector2 FixVector2::Up {Fix::Zero, Fix::One};
inline constexpr FixVector2 FixVector2::Left {Fix::Neg1, Fix::Zero};
inline constexpr FixVector2 FixVector2::Right {Fix::One, Fix::Zero};
// These copy constants, so Right and Up must be defined above them.
inline constexpr FixVector2 FixVector2::AxisX = Right;
inline constexpr FixVector2 FixVector2::AxisY = Up;

} // namespace Support
