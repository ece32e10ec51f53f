/*
 * Walks through a borrowed span of bytes with two pointers, the next byte and the end. A read
 * first compares its size with what is left, and throws before the position moves if that is too
 * little. Nothing in the data is checked beyond that, so the caller must know which type comes
 * next.
 */
#pragma once

#include "Networking/Eva/Utils.h"
#include "Support/Exception.h"

#include <bit>
#include <cstdint>
#include <cstring>
#include <span>
#include <string_view>

namespace Networking {

using Support::ProtocolException;

/// The data end within a value.
DEFINE_EXCEPTION(EndOfBufferException, ProtocolException);

/// Reads numbers and texts from received bytes, never past their end.
class EvaBufferReader {
public:
    // Both pointers are null, so no bytes are left and reading a number throws.
    EvaBufferReader() = default;
    explicit EvaBufferReader(std::span<const uint8_t> buffer) : _next(buffer.data()), _end(_next + buffer.size()) { }

    uint8_t ReadByte() { return Read<uint8_t>("byte"); }
    int16_t ReadInt16() { return Read<int16_t>("short"); }
    uint16_t ReadUInt16() { return Read<uint16_t>("ushort"); }
    int32_t ReadInt32() { return Read<int32_t>("int"); }
    int64_t ReadInt64() { return Read<int64_t>("long"); }
    // The bytes are swapped while they are still an integer, because the double is big-endian,
    // unlike the other numbers.
    double ReadDouble() { return std::bit_cast<double>(Utils::ReverseEndianness(Read<uint64_t>("double"))); }

    /// The text points into the buffer.
    std::string_view ReadString(int length)
    {
        if (_end - _next < length) [[unlikely]]
            ThrowEndOfString(length);
        const std::string_view text(reinterpret_cast<const char*>(_next), size_t(length));
        _next += length;
        return text;
    }

private:
    template <typename T> T Read(const char* what)
    {
        static_assert(std::endian::native == std::endian::little);
        if (size_t(_end - _next) < sizeof(T)) [[unlikely]]
            ThrowEnd(what);
        T value;
        // A value may start at an odd address, where reading through a cast pointer would be
        // undefined.
        std::memcpy(&value, _next, sizeof(T));
        _next += sizeof(T);
        return value;
    }

    [[noreturn]] static void ThrowEnd(const char* what);
    [[noreturn]] static void ThrowEndOfString(int length);

    const uint8_t* _next = nullptr;
    const uint8_t* _end = nullptr;
};

} // namespace Networking
