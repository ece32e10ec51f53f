#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace Support {

/// The kind of a node in a value stream.
enum class DataNodeType { Null = 0, Boolean = 1, Int = 2, Float = 3, String = 4, Object = 5, Array = 6, EndOfData = 7 };

/// Takes a value apart into a sequence of calls, which an encoder turns into bytes or into a tree.
class IDataWriter {
public:
    virtual ~IDataWriter() = default;

    virtual void WriteNull() = 0;
    virtual void WriteNumber(int64_t value) = 0;
    virtual void WriteBool(bool value) = 0;
    virtual void WriteString(std::string_view value) = 0;
    virtual void WriteDouble(double value) = 0;
    virtual void BeginArray() = 0;
    virtual void EndArray() = 0;
    virtual void BeginArrayElement() = 0;
    virtual void EndArrayElement() = 0;
    virtual void BeginObject() = 0;
    virtual void EndObject() = 0;
    virtual void BeginObjectField(std::string_view name) = 0;
    virtual void EndObjectField() = 0;
};

/// Gives the nodes of a value stream one by one. The pending node is the one whose kind was read last; each read
/// operation consumes it and throws a ProtocolException when it is of another kind.
class IDataStreamReader {
public:
    virtual ~IDataStreamReader() = default;

    /// The kind of the pending node.
    virtual DataNodeType CurrentType() const = 0;

    /// Reads the kind of the next value: a root or the next element of an array, whose end gives EndOfData once.
    virtual DataNodeType ReadType() = 0;

    virtual void ReadNull() = 0;
    virtual bool ReadBoolean() = 0;
    virtual int64_t ReadInt() = 0;
    virtual double ReadFloat() = 0;
    /// The text is valid until the next call.
    virtual std::string_view ReadString() = 0;
    virtual void ReadObjectStart() = 0;
    virtual void ReadArrayStart() = 0;

    /// The name of the pending member, or none at the end of the object, which is then consumed. The name is valid
    /// until the member's value is read; asking again gives the same one until then.
    virtual std::optional<std::string_view> CurrentKey() = 0;

    /// Consumes the pending value with all that is nested in it.
    virtual void SkipCurrentValue() = 0;
};

/// Input that nests deeper than this is refused.
constexpr int MaxDataDepth = 200;

} // namespace Support
