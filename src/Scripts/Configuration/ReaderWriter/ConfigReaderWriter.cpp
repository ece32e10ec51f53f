/*
 * Keeps a configuration as one JSON file per part. ConfigSplitter walks through the parts and
 * calls the lambdas here, which read or write a single file. It also catches what they throw, so a
 * bad file costs its own part and the rest goes on.
 */
#include "Configuration/ReaderWriter/ConfigReaderWriter.h"

#include "Support/Json/JsonHandler.h"

#include <fstream>

namespace Client {

using Support::JsonDocument;
using Support::JsonHandler;
namespace fs = std::filesystem;

static fs::path FileOf(const fs::path& folder, ConfigPartId part)
{
    return folder / (Support::ToText(part) + ".json");
}

/// The member that holds the part.
static std::string MemberOf(ConfigPartId part)
{
    return Support::ToText(part) + "Config";
}

ClientConfigAndId ConfigReaderWriter::ReadConfigAndId(
    const fs::path& folder, const Support::List<ConfigPartId>& includedParts)
{
    ClientConfigAndId config = ConfigSplitter::Read([&](ConfigPartId part) {
        // An empty list means all parts. A part that was not asked for yields an empty holder,
        // without touching its file.
        if (!includedParts.IsEmpty() && !includedParts.Contains(part))
            return ClientConfigAndId();
        std::ifstream file(FileOf(folder, part));
        if (!file)
            throw Support::Exception("Cannot read " + FileOf(folder, part).string());
        JsonDocument text = Support::ParseJson(std::string(std::istreambuf_iterator(file), {}));
        // The file has the bare content of the part, so it is wrapped under its member name to be
        // read as a whole ClientConfigAndId.
        JsonDocument holder;
        holder.SetObject();
        holder.AddMember(Support::JsonValue(MemberOf(part), holder.GetAllocator()), text.Move(), holder.GetAllocator());
        return JsonHandler::Read<ClientConfigAndId>(holder);
    });
    // Must follow the merging of all parts, as the ids are computed from the content.
    config.CalculateIds();
    return config;
}

Support::Ref<Networking::ClientConfig> ConfigReaderWriter::ReadConfig(const fs::path& folder)
{
    ClientConfigAndId config = ReadConfigAndId(folder);
    config.Apply();
    return config.Config;
}

void ConfigReaderWriter::WriteConfig(const Support::Ref<Networking::ClientConfig>& clientConfig, const fs::path& folder)
{
    ClientConfigAndId config;
    // Takes the overrides out of the caller's own object, so that they are written as a separate
    // part and not again within the other one.
    config.LanguageOverridesConfig = std::exchange(clientConfig->LanguageOverrides, nullptr);
    config.OtherConfig = clientConfig;
    ConfigSplitter::Write(config, [&](const ClientConfigAndId& holder, ConfigPartId part) {
        const JsonDocument tree = JsonHandler::Write(holder);
        std::ofstream file(FileOf(folder, part));
        file << Support::ToReadableJsonText(*Support::FindMember(tree, MemberOf(part))) << '\n';
        if (!file.flush())
            throw Support::Exception("Cannot write " + FileOf(folder, part).string());
    });
    // The caller's object has lacked its overrides since the exchange above; this joins the parts
    // again, even after a failed file.
    config.Apply();
}

} // namespace Client
