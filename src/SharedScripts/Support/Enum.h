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

    /// The names stand in one text, separated by commas, in the order of the values.
    EnumInfo(std::string_view typeName, std::string_view names, const std::vector<int>& values);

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

template <auto Value> constexpr bool IsMember()
{
    // Compilers write a value without a name as "(Type)3".
    const std::string_view name = __PRETTY_FUNCTION__;
    return name[name.find("Value = ") + 8] != '(';
}

/// Whether the value after each listed member is listed, too, or has no member: then none was forgotten.
template <auto... Members> constexpr bool HaveNoOtherNeighbour()
{
    const auto isListed = [](int value) { return ((int(Members) == value) || ...); };
    return ((isListed(int(Members) + 1) || !IsMember<static_cast<decltype(Members)>(int(Members) + 1)>()) && ...);
}

/// Gives an enumeration its table. It stands directly below the enumeration and lists the same members.
#define ENUM_NAMES(Type, ...)                                                                                          \
    inline const ::Support::EnumInfo& EnumInfoOf(Type)                                                                 \
    {                                                                                                                  \
        using enum Type;                                                                                               \
        static_assert(::Support::HaveNoOtherNeighbour<__VA_ARGS__>(), "A member of " #Type " lacks its name");         \
        static const ::Support::EnumInfo info(#Type, #__VA_ARGS__, ::Support::EnumValues({__VA_ARGS__}));              \
        return info;                                                                                                   \
    }

template <typename E> std::vector<int> EnumValues(std::initializer_list<E> members)
{
    std::vector<int> values;
    for (const E member : members)
        values.push_back(int(member));
    return values;
}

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
