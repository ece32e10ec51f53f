#pragma once

#include "Support/Exception.h"

#include <string>
#include <string_view>

// Reading a node as another kind throws.
#define RAPIDJSON_ASSERT(condition)                                                                                    \
    do {                                                                                                               \
        if (!(condition)) [[unlikely]]                                                                                 \
            ::Support::ThrowJsonMisuse(#condition);                                                                    \
    } while (false)
#define RAPIDJSON_HAS_STDSTRING 1

namespace Support {

[[noreturn]] void ThrowJsonMisuse(const char* condition);

} // namespace Support

#include <rapidjson/document.h>

namespace Support {

/// A tree of JSON nodes: 64-bit integers stay exact, members keep their order.
using JsonDocument = rapidjson::Document;
using JsonValue = rapidjson::Value;

/// Throws a ProtocolException for malformed text and for nesting beyond MaxDataDepth.
JsonDocument ParseJson(std::string_view text);

std::string ToJsonText(const JsonValue& node);

/// With line breaks and indentation, for people.
std::string ToReadableJsonText(const JsonValue& node);

/// The first member of that name, or null.
const JsonValue* FindMember(const JsonValue& node, std::string_view name);

} // namespace Support
