#pragma once

#include "Support/ConfigId.h"
#include "Support/Enum.h"
#include "Support/FixVector2.h"
#include "Support/IndexedSet.h"
#include "Support/Json/JsonInfoOf.h"
#include "Support/PIIWrapper.h"

#include <cstring>
#include <optional>
#include <string>

namespace Support {

class BsonObjectId;
template <typename T> class BoundedQueue;
struct JsonFieldInfo;
template <typename T> class Part;

/// What the serializer can do with a value. Reference and Optional hold another value, or none.
enum class ValueKind {
    Int64,
    Int32,
    Bool,
    Float,
    String,
    Enum,
    PersonalText,
    ConfigId,
    InstanceId,
    ObjectId,
    Fix,
    FixVector2,
    List,
    Set,
    Dictionary,
    Queue,
    Record,
    Reference,
    Optional,
};

/// The items of a container as they lie in memory.
struct ItemSpan {
    const char* Data;
    size_t Count;
    size_t Stride;
};

/// A reference to an object whose class is known elsewhere, or none.
struct AnyRef {
    void* Object = nullptr;
    RefOwner Owner;
};

/// Reads one item for a container that makes room for it.
class ItemReader {
public:
    virtual void Read(void* item) = 0;
    /// The name under which the item goes into a table with texts as keys, given away once.
    virtual std::string TakeName() = 0;
    /// The item's own member that is its key, of the given type.
    virtual const void* KeyOf(const void* item, const struct ValueType& keyType) const = 0;

protected:
    ~ItemReader() = default;
};

/// How the values of one C++ type are reached, so that writing, reading and hashing are written once and compiled once,
/// not for every class. Only what the kind needs is set.
struct ValueType {
    ValueKind Kind;
    /// What the value is made of: the item of a list or set, the value of a table, the held value.
    const ValueType* Element = nullptr;
    const ValueType* Key = nullptr;
    std::string_view ClassName = {};
    const EnumInfo& (*Names)() = nullptr;
    const JsonInfo& (*Info)() = nullptr;
    /// Whether a record counts as absent; never, where it is not set.
    bool (*IsNone)(const void* value) = nullptr;

    /// The held value of a reference or optional, or null.
    const void* (*Target)(const void* holder) = nullptr;
    void (*Assign)(void* reference, AnyRef object) = nullptr;
    void* (*Emplace)(void* optional) = nullptr;
    void (*Reset)(void* optional) = nullptr;

    ItemSpan (*Items)(const void* container) = nullptr;
    size_t ValueOffset = 0;
    void (*Clear)(void* container) = nullptr;
    void* (*Append)(void* list) = nullptr;
    void (*Insert)(void* container, ItemReader& reader, bool isMapped) = nullptr;

    int* (*OldestIndex)(void* queue) = nullptr;
    void* (*QueueItems)(void* queue) = nullptr;

    void (*SetText)(void* value, std::string text) = nullptr;
    const std::string& (*Text)(const void* value) = nullptr;
};

/// The number of an enumerator, whichever enumeration it belongs to.
inline int EnumNumber(const void* value)
{
    int number;
    std::memcpy(&number, value, sizeof(number));
    return number;
}

inline void SetEnumNumber(void* value, int number)
{
    std::memcpy(value, &number, sizeof(number));
}

template <typename T> constexpr ValueType MakeValueType();

/// The one description of a C++ type.
template <typename T> inline constexpr ValueType ValueTypeOf = MakeValueType<T>();

namespace Detail {

template <typename T> struct TypeTag {
};

template <typename T>
concept HasNone = requires(const T& value)
{
    {
        value.IsNone()
        } -> std::convertible_to<bool>;
};

template <typename T> bool IsNone(const void* value)
{
    return static_cast<const T*>(value)->IsNone();
}

template <typename T> const EnumInfo& NamesOf()
{
    return EnumInfoOf(T());
}

template <typename T> void Clear(void* container)
{
    static_cast<T*>(container)->Clear();
}

template <typename T> ItemSpan ListItems(const void* list)
{
    const auto& items = *static_cast<const List<T>*>(list);
    return {reinterpret_cast<const char*>(items.data()), items.size(), sizeof(T)};
}

template <typename T> void* Append(void* list)
{
    // Most lists are short: room for several small items at once avoids moving them.
    constexpr size_t FirstCapacity = std::max<size_t>(1, 128 / sizeof(T));
    auto& items = *static_cast<List<T>*>(list);
    if (items.capacity() == 0)
        items.reserve(FirstCapacity);
    return &items.emplace_back();
}

template <typename T> ItemSpan EntriesOf(const void* container)
{
    const auto& entries = static_cast<const T*>(container)->Entries();
    return {reinterpret_cast<const char*>(entries.data()), entries.size(), sizeof(entries[0])};
}

template <typename T> void InsertIntoSet(void* set, ItemReader& reader, bool)
{
    T item {};
    reader.Read(&item);
    static_cast<IndexedSet<T>*>(set)->Add(std::move(item));
}

template <typename TK, typename TV> void InsertIntoDictionary(void* table, ItemReader& reader, bool isMapped)
{
    auto& entries = *static_cast<IndexedDictionary<TK, TV>*>(table);
    TV value {};
    reader.Read(&value);
    if (isMapped) {
        // The key lies in the value that moves, so it is copied first.
        TK key = *static_cast<const TK*>(reader.KeyOf(&value, ValueTypeOf<TK>));
        entries.Add(std::move(key), std::move(value));
    } else if constexpr (std::is_same_v<TK, std::string>) {
        entries.Add(reader.TakeName(), std::move(value));
    }
}

template <typename T> constexpr ValueType Make(TypeTag<List<T>>)
{
    return {.Kind = ValueKind::List,
        .Element = &ValueTypeOf<T>,
        .Items = ListItems<T>,
        .Clear = Clear<List<T>>,
        .Append = Append<T>};
}

template <typename T> constexpr ValueType Make(TypeTag<IndexedSet<T>>)
{
    return {.Kind = ValueKind::Set,
        .Element = &ValueTypeOf<T>,
        .Items = EntriesOf<IndexedSet<T>>,
        .Clear = Clear<IndexedSet<T>>,
        .Insert = InsertIntoSet<T>};
}

// GCC warns of offsetof where members have constructors, but computes it correctly.
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Winvalid-offsetof"
template <typename TK, typename TV> constexpr ValueType Make(TypeTag<IndexedDictionary<TK, TV>>)
{
    using Table = IndexedDictionary<TK, TV>;
    return {.Kind = ValueKind::Dictionary,
        .Element = &ValueTypeOf<TV>,
        .Key = &ValueTypeOf<TK>,
        .Items = EntriesOf<Table>,
        .ValueOffset = offsetof(typename Table::Entry, Value),
        .Clear = Clear<Table>,
        .Insert = InsertIntoDictionary<TK, TV>};
}
#pragma GCC diagnostic pop

template <typename T> constexpr ValueType Make(TypeTag<BoundedQueue<T>>)
{
    return {.Kind = ValueKind::Queue,
        .Element = &ValueTypeOf<List<T>>,
        .OldestIndex = [](void* queue) { return &static_cast<BoundedQueue<T>*>(queue)->StoredOldestIndex(); },
        .QueueItems = [](void* queue) -> void* { return &static_cast<BoundedQueue<T>*>(queue)->StoredItems(); }};
}

template <typename Reference, typename T> constexpr ValueType MakeReference()
{
    return {.Kind = ValueKind::Reference,
        .Element = &ValueTypeOf<std::remove_const_t<T>>,
        .Target = [](const void* reference) -> const void* { return static_cast<const Reference*>(reference)->Get(); },
        .Assign =
            [](void* reference, AnyRef object) {
                *static_cast<Reference*>(reference) = Ref<T>(static_cast<T*>(object.Object), std::move(object.Owner));
            }};
}

template <typename T> constexpr ValueType Make(TypeTag<Ref<T>>)
{
    return MakeReference<Ref<T>, T>();
}

template <typename T> constexpr ValueType Make(TypeTag<Part<T>>)
{
    return MakeReference<Part<T>, T>();
}

template <typename T> constexpr ValueType Make(TypeTag<std::optional<T>>)
{
    return {.Kind = ValueKind::Optional,
        .Element = &ValueTypeOf<T>,
        .Target = [](const void* optional) -> const void* {
            const auto& held = *static_cast<const std::optional<T>*>(optional);
            return held ? &*held : nullptr;
        },
        .Emplace = [](void* optional) -> void* { return &static_cast<std::optional<T>*>(optional)->emplace(); },
        .Reset = [](void* optional) { static_cast<std::optional<T>*>(optional)->reset(); }};
}

template <typename T> constexpr ValueType Make(TypeTag<T>)
{
    if constexpr (std::is_same_v<T, bool>) {
        return {.Kind = ValueKind::Bool};
    } else if constexpr (std::is_integral_v<T> && std::is_signed_v<T> && sizeof(T) == 8) {
        return {.Kind = ValueKind::Int64};
    } else if constexpr (std::is_same_v<T, int>) {
        return {.Kind = ValueKind::Int32};
    } else if constexpr (std::is_same_v<T, float>) {
        return {.Kind = ValueKind::Float};
    } else if constexpr (std::is_enum_v<T>) {
        static_assert(sizeof(T) == sizeof(int) && NamedEnum<T>, "The enumeration lacks its DEFINE_ENUM");
        return {.Kind = ValueKind::Enum, .Names = NamesOf<T>};
    } else if constexpr (std::is_same_v<T, std::string>) {
        return {.Kind = ValueKind::String};
    } else if constexpr (std::is_same_v<T, Fix>) {
        return {.Kind = ValueKind::Fix};
    } else if constexpr (std::is_same_v<T, FixVector2>) {
        return {.Kind = ValueKind::FixVector2};
    } else if constexpr (std::is_same_v<T, BsonObjectId>) {
        return {.Kind = ValueKind::ObjectId};
    } else if constexpr (std::derived_from<T, ConfigId>) {
        return {.Kind = ValueKind::ConfigId, .ClassName = T::ClassName};
    } else if constexpr (std::derived_from<T, InstanceId>) {
        return {.Kind = ValueKind::InstanceId, .ClassName = T::ClassName};
    } else if constexpr (std::derived_from<T, StringPIIWrapper>) {
        return {.Kind = ValueKind::PersonalText,
            .SetText = [](void* value, std::string text) { *static_cast<T*>(value) = T(std::move(text)); },
            .Text = [](const void* value) -> const std::string& { return static_cast<const T*>(value)->Unwrap(); }};
    } else {
        static_assert(Record<T>, "The type has no member table: static JsonInfo GetJsonInfo()");
        if constexpr (HasNone<T>)
            return {.Kind = ValueKind::Record, .Info = JsonInfoOf<T>, .IsNone = IsNone<T>};
        else
            return {.Kind = ValueKind::Record, .Info = JsonInfoOf<T>};
    }
}

} // namespace Detail

template <typename T> constexpr ValueType MakeValueType()
{
    return Detail::Make(Detail::TypeTag<T>());
}

} // namespace Support
