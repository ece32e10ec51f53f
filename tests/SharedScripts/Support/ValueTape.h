/*
 * Keeps a value stream in one byte string, so that tests can write, inspect and read it without a
 * real transport. Each node is a type byte followed by its payload, and object keys are plain
 * string nodes before their values. Reading goes in two steps: ReadType or CurrentKey moves to a
 * node and stores its type, then the matching Read method checks that type and takes the payload.
 */
#pragma once

#include "Support/Exception.h"
#include "Support/Json/DataStream.h"

#include <cstring>
#include <string>

/// A simple value stream: nodes in memory, one after the other.
class ValueTape final : public Support::IDataWriter, public Support::IDataStreamReader {
public:
    using Type = Support::DataNodeType;

    std::string Bytes;

    // Resets the reading side only; the bytes stay.
    void Rewind()
    {
        _position = 0;
        _current = Type::Null;
        _hasKey = false;
    }

    void WriteNull() override { Put(Type::Null); }
    void WriteNumber(int64_t value) override { PutPlain(Type::Int, value); }
    void WriteBool(bool value) override { PutPlain(Type::Boolean, value); }
    // A text is stored as its type, a 32-bit length and its bytes, so "abc" takes 1 + 4 + 3 = 8
    // bytes.
    void WriteString(std::string_view value) override
    {
        PutPlain(Type::String, uint32_t(value.size()));
        Bytes.append(value);
    }
    void WriteDouble(double value) override { PutPlain(Type::Float, value); }
    void BeginArray() override { Put(Type::Array); }
    // Arrays and objects end with the same node, so one check finds the end of either.
    void EndArray() override { Put(Type::EndOfData); }
    void BeginArrayElement() override { }
    void EndArrayElement() override { }
    void BeginObject() override { Put(Type::Object); }
    void EndObject() override { Put(Type::EndOfData); }
    void BeginObjectField(std::string_view name) override { WriteString(name); }
    void EndObjectField() override { }

    Type CurrentType() const override { return _current; }
    Type ReadType() override
    {
        _hasKey = false;
        return _current = Type(Take<uint8_t>());
    }
    void ReadNull() override { Expect(Type::Null); }
    bool ReadBoolean() override
    {
        Expect(Type::Boolean);
        return Take<bool>();
    }
    int64_t ReadInt() override
    {
        Expect(Type::Int);
        return Take<int64_t>();
    }
    double ReadFloat() override
    {
        Expect(Type::Float);
        return Take<double>();
    }
    std::string_view ReadString() override
    {
        Expect(Type::String);
        return TakeText();
    }
    void ReadObjectStart() override { Expect(Type::Object); }
    void ReadArrayStart() override { Expect(Type::Array); }
    // Reads the key and the type of its value on the first call, then returns the same key until
    // the value is read or skipped. Returns nullopt at the end of the object.
    std::optional<std::string_view> CurrentKey() override
    {
        if (!_hasKey) {
            if (ReadType() == Type::EndOfData)
                return std::nullopt;
            _key = TakeText();
            ReadType();
            _hasKey = true;
        }
        return _key;
    }
    // Skips the current value with all it contains. For [1,[2]] the depth goes 1, 1, 2, 2, 1, 0,
    // and the loop stops at the matching end. A plain value leaves it at 0 and takes one round.
    // Keys inside objects are skipped as strings.
    void SkipCurrentValue() override
    {
        int depth = 0;
        do {
            switch (_current) {
            case Type::Boolean:
                Take<bool>();
                break;
            case Type::Int:
                Take<int64_t>();
                break;
            case Type::Float:
                Take<double>();
                break;
            case Type::String:
                TakeText();
                break;
            case Type::Object:
            case Type::Array:
                ++depth;
                break;
            case Type::EndOfData:
                --depth;
                break;
            case Type::Null:
                break;
            }
            // Lets CurrentKey move on to the next member.
            _hasKey = false;
        } while (depth > 0 && (ReadType(), true));
    }

private:
    void Put(Type type) { Bytes += char(type); }
    template <typename T> void PutPlain(Type type, T value)
    {
        char node[1 + sizeof(T)] = {char(type)};
        // Copies in the byte order of the machine, which suffices because the same process reads
        // it back. Take copies too, as the values are not aligned.
        std::memcpy(node + 1, &value, sizeof(T));
        Bytes.append(node, sizeof(node));
    }
    template <typename T> T Take()
    {
        if (_position + sizeof(T) > Bytes.size())
            throw Support::ProtocolException("End of data");
        T value;
        std::memcpy(&value, Bytes.data() + _position, sizeof(T));
        _position += sizeof(T);
        return value;
    }
    // The view points into Bytes, so writing more to the tape can invalidate it and the stored
    // key.
    std::string_view TakeText()
    {
        const auto size = Take<uint32_t>();
        if (_position + size > Bytes.size())
            throw Support::ProtocolException("End of data");
        const std::string_view text(Bytes.data() + _position, size);
        _position += size;
        return text;
    }
    // Checks the type that was already read and does not move. Clearing the flag marks the pending
    // key as used.
    void Expect(Type type)
    {
        if (_current != type)
            throw Support::ProtocolException("Another node is pending");
        _hasKey = false;
    }

    size_t _position = 0;
    Type _current = Type::Null;
    bool _hasKey = false;
    std::string_view _key;
};
