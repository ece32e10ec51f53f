#include "Authoring/AuthoredConfiguration.h"
#include "Authoring/ConfigurationCheck.h"
#include "Networking/Config/ClientConfig.h"
#include "Networking/Config/ClientConfigAndId.h"
#include "Networking/Eva/Eva1DataWriter.h"
#include "Support/Json/JsonHandler.h"

#include <fstream>
#include <iostream>
#include <memory>
#include <zlib.h>

using namespace Networking;

/// All but the rules. Members that start with "//" are remarks.
static Ref<ClientConfig> ReadClientConfig(const std::string& path)
{
    std::ifstream stream(path);
    const JsonDocument document = ParseJson(std::string(std::istreambuf_iterator(stream), {}));
    const auto config = New<ClientConfig>();
    for (const auto& member : document.GetObject()) {
        const std::string name = member.name.GetString();
        const JsonFieldInfo* const field = ClientConfig::GetJsonInfo().Find(name);
        if (field)
            JsonHandler::ReadTree(*field->Type, field->In(config.Get()), member.value);
        else if (!name.starts_with("//"))
            throw Exception(path + ": there is no \"" + name + "\"");
    }
    return config;
}

static void WriteCompressed(const char* path, std::span<const uint8_t> bytes)
{
    std::unique_ptr<gzFile_s, int (*)(gzFile)> file(gzopen(path, "wb9"), gzclose);
    const bool isWritten = file && gzwrite(file.get(), bytes.data(), unsigned(bytes.size())) == int(bytes.size());
    if (!file || gzclose(file.release()) != Z_OK || !isWritten)
        throw Exception("Cannot write " + std::string(path));
}

/// Checks the authored configuration and writes the file that the application loads.
int main(int argumentCount, char** arguments)
try {
    if (argumentCount != 4) {
        std::cerr << "ConfigurationBuilder <folder of the rules> <settings of the client> <output file>\n";
        return 2;
    }
    const auto files = Authoring::JsonFilesIn(arguments[1]);
    const Ref<LogicConfiguration> logic = Authoring::ReadConfigurationToCheck(files);
    const std::vector<std::string> faults = Authoring::FindFaults(*logic);
    for (const std::string& fault : faults)
        std::cerr << Authoring::FileWith(files, fault) << ": " << fault << "\n";
    if (!faults.empty())
        return 1;

    ClientConfigAndId parts;
    parts.LanguageOverridesConfig = New<LanguageOverridesConfiguration>();
    parts.OtherConfig = ReadClientConfig(arguments[2]);
    parts.OtherConfig->Logic = logic;
    parts.CalculateIds();
    Eva1DataWriter writer;
    writer.Write(parts);
    WriteCompressed(arguments[3], writer.Written());
    return 0;
} catch (const std::exception& failure) {
    std::cerr << failure.what() << "\n";
    return 1;
}
