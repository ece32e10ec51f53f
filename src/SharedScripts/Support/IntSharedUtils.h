#pragma once

#include <algorithm>
#include <bit>
#include <cstdint>

namespace Support {

class IntSharedUtils {
public:
    // For amounts that players own, pay and collect. They stop at the smallest and largest number: if they wrapped, a
    // gain could take everything away.

    static constexpr int Add(int a, int b) { return Limit(int64_t(a) + b); }
    static constexpr int Multiply(int a, int b) { return Limit(int64_t(a) * b); }

    /// -1, 0 or 1.
    static constexpr int Compare(int a, int b) { return (a > b) - (a < b); }

    // Bits are counted from the lowest, modulo 32.

    static constexpr int SetNthBit(int value, int n) { return int(uint32_t(value) | 1u << (n & 31)); }
    static constexpr bool CheckNthBit(int value, int n) { return uint32_t(value) >> (n & 31) & 1; }
    static constexpr int CountSetBits(int value) { return std::popcount(uint32_t(value)); }

private:
    static constexpr int Limit(int64_t value) { return int(std::clamp<int64_t>(value, INT32_MIN, INT32_MAX)); }
};

} // namespace Support
