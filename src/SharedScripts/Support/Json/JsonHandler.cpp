/*
 * Reads and hashes values by walking their ValueType: a switch on Kind handles plain values,
 * Element leads into containers, optionals and references, and the Fields of a JsonInfo lead into
 * records. For writing, ValueWriter does the walk, and WriteTree gives it a TreeWriter that feeds
 * a rapidjson document. TreeReader takes such a tree apart again, while the two stream entries
 * pass straight on to ValueWriter and ValueReader. The hash makes its own walk, in which HashValue
 * and HashHolder call each other, and carries a flag for absent values beside each hash. The
 * functions before the tree section are helpers for naming types, finding keys and reporting
 * failures.
 */
#include "Support/Json/JsonHandler.h"

#include "Support/Json/Hasher.h"
#include "Support/Json/ValueReader.h"
#include "Support/Json/ValueWriter.h"

#include <algorithm>

namespace Support {

// The cast is unchecked, so the caller must have matched T to the Kind of the value first.
template <typename T> static const T& As(const void* value)
{
    return *static_cast<const T*>(value);
}

template <typename T> static T& As(void* value)
{
    return *static_cast<T*>(value);
}

void ThrowAbsentField(const JsonFieldInfo& field)
{
    throw Exception("Cannot write null for mandatory field " + std::string(field.Name));
}

/// Whether a plain value equals zero; never for texts, containers and records.
static bool IsZero(const ValueType& type, const void* value)
{
    switch (type.Kind) {
    case ValueKind::Int64:
    case ValueKind::Fix:
        // A Fix is looked at as its raw 64-bit number, so its storage must be that of an int64_t.
        return As<int64_t>(value) == 0;
    case ValueKind::Int32:
        return As<int>(value) == 0;
    case ValueKind::Enum:
        return EnumNumber(value) == 0;
    case ValueKind::Bool:
        return !As<bool>(value);
    case ValueKind::Float:
        // Negative zero equals zero here, although FloatHash would tell the two apart by their
        // bits. An optional member of -0 is thus left out of the hash like one of 0.
        return As<float>(value) == 0;
    case ValueKind::FixVector2:
        return As<FixVector2>(value) == FixVector2();
    default:
        // Ids, references and optionals end here too. Whether they are absent is told by HashValue
        // instead, which returns NoValue for them.
        return false;
    }
}

// Names nest by recursion, so a table from texts to lists of integers gives
// "Dictionary<String,List<Int32>>". References and optionals add nothing and show the name of what
// they hold.
std::string NameOf(const ValueType& type)
{
    switch (type.Kind) {
    case ValueKind::Int64:
        return "Int64";
    case ValueKind::Int32:
        return "Int32";
    case ValueKind::Bool:
        return "Boolean";
    case ValueKind::Float:
        return "Single";
    case ValueKind::String:
        return "String";
    case ValueKind::PersonalText:
        return "PIIWrapper";
    case ValueKind::ObjectId:
        return "BsonObjectId";
    case ValueKind::Fix:
        return "Fix";
    case ValueKind::FixVector2:
        return "FixVector2";
    case ValueKind::Enum:
        return type.Names().TypeName();
    case ValueKind::ConfigId:
    case ValueKind::InstanceId:
        return std::string(type.ClassName);
    case ValueKind::List:
        return "List<" + NameOf(*type.Element) + ">";
    case ValueKind::Set:
        return "Set<" + NameOf(*type.Element) + ">";
    case ValueKind::Dictionary:
        return "Dictionary<" + NameOf(*type.Key) + "," + NameOf(*type.Element) + ">";
    case ValueKind::Queue:
        // The Element of a queue is the type of its inner container, so the item type lies one
        // step further.
        return "BoundedQueue<" + NameOf(*type.Element->Element) + ">";
    case ValueKind::Record:
        return std::string(type.Info().ClassName);
    case ValueKind::Reference:
    case ValueKind::Optional:
        return NameOf(*type.Element);
    }
    return "";
}

// Peels off references and optionals until a record or another kind is reached. The result is null
// for a value that holds no record, such as a list.
const JsonInfo* RecordInfoOf(const ValueType& type)
{
    if (type.Kind == ValueKind::Reference || type.Kind == ValueKind::Optional)
        return RecordInfoOf(*type.Element);
    return type.Kind == ValueKind::Record ? &type.Info() : nullptr;
}

// Returns a pointer into the item itself, so the key lives no longer than the item and changes
// with it.
const void* FindKey(
    const ValueType& itemType, const void* item, const JsonFieldInfo* keyField, const ValueType& keyType)
{
    if (itemType.Kind == ValueKind::Reference || itemType.Kind == ValueKind::Optional) {
        // The offset of the key counts from the start of the record, so a holder must be followed
        // to its target first.
        const void* const target = itemType.Target(item);
        if (!target)
            throw NullReferenceException("An item without a value has no key");
        return FindKey(*itemType.Element, target, keyField, keyType);
    }
    // Types are compared by address, so the key must have the very same ValueType object as the
    // member. An accessor is refused because its value has no place in the item to point to.
    if (!keyField || keyField->IsAccessor() || keyField->Type != &keyType)
        throw Exception("No key member in " + NameOf(itemType));
    return keyField->In(item);
}

// The exception class depends on what was received: null, booleans and floats give an
// InvalidCastException, the rest a ProtocolException. A text in place of an Int32 reads "Received
// string when expecting Int32".
void ThrowMismatch(const ValueType& type, DataNodeType nodeType)
{
    const std::string expected = " when expecting " + NameOf(type);
    switch (nodeType) {
    case DataNodeType::Null:
        throw InvalidCastException("Received null" + expected);
    case DataNodeType::Boolean:
        throw InvalidCastException("Received boolean" + expected);
    case DataNodeType::Int:
        throw ProtocolException("Received integer" + expected);
    case DataNodeType::Float:
        throw InvalidCastException("Received float" + expected);
    case DataNodeType::String:
        throw ProtocolException("Received string" + expected);
    case DataNodeType::Object:
        throw ProtocolException("Received object" + expected);
    case DataNodeType::Array:
        throw ProtocolException("Received array" + expected);
    case DataNodeType::EndOfData:
        break;
    }
    throw ProtocolException("Unknown node type EndOfData");
}

// A record that is held directly and has no IsNone function can't express null. Without this
// check, reading would pass over the null and leave a freshly made item in the list.
void RefuseNullRecord(const ValueType& elementType)
{
    if (elementType.Kind == ValueKind::Record && !elementType.IsNone)
        ThrowMismatch(elementType, DataNodeType::Null);
}

void ThrowOtherClass(const JsonInfo& received, const JsonInfo& declared)
{
    throw InvalidCastException(
        "Received " + std::string(received.ClassName) + " when expecting " + std::string(declared.ClassName));
}

void ThrowUnknownEnumerator(std::string_view name)
{
    throw ArgumentException("Requested value '" + std::string(name) + "' was not found.");
}

// Bit i of seen belongs to Fields[i]. With mandatory members a, b and c of which only a came, b an
// Int32 still at 0 and c a text, the message says received 1/3, Missing: c, Default: b.
void ThrowMissingFields(const JsonInfo& info, const void* object, int received, const std::bitset<256>& seen)
{
    std::vector<std::string> missing;
    std::vector<std::string> zero;
    for (int i = 0; i < info.Fields.Count(); ++i) {
        const JsonFieldInfo& field = info.Fields[i];
        // Optional members are passed over before the bit is tested, since test throws
        // std::out_of_range from position 256 on.
        if (field.Options.IsOptional || seen.test(size_t(i)))
            continue;
        // An accessor has no offset of its own, so In would point to the wrong place. It is listed
        // as missing whatever it would answer.
        const bool isPlain = !field.IsAccessor() && IsZero(*field.Type, field.In(object));
        (isPlain ? zero : missing).emplace_back(field.Name);
    }
    const auto listed = [](const std::vector<std::string>& names) { return names.empty() ? "N/A" : Join(names, ", "); };
    throw ProtocolException(Format("Missing mandatory fields (received {0}/{1}). Missing: {2}. Default: {3}.",
        {std::to_string(received), std::to_string(info.MandatoryFieldCount), listed(missing), listed(zero)}));
}

// The method must exist; ReadRecord checks that before the call. Whatever it throws is wrapped,
// with the first failure kept as the cause.
void CallAfterRead(const JsonInfo& info, void* object)
{
    try {
        info.AfterReadMethod(object);
    } catch (...) {
        const std::exception_ptr failure = std::current_exception();
        throw Exception("Failed to invoke after read: " + FailureText(failure), failure);
    }
}

// ---- The JSON tree -------------------------------------------------------------------------------------------------

namespace {

/// Builds a tree from the writer's calls.
class TreeWriter final : public IDataWriter {
public:
    explicit TreeWriter(JsonDocument& document) : _document(document) { }

    void WriteNull() override { _document.Null(); }
    void WriteNumber(int64_t value) override { _document.Int64(value); }
    void WriteBool(bool value) override { _document.Bool(value); }
    void WriteString(std::string_view value) override { AddText(value); }
    void WriteDouble(double value) override { _document.Double(value); }
    void BeginArray() override { Begin(&JsonDocument::StartArray); }
    void EndArray() override { End(&JsonDocument::EndArray); }
    void BeginArrayElement() override { ++_counts.back(); }
    void EndArrayElement() override { }
    void BeginObject() override { Begin(&JsonDocument::StartObject); }
    void EndObject() override { End(&JsonDocument::EndObject); }
    void BeginObjectField(std::string_view name) override
    {
        ++_counts.back();
        AddText(name);
    }
    void EndObjectField() override { }

private:
    void AddText(std::string_view text)
    {
        // An empty view may have a null pointer, so a literal takes its place. The final true
        // makes rapidjson copy the text, which need not outlive this call.
        _document.String(text.empty() ? "" : text.data(), rapidjson::SizeType(text.size()), true);
    }
    void Begin(bool (JsonDocument::*start)())
    {
        (_document.*start)();
        _counts.push_back(0);
    }
    void End(bool (JsonDocument::*end)(rapidjson::SizeType))
    {
        (_document.*end)(_counts.back());
        _counts.pop_back();
    }

    JsonDocument& _document;
    // One counter for each container still open, the innermost last, because rapidjson wants the
    // count when a container ends. For [[1,2],3] the inner array ends with 2 and is popped, then
    // the outer one, raised once for the array and once for the 3, ends with 2 as well.
    std::vector<rapidjson::SizeType> _counts;
};

/// Reads values from a tree. An absent node counts as null.
class TreeReader {
public:
    void Read(const ValueType& type, void* value, const JsonValue& json, const JsonOptions& options = {});

private:
    class Item;

    void ReadContainer(const ValueType& type, void* value, const JsonValue& json, const JsonOptions& options);
    void ReadTable(const ValueType& type, void* value, const JsonValue& json, const JsonOptions& itemOptions);
    void ReadQueue(const ValueType& type, void* value, const JsonValue& json, const JsonOptions& options);
    // With an object given, fills it and returns an empty reference; with null, creates the object
    // and returns it.
    AnyRef ReadRecord(const JsonInfo& declared, void* object, const JsonValue& json);
    const JsonInfo& ReadTag(const JsonInfo& declared, const JsonValue& json);
    void ReadField(const JsonFieldInfo& field, void* object, const JsonValue& json);
};

// Offers one node to type.Insert, which can have the value read into a place of its choosing. The
// key comes from TakeName where the tree has names, or from KeyOf where it lies within the value.
class TreeReader::Item final : public ItemReader {
public:
    Item(TreeReader& reader, const ValueType& type, const JsonValue& json, const JsonOptions& options,
        std::string_view name, const JsonFieldInfo* keyField)
        : _reader(reader), _type(type), _json(json), _options(options), _name(name), _keyField(keyField)
    {
    }

    void Read(void* item) override { _reader.Read(_type, item, _json, _options); }
    std::string TakeName() override { return std::string(_name); }
    const void* KeyOf(const void* item, const ValueType& keyType) const override
    {
        return FindKey(_type, item, _keyField, keyType);
    }

private:
    // These references and the name point to the tree and to the caller's variables, so an Item
    // must not outlive the loop step that made it.
    TreeReader& _reader;
    const ValueType& _type;
    const JsonValue& _json;
    JsonOptions _options;
    std::string_view _name;
    const JsonFieldInfo* _keyField;
};

int64_t IntegerOf(const JsonValue& json)
{
    if (json.IsInt64())
        return json.GetInt64();
    // Reached only above the signed range, where the number wraps: 18446744073709551615 becomes
    // -1.
    if (json.IsUint64())
        return int64_t(json.GetUint64());
    throw InvalidCastException("A JSON node is no integer: " + ToJsonText(json));
}

// The length is passed along so that zero characters within a text survive. Anything but null must
// be a text node, as GetString requires it.
std::string TextOf(const JsonValue& json)
{
    return json.IsNull() ? std::string() : std::string(json.GetString(), json.GetStringLength());
}

// A null node gives the empty name, which is refused unless Parse knows it.
int EnumOf(const ValueType& type, const JsonValue& json, bool savedAsInt)
{
    if (savedAsInt)
        return int(IntegerOf(json));
    const std::string name = TextOf(json);
    const std::optional<int> number = type.Names().Parse(name);
    if (!number)
        ThrowUnknownEnumerator(name);
    return *number;
}

// The value must already be constructed, as it is assigned to, not built. What null does depends
// on the kind: numbers throw, texts become empty, ConfigId and InstanceId become none, references
// and optionals are emptied, and ObjectId and Record keep what they had.
void TreeReader::Read(const ValueType& type, void* value, const JsonValue& json, const JsonOptions& options)
{
    switch (type.Kind) {
    case ValueKind::Int64:
        As<int64_t>(value) = IntegerOf(json);
        return;
    case ValueKind::Int32:
        As<int>(value) = int(IntegerOf(json));
        return;
    case ValueKind::Bool:
        As<bool>(value) = json.GetBool();
        return;
    case ValueKind::Float:
        As<float>(value) = float(json.GetDouble());
        return;
    case ValueKind::String:
        As<std::string>(value) = TextOf(json);
        return;
    case ValueKind::PersonalText:
        return type.SetText(value, TextOf(json));
    case ValueKind::Fix:
        As<Fix>(value) = Fix::FromRaw(IntegerOf(json));
        return;
    case ValueKind::FixVector2:
        // A vector is an array of its two raw numbers, x before y.
        As<FixVector2>(value) = FixVector2::FromRaw(IntegerOf(json[0]), IntegerOf(json[1]));
        return;
    case ValueKind::Enum:
        return SetEnumNumber(value, EnumOf(type, json, options.EnumAsInt));
    case ValueKind::ConfigId: {
        const std::string text = TextOf(json);
        As<ConfigId>(value) = text.empty() ? ConfigId() : ConfigId(text);
        return;
    }
    case ValueKind::InstanceId: {
        const int64_t number = json.IsNull() ? 0 : IntegerOf(json);
        // Zero means no id, as it does in the hash.
        As<InstanceId>(value) = number != 0 ? InstanceId(number) : InstanceId();
        return;
    }
    case ValueKind::ObjectId:
        if (!json.IsNull())
            As<BsonObjectId>(value) = BsonObjectId(TextOf(json));
        return;
    case ValueKind::Record:
        if (!json.IsNull())
            ReadRecord(type.Info(), value, json);
        return;
    case ValueKind::Reference:
        // No object is passed, so ReadRecord creates one of the class that the tag names. Element
        // must be a record, for its table is taken without a check of the kind.
        return type.Assign(value, json.IsNull() ? AnyRef() : ReadRecord(type.Element->Info(), nullptr, json));
    case ValueKind::Optional:
        // The held value is made first and then read in place. The options go along, so EnumAsInt
        // also works for an optional enum.
        return json.IsNull() ? type.Reset(value) : Read(*type.Element, type.Emplace(value), json, options);
    case ValueKind::Queue:
        return ReadQueue(type, value, json, options);
    default:
        return ReadContainer(type, value, json, options);
    }
}

void TreeReader::ReadContainer(const ValueType& type, void* value, const JsonValue& json, const JsonOptions& options)
{
    // Clearing comes before any look at the node, so null or a node of the wrong shape leaves an
    // empty container.
    type.Clear(value);
    const char* const keyFieldName = options.ItemKeyFieldName;
    // Only EnumAsInt passes on to the items. The name of the key member belongs to this table and
    // would otherwise be applied to tables nested in it as well.
    const JsonOptions itemOptions {.EnumAsInt = options.EnumAsInt};
    if (type.Kind == ValueKind::Dictionary && !keyFieldName)
        return ReadTable(type, value, json, itemOptions);
    if (!json.IsArray())
        return;
    const JsonInfo* const itemInfo = type.Kind == ValueKind::Dictionary ? RecordInfoOf(*type.Element) : nullptr;
    // Stays null if the values are no records or lack the member; FindKey then throws for the
    // item.
    const JsonFieldInfo* const keyField = itemInfo && keyFieldName ? itemInfo->Find(keyFieldName) : nullptr;
    for (const JsonValue& node : json.GetArray()) {
        if (type.Kind == ValueKind::List) {
            if (node.IsNull())
                RefuseNullRecord(*type.Element);
            Read(*type.Element, type.Append(value), node, itemOptions);
            continue;
        }
        Item item(*this, *type.Element, node, itemOptions, {}, keyField);
        // A table that gets here has its keys within its values, so its items carry an empty name.
        // ReadTable has names and passes false.
        type.Insert(value, item, type.Kind == ValueKind::Dictionary);
    }
}

void TreeReader::ReadTable(const ValueType& type, void* value, const JsonValue& json, const JsonOptions& itemOptions)
{
    // Names in a JSON object are texts, so no other key could be read back. The check comes before
    // the one of the node and therefore also fails for an empty table.
    if (type.Key->Kind != ValueKind::String)
        throw Exception("Only strings can be used as keys without MappedBy attribute");
    if (!json.IsObject())
        return;
    for (const auto& member : json.GetObject()) {
        const std::string_view name(member.name.GetString(), member.name.GetStringLength());
        Item item(*this, *type.Element, member.value, itemOptions, name, nullptr);
        type.Insert(value, item, false);
    }
}

void TreeReader::ReadQueue(const ValueType& type, void* value, const JsonValue& json, const JsonOptions& options)
{
    // A default JsonValue is null. Reading it in place of missing items clears the queue's
    // container.
    const JsonValue none;
    const JsonValue* const oldest = FindMember(json, "oldestIndex");
    const JsonValue* const items = FindMember(json, "items");
    *type.OldestIndex(value) = oldest ? int(IntegerOf(*oldest)) : 0;
    Read(*type.Element, type.QueueItems(value), items ? *items : none, options);
}

// Relies on the tag being the first member of the table, which AddType enforces.
const JsonInfo& TreeReader::ReadTag(const JsonInfo& declared, const JsonValue& json)
{
    const JsonFieldInfo& tag = declared.Fields[0];
    const JsonValue* const node = FindMember(json, tag.Name);
    if (!node || node->IsNull())
        throw Exception(" not value for type tag field " + std::string(tag.Name));
    std::string text;
    int number = 0;
    // A text tag needs a std::string and any other an int. GetTypeByTag makes the same distinction
    // when it reads the pointer back, so the two must change together.
    void* const value = tag.Type->Kind == ValueKind::String ? static_cast<void*>(&text) : &number;
    Read(*tag.Type, value, *node, tag.Options);
    return declared.GetTypeByTag(value);
}

// The order matters: the tag picks the table, then the object is created or checked, then its
// members are read, and last comes the method that expects them complete.
AnyRef TreeReader::ReadRecord(const JsonInfo& declared, void* object, const JsonValue& json)
{
    const JsonInfo& info = declared.HasTypeTag() ? ReadTag(declared, json) : declared;
    AnyRef created;
    if (!object) {
        created = info.CreateFor(declared);
        object = created.Object;
    } else if (&info != &declared) [[unlikely]] {
        // An object that already exists can't change its class, so the tag must name exactly the
        // declared one. Tables are compared by address, which needs one table per class.
        ThrowOtherClass(info, declared);
    }
    // When the older form accepts the node, neither the members nor the after-read method get
    // their turn.
    if (info.ReadOlderForm && info.ReadOlderForm(&json, object))
        return created;
    for (const JsonFieldInfo& field : info.Fields) {
        // An accessor without Store, such as the type tag, is only written. Skipping it here also
        // keeps it from being reported as missing.
        if (field.IsAccessor() && !field.Access->Store)
            continue;
        const JsonValue* node = FindMember(json, field.Name);
        // The older name counts only if the present one isn't there at all; a null under the
        // present name doesn't lead to it.
        if (!node && field.Options.OlderName)
            node = FindMember(json, field.Options.OlderName);
        if (node && !node->IsNull())
            ReadField(field, object, *node);
        else if (!field.Options.IsOptional)
            throw Exception(
                "No value for mandatory field " + std::string(field.Name) + " in class " + std::string(info.ClassName));
    }
    if (info.AfterReadMethod)
        CallAfterRead(info, object);
    return created;
}

void TreeReader::ReadField(const JsonFieldInfo& field, void* object, const JsonValue& json)
{
    auto read = [&](void* value) { Read(*field.Type, value, json, field.Options); };
    if (!field.IsAccessor())
        return read(field.In(object));
    using Action = decltype(read);
    // Store takes plain function pointers, which can't carry captures. The lambda therefore
    // travels as the context and is cast back inside; it is a local variable, so Store must call
    // it before returning.
    field.Access->Store(
        object, [](void* context, void* value) { (*static_cast<Action*>(context))(value); }, &read);
}

} // namespace

JsonDocument JsonHandler::WriteTree(const ValueType& type, const void* data)
{
    JsonDocument document;
    const auto write = [&](JsonDocument& handler) {
        TreeWriter writer(handler);
        ValueWriter<TreeWriter>(writer).WriteRoot(type, data, false);
        return true;
    };
    // Populate runs the writer on the document and then takes the finished root off the document's
    // stack, so the writer must produce exactly one root value.
    document.Populate(write);
    return document;
}

// The data must be a constructed value of that type; members absent from the tree may keep what it
// held.
void JsonHandler::ReadTree(const ValueType& type, void* data, const JsonValue& json)
{
    TreeReader().Read(type, data, json);
}

// ---- The value stream ----------------------------------------------------------------------------------------------

void JsonHandler::WriteStream(IDataWriter& writer, const ValueType& type, const void* data, bool skipObjectPrefix)
{
    ValueWriter<IDataWriter>(writer).WriteRoot(type, data, skipObjectPrefix);
}

void JsonHandler::ReadStream(IDataStreamReader& reader, const ValueType& type, void* data, bool assumeObject)
{
    ValueReader<IDataStreamReader>(reader).ReadRoot(type, data, assumeObject);
}

// ---- The structural hash -------------------------------------------------------------------------------------------

namespace {

/// The hash of a value, and whether it is absent. An absent item is hashed, an absent member is not.
struct ValueHash {
    uint32_t Hash;
    bool IsAbsent = false;
};

ValueHash HashHolder(const ValueType& type, const void* value, const JsonOptions& options);

// The hash is NullHash even though the value is absent, because containers ignore the flag and mix
// the hash in.
constexpr ValueHash NoValue {Hasher::NullHash, true};
constexpr JsonOptions NoOptions;

/// Inlined: this is the hottest code of the rules.
[[gnu::always_inline]] inline ValueHash HashValue(const ValueType& type, const void* value, const JsonOptions& options)
{
    switch (type.Kind) {
    case ValueKind::Int64:
    case ValueKind::Fix:
        // Equal numbers hash alike as Int64 and Int32. Large neighbours can coincide, as 16777217
        // rounds to 16777216 in single precision.
        return {Hasher::IntHash(As<int64_t>(value))};
    case ValueKind::Int32:
        return {Hasher::IntHash(As<int>(value))};
    case ValueKind::Bool:
        return {Hasher::BoolHash(As<bool>(value))};
    case ValueKind::Float:
        return {Hasher::FloatHash(As<float>(value))};
    case ValueKind::Enum:
        // EnumAsInt changes the tree but not this hash.
        return {type.Names().HashOf(EnumNumber(value))};
    case ValueKind::String:
        return {Hasher::StringHash(As<std::string>(value))};
    case ValueKind::PersonalText:
        return {Hasher::StringHash(type.Text(value))};
    case ValueKind::ConfigId:
        return As<ConfigId>(value) ? ValueHash {As<ConfigId>(value).Hash()} : NoValue;
    case ValueKind::InstanceId: {
        const int64_t id = As<InstanceId>(value).ToLong();
        return {id != 0 ? Hasher::IntHash(id) : Hasher::NullHash, id == 0};
    }
    case ValueKind::ObjectId:
        return As<BsonObjectId>(value) ? ValueHash {Hasher::StringHash(As<BsonObjectId>(value).ToString())} : NoValue;
    default:
        return HashHolder(type, value, options);
    }
}

/// An optional member that equals zero counts as absent.
[[gnu::always_inline]] inline ValueHash HashMember(const JsonFieldInfo& field, const void* value)
{
    if (field.Options.IsOptional && IsZero(*field.Type, value))
        return NoValue;
    return HashValue(*field.Type, value, field.Options);
}

// An accessor's value may exist only during the visit, so it is hashed inside the callback and
// only the result is carried out.
[[gnu::noinline]] ValueHash HashAccessor(const JsonFieldInfo& field, const void* object)
{
    ValueHash hash {};
    VisitField(field, object, [&](const void* value) { hash = HashMember(field, value); });
    return hash;
}

ValueHash HashRecord(const JsonInfo& info, const void* object)
{
    Hasher hasher(false);
    for (const JsonFieldInfo& field : info.Fields) {
        if (field.Options.IgnoreInHash)
            continue;
        const ValueHash hash = field.IsAccessor() ? HashAccessor(field, object) : HashMember(field, field.In(object));
        // Does the work of MixField with the name hash that AddField stored. An absent member
        // isn't even counted, so a new optional member at zero leaves the hash as it was. A
        // mandatory Int32 of 0 has the hash 0 and still mixes in its bare name hash.
        if (!hash.IsAbsent)
            hasher.MixValue(hash.Hash ^ field.NameHash);
    }
    return {hasher.GetHash()};
}

// Steps through the items by their stride, with ValueOffset leading past the key in a table.
// Absent items are mixed as NullHash and counted, so a list with a null differs in count from one
// without it.
ValueHash HashItems(const ValueType& container, const void* value, bool isOrdered)
{
    Hasher hasher(isOrdered);
    const ItemSpan items = container.Items(value);
    const ValueType& type = *container.Element;
    const char* item = items.Data + container.ValueOffset;
    for (size_t i = 0; i < items.Count; ++i, item += items.Stride)
        hasher.MixValue(HashValue(type, item, NoOptions).Hash);
    return {hasher.GetHash()};
}

ValueHash HashEntries(const ValueType& table, const void* value)
{
    if (table.Key->Kind != ValueKind::String) {
        // Hashing logs the unsupported key type and goes on with 0, whereas ReadTable throws for
        // it.
        QorLog::Error("Problem for " + NameOf(table) + ": only strings can be used as keys without MappedBy attribute");
        return {0};
    }
    Hasher hasher(false);
    const ItemSpan entries = table.Items(value);
    for (size_t i = 0; i < entries.Count; ++i) {
        const char* const entry = entries.Data + i * entries.Stride;
        // The key lies at the start of the entry and acts like a member name. Unlike in a record,
        // an absent value is still mixed in.
        hasher.MixField(As<std::string>(entry), HashValue(*table.Element, entry + table.ValueOffset, NoOptions).Hash);
    }
    return {hasher.GetHash()};
}

// Hashes the queue as if it were a record with the two members that ReadQueue looks for. The cast
// only serves accessors that want a mutable pointer; nothing is written.
ValueHash HashQueue(const ValueType& queue, const void* value)
{
    void* const stored = const_cast<void*>(value);
    Hasher hasher(false);
    hasher.MixField("oldestIndex", Hasher::IntHash(*queue.OldestIndex(stored)));
    hasher.MixField("items", HashItems(*queue.Element, queue.QueueItems(stored), true).Hash);
    return {hasher.GetHash()};
}

ValueHash HashVector(const FixVector2& vector)
{
    Hasher hasher(true);
    hasher.MixValue(Hasher::IntHash(vector.GetRawX()));
    hasher.MixValue(Hasher::IntHash(vector.GetRawY()));
    return {hasher.GetHash()};
}

ValueHash HashObject(const ValueType& type, const void* object)
{
    // The table of the concrete class is used, so members of a derived class count even where the
    // object is known by its base.
    return type.IsNone && type.IsNone(object) ? NoValue : HashRecord(type.Info().ConcreteInfo(object), object);
}

/// Values that contain others.
[[gnu::noinline]] ValueHash HashHolder(const ValueType& type, const void* value, const JsonOptions& options)
{
    switch (type.Kind) {
    case ValueKind::List:
        return HashItems(type, value, true);
    case ValueKind::Set:
        return HashItems(type, value, false);
    case ValueKind::Dictionary:
        // With a key member the keys are part of the values, so hashing the values covers them.
        return options.ItemKeyFieldName ? HashItems(type, value, false) : HashEntries(type, value);
    case ValueKind::Queue:
        return HashQueue(type, value);
    case ValueKind::FixVector2:
        return HashVector(As<FixVector2>(value));
    case ValueKind::Record:
        return HashObject(type, value);
    default:
        break;
    }
    // Only references and optionals are left at this point.
    const void* const target = type.Target(value);
    if (!target)
        return NoValue;
    const ValueHash held = type.Kind == ValueKind::Reference ? HashObject(*type.Element, target)
                                                             : HashValue(*type.Element, target, options);
    // The flag of the held value is dropped on purpose of the count: an optional that holds an
    // InstanceId of 0 is mixed in as NullHash, while an empty optional member is left out.
    return {held.Hash};
}

} // namespace

// An absent root gives NullHash.
uint32_t JsonHandler::Hash(const ValueType& type, const void* data)
{
    return HashValue(type, data, NoOptions).Hash;
}

} // namespace Support
