#include "TestConfiguration.h"

#include "Support/Fix.h"
#include "Support/Json/JsonHandler.h"

#include <fstream>
#include <sstream>

namespace GameLogic {

namespace {

std::string ReadText(const char* path)
{
    std::ifstream file(path);
    std::ostringstream text;
    text << file.rdbuf();
    if (!file)
        throw Exception("Cannot read " + std::string(path) + "; tests run from the root of the checkout");
    return text.str();
}

class Expander {
public:
    explicit Expander(JsonDocument& document) : _templates(document["templates"]), _allocator(document.GetAllocator())
    {
    }

    void Expand(JsonValue& node)
    {
        if (node.IsDouble())
            node.SetInt64(Fix::FromDouble(node.GetDouble()).GetRaw());
        if (node.IsObject()) {
            TakeFromTemplate(node);
            for (auto& member : node.GetObject())
                Expand(member.value);
        }
        if (node.IsArray()) {
            for (JsonValue& item : node.GetArray())
                Expand(item);
        }
    }

private:
    void TakeFromTemplate(JsonValue& node)
    {
        while (node.HasMember("like")) {
            const JsonValue& source = _templates[node["like"]];
            node.RemoveMember("like");
            for (const auto& member : source.GetObject()) {
                if (!node.HasMember(member.name))
                    node.AddMember(JsonValue(member.name, _allocator), JsonValue(member.value, _allocator), _allocator);
            }
        }
    }

    const JsonValue& _templates;
    JsonDocument::AllocatorType& _allocator;
};

} // namespace

Ref<LogicConfiguration> ReadTestConfiguration()
{
    JsonDocument document = ParseJson(ReadText("tests/SharedScripts/GameLogic/TestConfiguration.json"));
    Expander expander(document);
    for (auto& member : document.GetObject()) {
        if (member.name != "templates")
            expander.Expand(member.value);
    }
    return JsonHandler::Read<Ref<LogicConfiguration>>(document);
}

Ref<GameProgress> CopyProgress(const GameProgress& progress)
{
    auto copy = JsonHandler::Read<Ref<GameProgress>>(JsonHandler::Write(progress));
    copy->Init(progress.GetConfig(), false);
    return copy;
}

} // namespace GameLogic
