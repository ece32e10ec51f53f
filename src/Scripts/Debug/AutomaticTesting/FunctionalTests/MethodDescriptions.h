#pragma once

#include <span>
#include <string_view>

namespace Client {

/// What tools that list the driver's operations say about one of them.
struct MethodDescriptionAttribute {
    std::string_view Method;
    std::string_view Description;
};

/// Those that are worth a place in such a list.
std::span<const MethodDescriptionAttribute> MethodDescriptions();

} // namespace Client
