#pragma once

#include <bit>
#include <cstdint>

namespace Support {

class IntSharedUtils {
public:
    /// -1, 0 or 1.
    static constexpr int Compare(int a, int b) { return (a > b) - (a < b); }

    // Bits are counted from the lowest, modulo 32.

    static constexpr int SetNthBit(int value, int n) { return int(uint32_t(value) | 1u << (n & 31)); }
    static constexpr bool CheckNthBit(int value, int n) { return uint32_t(value) >> (n & 31) & 1; }
    static constexpr int CountSetBits(int value) { return std::popcount(uint32_t(value)); }
};

} // namespace Support
