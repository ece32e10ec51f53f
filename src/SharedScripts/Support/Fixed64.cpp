/*
 * Approximates reciprocals, roots, logarithms, powers and angles in integer steps. The usual path
 * splits a positive magnitude into a power of two and a fraction, runs a polynomial on the
 * fraction with 30 bits, multiplies by 4 to return to 32 bits and shifts by the exponent. Sine and
 * tangent first reduce the angle to quarter turns, and Atan2 reduces its arguments to a ratio of
 * at most 1. The rest are chains of these: power through logarithm and exponential, arcsine and
 * arccosine through square root and Atan2.
 */
#include "Support/Fixed64.h"

#include "Support/Text.h"

#include <bit>

namespace Support {

namespace {

// The polynomials work with 30 fraction bits, so that each product fits into 64 bits.
constexpr int64_t One30 = 1 << 30;

constexpr int64_t Ln2 = 2977044471;
constexpr int64_t ReciprocalLn2 = 6196328018;
constexpr int64_t SqrtTwo = 6074000996;
constexpr int64_t SqrtHalf = 3037000500;
/// With 30 fraction bits.
constexpr int64_t ReciprocalPiHalf = 683565276;

constexpr int64_t Qmul30(int64_t a, int64_t b)
{
    return a * b >> 30;
}

/// The polynomial at a; the coefficients begin with that of the highest power.
template <typename... T> constexpr int64_t Polynomial(int64_t a, int64_t highest, T... others)
{
    // Works from the inside out: coefficients p, q, r give (p * a + q) * a + r, rounding down
    // after each product.
    int64_t y = highest;
    ((y = Qmul30(a, y) + others), ...);
    return y;
}

// Stands for 1 / (1 + a) with a from 0 to 1: exactly One30 at 0, and 536870913, about a half, at
// 1.
constexpr int64_t RcpPoly4(int64_t a)
{
    return Polynomial(a, 166123244, -581431354, 939345296, -1060908097, One30);
}

constexpr int64_t SqrtPoly3(int64_t a)
{
    return Polynomial(a, 26809804, -116435772, 534384395, One30);
}

constexpr int64_t RSqrtPoly3(int64_t a)
{
    return Polynomial(a, -91950555, 299398639, -521939780, One30);
}

constexpr int64_t Exp2Poly3(int64_t a)
{
    return Polynomial(a, 84039593, 242996024, 746706207, One30);
}

constexpr int64_t LogPoly5(int64_t a)
{
    return Polynomial(a, 34835446, -149023176, 315630515, -530763208, 1073581542, 0);
}

constexpr int64_t Log2Poly5(int64_t a)
{
    return Polynomial(a, 47840369, -208941842, 450346773, -764275149, 1548771675, 0);
}

constexpr int64_t SinPoly2(int64_t a)
{
    return Polynomial(a, 78160664, -691048553, 1686629713);
}

constexpr int64_t AtanPoly4(int64_t a)
{
    return Polynomial(a, 160726798, -389730008, -1791887, 1074109956, 0);
}

constexpr int64_t ShiftRight(int64_t value, int shift)
{
    return shift >= 0 ? value >> shift : value << -shift;
}

constexpr int64_t ShiftLeft(int64_t value, int shift)
{
    return ShiftRight(value, -shift);
}

/// A positive value as 2^Exponent * (1 + Fraction), the fraction with 30 bits.
struct Normalized {
    // Shifts the leading one to the top bit, moves it down to bit 30 and takes it off: 6.0 gives
    // Exponent 2 and Fraction 0.5. Zero has no leading one, so callers must sort it out first.
    explicit constexpr Normalized(int64_t positive)
    {
        const int zeros = std::countl_zero(uint64_t(positive));
        Exponent = 31 - zeros;
        Fraction = int64_t(uint64_t(positive) << zeros >> 33) - One30;
    }

    int Exponent;
    int64_t Fraction;
};

constexpr bool IsOdd(int value)
{
    return value & 1;
}

constexpr int64_t Negate(int64_t value, bool isNegative)
{
    return isNegative ? -value : value;
}

/// The angle in quarter turns with 30 fraction bits; a full turn wraps.
constexpr int32_t QuarterTurns(int64_t radians)
{
    // 2^30 is a quarter turn, so 32 bits hold one full turn and the narrowing cast drops whole
    // turns.
    return int32_t(ReciprocalPiHalf * radians >> 32);
}

/// The sine with 30 fraction bits.
constexpr int64_t UnitSine(int32_t quarterTurns)
{
    // The second and the third quadrant are reflected onto the first and the fourth.
    const bool isReflected = (quarterTurns ^ int32_t(uint32_t(quarterTurns) << 1)) < 0;
    // Half a turn minus the angle has the same sine: 1.5 quarter turns become 0.5, and -1.5 become
    // 3.5, which wraps to -0.5.
    const int64_t z = isReflected ? int32_t(0x80000000u - uint32_t(quarterTurns)) : quarterTurns;
    return Qmul30(z, SinPoly2(Qmul30(z, z)));
}

/// The angle whose tangent is p / q, for p from 0 to q.
constexpr int64_t AtanOfRatio(int64_t p, int64_t q)
{
    // As p is at most q, this also keeps a q of 0 from Normalized.
    if (p == 0)
        return 0;
    const Normalized divisor(q);
    const int32_t ratio = int32_t(Qmul30(ShiftRight(p, divisor.Exponent + 2), RcpPoly4(divisor.Fraction)));
    return AtanPoly4(ratio) * 4;
}

} // namespace

int64_t Fixed64::DivFastest(int64_t a, int64_t b)
{
    // The magnitude of MinValue does not fit into 64 bits, so it is treated like 0.
    if (b == 0 || b == MinValue)
        return 0;
    const Normalized divisor(Negate(b, b < 0));
    const int64_t quotient = Mul(RcpPoly4(divisor.Fraction), a);
    return ShiftRight(Negate(quotient, b < 0) * 4, divisor.Exponent);
}

int64_t Fixed64::RcpFastest(int64_t x)
{
    if (x == 0 || x == MinValue)
        return 0;
    const Normalized divisor(Negate(x, x < 0));
    return ShiftRight(Negate(RcpPoly4(divisor.Fraction), x < 0) * 4, divisor.Exponent);
}

int64_t Fixed64::SqrtFastest(int64_t x)
{
    if (x <= 0)
        return 0;
    const Normalized value(x);
    // An odd exponent leaves a factor of sqrt(2) after halving: 8 is 2^3, so the shift is 1 and
    // the root 2 * 1.41421.
    const int64_t root = SqrtPoly3(value.Fraction) * (IsOdd(value.Exponent) ? SqrtTwo : One) >> 32;
    return ShiftLeft(root * 4, value.Exponent >> 1);
}

int64_t Fixed64::RSqrtFastest(int64_t x)
{
    if (x <= 0)
        return 0;
    const Normalized value(x);
    const int64_t root = RSqrtPoly3(value.Fraction) * (IsOdd(value.Exponent) ? SqrtHalf : One) >> 32;
    return ShiftRight(root * 4, value.Exponent >> 1);
}

int64_t Fixed64::Exp2Fastest(int64_t x)
{
    constexpr int64_t Limit = 32 * One;
    if (x >= Limit)
        return MaxValue;
    if (x <= -Limit)
        return 0;
    // The low bits are the fraction above the floor even for negative x: -0.5 splits into 2^-1 and
    // 2^0.5.
    return ShiftLeft(Exp2Poly3((x & FractionMask) >> 2) * 4, int(x >> Shift));
}

int64_t Fixed64::ExpFastest(int64_t x)
{
    return Exp2Fastest(Mul(x, ReciprocalLn2));
}

int64_t Fixed64::LogFastest(int64_t x)
{
    if (x <= 0)
        return 0;
    const Normalized value(x);
    return value.Exponent * Ln2 + LogPoly5(value.Fraction) * 4;
}

int64_t Fixed64::Log2Fastest(int64_t x)
{
    if (x <= 0)
        return 0;
    const Normalized value(x);
    return value.Exponent * One + Log2Poly5(value.Fraction) * 4;
}

int64_t Fixed64::PowFastest(int64_t x, int64_t exponent)
{
    // Tested before the base, so 0 to the power 0 is One. A negative base gives 0 even for whole
    // exponents: -2 squared is 0 here.
    if (exponent == 0)
        return One;
    return x <= 0 ? 0 : ExpFastest(Mul(exponent, LogFastest(x)));
}

int64_t Fixed64::SinFastest(int64_t x)
{
    return UnitSine(QuarterTurns(x)) * 4;
}

int64_t Fixed64::TanFastest(int64_t x)
{
    const int32_t z = QuarterTurns(x);
    const int64_t sine = UnitSine(z);
    const int64_t cosine = UnitSine(int32_t(uint32_t(z) + uint32_t(One30)));
    return DivFastest(sine * One, cosine * One);
}

int64_t Fixed64::Atan2Fastest(int64_t y, int64_t x)
{
    if (x == 0)
        return y > 0 ? PiHalf : y < 0 ? -PiHalf : 0;

    // All negations are ones' complements, one less than the magnitude. This is part of the result.
    const int64_t width = x ^ x >> 63;
    const int64_t height = y ^ y >> 63;
    const int64_t sign = (x ^ y) >> 63;
    // AtanOfRatio needs a ratio of at most 1, so for steep angles the ratio is turned over and its
    // angle taken from a quarter turn.
    if (width < height)
        return (y > 0 ? PiHalf : -PiHalf) - (AtanOfRatio(width, height) ^ sign);

    const int64_t angle = AtanOfRatio(height, width) ^ sign;
    if (x > 0)
        return angle;
    // The ratio alone cannot tell opposite directions apart, so a negative x moves the angle by
    // half a turn. With y = 0 this gives Pi - 1, as the complement of 0 is -1.
    return y >= 0 ? angle + Pi : angle - Pi;
}

int64_t Fixed64::AsinFastest(int64_t x)
{
    if (x < -One || x > One)
        return 0;
    // The product stands for 1 - x * x with a single rounding. At One it is 0, and Atan2 then
    // gives PiHalf.
    return Atan2Fastest(x, SqrtFastest(Mul(One + x, One - x)));
}

int64_t Fixed64::AcosFastest(int64_t x)
{
    if (x < -One || x > One)
        return 0;
    return Atan2Fastest(SqrtFastest(Mul(One + x, One - x)), x);
}

std::string Fixed64::ToString(int64_t v)
{
    return FormatFixed(double(v) * 0x1p-32, 5);
}

} // namespace Support
