#pragma once

#include <span>
#include <string_view>

namespace Client {

/// Describes an operation of the driver, for tools that list them.
struct MethodDescriptionAttribute {
    std::string_view Method;
    std::string_view Description;
};

/// The operations to be listed.
std::span<const MethodDescriptionAttribute> MethodDescriptions();

} // namespace Client
