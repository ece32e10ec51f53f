#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace Support {

/// MD5, for grouping and for device hashes; never for security.
class MD5Core {
public:
    static std::array<uint8_t, 16> GetHash(std::string_view input);
    /// 32 upper-case hexadecimal digits.
    static std::string GetHashString(std::string_view input);
};

class Sha256 {
public:
    static std::array<uint8_t, 32> Hash(std::span<const uint8_t> input);
};

/// Lower-case hexadecimal digits.
std::string ToHex(std::span<const uint8_t> bytes);

} // namespace Support
