/*
 * Fills C++ values from a decoder's stream, guided by the ValueType that describes each value.
 * Read picks the action by kind and hands arrays to ReadArray and objects to ReadOpenObject; these
 * come back to Read for every item or member, so the recursion follows the nesting of the data.
 * All methods share the decoder's position and the depth count. The kind of a node has to be taken
 * from the decoder before Read is called, and each value must be consumed or skipped before the
 * next key or item is asked for.
 */
#pragma once

#include "Support/BsonObjectId.h"
#include "Support/FixVector2.h"
#include "Support/Json/DataStream.h"
#include "Support/Json/JsonInfo.h"
#include "Support/QorLog.h"
#include "Support/Text.h"

#include <bitset>

namespace Support {

/// The value's class table where it is a record or refers to one, else null.
const JsonInfo* RecordInfoOf(const ValueType& type);

/// The key of a record that lies in a table, in the member that holds it.
const void* FindKey(
    const ValueType& itemType, const void* item, const JsonFieldInfo* keyField, const ValueType& keyType);

/// The name of a type in messages.
std::string NameOf(const ValueType& type);

[[noreturn]] void ThrowMismatch(const ValueType& type, DataNodeType nodeType);
[[noreturn]] void ThrowOtherClass(const JsonInfo& received, const JsonInfo& declared);
[[noreturn]] void ThrowUnknownEnumerator(std::string_view name);
// The count received covers mandatory fields only, while seen has one bit for each index in the
// field table, which limits a class to 256 fields.
[[noreturn]] void ThrowMissingFields(
    const JsonInfo& info, const void* object, int received, const std::bitset<256>& seen);
void CallAfterRead(const JsonInfo& info, void* object);

/// Throws when a null stands for a record in a list. Each null is one byte, but would allocate a whole record.
void RefuseNullRecord(const ValueType& elementType);

/// Builds values from a stream. A decoder that is a final class of its own instantiates this with itself, which saves
/// the virtual calls.
template <typename Reader> class ValueReader {
public:
    // Keeps a reference only, so the decoder must outlive this object.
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
    void Read(const ValueType& type, void* value, DataNodeType nodeType, const char* keyFieldName = nullptr);
    void ReadNull(const ValueType& type, void* value);
    void ReadArray(const ValueType& type, void* value, const char* keyFieldName);
    void ReadVector(FixVector2& vector);
    /// Reads an object whose opening was consumed or never written.
    void ReadOpenObject(const ValueType& type, void* value);
    void ReadTable(const ValueType& type, void* value);
    void ReadQueue(const ValueType& type, void* value);
    /// The table of the class that the record says it is of.
    const JsonInfo& ReadClass(const JsonInfo& declared);
    void ReadFields(const JsonInfo& info, void* object);
    void ReadAccessor(const JsonFieldInfo& field, void* object);
    void Skip(const JsonInfo& info);

    /// A failure below a member is reported with the member's name.
    template <typename Name, typename Action> void Guard(const Name& name, Action action)
    {
        // Whatever is thrown leaves as a ProtocolException that carries the first exception
        // inside. Nested members therefore give a chain: if b fails within a, the outer exception
        // names a and the inner one names b.
        try {
            action();
        } catch (...) {
            throw ProtocolException(
                "Unexpected exception reading value for key " + std::string(name), std::current_exception());
        }
    }

    // Nothing is checked here: the caller must have matched T to the ValueType's kind.
    template <typename T> static T& As(void* value) { return *static_cast<T*>(value); }

    Reader& _reader;
    // The number of objects and arrays now open. It goes down again on a normal return, but not
    // when an exception passes.
    int _depth = 0;
};

/// Reads one item for a set or table.
template <typename Reader> class ValueReader<Reader>::Item final : public ItemReader {
public:
    // An item lives only for one Insert call and refers to its caller's variables. The name is
    // null for items of an array, and the key field is null unless the table takes its keys from
    // the items.
    Item(ValueReader& reader, const ValueType& type, DataNodeType nodeType, std::string* name,
        const JsonFieldInfo* keyField)
        : _reader(reader), _type(type), _nodeType(nodeType), _name(name), _keyField(keyField)
    {
    }

    void Read(void* item) override { _reader.Read(_type, item, _nodeType); }
    // Moves the text out, so it works once, and only for items that were given a name.
    std::string TakeName() override { return std::move(*_name); }
    const void* KeyOf(const void* item, const ValueType& keyType) const override
    {
        return FindKey(_type, item, _keyField, keyType);
    }

private:
    ValueReader& _reader;
    const ValueType& _type;
    DataNodeType _nodeType;
    std::string* _name;
    const JsonFieldInfo* _keyField;
};

template <typename Reader>
void ValueReader<Reader>::Read(const ValueType& type, void* value, DataNodeType nodeType, const char* keyFieldName)
{
    // Compares the kind before anything is consumed, so the message can name the kind that was
    // found.
    const auto expect = [&](DataNodeType expected) {
        if (nodeType != expected) [[unlikely]]
            ThrowMismatch(type, nodeType);
    };
    const auto readInt = [&] {
        expect(DataNodeType::Int);
        return _reader.ReadInt();
    };
    const auto readText = [&] {
        expect(DataNodeType::String);
        return _reader.ReadString();
    };

    // Null is handled before the kinds are told apart, since what it means depends on the type:
    // empty, no object, unchanged or an error.
    if (nodeType == DataNodeType::Null)
        return ReadNull(type, value);
    switch (type.Kind) {
    case ValueKind::Int64:
        As<int64_t>(value) = readInt();
        return;
    case ValueKind::Int32:
        As<int>(value) = int(readInt());
        return;
    case ValueKind::Fix:
        As<Fix>(value) = Fix::FromRaw(readInt());
        return;
    case ValueKind::InstanceId: {
        const int64_t id = readInt();
        // Zero stands for no instance and gives the same value as a null does.
        As<InstanceId>(value) = id != 0 ? InstanceId(id) : InstanceId();
        return;
    }
    case ValueKind::Bool:
        expect(DataNodeType::Boolean);
        As<bool>(value) = _reader.ReadBoolean();
        return;
    case ValueKind::Float:
        // A whole number such as 3 may arrive as an integer node, so both kinds of number are
        // accepted.
        if (nodeType == DataNodeType::Int) {
            As<float>(value) = float(_reader.ReadInt());
            return;
        }
        expect(DataNodeType::Float);
        As<float>(value) = float(_reader.ReadFloat());
        return;
    case ValueKind::Enum: {
        // A number is stored as it comes, without a look at the names; only text is checked
        // against the enumeration.
        if (nodeType == DataNodeType::Int)
            return SetEnumNumber(value, int(_reader.ReadInt()));
        const std::string_view name = readText();
        const std::optional<int> number = type.Names().Parse(name);
        if (!number)
            ThrowUnknownEnumerator(name);
        return SetEnumNumber(value, *number);
    }
    case ValueKind::String:
        As<std::string>(value) = readText();
        return;
    case ValueKind::ConfigId: {
        const std::string_view id = readText();
        // An empty text gives the same value as a null does.
        As<ConfigId>(value) = id.empty() ? ConfigId() : ConfigId(std::string(id));
        return;
    }
    case ValueKind::ObjectId:
        As<BsonObjectId>(value) = BsonObjectId(std::string(readText()));
        return;
    case ValueKind::PersonalText:
        return type.SetText(value, std::string(readText()));
    case ValueKind::Optional:
        // Null was dealt with above, so there is a value to hold. The node is still unread and
        // goes on to the held type with the same kind and key field.
        return Read(*type.Element, type.Emplace(value), nodeType, keyFieldName);
    default:
        break;
    }
    // Containers, vectors, records and references get this far. A table may come in either form:
    // an array of items that hold their own keys, or an object whose member names are the keys.
    if (nodeType == DataNodeType::Array)
        return ReadArray(type, value, keyFieldName);
    expect(DataNodeType::Object);
    // The opening is consumed here and not in ReadOpenObject, which also serves a root whose
    // opening was never written.
    _reader.ReadObjectStart();
    ReadOpenObject(type, value);
}

template <typename Reader> void ValueReader<Reader>::ReadNull(const ValueType& type, void* value)
{
    _reader.ReadNull();
    switch (type.Kind) {
    case ValueKind::Reference:
        // An empty AnyRef has neither object nor owner, so the reference lets go of what it held.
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
    // A record lies inside its holder and cannot be absent, so it keeps the contents it has.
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
    // Plain numbers, booleans, enumerators and vectors have no empty state, so a null is an error
    // for them.
    default:
        ThrowMismatch(type, DataNodeType::Null);
    }
}

template <typename Reader> void ValueReader<Reader>::ReadOpenObject(const ValueType& type, void* value)
{
    // An object at exactly MaxDataDepth still passes; the next level throws. This bounds the
    // recursion whatever the data holds.
    if (++_depth > MaxDataDepth)
        throw ProtocolException("The data is nested too deeply");
    switch (type.Kind) {
    case ValueKind::Dictionary:
        ReadTable(type, value);
        break;
    case ValueKind::Queue:
        ReadQueue(type, value);
        break;
    case ValueKind::Record: {
        const JsonInfo& declared = type.Info();
        const JsonInfo& info = ReadClass(declared);
        // The record's memory was laid out for the declared class, so an object of another class
        // cannot be read into it. Only a reference can take one.
        if (&info != &declared)
            ThrowOtherClass(info, declared);
        ReadFields(info, value);
        break;
    }
    case ValueKind::Reference: {
        const JsonInfo& declared = type.Element->Info();
        const JsonInfo& info = ReadClass(declared);
        AnyRef created = info.CreateFor(declared);
        // The address is kept because created is moved away in the next step. The holder owns the
        // object before its fields are read, so it is released properly if one of them fails.
        void* const object = created.Object;
        type.Assign(value, std::move(created));
        ReadFields(info, object);
        break;
    }
    case ValueKind::Optional:
        // The held object is the same level of nesting and is counted by the inner call. Read
        // unwraps optionals itself, so this case serves a root without an opening.
        --_depth;
        return ReadOpenObject(*type.Element, type.Emplace(value));
    default:
        ThrowMismatch(type, DataNodeType::Object);
    }
    --_depth;
}

template <typename Reader> void ValueReader<Reader>::ReadFields(const JsonInfo& info, void* object)
{
    const size_t count = info.Fields.size();
    std::bitset<256> seen;
    int received = 0;
    size_t next = 0;
    // ReadClass has already consumed the tag, which is field 0. It is counted here, so
    // MandatoryFieldCount must include it: with a tag and two other mandatory fields, received has
    // to reach 3.
    if (info.HasTypeTag()) {
        seen.set(0);
        received = 1;
        next = 1;
    }
    // CurrentKey gives the same key until its value is consumed, so every path through the loop
    // must read or skip the value.
    while (const std::optional<std::string_view> name = _reader.CurrentKey()) {
        const size_t index = info.FindNext(*name, next);
        if (index == count) {
            Skip(info);
            continue;
        }
        // The next member is looked for from the field after this one, which suits data written in
        // the order of the table.
        next = index + 1;
        const JsonFieldInfo& field = info.Fields.data()[index];
        // Tests the bit before it is set, so a mandatory field that comes twice counts once and
        // cannot make up for a missing one. The later value is read over the earlier one.
        received += !field.Options.IsOptional && !seen.test(index);
        seen.set(index);
        Guard(field.Name, [&] {
            if (field.IsAccessor())
                ReadAccessor(field, object);
            else
                Read(*field.Type, field.In(object), _reader.CurrentType(), field.Options.ItemKeyFieldName);
        });
    }
    if (received != info.MandatoryFieldCount)
        ThrowMissingFields(info, object, received, seen);
    // Runs last, when all mandatory fields are known to be present.
    if (info.AfterReadMethod)
        CallAfterRead(info, object);
}

template <typename Reader> const JsonInfo& ValueReader<Reader>::ReadClass(const JsonInfo& declared)
{
    // Without a tag nothing is taken from the stream, and the object is of the declared class.
    if (!declared.HasTypeTag())
        return declared;
    const JsonFieldInfo& tag = declared.Fields[0];
    const std::optional<std::string_view> name = _reader.CurrentKey();
    if (!name)
        throw ProtocolException("Expected type tag key but got nothing");
    // The tag must be the first member, because the class decides which object is created and
    // which table the other members are matched with.
    if (*name != tag.Name) {
        throw ProtocolException(
            "Expected type tag field " + std::string(tag.Name) + " but got " + std::string(*name) + " instead");
    }
    const JsonInfo* info = nullptr;
    Guard(tag.Name, [&] {
        std::string text;
        int number = 0;
        // The tag is read into a local, since there may be no object yet. Any kind but a string
        // goes into the int, so it must be of that size, as Int32 and Enum are.
        void* const value = tag.Type->Kind == ValueKind::String ? static_cast<void*>(&text) : &number;
        Read(*tag.Type, value, _reader.CurrentType());
        info = &declared.GetTypeByTag(value);
    });
    return *info;
}

template <typename Reader> void ValueReader<Reader>::ReadAccessor(const JsonFieldInfo& field, void* object)
{
    // A member that cannot be stored is still consumed, and ReadFields still counts it as
    // received.
    if (!field.Access->Store)
        return _reader.SkipCurrentValue();
    auto read = [&](void* value) { Read(*field.Type, value, _reader.CurrentType(), field.Options.ItemKeyFieldName); };
    using Action = decltype(read);
    // Store takes a plain function and a context pointer, so the lambda that captures is passed as
    // the context and called through one that does not. It lies on this stack frame and is valid
    // only until Store returns.
    field.Access->Store(
        object, [](void* context, void* value) { (*static_cast<Action*>(context))(value); }, &read);
}

template <typename Reader> void ValueReader<Reader>::Skip(const JsonInfo& info)
{
    // Copied first, because skipping moves the decoder on and the name is needed for the log if
    // that fails.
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
    // Entries from before must not survive beside the ones that are read.
    type.Clear(value);
    while (const std::optional<std::string_view> key = _reader.CurrentKey()) {
        // A copy is needed: reading the value moves the decoder on, and TakeName later moves the
        // text into the table. InsertIntoDictionary reads the value first, so a failure there is
        // still reported with the key.
        std::string name(*key);
        Guard(name, [&] {
            Item item(*this, *type.Element, _reader.CurrentType(), &name, nullptr);
            type.Insert(value, item, false);
        });
    }
}

template <typename Reader> void ValueReader<Reader>::ReadQueue(const ValueType& type, void* value)
{
    // The two members may come in either order and others are skipped. Nothing is cleared up
    // front, so a member that is missing leaves its part of the queue as it was.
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
void ValueReader<Reader>::ReadArray(const ValueType& type, void* value, const char* keyFieldName)
{
    if (++_depth > MaxDataDepth)
        throw ProtocolException("The data is nested too deeply");
    _reader.ReadArrayStart();
    const JsonInfo* const itemInfo = type.Kind == ValueKind::Dictionary ? RecordInfoOf(*type.Element) : nullptr;
    // Set only for a table of records, or of references to them, whose field names a key member
    // that the class has. With the key field "Id", an item whose Id is "a" is stored under "a".
    const JsonFieldInfo* const keyField = itemInfo && keyFieldName ? itemInfo->Find(keyFieldName) : nullptr;
    if (type.Kind == ValueKind::FixVector2) {
        ReadVector(As<FixVector2>(value));
    } else if (type.Kind == ValueKind::List) {
        type.Clear(value);
        // ReadType is called exactly once per item, and its result is passed on to Read. EndOfData
        // marks the end of the array.
        for (DataNodeType item = _reader.ReadType(); item != DataNodeType::EndOfData; item = _reader.ReadType()) {
            if (item == DataNodeType::Null)
                RefuseNullRecord(*type.Element);
            // The address from Append is good only until the next item is added, since a growing
            // list moves its items.
            Read(*type.Element, type.Append(value), item);
        }
    } else if (type.Kind == ValueKind::Set || keyField) {
        type.Clear(value);
        for (DataNodeType next = _reader.ReadType(); next != DataNodeType::EndOfData; next = _reader.ReadType()) {
            Item item(*this, *type.Element, next, nullptr, keyField);
            // The last argument tells a table to ask the item for its key; a set ignores it.
            type.Insert(value, item, keyField != nullptr);
        }
    } else {
        throw ProtocolException("Received array when expecting " + NameOf(type) + " (key field name: '"
            + std::string(keyFieldName ? keyFieldName : "") + "')");
    }
    --_depth;
}

template <typename Reader> void ValueReader<Reader>::ReadVector(FixVector2& vector)
{
    Fix x;
    Fix y;
    // If the array is too short, ReadType gives EndOfData, which Read refuses as a mismatch.
    Read(ValueTypeOf<Fix>, &x, _reader.ReadType());
    Read(ValueTypeOf<Fix>, &y, _reader.ReadType());
    // This call also takes the end of the array from the stream. The vector is assigned only
    // afterwards, so a wrong length leaves it unchanged.
    if (_reader.ReadType() != DataNodeType::EndOfData)
        throw ProtocolException("Wrong array length for " + NameOf(ValueTypeOf<FixVector2>));
    vector = FixVector2(x, y);
}

} // namespace Support
