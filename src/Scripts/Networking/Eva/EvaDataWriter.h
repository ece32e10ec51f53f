#pragma once

#include "Networking/Eva/EvaBufferWriter.h"
#include "Networking/Eva/EvaConstants.h"
#include "Networking/Eva/Utils.h"
#include "Support/Json/DataStream.h"
#include "Support/Json/ValueType.h"

#include <bit>

namespace Networking {

/// What the writers of both formats share.
class EvaDataWriter : public Support::IDataWriter, public EvaBufferWriter {
public:
    /// Writes anything that the serializer knows. A message has no object prefix.
    template <typename T> void Write(const T& data, bool skipObjectPrefix = false)
    {
        WriteRoot(Support::ValueTypeOf<T>, &data, skipObjectPrefix);
    }

    void WriteNull() final { WriteType(Eva::TypeNull); }
    void WriteBool(bool value) final { WriteType(value ? Eva::TypeTrue : Eva::TypeFalse); }
    void WriteNumber(int64_t value) final
    {
        // The smallest type that holds it.
        if (value == int8_t(value))
            WriteNumberAs(Eva::TypeByte, int8_t(value));
        else if (value == int16_t(value))
            WriteNumberAs(Eva::TypeInt16, int16_t(value));
        else if (value == int32_t(value))
            WriteNumberAs(Eva::TypeInt32, int32_t(value));
        else
            WriteNumberAs(Eva::TypeInt64, value);
    }
    void WriteDouble(double value) final
    {
        WriteNumberAs(Eva::TypeDouble, Utils::ReverseEndianness(std::bit_cast<uint64_t>(value)));
    }
    void BeginArray() final { WriteType(Eva::TypeArray); }
    void BeginArrayElement() final { }
    void EndArrayElement() final { }
    void BeginObject() final { WriteType(Eva::TypeObject); }
    void EndObjectField() final { }

protected:
    using Eva = Eva1Constants;

    using EvaBufferWriter::EvaBufferWriter;

    /// Passes the writer to the serializer as its concrete class, which spares virtual calls.
    virtual void WriteRoot(const Support::ValueType& type, const void* data, bool skipObjectPrefix) = 0;

    void WriteType(uint8_t type) { WriteByte(TakeTypeByte(type)); }
    template <typename T> void WriteNumberAs(uint8_t type, T number) { WriteByteAnd(TakeTypeByte(type), number); }
    void WriteShortString(std::string_view text)
    {
        WriteNumberAs(Eva::TypeShortString, uint8_t(text.size()));
        WriteText(text);
    }
    void WriteLongString(std::string_view text)
    {
        if (text.size() > UINT16_MAX) [[unlikely]]
            ThrowTooLongString(text);
        WriteNumberAs(Eva::TypeLongString, uint16_t(text.size()));
        WriteText(text);
    }

    /// The format itself would allow 255.
    static constexpr size_t LongestShortString = 254;

    static void CheckKey(std::string_view name)
    {
        if (name.size() > size_t(Eva::MaxKeyLength)) [[unlikely]]
            ThrowTooLongKey(name);
    }

    /// Bits of the key's index that go into the next type byte.
    uint8_t _keyBits = 0;

private:
    uint8_t TakeTypeByte(uint8_t type)
    {
        const uint8_t byte = type | _keyBits;
        _keyBits = 0;
        return byte;
    }

    [[noreturn]] static void ThrowTooLongString(std::string_view text);
    [[noreturn]] static void ThrowTooLongKey(std::string_view name);
};

} // namespace Networking
