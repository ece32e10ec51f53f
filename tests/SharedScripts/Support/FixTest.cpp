/*
 * Pins the exact bits of the fixed-point numbers, their wrapper type and their two-part vector. A
 * raw value is the number times 2^32, so One is 4294967296. Tables pair a call with its agreed
 * result, and a second pass folds the results of many arguments into one sum per function. Many
 * expected values are approximations that differ from the true result in the low bits, so a more
 * accurate formula would also fail here.
 */
#include "Support/FixVector2.h"

#include <gtest/gtest.h>
#include <limits>
#include <string>
#include <type_traits>

using namespace Support;

namespace {

constexpr int64_t One = Fixed64::One;
constexpr int64_t Min = Fixed64::MinValue;
constexpr int64_t Max = Fixed64::MaxValue;

// The vector conversions accept this type although its fields are not called X and Y.
struct FloatPair {
    float Width;
    float Height;
};

// The expression is only checked for whether it compiles and is never evaluated.
template <typename TA, typename TB>
concept CanMultiply = requires(TA a, TB b)
{
    a* b;
};

static_assert(std::is_trivially_copyable_v<FixVector2> && sizeof(FixVector2) == 16);
// Multiplying by a double or an int64_t must not compile, so neither can slip into a calculation
// unnoticed.
static_assert(CanMultiply<Fix, int> && !CanMultiply<Fix, double> && !CanMultiply<Fix, int64_t>);
static_assert(!std::is_constructible_v<Fix, double> && !std::is_convertible_v<int, Fix>);
// Being a static_assert, this also proves that Ratio, the product and the comparison work at
// compile time.
static_assert(Fix::Ratio(7, 2) * 2 == 7);

} // namespace

TEST(Fixed64, GivesTheAgreedBits)
{
    using F = Fixed64;
    // Mul rounds down: raw 3 times 0.5 is 1.5 and gives 1, while raw -3 gives -2. Mod keeps the
    // sign of the dividend, so -7 and 3 give -1, and Min with raw -1 gives 0, although the plain
    // C++ remainder of those two is undefined. Dividing by zero gives 0 instead of throwing. Small
    // errors are part of the agreement: Pow(2, 3) lies 64 raw units below 8, and Sin(-PiHalf)
    // misses -One by 4 although Sin(PiHalf) is exact.
    const struct {
        const char* Call;
        int64_t Result;
        int64_t Expected;
    } cases[] = {
        {"Mul(1.5, 1.5)", F::Mul(3 * One / 2, 3 * One / 2), 9 * One / 4},
        {"Mul(raw -1, raw 1)", F::Mul(-1, 1), -1},
        {"Mul(raw 3, 0.5)", F::Mul(3, One / 2), 1},
        {"Mul(raw -3, 0.5)", F::Mul(-3, One / 2), -2},
        {"Div(1, 3)", F::DivFastest(One, 3 * One), 1431655766},
        {"Div(-7, 2)", F::DivFastest(-7 * One, 2 * One), -15032385536},
        {"Div(1, 0)", F::DivFastest(One, 0), 0},
        {"Mod(-7, 3)", F::Mod(-7 * One, 3 * One), -One},
        {"Mod(Min, raw -1)", F::Mod(Min, -1), 0},
        {"Sqrt(2)", F::SqrtFastest(2 * One), 6074000996},
        {"Sqrt(4)", F::SqrtFastest(4 * One), 2 * One},
        {"Sqrt(raw 1)", F::SqrtFastest(1), 65536},
        {"RSqrt(2)", F::RSqrtFastest(2 * One), 3037000500},
        {"Rcp(3)", F::RcpFastest(3 * One), 1431655766},
        {"Rcp(-0.5)", F::RcpFastest(-One / 2), -2 * One},
        {"Exp2(0.5)", F::Exp2Fastest(One / 2), 6073395528},
        {"Exp2(-1)", F::Exp2Fastest(-One), One / 2},
        {"Exp2(32)", F::Exp2Fastest(32 * One), Max},
        {"Exp(1)", F::ExpFastest(One), 11673745856},
        {"Log(E)", F::LogFastest(F::E), 4294875915},
        {"Log(2)", F::LogFastest(2 * One), 2977044471},
        {"Log2(8)", F::Log2Fastest(8 * One), 3 * One},
        {"Log2(0.75)", F::Log2Fastest(3 * One / 4), -1782781124},
        {"Pow(2, 3)", F::PowFastest(2 * One, 3 * One), 34359738304},
        {"Pow(2, 0.5)", F::PowFastest(2 * One, One / 2), 6073395524},
        {"Pow(-1, 0)", F::PowFastest(-One, 0), One},
        {"Sin(1)", F::SinFastest(One), 3614463812},
        {"Sin(PiHalf)", F::SinFastest(F::PiHalf), One},
        {"Sin(-PiHalf)", F::SinFastest(-F::PiHalf), -4294967292},
        {"Sin(Pi)", F::SinFastest(F::Pi), -8},
        {"Tan(1)", F::TanFastest(One), 6691374002},
        {"Tan(PiHalf)", F::TanFastest(F::PiHalf), 0},
        {"Atan2(1, 1)", F::Atan2Fastest(One, One), 3373259436},
        {"Atan2(1, -1)", F::Atan2Fastest(One, -One), 10119778281},
        {"Atan2(-1, -1)", F::Atan2Fastest(-One, -One), -10119778285},
        {"Atan2(0, -1)", F::Atan2Fastest(0, -One), 13493037704},
        {"Atan2(0, raw -1)", F::Atan2Fastest(0, -1), 13493037704},
        {"Atan2(2, 1)", F::Atan2Fastest(2 * One, One), 4754774132},
        {"Atan2(0, 0)", F::Atan2Fastest(0, 0), 0},
        {"Asin(0.5)", F::AsinFastest(One / 2), 2249961488},
        {"Asin(1)", F::AsinFastest(One), F::PiHalf},
        {"Acos(0.5)", F::AcosFastest(One / 2), 4496557364},
        {"Acos(-1)", F::AcosFastest(-One), 13493037704},
        {"Acos(raw One + 1)", F::AcosFastest(One + 1), 0},
    };
    for (const auto& row : cases)
        EXPECT_EQ(row.Result, row.Expected) << row.Call;
    // The switch to Max starts at exactly 32. One raw unit below it the result has already passed
    // the signed range and is negative.
    EXPECT_LT(F::Exp2Fastest(32 * One - 1), 0);
}

// Sums over arguments of all magnitudes, from a second implementation that follows each step literally. They protect
// the exact bits when the kernel is made faster.
TEST(Fixed64, KeepsEveryBitOverTheWholeRange)
{
    using F = Fixed64;
    using Function = int64_t (*)(int64_t, int64_t);
    // The rows leave Sum out, so it starts at 0. The lambdas give functions of one argument the
    // common signature by ignoring the second.
    struct {
        const char* Name;
        Function Call;
        uint64_t Expected;
        uint64_t Sum = 0;
    } functions[] = {
        {"Mul", F::Mul, 0xc80f5e87dbe2e6a5},
        {"Div", F::DivFastest, 0x55efc6279abca896},
        {"Rcp", [](int64_t a, int64_t) { return F::RcpFastest(a); }, 0x43c8dd8a7c3a48cc},
        {"Sqrt", [](int64_t a, int64_t) { return F::SqrtFastest(a); }, 0xb112fbf8868dfc73},
        {"RSqrt", [](int64_t a, int64_t) { return F::RSqrtFastest(a); }, 0x3a17dca90b4c2695},
        {"Exp2", [](int64_t a, int64_t) { return F::Exp2Fastest(a); }, 0xbe4da98d292a93c9},
        {"Exp", [](int64_t a, int64_t) { return F::ExpFastest(a); }, 0x97a52444cf0be23a},
        {"Log", [](int64_t a, int64_t) { return F::LogFastest(a); }, 0xd9a8c160134b540a},
        {"Log2", [](int64_t a, int64_t) { return F::Log2Fastest(a); }, 0x6c118748bd503474},
        {"Pow", F::PowFastest, 0xa41241d3e8c27d9f},
        {"Sin", [](int64_t a, int64_t) { return F::SinFastest(a); }, 0x4acf0f63ff4a5208},
        {"Tan", [](int64_t a, int64_t) { return F::TanFastest(a); }, 0x8b4b91aec8c46508},
        {"Atan2", F::Atan2Fastest, 0x9878b97941472927},
        {"Asin", [](int64_t a, int64_t) { return F::AsinFastest(a); }, 0xbf4989a9a2d6f8e9},
        {"Acos", [](int64_t a, int64_t) { return F::AcosFastest(a); }, 0x67f88646c8d69a10},
    };
    const auto feed = [&](int64_t a, int64_t b) {
        // Multiplying by 31 makes the sum depend on the order of results as well as their values.
        // Adding an edge, reordering the feeds or changing the number of steps therefore changes
        // the expected sums. The arithmetic is unsigned, so overflow wraps in a defined way.
        for (auto& function : functions)
            function.Sum = function.Sum * 31 + uint64_t(function.Call(a, b));
    };
    // The ten edges are fed in all 100 pairings, including zero divisors and both ends of the
    // range.
    const int64_t edges[] = {0, 1, -1, 2, -2, One, -One, Max, Min, Min + 1};
    for (const int64_t a : edges) {
        for (const int64_t b : edges)
            feed(a, b);
    }
    uint64_t state = 1;
    // The generator is written out so that its sequence is the same on every platform. Six bits of
    // the state choose a shift from 0 to 63, which spreads the arguments over all magnitudes. The
    // shift keeps the sign, so a shift of 63 leaves 0 or -1.
    const auto next = [&] {
        state = state * 6364136223846793005u + 1442695040888963407u;
        return int64_t(state) >> (state >> 33 & 63);
    };
    for (int i = 0; i < 20000; ++i) {
        // The two draws are separate statements because C++ does not fix the order in which
        // function arguments are evaluated.
        const int64_t a = next();
        const int64_t b = next();
        feed(a, b);
    }
    for (const auto& function : functions)
        EXPECT_EQ(function.Sum, function.Expected) << function.Name;
}

TEST(Fix, RoundsAndConvertsAsAgreed)
{
    const float infinity = std::numeric_limits<float>::infinity();
    // As a lower bound above the upper bound of 0, this shows which check wins. Clamping 5 gives 0
    // because the upper bound is tested first, and clamping -5 passes that test and gives 10.
    const Fix crossedMin = Fix::FromInt(10);
    // Dividing 1 by the int 3 truncates to 1431655765, while dividing by a Fix of 3 gives
    // 1431655766, so the two forms are not interchangeable. The negation of MinValue does not fit,
    // so Abs and division by -1 return MinValue itself. FromDouble cuts toward zero, turning raw
    // -1.5 into -1. FromFloat limits 1e20 to Max, but 1e38 leaves the range of float once scaled
    // by 2^32 and gives Min, as infinity does.
    const struct {
        const char* Call;
        Fix Result;
        int64_t Raw;
    } cases[] = {
        {"7 / 2", Fix::FromInt(7) / 2, 7 * One / 2},
        {"1 / int 3", Fix::FromInt(1) / 3, 1431655765},
        {"1 / Fix 3", Fix::FromInt(1) / Fix::FromInt(3), 1431655766},
        {"int 1 / Fix 3", 1 / Fix::FromInt(3), 1431655766},
        {"1 / int 0", Fix::One / 0, 0},
        {"MinValue / -1", Fix::MinValue / -1, Min},
        {"7 % 0", Fix::FromInt(7) % 0, 0},
        {"int 7 % 4", 7 % Fix::FromInt(4), 3 * One},
        {"Ratio100(5)", Fix::Ratio100(5), 214748364},
        {"Ratio(1, 0)", Fix::Ratio(1, 0), 0},
        {"Abs(MinValue)", Fix::Abs(Fix::MinValue), Min},
        {"Nabs(MinValue)", Fix::Nabs(Fix::MinValue), Min},
        {"Fract(-0.25)", Fix::Fract(-Fix::Ratio(1, 4)), 3 * One / 4},
        {"Div2(raw -1)", Fix::Div2(Fix(-1)), -1},
        {"Clamp(5, 10, 0)", Fix::Clamp(Fix::FromInt(5), crossedMin, Fix::Zero), 0},
        {"Clamp(-5, 10, 0)", Fix::Clamp(Fix::FromInt(-5), crossedMin, Fix::Zero), 10 * One},
        {"Lerp(2, 4, 1.5)", Fix::Lerp(Fix::Two, Fix::FromInt(4), Fix::Ratio(3, 2)), 5 * One},
        {"Cos(0)", Fix::Cos(Fix::Zero), One},
        {"DegToRad(180)", Fix::DegToRad(180), 180 * int64_t(74961320)},
        {"FromFloat(0.1)", Fix::FromFloat(0.1f), 429496736},
        {"FromDouble(0.1)", Fix::FromDouble(0.1), 429496729},
        {"FromDouble(raw -1.5)", Fix::FromDouble(-1.5 / One), -1},
        {"FromFloat(1e20)", Fix::FromFloat(1e20f), Max},
        {"FromFloat(-1e20)", Fix::FromFloat(-1e20f), Min},
        {"FromFloat(1e38)", Fix::FromFloat(1e38f), Min},
        {"FromFloat(infinity)", Fix::FromFloat(infinity), Min},
        {"FromFloat(NaN)", Fix::FromFloat(infinity - infinity), 0},
    };
    for (const auto& row : cases)
        EXPECT_EQ(row.Result.GetRaw(), row.Raw) << row.Call;

    // Halves round upward, not away from zero: 2.5 gives 3 and -2.5 gives -2.
    EXPECT_EQ(Fix::RoundToInt(Fix::Ratio(5, 2)), 3);
    EXPECT_EQ(Fix::RoundToInt(Fix::Ratio(-5, 2)), -2);
    EXPECT_EQ(Fix::CeilToInt(Fix(1)), 1);
    EXPECT_EQ(Fix::FloorToInt(Fix(-1)), -1);
    EXPECT_EQ(Fix::Sign(Fix::MinValue), -1);
    // Adding Fix(1) moves the value by a single raw unit, the smallest step that a comparison must
    // notice.
    EXPECT_TRUE(Fix::Half < 1 && -1 < Fix::Neg1 + Fix(1) && Fix::Two == 2 && 3 > Fix::Two);
}

TEST(Fix, SaysItsText)
{
    EXPECT_EQ(Fix::One.ToString(), "1.00000");
    EXPECT_EQ((-Fix::Half).ToString(), "-0.50000");
    EXPECT_EQ(Fix::Pi.ToString(), "3.14159");
    // Raw 67108864 is 1/64, or 0.015625, so the fifth decimal is rounded up rather than cut.
    EXPECT_EQ(Fix(67108864).ToString(), "0.01563");
    EXPECT_EQ(FixVector2(Fix::One, Fix::Ratio(-5, 2)).ToString(), "(1.00000, -2.50000)");
}

TEST(FixVector2, ComputesAsAgreed)
{
    const auto vector = FixVector2::FromInt;
    const FixVector2 seven = vector(7, -7);
    const Fix three = Fix::FromInt(3);
    // A vector modulo zero returns the vector unchanged, whereas the scalar 7 % 0 gives 0. Div
    // multiplies by a rounded reciprocal: for 7 / 3 the raw result is 7 * 1431655766 =
    // 10021590362, about 5 above the exact quotient. Rotating Right by PiHalf leaves Sin(Pi), raw
    // -8, in the first part instead of 0.
    const struct {
        const char* Call;
        FixVector2 Result;
        FixVector2 Expected;
    } cases[] = {
        {"a % 0", seven % Fix::Zero, seven},
        {"a % raw -1", FixVector2(Fix::MinValue, Fix::One) % Fix(-1), FixVector2::Zero},
        {"a % 3", seven % three, vector(1, -1)},
        {"a / 3", vector(1, 1) / 3, FixVector2::FromRaw(1431655766, 1431655766)},
        {"a * 3", seven * 3, vector(21, -21)},
        {"3 - a", three - seven, vector(-4, 10)},
        {"Div(a, 3)", FixVector2::Div(seven, three), seven * Fix(1431655766)},
        {"Normalize(0)", FixVector2::NormalizeExpensive(FixVector2::Zero), FixVector2::Zero},
        {"Perpendicular", FixVector2::Perpendicular(vector(2, 1)), vector(-1, 2)},
        {"Rotate", FixVector2::Rotate(FixVector2::Right, Fix::PiHalf), {Fix(Fix::Sin(Fix::Pi)), Fix::One}},
        {"FromRawAngle", FixVector2::FromRawAngle(0), FixVector2::Right},
        {"FromVector2", FixVector2::FromVector2(FloatPair {0.5f, -2}), {Fix::Half, Fix::FromInt(-2)}},
    };
    for (const auto& row : cases)
        EXPECT_EQ(row.Result, row.Expected) << row.Call << " gives " << row.Result.ToString();

    EXPECT_EQ(FixVector2::Angle(FixVector2::Zero, FixVector2::Right), 0);
    EXPECT_EQ(FixVector2::Angle(FixVector2::One, vector(1, 2)), Fix::PiHalf);
    EXPECT_EQ(FixVector2::LengthExpensive(vector(0, -4)), 4);
    EXPECT_EQ(vector(3, -2).ToVector2<FloatPair>().Height, -2.0f);
}
