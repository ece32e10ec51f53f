#include "Authoring/AuthoredConfiguration.h"
#include "Authoring/ConfigurationCheck.h"
#include "Networking/Config/ClientConfig.h"
#include "Networking/Config/ClientConfigAndId.h"
#include "Networking/Eva/Eva1DataWriter.h"

#include <zlib.h>

#include <iostream>
#include <memory>

using namespace Networking;

/// The client's own switches begin off; the server turns them on.
static ClientConfigAndId MakeParts(Ref<LogicConfiguration> logic)
{
    ClientConfigAndId parts;
    parts.LanguageOverridesConfig = New<LanguageOverridesConfiguration>();
    parts.OtherConfig = New<ClientConfig>();
    parts.OtherConfig->Logic = std::move(logic);
    parts.CalculateIds();
    return parts;
}

static void WriteCompressed(const char* path, std::span<const uint8_t> bytes)
{
    std::unique_ptr<gzFile_s, int (*)(gzFile)> file(gzopen(path, "wb9"), gzclose);
    const bool isWritten = file && gzwrite(file.get(), bytes.data(), unsigned(bytes.size())) == int(bytes.size());
    if (!file || gzclose(file.release()) != Z_OK || !isWritten)
        throw Exception("Cannot write " + std::string(path));
}

/// ConfigurationBuilder FOLDER FILE: checks the authored configuration and writes the file that the application loads.
int main(int argumentCount, char** arguments)
try {
    if (argumentCount != 3) {
        std::cerr << "ConfigurationBuilder FOLDER FILE\n";
        return 2;
    }
    const auto files = Authoring::JsonFilesIn(arguments[1]);
    const Ref<LogicConfiguration> logic = Authoring::ReadConfigurationToCheck(files);
    const std::vector<std::string> faults = Authoring::FindFaults(*logic);
    for (const std::string& fault : faults)
        std::cerr << Authoring::FileWith(files, fault) << ": " << fault << "\n";
    if (!faults.empty())
        return 1;

    Eva1DataWriter writer;
    writer.Write(MakeParts(logic));
    WriteCompressed(arguments[2], writer.Written());
    return 0;
} catch (const std::exception& failure) {
    std::cerr << failure.what() << "\n";
    return 1;
}
