#pragma once

#include "Support/BsonObjectId.h"
#include "Support/FixVector2.h"
#include "Support/Json/JsonInfo.h"

namespace Support {

/// Whether a value is none.
bool IsAbsent(const ValueType& type, const void* value);

/// Whether a plain value equals zero; never for texts, containers and records.
bool IsZero(const ValueType& type, const void* value);

/// Calls use with the value of a member, wherever it comes from.
template <typename Use> void VisitField(const JsonFieldInfo& field, const void* object, Use use)
{
    if (!field.IsAccessor())
        return use(field.In(object));
    field.Visit(
        object, [](void* context, const void* value) { (*static_cast<Use*>(context))(value); }, &use);
}

/// Takes values apart for a writer. An encoder that is a final class of its own instantiates this with itself, which
/// saves the virtual calls.
template <typename Writer> class ValueWriter {
public:
    explicit ValueWriter(Writer& writer) : _writer(writer) { }

    /// Without its prefix an object is a mere row of fields, closed by its end.
    void WriteRoot(const ValueType& type, const void* value, bool skipObjectPrefix);
    void Write(const ValueType& type, const void* value, const JsonOptions& options = {});

private:
    void WriteRecord(const JsonInfo& info, const void* object, bool skipObjectPrefix);
    void WriteField(const JsonFieldInfo& field, const void* value);
    void WriteItems(const ValueType& container, const void* value, const JsonOptions& options);
    void WriteEntries(const ValueType& table, const void* value, const JsonOptions& options);
    void WriteQueue(const ValueType& queue, const void* value, const JsonOptions& options);
    void WriteVector(const FixVector2& vector);

    template <typename T> static const T& As(const void* value) { return *static_cast<const T*>(value); }

    Writer& _writer;
};

template <typename Writer>
void ValueWriter<Writer>::WriteRoot(const ValueType& type, const void* value, bool skipObjectPrefix)
{
    if (skipObjectPrefix && type.Kind == ValueKind::Record)
        return WriteRecord(type.Info().ConcreteInfo(value), value, true);
    if (skipObjectPrefix && type.Kind == ValueKind::Reference && type.Target(value))
        return WriteRoot(*type.Element, type.Target(value), true);
    Write(type, value);
}

template <typename Writer>
void ValueWriter<Writer>::Write(const ValueType& type, const void* value, const JsonOptions& options)
{
    switch (type.Kind) {
    case ValueKind::Int64:
        return _writer.WriteNumber(As<int64_t>(value));
    case ValueKind::Int32:
        return _writer.WriteNumber(As<int>(value));
    case ValueKind::Bool:
        return _writer.WriteBool(As<bool>(value));
    case ValueKind::Float:
        return _writer.WriteDouble(As<float>(value));
    case ValueKind::String:
        return _writer.WriteString(As<std::string>(value));
    case ValueKind::PersonalText:
        return _writer.WriteString(type.Text(value));
    case ValueKind::Fix:
        return _writer.WriteNumber(As<Fix>(value).GetRaw());
    case ValueKind::FixVector2:
        return WriteVector(As<FixVector2>(value));
    case ValueKind::Enum: {
        const int number = EnumNumber(value);
        if (options.EnumAsInt)
            return _writer.WriteNumber(number);
        const EnumInfo::Member* member = type.Names().Find(number);
        return _writer.WriteString(member ? member->Name : std::to_string(number));
    }
    case ValueKind::List:
        return WriteItems(type, value, options);
    case ValueKind::Set:
        return WriteItems(type, value, options);
    case ValueKind::Dictionary:
        return WriteEntries(type, value, options);
    case ValueKind::Queue:
        return WriteQueue(type, value, options);
    default:
        break;
    }
    if (IsAbsent(type, value))
        return _writer.WriteNull();
    switch (type.Kind) {
    case ValueKind::ConfigId:
        return _writer.WriteString(As<ConfigId>(value).ToString());
    case ValueKind::InstanceId:
        return _writer.WriteNumber(As<InstanceId>(value).ToLong());
    case ValueKind::ObjectId:
        return _writer.WriteString(As<BsonObjectId>(value).ToString());
    case ValueKind::Record:
        return WriteRecord(type.Info().ConcreteInfo(value), value, false);
    default:
        return Write(*type.Element, type.Target(value), options);
    }
}

template <typename Writer>
void ValueWriter<Writer>::WriteRecord(const JsonInfo& info, const void* object, bool skipObjectPrefix)
{
    if (!skipObjectPrefix)
        _writer.BeginObject();
    for (const JsonFieldInfo& field : info.Fields)
        VisitField(field, object, [&](const void* value) { WriteField(field, value); });
    _writer.EndObject();
}

template <typename Writer> void ValueWriter<Writer>::WriteField(const JsonFieldInfo& field, const void* value)
{
    if (IsAbsent(*field.Type, value)) {
        if (!field.Options.IsOptional)
            throw Exception("Cannot write null for mandatory field " + std::string(field.Name));
        return;
    }
    if (field.Options.IsOptional && IsZero(*field.Type, value))
        return;
    _writer.BeginObjectField(field.Name);
    Write(*field.Type, value, field.Options);
    _writer.EndObjectField();
}

template <typename Writer>
void ValueWriter<Writer>::WriteItems(const ValueType& container, const void* value, const JsonOptions& options)
{
    const ItemSpan items = container.Items(value);
    const JsonOptions itemOptions {.EnumAsInt = options.EnumAsInt};
    _writer.BeginArray();
    for (size_t i = 0; i < items.Count; ++i) {
        _writer.BeginArrayElement();
        Write(*container.Element, items.Data + i * items.Stride + container.ValueOffset, itemOptions);
        _writer.EndArrayElement();
    }
    _writer.EndArray();
}

template <typename Writer>
void ValueWriter<Writer>::WriteEntries(const ValueType& table, const void* value, const JsonOptions& options)
{
    if (!options.ItemKeyFieldName.empty())
        return WriteItems(table, value, options);
    if (table.Key->Kind != ValueKind::String)
        throw InvalidCastException("Only strings can be used as keys without MappedBy attribute");
    const ItemSpan entries = table.Items(value);
    const JsonOptions itemOptions {.EnumAsInt = options.EnumAsInt};
    _writer.BeginObject();
    for (size_t i = 0; i < entries.Count; ++i) {
        const char* entry = entries.Data + i * entries.Stride;
        _writer.BeginObjectField(As<std::string>(entry));
        Write(*table.Element, entry + table.ValueOffset, itemOptions);
        _writer.EndObjectField();
    }
    _writer.EndObject();
}

template <typename Writer>
void ValueWriter<Writer>::WriteQueue(const ValueType& queue, const void* value, const JsonOptions& options)
{
    void* const stored = const_cast<void*>(value);
    _writer.BeginObject();
    _writer.BeginObjectField("oldestIndex");
    _writer.WriteNumber(*queue.OldestIndex(stored));
    _writer.EndObjectField();
    _writer.BeginObjectField("items");
    WriteItems(*queue.Element, queue.QueueItems(stored), options);
    _writer.EndObjectField();
    _writer.EndObject();
}

template <typename Writer> void ValueWriter<Writer>::WriteVector(const FixVector2& vector)
{
    _writer.BeginArray();
    for (const int64_t raw : {vector.GetRawX(), vector.GetRawY()}) {
        _writer.BeginArrayElement();
        _writer.WriteNumber(raw);
        _writer.EndArrayElement();
    }
    _writer.EndArray();
}

} // namespace Support
