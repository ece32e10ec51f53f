#include "Support/Json/JsonTree.h"

#include "Support/Json/DataStream.h"

#include <rapidjson/error/en.h>
#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace Support {

void ThrowJsonMisuse(const char* condition)
{
    throw InvalidCastException(std::string("A JSON node is of another kind: ") + condition);
}

/// The deepest nesting of a text, counted without looking at its grammar.
static int DepthOf(std::string_view text)
{
    int depth = 0;
    int deepest = 0;
    bool inString = false;
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (inString) {
            if (c == '\\')
                ++i;
            else if (c == '"')
                inString = false;
        } else if (c == '"') {
            inString = true;
        } else if (c == '{' || c == '[') {
            deepest = std::max(deepest, ++depth);
        } else if (c == '}' || c == ']') {
            --depth;
        }
    }
    return deepest;
}

JsonDocument ParseJson(std::string_view text)
{
    if (DepthOf(text) > MaxDataDepth)
        throw ProtocolException("JSON text is nested too deeply");
    JsonDocument document;
    document.Parse<rapidjson::kParseIterativeFlag | rapidjson::kParseFullPrecisionFlag>(text.data(), text.size());
    if (document.HasParseError()) {
        throw ProtocolException(std::string("Malformed JSON text: ")
            + rapidjson::GetParseError_En(document.GetParseError()) + " At "
            + std::to_string(document.GetErrorOffset()));
    }
    return document;
}

template <typename Writer> static std::string WriteText(const JsonValue& node)
{
    rapidjson::StringBuffer buffer;
    Writer writer(buffer);
    if (!node.Accept(writer))
        throw ArgumentException("JSON has no text for a number that is infinite or none");
    return {buffer.GetString(), buffer.GetSize()};
}

std::string ToJsonText(const JsonValue& node)
{
    return WriteText<rapidjson::Writer<rapidjson::StringBuffer>>(node);
}

std::string ToReadableJsonText(const JsonValue& node)
{
    return WriteText<rapidjson::PrettyWriter<rapidjson::StringBuffer>>(node);
}

const JsonValue* FindMember(const JsonValue& node, std::string_view name)
{
    if (!node.IsObject())
        return nullptr;
    const auto member = node.FindMember(JsonValue(rapidjson::StringRef(name.data(), name.size())));
    return member != node.MemberEnd() ? &member->value : nullptr;
}

} // namespace Support
