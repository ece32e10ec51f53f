#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Support {

/// The names and values of one enumeration, for the wire, the hash, logs, messages and content.
class EnumInfo {
public:
    struct Member {
        std::string Name;
        int Value;
        /// The structural hash of the name.
        uint32_t Hash;
    };

    /// The members as they stand in the source: names separated by commas, some with a number.
    EnumInfo(std::string_view typeName, std::string_view members);

    const std::string& TypeName() const { return _typeName; }
    const std::vector<Member>& Members() const { return _members; }

    const Member* Find(int value) const;
    std::optional<int> Parse(std::string_view name) const;

    /// The member's name; the decimal number of a value without one.
    std::string NameOf(int value) const;
    uint32_t HashOf(int value) const;

private:
    std::string _typeName;
    std::vector<Member> _members;
    /// Whether the members are 0, 1, 2 and so on.
    bool _isDense = true;
};

#define ENUM_WITH_TABLE(Scope, Type, ...)                                                                              \
    enum class Type;                                                                                                   \
    Scope const ::Support::EnumInfo& EnumInfoOf(Type)                                                                  \
    {                                                                                                                  \
        static const ::Support::EnumInfo info(#Type, #__VA_ARGS__);                                                    \
        return info;                                                                                                   \
    }                                                                                                                  \
    enum class Type { __VA_ARGS__ }

/// Defines an enumeration with its table: DEFINE_ENUM(Wheel, Round, Square = 4);
#define DEFINE_ENUM(Type, ...) ENUM_WITH_TABLE(inline, Type, __VA_ARGS__)

/// The same within a class.
#define DEFINE_MEMBER_ENUM(Type, ...) ENUM_WITH_TABLE(friend, Type, __VA_ARGS__)

/// An enumeration with a table.
template <typename E>
concept NamedEnum = std::is_enum_v<E> && requires(E value)
{
    EnumInfoOf(value);
};

template <NamedEnum E> std::string ToText(E value)
{
    return EnumInfoOf(value).NameOf(int(value));
}

template <NamedEnum E> std::optional<E> ParseEnum(std::string_view name)
{
    const std::optional<int> value = EnumInfoOf(E()).Parse(name);
    return value ? std::optional(E(*value)) : std::nullopt;
}

} // namespace Support
