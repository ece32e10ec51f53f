/*
 * Wraps a raw 64-bit integer in a number type, so that fixed-point values cannot mix with plain
 * integers unnoticed. The operators unwrap their operands, compute on the raw values, mostly
 * through Fixed64, and wrap the result again. Operations with an int have their own overloads, and
 * for quotients these can give other low bits than the same number as a Fix. The shared constants
 * are declared in the class and defined after it, where the type is complete.
 */
#pragma once

#include "Support/Fixed64.h"

#include <compare>

namespace Support {

class IRandom;

/// A signed number with 32 integer and 32 fraction bits. The rules and the battle compute in it and in integers, never
/// in floating point, so that client and server get the same bits on every processor. Nothing fails: overflow wraps,
/// a division by zero gives 0.
class Fix {
public:
    static const Fix Zero, One, Two, Half, Neg1;
    static const Fix Pi, Pi2, PiHalf, E;
    static const Fix MinValue, MaxValue;

    constexpr Fix() = default;
    /// From the raw value, which is 2^32 times the number: Fix(5) is not 5.
    explicit constexpr Fix(std::integral auto raw) : _raw(raw) { }

    static constexpr Fix FromRaw(int64_t raw) { return Fix(raw); }
    static constexpr Fix FromInt(int v) { return Fix(int64_t(v) << Fixed64::Shift); }
    // Divides the raw value as an integer, without the approximated reciprocal of operator/:
    // Ratio(1, 4) is 4294967296 / 4 = 1073741824.
    static constexpr Fix Ratio(int a, int b) { return Fix(Quotient(FromInt(a)._raw, b)); }
    static constexpr Fix Ratio10(int a) { return Ratio(a, 10); }
    static constexpr Fix Ratio100(int a) { return Ratio(a, 100); }
    static constexpr Fix Ratio1000(int a) { return Ratio(a, 1000); }

    // Floating point is for views and for importing configuration.
    static Fix FromFloat(float v);
    static Fix FromDouble(double v);
    constexpr float Float() const { return float(_raw) * 0x1p-32f; }
    // A double keeps 53 significant bits, so the result is exact for numbers below 2^21 in
    // magnitude.
    constexpr double Double() const { return double(_raw) * 0x1p-32; }
    /// An engine's vector with both components alike.
    template <typename TVector> constexpr TVector ToVector2() const { return TVector {Float(), Float()}; }

    constexpr int64_t GetRaw() const { return _raw; }
    std::string ToString() const;

    friend constexpr bool operator==(Fix a, Fix b) = default;
    friend constexpr auto operator<=>(Fix a, Fix b) = default;
    // Just an int is accepted: a long or a double has no implicit way to Fix and does not compile.
    friend constexpr bool operator==(Fix a, std::same_as<int> auto i) { return a == FromInt(i); }
    friend constexpr auto operator<=>(Fix a, std::same_as<int> auto i) { return a <=> FromInt(i); }

    friend constexpr Fix operator-(Fix a) { return Fix(-a._raw); }
    friend constexpr Fix operator+(Fix a, Fix b) { return Fix(a._raw + b._raw); }
    friend constexpr Fix operator-(Fix a, Fix b) { return Fix(a._raw - b._raw); }
    // Rounds down, also below zero: the raw values -1 and 2^31 multiply to -1, not 0.
    friend constexpr Fix operator*(Fix a, Fix b) { return Fix(Fixed64::Mul(a._raw, b._raw)); }
    // Approximates through a polynomial reciprocal and loses low bits even for a divisor of One:
    // the raw value 7 becomes 4, while dividing by the int 1 keeps 7.
    friend Fix operator/(Fix a, Fix b) { return Fix(Fixed64::DivFastest(a._raw, b._raw)); }
    friend constexpr Fix operator%(Fix a, Fix b) { return Fix(Fixed64::Mod(a._raw, b._raw)); }

    // With an int: products and quotients are exact, where those of two Fix are rounded.
    friend constexpr Fix operator+(Fix a, std::same_as<int> auto i) { return a + FromInt(i); }
    friend constexpr Fix operator+(std::same_as<int> auto i, Fix a) { return FromInt(i) + a; }
    friend constexpr Fix operator-(Fix a, std::same_as<int> auto i) { return a - FromInt(i); }
    friend constexpr Fix operator-(std::same_as<int> auto i, Fix a) { return FromInt(i) - a; }
    friend constexpr Fix operator*(Fix a, std::same_as<int> auto i) { return Fix(a._raw * i); }
    friend constexpr Fix operator*(std::same_as<int> auto i, Fix a) { return a * i; }
    friend constexpr Fix operator/(Fix a, std::same_as<int> auto i) { return Fix(Quotient(a._raw, i)); }
    friend Fix operator/(std::same_as<int> auto i, Fix a) { return FromInt(i) / a; }
    friend constexpr Fix operator%(Fix a, std::same_as<int> auto i) { return a % FromInt(i); }
    friend constexpr Fix operator%(std::same_as<int> auto i, Fix a) { return FromInt(i) % a; }

    // Goes through the binary operators, so an int operand picks the int overloads here too.
    constexpr Fix& operator+=(auto b) { return *this = *this + b; }
    constexpr Fix& operator-=(auto b) { return *this = *this - b; }
    constexpr Fix& operator*=(auto b) { return *this = *this * b; }
    constexpr Fix& operator/=(auto b) { return *this = *this / b; }
    constexpr Fix& operator%=(auto b) { return *this = *this % b; }
    constexpr Fix& operator++() { return *this += 1; }
    constexpr Fix& operator--() { return *this -= 1; }

    // The arithmetic shift rounds down, so -2.5 gives -3, and what is left fits an int.
    static constexpr int FloorToInt(Fix a) { return int(a._raw >> Fixed64::Shift); }
    static constexpr int CeilToInt(Fix a) { return FloorToInt(Ceil(a)); }
    /// Halves go up: -2.5 gives -2.
    static constexpr int RoundToInt(Fix a) { return FloorToInt(Round(a)); }
    // Clearing the fraction bits rounds down for negative numbers too, as -2.5 is stored as -3
    // plus 0.5.
    static constexpr Fix Floor(Fix a) { return Fix(a._raw & ~Fixed64::FractionMask); }
    // Adding the largest fraction carries into the integer part unless the fraction is 0: 2 stays
    // 2, 2.25 becomes 3.
    static constexpr Fix Ceil(Fix a) { return Floor(Fix(a._raw + Fixed64::FractionMask)); }
    static constexpr Fix Round(Fix a) { return Floor(Fix(a._raw + Fixed64::Half)); }
    /// The part above the floor, never negative.
    static constexpr Fix Fract(Fix a) { return Fix(a._raw & Fixed64::FractionMask); }

    static constexpr int Sign(Fix a) { return (a._raw > 0) - (a._raw < 0); }
    static constexpr Fix Abs(Fix a) { return a._raw < 0 ? -a : a; }
    static constexpr Fix Nabs(Fix a) { return -Abs(a); }
    static constexpr Fix Min(Fix a, Fix b) { return a < b ? a : b; }
    static constexpr Fix Max(Fix a, Fix b) { return b < a ? a : b; }
    /// The upper bound is tested first, which matters when min is above max.
    static constexpr Fix Clamp(Fix a, Fix min, Fix max) { return max < a ? max : a < min ? min : a; }
    static constexpr Fix Clamp01(Fix a) { return Clamp(a, FromInt(0), FromInt(1)); }
    // t is not clamped, so 2 gives 2b - a. The ends are exact, but between them each product
    // rounds down: the raw value 1 with itself at Half gives 0.
    static constexpr Fix Lerp(Fix a, Fix b, Fix t) { return a * (1 - t) + b * t; }

    // Rounds down, so the raw value -1 stays -1.
    static constexpr Fix Div2(Fix a) { return Fix(a._raw >> 1); }
    static constexpr Fix Square(Fix a) { return a * a; }
    static Fix Div(Fix a, Fix b) { return a / b; }
    static Fix Rcp(Fix a) { return Fix(Fixed64::RcpFastest(a._raw)); }
    static Fix Sqrt(Fix a) { return Fix(Fixed64::SqrtFastest(a._raw)); }
    static Fix RSqrt(Fix a) { return Fix(Fixed64::RSqrtFastest(a._raw)); }

    static Fix Exp(Fix a) { return Fix(Fixed64::ExpFastest(a._raw)); }
    static Fix Exp2(Fix a) { return Fix(Fixed64::Exp2Fastest(a._raw)); }
    static Fix Log(Fix a) { return Fix(Fixed64::LogFastest(a._raw)); }
    static Fix Log2(Fix a) { return Fix(Fixed64::Log2Fastest(a._raw)); }
    static Fix Pow(Fix a, Fix b) { return Fix(Fixed64::PowFastest(a._raw, b._raw)); }

    // Angles are in radians.
    static Fix Sin(Fix a) { return Fix(Fixed64::SinFastest(a._raw)); }
    // The cosine is the sine a quarter turn further on.
    static Fix Cos(Fix a) { return Fix(Fixed64::SinFastest(a._raw + Fixed64::PiHalf)); }
    static Fix Tan(Fix a) { return Fix(Fixed64::TanFastest(a._raw)); }
    static Fix Asin(Fix a) { return Fix(Fixed64::AsinFastest(a._raw)); }
    static Fix Acos(Fix a) { return Fix(Fixed64::AcosFastest(a._raw)); }
    static Fix Atan(Fix a) { return Fix(Fixed64::Atan2Fastest(a._raw, Fixed64::One)); }
    static Fix Atan2(Fix y, Fix x) { return Fix(Fixed64::Atan2Fastest(y._raw, x._raw)); }
    static constexpr Fix RadToDeg(Fix a) { return a * Fix(246083499198); }
    // The factor is rounded, so DegToRad(180) gives the raw value 13493037600, which is 105 below
    // Pi.
    static constexpr Fix DegToRad(Fix a) { return a * Fix(74961320); }
    // Needed for int arguments, which the explicit constructor keeps from converting to Fix.
    static constexpr Fix DegToRad(int a) { return DegToRad(FromInt(a)); }

    /// From min up to but without max.
    static Fix Random(IRandom& random, Fix min, Fix max);
    static Fix RandomInclusive(IRandom& random, Fix min, Fix max);

private:
    int64_t _raw = 0;
};

// The braces take raw values, so {1} would be 2^-32 and not One.
inline constexpr Fix Fix::Zero {0};
inline constexpr Fix Fix::One {Fixed64::One};
inline constexpr Fix Fix::Two {2 * Fixed64::One};
inline constexpr Fix Fix::Half {Fixed64::Half};
inline constexpr Fix Fix::Neg1 {-Fixed64::One};
inline constexpr Fix Fix::Pi {Fixed64::Pi};
// Each of these is rounded on its own: Pi2 is one raw step below twice Pi, and Pi one above twice
// PiHalf.
inline constexpr Fix Fix::Pi2 {Fixed64::Pi2};
inline constexpr Fix Fix::PiHalf {Fixed64::PiHalf};
inline constexpr Fix Fix::E {Fixed64::E};
inline constexpr Fix Fix::MinValue {Fixed64::MinValue};
inline constexpr Fix Fix::MaxValue {Fixed64::MaxValue};

} // namespace Support
