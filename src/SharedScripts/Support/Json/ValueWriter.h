/*
 * Walks a value as its ValueType describes it and hands it piece by piece to a Writer. WriteRoot
 * starts the walk; below it WriteItem and WriteField both go through Look, which sorts the value
 * into present, zero or absent and passes that state, with a function that would write the value,
 * to a callback. The two differ in their answer: an absent item becomes null, while a field may be
 * left out or refused. Containers and records lead back into these two, so the call stack grows
 * with the nesting of the data.
 */
#pragma once

#include "Support/BsonObjectId.h"
#include "Support/FixVector2.h"
#include "Support/Json/JsonInfo.h"

namespace Support {

/// What decides whether a member is written.
enum class ValueState { Present, Zero, Absent };

[[noreturn]] void ThrowAbsentField(const JsonFieldInfo& field);

/// Calls use with the value of a member, whether it is stored or computed.
template <typename Use> void VisitField(const JsonFieldInfo& field, const void* object, Use use)
{
    if (!field.IsAccessor())
        return use(field.In(object));
    // Visit takes a plain function and a context, so the address of use travels as the context and
    // is cast back inside. It points at a parameter of this call and is dead once VisitField
    // returns.
    field.Access->Visit(
        object, [](void* context, const void* value) { (*static_cast<Use*>(context))(value); }, &use);
}

/// Takes values apart for a writer. An encoder that is a final class of its own instantiates this with itself, which
/// saves the virtual calls.
template <typename Writer> class ValueWriter {
public:
    explicit ValueWriter(Writer& writer) : _writer(writer) { }

    /// Without its prefix an object is a mere row of fields, closed by its end.
    void WriteRoot(const ValueType& type, const void* value, bool skipObjectPrefix);

private:
    /// An element of a list, or what a reference or optional holds.
    void WriteItem(const ValueType& type, const void* value, const JsonOptions& options);
    void WriteField(const JsonFieldInfo& field, const void* value);

    /// Finds out what the value is and how it is written, in one look: calls put with its state and a function that
    /// writes it.
    template <typename Put>
    void Look(const ValueType& type, const void* value, const JsonOptions& options, const Put& put);

    void WriteEnum(const ValueType& type, int number, const JsonOptions& options);
    void WriteRecord(const JsonInfo& info, const void* object, bool skipObjectPrefix);
    void WriteItems(const ValueType& container, const void* value, const JsonOptions& options);
    void WriteEntries(const ValueType& table, const void* value, const JsonOptions& options);
    void WriteQueue(const ValueType& queue, const void* value, const JsonOptions& options);
    void WriteVector(const FixVector2& vector);

    // Unchecked: the Kind that the caller switched on must match what really lies behind the
    // pointer.
    template <typename T> static const T& As(const void* value) { return *static_cast<const T*>(value); }

    // Held by reference, so the writer must outlive this object.
    Writer& _writer;
};

template <typename Writer>
void ValueWriter<Writer>::WriteRoot(const ValueType& type, const void* value, bool skipObjectPrefix)
{
    if (skipObjectPrefix && type.Kind == ValueKind::Record)
        return WriteRecord(type.Info().ConcreteInfo(value), value, true);
    // Unwraps references down to the record, so that one loses its prefix too. A reference without
    // a target falls through and becomes null; an Optional isn't unwrapped, so a record in it
    // keeps its prefix.
    if (skipObjectPrefix && type.Kind == ValueKind::Reference && type.Target(value))
        return WriteRoot(*type.Element, type.Target(value), true);
    WriteItem(type, value, {});
}

template <typename Writer>
void ValueWriter<Writer>::WriteItem(const ValueType& type, const void* value, const JsonOptions& options)
{
    // An item can't be left out without shifting those behind it, so absence is written as null. A
    // zero is written like other values.
    Look(type, value, options, [&](ValueState state, const auto& write) {
        if (state == ValueState::Absent)
            _writer.WriteNull();
        else
            write();
    });
}

template <typename Writer> void ValueWriter<Writer>::WriteField(const JsonFieldInfo& field, const void* value)
{
    Look(*field.Type, value, field.Options, [&](ValueState state, const auto& write) {
        // An optional member is dropped when absent and also when zero: an int of 0 leaves no
        // trace, but an empty string or list counts as Present and is written. This has to be
        // settled before BeginObjectField puts out the name.
        if (state != ValueState::Present && field.Options.IsOptional)
            return;
        // A required member that holds nothing, such as an InstanceId of 0, is an error and not
        // null. A required number 0 is Zero, passes here and is written.
        if (state == ValueState::Absent) [[unlikely]]
            ThrowAbsentField(field);
        _writer.BeginObjectField(field.Name);
        write();
        _writer.EndObjectField();
    });
}

// The function given to put captures locals of this call by reference, so put must run it before
// returning and not keep it.
template <typename Writer>
template <typename Put>
[[gnu::always_inline]] inline void ValueWriter<Writer>::Look(
    const ValueType& type, const void* value, const JsonOptions& options, const Put& put)
{
    const auto zeroIf = [](bool isZero) { return isZero ? ValueState::Zero : ValueState::Present; };
    const auto absentIf = [](bool isAbsent) { return isAbsent ? ValueState::Absent : ValueState::Present; };
    switch (type.Kind) {
    case ValueKind::Int64:
    // A Fix is read as its raw 64-bit integer and goes out in that form, not as a decimal.
    case ValueKind::Fix: {
        const int64_t number = As<int64_t>(value);
        return put(zeroIf(number == 0), [&] { _writer.WriteNumber(number); });
    }
    case ValueKind::Int32: {
        const int number = As<int>(value);
        return put(zeroIf(number == 0), [&] { _writer.WriteNumber(number); });
    }
    case ValueKind::Bool: {
        const bool isTrue = As<bool>(value);
        return put(zeroIf(!isTrue), [&] { _writer.WriteBool(isTrue); });
    }
    case ValueKind::Float: {
        const float number = As<float>(value);
        // -0.0 equals 0 and so counts as Zero; NaN equals nothing and counts as Present.
        return put(zeroIf(number == 0), [&] { _writer.WriteDouble(number); });
    }
    case ValueKind::Enum: {
        const int number = EnumNumber(value);
        return put(zeroIf(number == 0), [&] { WriteEnum(type, number, options); });
    }
    case ValueKind::FixVector2: {
        const FixVector2& vector = As<FixVector2>(value);
        return put(zeroIf(vector == FixVector2()), [&] { WriteVector(vector); });
    }
    case ValueKind::String:
        return put(ValueState::Present, [&] { _writer.WriteString(As<std::string>(value)); });
    case ValueKind::PersonalText:
        return put(ValueState::Present, [&] { _writer.WriteString(type.Text(value)); });
    // The three kinds of id have no zero state: an empty one is Absent, hence null in a list and
    // refused in a required field.
    case ValueKind::ConfigId: {
        const std::string& id = As<ConfigId>(value).ToString();
        return put(absentIf(id.empty()), [&] { _writer.WriteString(id); });
    }
    case ValueKind::InstanceId: {
        const int64_t id = As<InstanceId>(value).ToLong();
        return put(absentIf(id == 0), [&] { _writer.WriteNumber(id); });
    }
    case ValueKind::ObjectId: {
        const BsonObjectId& id = As<BsonObjectId>(value);
        return put(absentIf(id.IsNone()), [&] { _writer.WriteString(id.ToString()); });
    }
    case ValueKind::List:
    case ValueKind::Set:
        return put(ValueState::Present, [&] { WriteItems(type, value, options); });
    case ValueKind::Dictionary:
        return put(ValueState::Present, [&] { WriteEntries(type, value, options); });
    case ValueKind::Queue:
        return put(ValueState::Present, [&] { WriteQueue(type, value, options); });
    case ValueKind::Record:
        // A type without an IsNone function has no absent records.
        return put(absentIf(type.IsNone && type.IsNone(value)),
            [&] { WriteRecord(type.Info().ConcreteInfo(value), value, false); });
    case ValueKind::Reference:
    case ValueKind::Optional: {
        const void* const target = type.Target(value);
        // Only the outer holder is judged here. An Optional that holds 0 is Present, so even an
        // optional field writes the 0; one that holds a null reference is Present too, and
        // WriteItem then writes null.
        return put(absentIf(!target), [&] { WriteItem(*type.Element, target, options); });
    }
    }
}

template <typename Writer>
void ValueWriter<Writer>::WriteEnum(const ValueType& type, int number, const JsonOptions& options)
{
    if (options.EnumAsInt)
        return _writer.WriteNumber(number);
    const EnumInfo::Member* member = type.Names().Find(number);
    // A number without a member is written as its digits in a string, so an unnamed 7 becomes "7".
    // That string is a temporary which lives until WriteString returns.
    _writer.WriteString(member ? std::string_view(member->Name) : std::to_string(number));
}

template <typename Writer>
void ValueWriter<Writer>::WriteRecord(const JsonInfo& info, const void* object, bool skipObjectPrefix)
{
    // Only the outermost record can go without its opening: nested ones come through Look, which
    // passes false.
    if (!skipObjectPrefix)
        _writer.BeginObject();
    for (const JsonFieldInfo& field : info.Fields) {
        if (!field.IsAccessor()) [[likely]]
            WriteField(field, field.In(object));
        else
            VisitField(field, object, [&](const void* value) { WriteField(field, value); });
    }
    _writer.EndObject();
}

template <typename Writer>
void ValueWriter<Writer>::WriteItems(const ValueType& container, const void* value, const JsonOptions& options)
{
    const ItemSpan items = container.Items(value);
    // ItemKeyFieldName stays behind, as it speaks of this container alone; a table nested in the
    // items is then not written as an array on its account.
    const JsonOptions itemOptions {.EnumAsInt = options.EnumAsInt};
    _writer.BeginArray();
    for (size_t i = 0; i < items.Count; ++i) {
        _writer.BeginArrayElement();
        // Stride leads from item to item and ValueOffset from an item's start to its value: with a
        // stride of 40 and an offset of 32, item 2 is read at byte 112.
        WriteItem(*container.Element, items.Data + i * items.Stride + container.ValueOffset, itemOptions);
        _writer.EndArrayElement();
    }
    _writer.EndArray();
}

template <typename Writer>
void ValueWriter<Writer>::WriteEntries(const ValueType& table, const void* value, const JsonOptions& options)
{
    // Here the keys are not written, just the values as an array. WriteItems can do this because
    // the table's ValueOffset leads it to the value in each entry. Since this comes before the
    // check below, such a table may have keys of another kind.
    if (options.ItemKeyFieldName)
        return WriteItems(table, value, options);
    if (table.Key->Kind != ValueKind::String)
        throw InvalidCastException("Only strings can be used as keys without MappedBy attribute");
    const ItemSpan entries = table.Items(value);
    const JsonOptions itemOptions {.EnumAsInt = options.EnumAsInt};
    _writer.BeginObject();
    for (size_t i = 0; i < entries.Count; ++i) {
        const char* entry = entries.Data + i * entries.Stride;
        // The key lies at the very start of the entry, which is why no offset is added.
        _writer.BeginObjectField(As<std::string>(entry));
        WriteItem(*table.Element, entry + table.ValueOffset, itemOptions);
        _writer.EndObjectField();
    }
    _writer.EndObject();
}

template <typename Writer>
void ValueWriter<Writer>::WriteQueue(const ValueType& queue, const void* value, const JsonOptions& options)
{
    // The queue's accessors take a mutable pointer. Only reads go through it here, and the
    // caller's const relies on that staying so.
    void* const stored = const_cast<void*>(value);
    _writer.BeginObject();
    _writer.BeginObjectField("oldestIndex");
    _writer.WriteNumber(*queue.OldestIndex(stored));
    _writer.EndObjectField();
    _writer.BeginObjectField("items");
    // Element of a queue describes the container of its items, not a single item, so it is passed
    // as the container.
    WriteItems(*queue.Element, queue.QueueItems(stored), options);
    _writer.EndObjectField();
    _writer.EndObject();
}

template <typename Writer> void ValueWriter<Writer>::WriteVector(const FixVector2& vector)
{
    _writer.BeginArray();
    // Raw integers, x before y, in the same form as a single Fix.
    for (const int64_t raw : {vector.GetRawX(), vector.GetRawY()}) {
        _writer.BeginArrayElement();
        _writer.WriteNumber(raw);
        _writer.EndArrayElement();
    }
    _writer.EndArray();
}

} // namespace Support
