/*
 * Reads strings and object keys from a format that spells out each key behind its length.
 * CurrentKey also reads the type of the value that follows, and ReadString uses that type to
 * choose between a length of one byte and one of two.
 */
#pragma once

#include "Networking/Eva/EvaDataStreamReader.h"

namespace Networking {

/// Reads what Eva1DataWriter writes.
class Eva1DataStreamReader final : public EvaDataStreamReader {
public:
    Eva1DataStreamReader();

    std::string_view ReadString() override
    {
        _currentKey.reset();
        if (_evaType == Eva::TypeShortString)
            return _input.ReadString(_input.ReadByte());
        if (_evaType != Eva::TypeLongString) [[unlikely]]
            ThrowUnexpected("string");
        return _input.ReadString(_input.ReadUInt16());
    }
    std::optional<std::string_view> CurrentKey() override
    {
        // Asking again consumes no input until reading a value has reset the key.
        if (_currentKey) [[unlikely]]
            return _currentKey;
        const uint8_t size = _input.ReadByte();
        // No key is this long, so the same byte can serve as the end mark.
        if (size > Eva::MaxKeyLength)
            return EndObject(size);
        const std::string_view key = _input.ReadString(size);
        _evaType = _input.ReadByte();
        _currentKey = key;
        return key;
    }

private:
    static const NodeTypes Types;

    std::nullopt_t EndObject(uint8_t mark);
    void ReadRoot(const Support::ValueType& type, void* value, bool assumeObject) override;
};

} // namespace Networking
