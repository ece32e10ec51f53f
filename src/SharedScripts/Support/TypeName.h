#pragma once

#include "Support/Enum.h"
#include "Support/Json/JsonInfoOf.h"
#include "Support/List.h"
#include "Support/Ref.h"

namespace Support {

/// The class name in a record's member table.
std::string_view ClassNameOf(const JsonInfo& info);

template <typename T> struct HeldType {
    using Type = T;
};
template <typename T> struct HeldType<Ref<T>> : HeldType<T> {
};
template <typename T> struct HeldType<std::optional<T>> : HeldType<T> {
};
template <typename T> struct HeldType<T*> : HeldType<std::remove_const_t<T>> {
};

template <typename T> constexpr bool IsList = false;
template <typename T> constexpr bool IsList<List<T>> = true;

/// The bare name of a class, for messages; that of the held value for a reference.
template <typename T> std::string TypeName()
{
    using Held = typename HeldType<T>::Type;
    if constexpr (NamedEnum<Held>)
        return EnumInfoOf(Held()).TypeName();
    else if constexpr (Record<Held>)
        return std::string(ClassNameOf(JsonInfoOf<Held>()));
    else if constexpr (std::is_same_v<Held, std::string>)
        return "String";
    else if constexpr (std::is_same_v<Held, bool>)
        return "Boolean";
    else if constexpr (std::is_integral_v<Held>)
        return sizeof(Held) == 8 ? "Int64" : "Int32";
    else if constexpr (IsList<Held>)
        return "List";
    else
        return std::string(Held::ClassName);
}

} // namespace Support
