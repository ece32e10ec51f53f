#pragma once

#include "Support/Json/DataStream.h"
#include "Support/Json/JsonTree.h"
#include "Support/Json/ValueType.h"

namespace Support {

/// The one serializer of the system. It writes and reads any value that has a member table, as a JSON tree or as a
/// value stream, and computes the structural hash on which client and server must agree.
class JsonHandler {
public:
    template <typename T> static JsonDocument Write(const T& data) { return WriteTree(ValueTypeOf<T>, &data); }
    template <typename T> static void Write(IDataWriter& writer, const T& data, bool skipObjectPrefix = false)
    {
        WriteStream(writer, ValueTypeOf<T>, &data, skipObjectPrefix);
    }

    template <typename T> static T Read(const JsonValue& json)
    {
        T value {};
        ReadTree(ValueTypeOf<T>, &value, json);
        return value;
    }

    /// With assumeObject the root is an object whose opening was never written.
    template <typename T> static T ReadStream(IDataStreamReader& reader, bool assumeObject = false)
    {
        T value {};
        ReadStream(reader, ValueTypeOf<T>, &value, assumeObject);
        return value;
    }

    template <typename T> static uint32_t Hash(const T& data) { return Hash(ValueTypeOf<T>, &data); }

    // The same for a type that is known only at run time.
    static JsonDocument WriteTree(const ValueType& type, const void* data);
    static void WriteStream(IDataWriter& writer, const ValueType& type, const void* data, bool skipObjectPrefix);
    static void ReadTree(const ValueType& type, void* data, const JsonValue& json);
    static void ReadStream(IDataStreamReader& reader, const ValueType& type, void* data, bool assumeObject);
    static uint32_t Hash(const ValueType& type, const void* data);
};

} // namespace Support
