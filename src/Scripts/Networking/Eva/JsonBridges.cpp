/*
 * Converts between binary messages and RapidJSON trees. For decoding, the Copy functions pull
 * values from a stream reader and push them into a JsonDataWriter, which builds the tree from the
 * inside out. For encoding, the Write functions walk a finished tree and drive an Eva1DataWriter.
 * Both ways treat the root as bare fields followed by an end mark, since a message has no object
 * prefix.
 */
#include "Networking/Eva/JsonBridges.h"

#include "Networking/Eva/Eva1DataWriter.h"
#include "Networking/Eva/EvaBufferReader.h"

namespace Networking {

using namespace Support;

// ---- Building a tree -----------------------------------------------------------------------------------------------

JsonValue JsonDataWriter::MakeText(std::string_view text)
{
    // Given an allocator, RapidJSON copies the text, so the tree does not depend on the payload
    // staying alive.
    return {text.data(), rapidjson::SizeType(text.size()), _document.GetAllocator()};
}

// The finished item is in _current and its array on top of the stack. For {"a":[5]} the stack
// holds the object, then the array; 5 is put into the array, which becomes _current, and
// EndObjectField then puts that into the object in the same way.
void JsonDataWriter::EndArrayElement()
{
    JsonValue array = std::move(_enclosing.back());
    _enclosing.pop_back();
    array.PushBack(_current, _document.GetAllocator());
    _current = std::move(array);
}

void JsonDataWriter::BeginObjectField(std::string_view name)
{
    // Names need a stack too, because the value may itself be an object with fields before this
    // one is closed.
    _fieldNames.push_back(MakeText(name));
    _enclosing.push_back(std::move(_current));
}

void JsonDataWriter::EndObjectField()
{
    JsonValue object = std::move(_enclosing.back());
    _enclosing.pop_back();
    // AddMember moves the name and the value out and leaves nulls behind, so the name's entry can
    // be dropped next.
    object.AddMember(_fieldNames.back(), _current, _document.GetAllocator());
    _fieldNames.pop_back();
    _current = std::move(object);
}

JsonDocument JsonDataWriter::TakeResult()
{
    // Assigns only the value part. The document keeps its own allocator, which holds the memory of
    // the nodes, and takes it along to the caller. The writer is spent after that.
    static_cast<JsonValue&>(_document) = std::move(_current);
    return std::move(_document);
}

// ---- Into a tree ---------------------------------------------------------------------------------------------------

static void CopyValue(IDataStreamReader& from, IDataWriter& to);

/// Copies a part of another value. When the data end too early, the failure names the innermost place.
static void CopyPart(IDataStreamReader& from, IDataWriter& to, const std::string& place)
{
    try {
        CopyValue(from, to);
    } catch (const EndOfBufferException&) {
        // This is no longer an EndOfBufferException, so the CopyPart calls further out let it pass
        // and add no places of their own.
        throw ProtocolException("Unexpected exception reading value " + place, std::current_exception());
    }
}

static void CopyFields(IDataStreamReader& from, IDataWriter& to)
{
    while (const std::optional<std::string_view> key = from.CurrentKey()) {
        const std::string name(*key);
        to.BeginObjectField(name);
        CopyPart(from, to, "for key " + name);
        to.EndObjectField();
    }
}

static void CopyItems(IDataStreamReader& from, IDataWriter& to)
{
    // ReadType has to run before each item, as CopyValue only looks at the type already loaded.
    for (int i = 0; from.ReadType() != DataNodeType::EndOfData; ++i) {
        to.BeginArrayElement();
        CopyPart(from, to, "at index " + std::to_string(i));
        to.EndArrayElement();
    }
}

static void CopyValue(IDataStreamReader& from, IDataWriter& to)
{
    // The pending type picks the read call, so a value is written with the same kind it was read
    // with. Arrays and objects come back here through CopyPart for their contents.
    switch (from.CurrentType()) {
    case DataNodeType::Null:
        from.ReadNull();
        return to.WriteNull();
    case DataNodeType::Boolean:
        return to.WriteBool(from.ReadBoolean());
    case DataNodeType::Int:
        return to.WriteNumber(from.ReadInt());
    case DataNodeType::Float:
        return to.WriteDouble(from.ReadFloat());
    case DataNodeType::String:
        return to.WriteString(from.ReadString());
    case DataNodeType::Object:
        from.ReadObjectStart();
        to.BeginObject();
        CopyFields(from, to);
        return to.EndObject();
    case DataNodeType::Array:
        from.ReadArrayStart();
        to.BeginArray();
        CopyItems(from, to);
        return to.EndArray();
    case DataNodeType::EndOfData:
        break;
    }
    // Reached when an end mark stands where a value is due. The regular end of an array is taken
    // by CopyItems.
    throw ProtocolException("Unknown node type EndOfData");
}

Ref<JsonDocument> EvaToJson::Decode(std::span<const uint8_t> payload)
{
    JsonDataWriter writer;
    _reader->SetInput(payload);
    // Starts with the fields, as the payload has no object prefix; the writer's _current is an
    // empty object from the outset to match.
    CopyFields(*_reader, writer);
    _reader->PostDecode();
    return New<JsonDocument>(writer.TakeResult());
}

// ---- Out of a tree -------------------------------------------------------------------------------------------------

static void WriteValue(Eva1DataWriter& writer, const JsonValue& json);

// Writes the end mark but not the prefix, which nested objects get from WriteValue and the root
// goes without.
static void WriteFields(Eva1DataWriter& writer, const JsonValue& json)
{
    for (const auto& member : json.GetObject()) {
        // The explicit length keeps names whole that contain a zero byte.
        writer.BeginObjectField({member.name.GetString(), member.name.GetStringLength()});
        WriteValue(writer, member.value);
    }
    writer.EndObject();
}

static void WriteValue(Eva1DataWriter& writer, const JsonValue& json)
{
    switch (json.GetType()) {
    case rapidjson::kNullType:
        return writer.WriteNull();
    case rapidjson::kFalseType:
    case rapidjson::kTrueType:
        return writer.WriteBool(json.GetBool());
    case rapidjson::kNumberType:
        // A number held as a double stays one, even 2.0. Others go to WriteNumber, which picks the
        // size: 300 does not fit one byte and becomes an Int16.
        return json.IsDouble() ? writer.WriteDouble(json.GetDouble()) : writer.WriteNumber(json.GetInt64());
    case rapidjson::kStringType:
        return writer.WriteString({json.GetString(), json.GetStringLength()});
    case rapidjson::kObjectType:
        writer.BeginObject();
        return WriteFields(writer, json);
    case rapidjson::kArrayType:
        writer.BeginArray();
        // The calls around array elements are left out, because EvaDataWriter does nothing in
        // them.
        for (const JsonValue& item : json.GetArray())
            WriteValue(writer, item);
        return writer.EndArray();
    }
}

int JsonToEva1::Encode(std::span<uint8_t> buffer, const JsonDocument& json)
{
    Eva1DataWriter writer(buffer);
    // The root must be an object, since its members are asked for at once.
    WriteFields(writer, json);
    return int(writer.Written().size());
}

} // namespace Networking
