#pragma once

#include "Support/BsonObjectId.h"
#include "Support/FixVector2.h"
#include "Support/Json/DataStream.h"
#include "Support/Json/JsonInfo.h"
#include "Support/QorLog.h"
#include "Support/Text.h"

#include <bitset>

namespace Support {

/// The name of a type in messages.
std::string NameOf(const ValueType& type);

/// The value's class table where it is a record or refers to one, else null.
const JsonInfo* RecordInfoOf(const ValueType& type);

/// The key of a record that lies in a table, read from the member that holds it.
const void* FindKey(
    const ValueType& itemType, const void* item, std::string_view keyFieldName, const ValueType& keyType);

[[noreturn]] void ThrowMissingFields(
    const JsonInfo& info, const void* object, int received, const std::bitset<256>& seen);
void CallAfterRead(const JsonInfo& info, void* object);

/// Builds values from a stream. A decoder that is a final class of its own instantiates this with itself, which saves
/// the virtual calls.
template <typename Reader> class ValueReader {
public:
    explicit ValueReader(Reader& reader) : _reader(reader) { }

    /// With assumeObject the root is an object whose opening was never written.
    void ReadRoot(const ValueType& type, void* value, bool assumeObject)
    {
        if (assumeObject)
            ReadOpenObject(type, value);
        else
            Read(type, value, _reader.ReadType());
    }

private:
    class Item;

    /// Reads a value whose node kind was read already.
    void Read(const ValueType& type, void* value, DataNodeType nodeType, std::string_view keyFieldName = {});
    /// Reads an object whose opening was consumed or never written.
    void ReadOpenObject(const ValueType& type, void* value);
    void ReadNull(const ValueType& type, void* value);
    void ReadInt(const ValueType& type, void* value);
    void ReadFloat(const ValueType& type, void* value);
    void ReadString(const ValueType& type, void* value);
    void ReadArray(const ValueType& type, void* value, std::string_view keyFieldName);
    void ReadVector(FixVector2& vector);
    void ReadTable(const ValueType& type, void* value);
    void ReadQueue(const ValueType& type, void* value);
    /// Reads a record into the given object, or into a new one that it returns when there is none.
    AnyRef ReadRecord(const JsonInfo& declared, void* object);
    void ReadField(const JsonFieldInfo& field, void* object);
    void Skip(const JsonInfo& info);

    /// A failure below a member is reported with the member's name.
    template <typename Action> void Guard(std::string_view name, Action action)
    {
        try {
            action();
        } catch (...) {
            throw ProtocolException(
                "Unexpected exception reading value for key " + std::string(name), std::current_exception());
        }
    }

    template <typename T> static T& As(void* value) { return *static_cast<T*>(value); }

    Reader& _reader;
    int _depth = 0;
};

/// Reads one item for a set or table.
template <typename Reader> class ValueReader<Reader>::Item final : public ItemReader {
public:
    Item(ValueReader& reader, const ValueType& type, DataNodeType nodeType, std::string_view name)
        : _reader(reader), _type(type), _nodeType(nodeType), _name(name)
    {
    }

    void Read(void* item) override { _reader.Read(_type, item, _nodeType); }
    std::string_view Name() const override { return _name; }
    const void* KeyOf(const void* item, const ValueType& keyType) const override
    {
        return FindKey(_type, item, _name, keyType);
    }

private:
    ValueReader& _reader;
    const ValueType& _type;
    DataNodeType _nodeType;
    std::string_view _name;
};

template <typename Reader>
void ValueReader<Reader>::Read(const ValueType& type, void* value, DataNodeType nodeType, std::string_view keyFieldName)
{
    if (type.Kind == ValueKind::Optional && nodeType != DataNodeType::Null)
        return Read(*type.Element, type.Emplace(value), nodeType, keyFieldName);
    switch (nodeType) {
    case DataNodeType::Null:
        return ReadNull(type, value);
    case DataNodeType::Boolean: {
        const bool read = _reader.ReadBoolean();
        if (type.Kind != ValueKind::Bool)
            throw InvalidCastException("Received boolean when expecting " + NameOf(type));
        As<bool>(value) = read;
        return;
    }
    case DataNodeType::Int:
        return ReadInt(type, value);
    case DataNodeType::Float:
        return ReadFloat(type, value);
    case DataNodeType::String:
        return ReadString(type, value);
    case DataNodeType::Object:
        if (_reader.CurrentType() == DataNodeType::Object)
            _reader.ReadObjectStart();
        return ReadOpenObject(type, value);
    case DataNodeType::Array:
        if (_reader.CurrentType() == DataNodeType::Array)
            _reader.ReadArrayStart();
        return ReadArray(type, value, keyFieldName);
    case DataNodeType::EndOfData:
        break;
    }
    throw ProtocolException("Unknown node type EndOfData");
}

template <typename Reader> void ValueReader<Reader>::ReadNull(const ValueType& type, void* value)
{
    _reader.ReadNull();
    switch (type.Kind) {
    case ValueKind::Reference:
        return type.Assign(value, {});
    case ValueKind::Optional:
        return type.Reset(value);
    case ValueKind::ConfigId:
        As<ConfigId>(value) = ConfigId();
        return;
    case ValueKind::InstanceId:
        As<InstanceId>(value) = InstanceId();
        return;
    case ValueKind::ObjectId:
        As<BsonObjectId>(value) = BsonObjectId();
        return;
    case ValueKind::Record:
        return;
    case ValueKind::List:
    case ValueKind::Set:
    case ValueKind::Dictionary:
        return type.Clear(value);
    case ValueKind::Queue:
        *type.OldestIndex(value) = 0;
        return type.Element->Clear(type.QueueItems(value));
    case ValueKind::String:
        return As<std::string>(value).clear();
    case ValueKind::PersonalText:
        return type.SetText(value, "");
    default:
        throw InvalidCastException("Received null when expecting " + NameOf(type));
    }
}

template <typename Reader> void ValueReader<Reader>::ReadInt(const ValueType& type, void* value)
{
    const int64_t number = _reader.ReadInt();
    switch (type.Kind) {
    case ValueKind::Int64:
        As<int64_t>(value) = number;
        return;
    case ValueKind::Int32:
        As<int>(value) = int(number);
        return;
    case ValueKind::Enum:
        return SetEnumNumber(value, int(number));
    case ValueKind::Float:
        As<float>(value) = float(number);
        return;
    case ValueKind::Fix:
        As<Fix>(value) = Fix::FromRaw(number);
        return;
    case ValueKind::InstanceId:
        As<InstanceId>(value) = number != 0 ? InstanceId(number) : InstanceId();
        return;
    default:
        throw ProtocolException("Received integer when expecting " + NameOf(type));
    }
}

template <typename Reader> void ValueReader<Reader>::ReadFloat(const ValueType& type, void* value)
{
    const float number = float(_reader.ReadFloat());
    if (type.Kind != ValueKind::Float)
        throw InvalidCastException("Received float when expecting " + NameOf(type));
    As<float>(value) = number;
}

template <typename Reader> void ValueReader<Reader>::ReadString(const ValueType& type, void* value)
{
    const std::string_view text = _reader.ReadString();
    switch (type.Kind) {
    case ValueKind::String:
        As<std::string>(value) = text;
        return;
    case ValueKind::Enum: {
        const std::optional<int> number = type.Names().Parse(text);
        if (!number)
            throw ArgumentException("Requested value '" + std::string(text) + "' was not found.");
        return SetEnumNumber(value, *number);
    }
    case ValueKind::ObjectId:
        As<BsonObjectId>(value) = BsonObjectId(std::string(text));
        return;
    case ValueKind::PersonalText:
        return type.SetText(value, std::string(text));
    case ValueKind::ConfigId:
        As<ConfigId>(value) = text.empty() ? ConfigId() : ConfigId(std::string(text));
        return;
    default:
        throw ProtocolException("Received string when expecting " + NameOf(type));
    }
}

template <typename Reader> void ValueReader<Reader>::ReadOpenObject(const ValueType& type, void* value)
{
    if (++_depth > MaxDataDepth)
        throw ProtocolException("The data is nested too deeply");
    switch (type.Kind) {
    case ValueKind::Dictionary:
        ReadTable(type, value);
        break;
    case ValueKind::Queue:
        ReadQueue(type, value);
        break;
    case ValueKind::Record:
        ReadRecord(type.Info(), value);
        break;
    case ValueKind::Reference:
        type.Assign(value, ReadRecord(type.Element->Info(), nullptr));
        break;
    case ValueKind::Optional:
        --_depth;
        return ReadOpenObject(*type.Element, type.Emplace(value));
    default:
        throw ProtocolException("Received object when expecting " + NameOf(type));
    }
    --_depth;
}

template <typename Reader> AnyRef ValueReader<Reader>::ReadRecord(const JsonInfo& declared, void* object)
{
    const JsonInfo* info = &declared;
    std::bitset<256> seen;
    int received = 0;
    if (declared.HasTypeTag()) {
        const JsonFieldInfo& tag = declared.Fields[0];
        const std::optional<std::string_view> name = _reader.CurrentKey();
        if (!name)
            throw ProtocolException("Expected type tag key but got nothing");
        if (*name != tag.Name) {
            throw ProtocolException(
                "Expected type tag field " + std::string(tag.Name) + " but got " + std::string(*name) + " instead");
        }
        Guard(tag.Name, [&] {
            std::string text;
            int number = 0;
            void* const value = tag.Type->Kind == ValueKind::String ? static_cast<void*>(&text) : &number;
            Read(*tag.Type, value, _reader.CurrentType());
            info = &declared.ByTag(value);
        });
        seen.set(0);
        received = 1;
    }

    AnyRef created;
    if (!object) {
        if (!info->Create)
            throw Exception("Missing empty constructor for type " + std::string(info->ClassName) + " / "
                + std::string(declared.ClassName));
        created = info->Create();
        object = created.Object;
    } else if (info != &declared) {
        throw InvalidCastException(
            "Received " + std::string(info->ClassName) + " when expecting " + std::string(declared.ClassName));
    }

    // Members nearly always come in the order of the table.
    const int count = info->Fields.Count();
    int next = received;
    while (const std::optional<std::string_view> name = _reader.CurrentKey()) {
        int index = 0;
        while (index < count && info->Fields.data()[(next + index) % count].Name != *name)
            ++index;
        if (index == count) {
            Skip(*info);
            continue;
        }
        index = (next + index) % count;
        next = index + 1;
        const JsonFieldInfo& field = info->Fields[index];
        received += !field.Options.IsOptional && !seen.test(size_t(index));
        seen.set(size_t(index));
        Guard(field.Name, [&] { ReadField(field, object); });
    }
    if (received != info->MandatoryFieldCount)
        ThrowMissingFields(*info, object, received, seen);
    CallAfterRead(*info, object);
    return created;
}

template <typename Reader> void ValueReader<Reader>::ReadField(const JsonFieldInfo& field, void* object)
{
    auto read = [&](void* value) { Read(*field.Type, value, _reader.CurrentType(), field.Options.ItemKeyFieldName); };
    if (!field.IsAccessor())
        return read(field.In(object));
    if (!field.Store)
        return _reader.SkipCurrentValue();
    using Action = decltype(read);
    field.Store(
        object, [](void* context, void* value) { (*static_cast<Action*>(context))(value); }, &read);
}

template <typename Reader> void ValueReader<Reader>::Skip(const JsonInfo& info)
{
    const std::string name(*_reader.CurrentKey());
    try {
        _reader.SkipCurrentValue();
    } catch (...) {
        QorLog::Error("Skip failed for " + std::string(info.ClassName) + "/" + name);
        throw;
    }
}

template <typename Reader> void ValueReader<Reader>::ReadTable(const ValueType& type, void* value)
{
    if (type.Key->Kind != ValueKind::String)
        throw Exception("Only strings can be used as keys without MappedBy attribute");
    type.Clear(value);
    while (const std::optional<std::string_view> key = _reader.CurrentKey()) {
        const std::string name(*key);
        Guard(name, [&] {
            Item item(*this, *type.Element, _reader.CurrentType(), name);
            type.Insert(value, item, false);
        });
    }
}

template <typename Reader> void ValueReader<Reader>::ReadQueue(const ValueType& type, void* value)
{
    while (const std::optional<std::string_view> key = _reader.CurrentKey()) {
        if (*key == "oldestIndex")
            *type.OldestIndex(value) = int(_reader.ReadInt());
        else if (*key == "items")
            Read(*type.Element, type.QueueItems(value), _reader.CurrentType());
        else
            _reader.SkipCurrentValue();
    }
}

template <typename Reader>
void ValueReader<Reader>::ReadArray(const ValueType& type, void* value, std::string_view keyFieldName)
{
    if (++_depth > MaxDataDepth)
        throw ProtocolException("The data is nested too deeply");
    const JsonInfo* itemInfo = type.Kind == ValueKind::Dictionary ? RecordInfoOf(*type.Element) : nullptr;
    const bool isMapped = itemInfo && !keyFieldName.empty() && itemInfo->Find(keyFieldName);
    if (type.Kind == ValueKind::FixVector2) {
        ReadVector(As<FixVector2>(value));
    } else if (type.Kind == ValueKind::List) {
        type.Clear(value);
        for (DataNodeType item = _reader.ReadType(); item != DataNodeType::EndOfData; item = _reader.ReadType())
            Read(*type.Element, type.Append(value), item);
    } else if (type.Kind == ValueKind::Set || isMapped) {
        type.Clear(value);
        for (DataNodeType next = _reader.ReadType(); next != DataNodeType::EndOfData; next = _reader.ReadType()) {
            Item item(*this, *type.Element, next, keyFieldName);
            type.Insert(value, item, isMapped);
        }
    } else {
        throw ProtocolException(
            "Received array when expecting " + NameOf(type) + " (key field name: '" + std::string(keyFieldName) + "')");
    }
    --_depth;
}

template <typename Reader> void ValueReader<Reader>::ReadVector(FixVector2& vector)
{
    Fix x;
    Fix y;
    Read(ValueTypeOf<Fix>, &x, _reader.ReadType());
    Read(ValueTypeOf<Fix>, &y, _reader.ReadType());
    if (_reader.ReadType() != DataNodeType::EndOfData)
        throw ProtocolException("Wrong array length for " + NameOf(ValueTypeOf<FixVector2>));
    vector = FixVector2(x, y);
}

} // namespace Support
