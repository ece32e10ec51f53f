#pragma once

#include "Support/Division.h"

#include <cstdint>
#include <iosfwd>

namespace Support {

/// The arithmetic behind Fix, on raw values with 32 fraction bits.
///
/// Client and server must agree to the last bit. So everything here is integers, and each function is defined by its
/// very steps: another polynomial or a better rounding would be wrong, even where it is more accurate. Nothing fails;
/// an argument outside of a function's domain gives 0.
class Fixed64 {
public:
    static constexpr int Shift = 32;
    static constexpr int64_t FractionMask = 0xFFFFFFFF;
    static constexpr int64_t One = int64_t(1) << Shift;
    static constexpr int64_t Half = One / 2;
    static constexpr int64_t Pi = 13493037705;
    static constexpr int64_t Pi2 = 26986075409;
    static constexpr int64_t PiHalf = 6746518852;
    static constexpr int64_t E = 11674931555;
    static constexpr int64_t MinValue = INT64_MIN;
    static constexpr int64_t MaxValue = INT64_MAX;

    /// The exact product rounded down, reduced to 64 bits.
    static constexpr int64_t Mul(int64_t a, int64_t b) { return int64_t(static_cast<__int128>(a) * b >> Shift); }
    static constexpr int64_t Mod(int64_t a, int64_t b) { return Remainder(a, b); }

    static int64_t DivFastest(int64_t a, int64_t b);
    static int64_t RcpFastest(int64_t x);
    static int64_t SqrtFastest(int64_t x);
    static int64_t RSqrtFastest(int64_t x);

    static int64_t Exp2Fastest(int64_t x);
    static int64_t ExpFastest(int64_t x);
    static int64_t LogFastest(int64_t x);
    static int64_t Log2Fastest(int64_t x);
    static int64_t PowFastest(int64_t x, int64_t exponent);

    static int64_t SinFastest(int64_t x);
    static int64_t TanFastest(int64_t x);
    static int64_t Atan2Fastest(int64_t y, int64_t x);
    static int64_t AsinFastest(int64_t x);
    static int64_t AcosFastest(int64_t x);

    /// Five decimals: "-0.50000".
    static std::string ToString(int64_t v);
};

} // namespace Support
