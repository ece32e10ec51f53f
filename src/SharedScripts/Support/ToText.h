/*
 * Overloads turn a value into text for messages. A Ref or optional hands what it holds to the
 * matching overload and gives an empty text when it holds nothing.
 */
#pragma once

#include "Support/Enum.h"
#include "Support/Ref.h"

#include <concepts>
#include <optional>
#include <string>

namespace Support {

// The text form of a value, for messages: its ToString, its digits or the name of the enumerator.

inline std::string ToText(const std::string& value)
{
    return value;
}

inline std::string ToText(std::string_view value)
{
    return std::string(value);
}

inline std::string ToText(const char* value)
{
    return value;
}

inline std::string ToText(bool value)
{
    return value ? "True" : "False";
}

// bool is integral as well, but the plain overload above wins over a template, so true gives
// "True" and not "1".
template <std::integral T> std::string ToText(T value)
{
    return std::to_string(value);
}

template <typename T>
concept SaysItsText = requires(const T& value)
{
    {
        value.ToString()
        } -> std::convertible_to<std::string>;
};

template <SaysItsText T> std::string ToText(const T& value)
{
    return value.ToString();
}

template <typename T> std::string ToText(const Ref<T>& value)
{
    return value ? ToText(*value) : "";
}

template <typename T> std::string ToText(const std::optional<T>& value)
{
    return value ? ToText(*value) : "";
}

} // namespace Support
