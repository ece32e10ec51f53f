/*
 * Fills and searches the member tables and finds the table of an object's concrete class. While a
 * table is built, AddType must run before any AddField, so that the tag becomes Fields[0], where
 * GetTypeByTag and ConcreteInfo expect it. AddField checks each member against those already
 * there, including the ones copied from the base.
 */
#include "Support/Json/JsonInfo.h"

#include "Support/Json/Hasher.h"
#include "Support/Json/ValueReader.h"

namespace Support {

JsonInfo::JsonInfo() = default;
JsonInfo::JsonInfo(const JsonInfo&) = default;
JsonInfo::JsonInfo(JsonInfo&&) noexcept = default;
JsonInfo& JsonInfo::operator=(const JsonInfo&) = default;
JsonInfo::~JsonInfo() = default;

const JsonInfo& KeepJsonInfo(JsonInfo (*build)())
{
    // Never freed, because other tables keep its address in Base and tables are compared by
    // address.
    return *new JsonInfo(build());
}

const JsonFieldInfo* JsonInfo::Find(std::string_view name) const
{
    for (const JsonFieldInfo& field : Fields) {
        if (field.Name == name)
            return &field;
    }
    return nullptr;
}

/// Whether a value can be none or zero. Of texts, containers and plain records only std::optional ones can.
static bool CanBeLeftOut(const ValueType& type)
{
    switch (type.Kind) {
    case ValueKind::String:
    case ValueKind::PersonalText:
    case ValueKind::List:
    case ValueKind::Set:
    case ValueKind::Dictionary:
    case ValueKind::Queue:
        return false;
    case ValueKind::Record:
        // A record counts as absent only through its IsNone function.
        return type.IsNone != nullptr;
    default:
        return true;
    }
}

// Follows Base from this class upwards until it meets the declared table. Reaching a class without
// a base first means that the two aren't related that way.
AnyRef JsonInfo::CreateFor(const JsonInfo& declared) const
{
    // A type tag from outside can name any class of the hierarchy.
    for (const JsonInfo* info = this; info != &declared; info = info->Base) {
        if (!info->Base) [[unlikely]]
            ThrowOtherClass(*this, declared);
    }
    if (!Constructor) {
        throw Exception(
            "Missing empty constructor for type " + std::string(ClassName) + " / " + std::string(declared.ClassName));
    }
    return Constructor();
}

void JsonInfo::AddField(const JsonFieldInfo& field)
{
    // Otherwise it would be written and hashed where the server leaves it out.
    if (field.Options.IsOptional && !CanBeLeftOut(*field.Type))
        throw InvalidOperationException(
            "The optional member " + std::string(field.Name) + " of " + std::string(ClassName) + " can't be absent");
    for (const JsonFieldInfo& other : Fields) {
        // Data members share a null Access and differ by offset, while accessors share offset 0
        // and differ by Access, so both must be compared.
        const bool isSameMember = other.Access == field.Access && other.Offset == field.Offset;
        if (other.Name == field.Name || isSameMember)
            throw InvalidOperationException(std::string(ClassName) + " lists the member " + std::string(field.Name)
                + " twice, the other time as " + std::string(other.Name));
    }
    Fields.Add(field);
    // Computed once here so that hashing a record needs only an XOR for each name.
    Fields.Last().NameHash = Hasher::StringHash(field.Name);
    MandatoryFieldCount += !field.Options.IsOptional;
}

void JsonInfo::AddField(std::string_view name, const ValueType& type, const JsonOptions& options, ptrdiff_t offset)
{
    AddField({.Name = name, .Type = &type, .Offset = uint32_t(offset), .Options = options});
}

void JsonInfo::AddType(int number, std::string_view text, Getter info)
{
    if (!Fields.IsEmpty())
        throw InvalidOperationException("The type tag of " + std::string(ClassName) + " must come before its members");
    TypesByTag.push_back({number, text, info});
}

const JsonInfo& JsonInfo::GetTypeByTag(const void* tag) const
{
    const ValueType& type = *Fields[0].Type;
    const bool isText = type.Kind == ValueKind::String;
    const int number = isText ? 0 : *static_cast<const int*>(tag);
    const std::string_view text = isText ? std::string_view(*static_cast<const std::string*>(tag)) : std::string_view();
    for (const TaggedClass& entry : TypesByTag) {
        // The unused half is neutral on both sides: an enum tag of 2 compares as 2 with an empty
        // text, a text tag as 0 with its text.
        if (entry.Number == number && entry.Text == text)
            return entry.Info();
    }
    throw Exception("Unknown type tag " + (isText ? std::string(text) : type.Names().NameOf(number)));
}

// Asks the object for its tag through the accessor in Fields[0]. Visit takes a plain function
// pointer, so the result comes back through the Search structure, and an unknown tag throws from
// within the callback.
const JsonInfo& JsonInfo::ConcreteInfo(const void* object) const
{
    if (!HasTypeTag())
        return *this;
    struct Search {
        const JsonInfo* Base;
        const JsonInfo* Found;
    } search {this, nullptr};
    Fields[0].Access->Visit(
        object,
        [](void* context, const void* tag) {
            auto& search = *static_cast<Search*>(context);
            search.Found = &search.Base->GetTypeByTag(tag);
        },
        &search);
    return *search.Found;
}

} // namespace Support
