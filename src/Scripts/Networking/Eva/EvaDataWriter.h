#pragma once

#include "Networking/Eva/EvaBufferWriter.h"
#include "Networking/Eva/EvaConstants.h"
#include "Support/Json/DataStream.h"
#include "Support/Json/ValueType.h"

#include <bit>
#include <cstring>

namespace Networking {

/// What writing both formats has in common.
class EvaDataWriter : public Support::IDataWriter {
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
            WritePlain(Eva::TypeByte, int8_t(value));
        else if (value == int16_t(value))
            WritePlain(Eva::TypeInt16, int16_t(value));
        else if (value == int32_t(value))
            WritePlain(Eva::TypeInt32, int32_t(value));
        else
            WritePlain(Eva::TypeInt64, value);
    }
    void WriteDouble(double value) final
    {
        WritePlain(Eva::TypeDouble, __builtin_bswap64(std::bit_cast<uint64_t>(value)));
    }
    void BeginArray() final { WriteType(Eva::TypeArray); }
    void BeginArrayElement() final { }
    void EndArrayElement() final { }
    void BeginObject() final { WriteType(Eva::TypeObject); }
    void EndObjectField() final { }

protected:
    using Eva = Eva1Constants;

    explicit EvaDataWriter(EvaBufferWriter& output) : _output(output) { }

    /// Hands the writer to the serializer as the class that it is.
    virtual void WriteRoot(const Support::ValueType& type, const void* data, bool skipObjectPrefix) = 0;

    void WriteByte(uint8_t value)
    {
        uint8_t* const next = _output.Reserve(1);
        *next = value;
        _output.Commit(next + 1);
    }
    void WriteType(uint8_t type) { WriteByte(TakeTypeByte(type)); }

    template <typename T> void WritePlain(uint8_t type, T value)
    {
        static_assert(std::endian::native == std::endian::little);
        uint8_t* const next = _output.Reserve(1 + sizeof(T));
        *next = TakeTypeByte(type);
        std::memcpy(next + 1, &value, sizeof(T));
        _output.Commit(next + 1 + sizeof(T));
    }

    void WriteText(std::string_view text)
    {
        uint8_t* const next = _output.Reserve(text.size());
        std::memcpy(next, text.data(), text.size());
        _output.Commit(next + text.size());
    }
    void WriteShortString(std::string_view text)
    {
        WritePlain(Eva::TypeShortString, uint8_t(text.size()));
        WriteText(text);
    }
    void WriteLongString(std::string_view text)
    {
        if (text.size() > UINT16_MAX) [[unlikely]]
            ThrowTooLongString(text);
        WritePlain(Eva::TypeLongString, uint16_t(text.size()));
        WriteText(text);
    }

    /// The format would have room for one more.
    static constexpr size_t LongestShortString = 254;

    static void CheckKey(std::string_view name)
    {
        if (name.size() > size_t(Eva::MaxKeyLength)) [[unlikely]]
            ThrowTooLongKey(name);
    }

    /// What the key in front has put into the next value's type byte.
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

    EvaBufferWriter& _output;
};

} // namespace Networking
