/*
 * Turns JSON text into a RapidJSON tree and back, and looks up members in it. Parsing takes two
 * passes: a scan that knows only strings, brackets and exponents measures the nesting and finds
 * zeros with exponents, then RapidJSON parses the text, with those exponents zeroed first. Both
 * writers share one template and differ only in the RapidJSON writer they pass to it.
 */
#include "Support/Json/JsonTree.h"

#include "Support/Json/DataStream.h"

#include <rapidjson/error/en.h>
#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace Support {

// Called by RAPIDJSON_ASSERT with the source text of the failed condition, so a wrong access ends
// in an exception that can be caught.
void ThrowJsonMisuse(const char* condition)
{
    throw InvalidCastException(std::string("A JSON node is of another kind: ") + condition);
}

namespace {

/// Facts about a text that are found without parsing it.
struct Outline {
    int Depth = 0;
    /// The positions of the exponents of zeros.
    std::vector<size_t> ZeroExponents;
};

/// Whether the number that ends there has no digits but zeros.
bool IsZeroBefore(std::string_view text, size_t end)
{
    // Steps back over zeros and points. For 0.00e9 it reaches the start and the answer is true;
    // for 10e9 it stops at the 1 and the answer is false; for the e in "true" it takes no step,
    // which is false too.
    size_t begin = end;
    while (begin > 0 && (text[begin - 1] == '0' || text[begin - 1] == '.'))
        --begin;
    return begin < end && (begin == 0 || text[begin - 1] < '1' || text[begin - 1] > '9');
}

Outline OutlineOf(std::string_view text)
{
    Outline outline;
    int depth = 0;
    bool inString = false;
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (inString) {
            // The character after a backslash is passed over, so an escaped quote does not end the
            // string.
            if (c == '\\')
                ++i;
            else if (c == '"')
                inString = false;
        } else if (c == '"') {
            inString = true;
        } else if (c == '{' || c == '[') {
            outline.Depth = std::max(outline.Depth, ++depth);
        } else if (c == '}' || c == ']') {
            --depth;
        } else if ((c == 'e' || c == 'E') && IsZeroBefore(text, i)) {
            outline.ZeroExponents.push_back(i);
        }
    }
    return outline;
}

/// The same numbers with exponents of zero.
std::string WithoutExponents(std::string text, const std::vector<size_t>& exponents)
{
    for (size_t i : exponents) {
        // Only digits change, so 0e-325 becomes 0e-000. The length stays the same, and error
        // offsets still fit the caller's text.
        while (++i < text.size() && (text[i] == '+' || text[i] == '-' || (text[i] >= '0' && text[i] <= '9'))) {
            if (text[i] >= '0')
                text[i] = '0';
        }
    }
    return text;
}

} // namespace

JsonDocument ParseJson(std::string_view text)
{
    const Outline outline = OutlineOf(text);
    // Checked before the tree is built, because walks over a tree, such as Accept, call themselves
    // once per level.
    if (outline.Depth > MaxDataDepth)
        throw ProtocolException("JSON text is nested too deeply");
    std::string plain;
    if (!outline.ZeroExponents.empty()) {
        // RapidJSON reads a zero with a large exponent as another number.
        plain = WithoutExponents(std::string(text), outline.ZeroExponents);
        // The view now points into plain, which has to live until Parse has copied what it needs.
        text = plain;
    }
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
    // RapidJSON's writers stop and return false at a number that JSON cannot express.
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
    // RapidJSON's own FindMember asserts an object, which would throw here; other kinds give null
    // instead.
    if (!node.IsObject())
        return nullptr;
    const auto member = node.FindMember(JsonValue(rapidjson::StringRef(name.data(), name.size())));
    return member != node.MemberEnd() ? &member->value : nullptr;
}

} // namespace Support
