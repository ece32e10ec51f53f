/*
 * Reverses the byte order of 32-bit and 64-bit unsigned values, also in constant expressions.
 */
#pragma once

#include <cstdint>

namespace Networking {

struct Utils {
    static constexpr uint32_t ReverseEndianness(uint32_t value) { return __builtin_bswap32(value); }
    static constexpr uint64_t ReverseEndianness(uint64_t value) { return __builtin_bswap64(value); }
};

} // namespace Networking
