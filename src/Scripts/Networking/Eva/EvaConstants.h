#pragma once

#include <cstdint>

namespace Networking {

/// The byte in front of each value tells its type. Integers are little-endian, the double alone is big-endian, and
/// lengths count the bytes of UTF-8.
struct Eva1Constants {
    static constexpr uint8_t TypeNull = 0;
    static constexpr uint8_t TypeFalse = 1;
    static constexpr uint8_t TypeTrue = 2;
    static constexpr uint8_t TypeByte = 3;
    static constexpr uint8_t TypeInt16 = 4;
    static constexpr uint8_t TypeInt32 = 5;
    static constexpr uint8_t TypeInt64 = 6;
    static constexpr uint8_t TypeDouble = 7;
    /// With a length of one byte.
    static constexpr uint8_t TypeShortString = 8;
    /// With a length of two bytes.
    static constexpr uint8_t TypeLongString = 9;
    static constexpr uint8_t TypeArray = 10;
    static constexpr uint8_t TypeObject = 11;
    /// Closes an array or an object.
    static constexpr uint8_t TypeEndOfData = 255;

    static constexpr int MaxKeyLength = 127;
};

/// The server's format. It sends a key in full only once on a connection, and a short string only once in a message.
struct Eva3Constants : Eva1Constants {
    /// With an index of two bytes.
    static constexpr uint8_t TypeKnownShortString = 12;
    /// Closes an array.
    static constexpr uint8_t TypeEndOfData = 15;
    static constexpr uint8_t TypeMask = 15;

    /// Closes an object, in place of a key.
    static constexpr uint8_t KeyEndOfData = 0;
    static constexpr uint8_t KnownKeyFlag = 1;

    static constexpr int MaxKnownKeyIndex = 2047;
    static constexpr int MaxKnownShortStringIndex = 65535;
};

} // namespace Networking
