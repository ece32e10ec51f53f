#pragma once

#include "Support/Json/ValueType.h"
#include "Support/List.h"
#include "Support/Text.h"

#include <bit>

namespace Support {

/// How a member is treated beside its name. Options are joined with |.
struct JsonOptions {
    bool IsOptional = false;
    bool EnumAsInt = false;
    bool IgnoreInHash = false;
    /// The member of the values that holds each one's key; the table is then written as a list of its values.
    const char* ItemKeyFieldName = nullptr;
    /// Another name under which older stored trees hold the member.
    const char* OlderName = nullptr;

    friend constexpr JsonOptions operator|(JsonOptions a, JsonOptions b)
    {
        return {a.IsOptional || b.IsOptional, a.EnumAsInt || b.EnumAsInt, a.IgnoreInHash || b.IgnoreInHash,
            a.ItemKeyFieldName ? a.ItemKeyFieldName : b.ItemKeyFieldName, a.OlderName ? a.OlderName : b.OlderName};
    }
};

/// An absent member, or one equal to zero, is left out; reading leaves an absent one as the constructor made it.
inline constexpr JsonOptions Optional {.IsOptional = true};
inline constexpr JsonOptions EnumAsInt {.EnumAsInt = true};
inline constexpr JsonOptions IgnoreInHash {.IgnoreInHash = true};

constexpr JsonOptions MappedBy(const char* itemKeyFieldName)
{
    return {.ItemKeyFieldName = itemKeyFieldName};
}

constexpr JsonOptions OlderName(const char* name)
{
    return {.OlderName = name};
}

/// Access to a member that is computed instead of stored.
struct FieldAccess {
    /// Calls use with the value.
    void (*Visit)(const void* object, void (*use)(void* context, const void* value), void* context) = nullptr;
    /// Reads a value and hands it to the object; null where none is taken.
    void (*Store)(void* object, void (*read)(void* context, void* value), void* context) = nullptr;
};

/// One serialised member. It fits into one cache line, and most members need nothing beyond it.
struct alignas(64) JsonFieldInfo {
    std::string_view Name;
    const ValueType* Type = nullptr;
    /// None for data, which lie at the offset.
    const FieldAccess* Access = nullptr;
    uint32_t Offset = 0;
    uint32_t NameHash = 0;
    JsonOptions Options;

    bool IsAccessor() const { return Access != nullptr; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + Offset; }
    void* In(void* object) const { return static_cast<char*>(object) + Offset; }
};
static_assert(sizeof(JsonFieldInfo) == 64);

/// The member table of one class, which writing, reading and hashing all walk: the type tag first, then the members of
/// the base, then its own.
class JsonInfo {
public:
    using Getter = const JsonInfo& (*)();

    // Defined in the source file: hundreds of classes have a table, and each would compile these anew.
    JsonInfo();
    JsonInfo(const JsonInfo&);
    JsonInfo(JsonInfo&&) noexcept;
    JsonInfo& operator=(const JsonInfo&);
    ~JsonInfo();

    std::string_view ClassName;
    /// The table of the base class, or null.
    const JsonInfo* Base = nullptr;
    List<JsonFieldInfo> Fields;
    int MandatoryFieldCount = 0;

    /// The concrete classes by the number or text of their tag; empty for a class without a tag.
    struct TaggedClass {
        int Number;
        std::string_view Text;
        Getter Info;
    };
    std::vector<TaggedClass> TypesByTag;

    /// Makes an object with the parameterless constructor; none for an abstract class.
    AnyRef (*Constructor)() = nullptr;
    /// The same where an object of a declared class is wanted.
    AnyRef CreateFor(const JsonInfo& declared) const;
    void (*AfterReadMethod)(void* object) = nullptr;
    /// Reads a tree in an older form; false when the node has the ordinary one.
    bool (*ReadOlderForm)(const void* node, void* object) = nullptr;

    bool HasTypeTag() const { return !TypesByTag.empty(); }
    const JsonFieldInfo* Find(std::string_view name) const;
    /// The position of a member, or the number of members for an unknown name. Names come nearly in the order of the
    /// table, so the search begins at the next one.
    size_t FindNext(std::string_view name, size_t next) const
    {
        const size_t count = Fields.size();
        const JsonFieldInfo* const fields = Fields.data();
        for (size_t i = next; i < count; ++i) {
            if (SameText(fields[i].Name, name))
                return i;
        }
        for (size_t i = 0; i < next; ++i) {
            if (SameText(fields[i].Name, name))
                return i;
        }
        return count;
    }

    /// The table of the concrete class behind a tag value of the tag member's type.
    const JsonInfo& GetTypeByTag(const void* tag) const;
    /// The table of an object that is known by this class.
    const JsonInfo& ConcreteInfo(const void* object) const;

    void AddField(const JsonFieldInfo& field);
    void AddField(std::string_view name, const ValueType& type, const JsonOptions& options, ptrdiff_t offset);
    void AddType(int number, std::string_view text, Getter info);
};

/// Builds the member table of T:
///
///     JsonInfo RewardMail::GetJsonInfo()
///     {
///         return Describe<RewardMail, Mail>("RewardMail")
///             .Member("rewards", &RewardMail::Rewards)
///             .Member("collected", &RewardMail::Collected, Optional);
///     }
template <typename T, typename Base = void> class Describe {
public:
    explicit Describe(std::string_view className)
    {
        if constexpr (!std::is_void_v<Base>) {
            static_assert(std::derived_from<T, Base>);
            RequireSameAddress();
            _info = JsonInfoOf<Base>();
            _info.Base = &JsonInfoOf<Base>();
        }
        _info.ClassName = className;
        _info.Constructor = nullptr;
        if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>)
            _info.Constructor = [] {
                Ref<T> object = New<T>();
                return AnyRef {object.Get(), std::move(object).Owner()};
            };
    }

    template <typename M, typename C>
    requires std::derived_from<T, C> Describe& Member(std::string_view name, M C::*member, JsonOptions options = {})
    {
        // On every platform that we build for, a pointer to a data member is its offset.
        static_assert(sizeof(member) == sizeof(ptrdiff_t));
        M T::*own = member;
        _info.AddField(name, ValueTypeOf<M>, options, std::bit_cast<ptrdiff_t>(own));
        return *this;
    }

    /// A member that a function answers, and that another one takes where it can be read back.
    template <auto Getter, auto Setter = nullptr> Describe& Accessor(std::string_view name, JsonOptions options = {})
    {
        _info.AddField(MakeAccessor<Getter, Setter>(name, options));
        return *this;
    }

    /// The accessor that tells which class an object is of, with the concrete classes:
    /// .TypeTag<&Mail::GetMailType, RewardMail, TextMail>("mailType")
    template <auto Getter, typename... Classes> Describe& TypeTag(std::string_view name, JsonOptions options = {})
    {
        const auto add = [this](auto tag, JsonInfo::Getter info) {
            using Tag = decltype(tag);
            static_assert(!std::is_same_v<Tag, std::string>, "A text is a std::string_view, for the table keeps it");
            if constexpr (std::is_enum_v<Tag>)
                _info.AddType(int(tag), {}, info);
            else
                _info.AddType(0, tag, info);
        };
        (add(std::invoke(Getter, Classes()), JsonInfoOf<Classes>), ...);
        _info.AddField(MakeAccessor<Getter, nullptr>(name, options));
        return *this;
    }

    /// The function that is called on an object after all its members were read.
    template <void (T::*Method)()> Describe& AfterRead()
    {
        _info.AfterReadMethod = [](void* object) { (static_cast<T*>(object)->*Method)(); };
        return *this;
    }

    Describe& OlderForm(bool (*read)(const void* node, void* object))
    {
        _info.ReadOlderForm = read;
        return *this;
    }

    operator JsonInfo() { return std::move(_info); }

private:
    /// The base's members are found in an object of T by the same offsets.
    static void RequireSameAddress()
    {
        alignas(T) static char place[sizeof(T)];
        T* const object = reinterpret_cast<T*>(place);
        if (static_cast<void*>(static_cast<Base*>(object)) != place)
            throw InvalidOperationException("The serialised base must come first among the bases");
    }

    template <auto Getter, auto Setter> static JsonFieldInfo MakeAccessor(std::string_view name, JsonOptions options)
    {
        using Value = std::remove_cvref_t<std::invoke_result_t<decltype(Getter), const T&>>;
        using Stored = std::conditional_t<std::is_same_v<Value, std::string_view>, std::string, Value>;
        static constexpr FieldAccess access = [] {
            FieldAccess access;
            access.Visit = [](const void* object, void (*use)(void*, const void*), void* context) {
                decltype(auto) value = std::invoke(Getter, *static_cast<const T*>(object));
                if constexpr (std::is_same_v<Stored, Value>) {
                    use(context, &value);
                } else {
                    const Stored stored(value);
                    use(context, &stored);
                }
            };
            if constexpr (!std::is_null_pointer_v<decltype(Setter)>) {
                access.Store = [](void* object, void (*read)(void*, void*), void* context) {
                    Stored value {};
                    read(context, &value);
                    std::invoke(Setter, *static_cast<T*>(object), std::move(value));
                };
            }
            return access;
        }();
        return {.Name = name, .Type = &ValueTypeOf<Stored>, .Access = &access, .Options = options};
    }

    JsonInfo _info;
};

} // namespace Support
