/*
 * Builds the configuration file of the application from a content folder. The rules are read and
 * checked first, then the texts and the list of languages, and the faults of all checks are
 * printed together. Only without faults is client.json read, joined with the rules, serialised and
 * compressed into the output file. The exit code is 0 after writing, 1 after faults or an
 * exception, and 2 for a wrong number of arguments.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "Authoring/ConfigurationCheck.h"
#include "Authoring/TextCheck.h"
#include "Networking/Config/ClientConfig.h"
#include "Networking/Config/ClientConfigAndId.h"
#include "Networking/Eva/Eva1DataWriter.h"
#include "Support/Json/JsonHandler.h"
#include "Support/LanguageType.h"

#include <iostream>
#include <memory>
#include <set>
#include <zlib.h>

using namespace Networking;
using namespace GameLogic;

/// All but the rules. Members that start with "//" are remarks.
static Ref<ClientConfig> ReadClientConfig(const std::filesystem::path& path)
{
    const JsonDocument document = Authoring::ParseFile(path);
    const auto config = New<ClientConfig>();
    for (const auto& member : document.GetObject()) {
        const std::string name = member.name.GetString();
        // The field found by name supplies the type to read. An unknown name stops the build, so a
        // misspelt one cannot quietly leave its field unset.
        const JsonFieldInfo* const field = JsonInfoOf<ClientConfig>().Find(name);
        if (field)
            JsonHandler::ReadTree(*field->Type, field->In(config.Get()), member.value);
        else if (!name.starts_with("//"))
            throw Exception(path.filename().string() + ": there is no \"" + name + "\"");
    }
    return config;
}

/// Each language that players can choose has texts, and the other way round.
static std::vector<std::string> FindLanguageFaults(const std::filesystem::path& folder)
{
    std::set<std::string> known;
    for (const LanguageType language : AvailableLanguages)
        known.insert(ToText(language) + ".csv");
    std::vector<std::string> faults;
    for (const std::string& file : known) {
        if (!std::filesystem::exists(folder / file))
            faults.push_back(file + " is missing, whose language LanguageType.h lists among AvailableLanguages");
    }
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".csv" && !known.contains(entry.path().filename()))
            faults.push_back(entry.path().filename().string()
                + " is there, but AvailableLanguages in LanguageType.h lacks its language");
    }
    return faults;
}

static void WriteCompressed(const char* path, std::span<const uint8_t> bytes)
{
    // Closes the file if the function is left early.
    std::unique_ptr<gzFile_s, int (*)(gzFile)> file(gzopen(path, "wb9"), gzclose);
    const bool isWritten = file && gzwrite(file.get(), bytes.data(), unsigned(bytes.size())) == int(bytes.size());
    // Closing writes out what zlib still holds, so its result counts as much as that of gzwrite.
    // It comes before the test of isWritten, so the file is closed after a failed write too;
    // release keeps it from being closed twice.
    if (!file || gzclose(file.release()) != Z_OK || !isWritten)
        throw Exception("Cannot write " + std::string(path));
}

/// Checks the authored configuration and writes the file that the application loads.
int main(int argumentCount, char** arguments)
try {
    if (argumentCount != 3) {
        std::cerr << "ConfigurationBuilder <content folder> <output file>\n";
        return 2;
    }
    const std::filesystem::path content = arguments[1];
    const auto files = Authoring::JsonFilesIn(content / "rules");
    const Ref<LogicConfiguration> logic = Authoring::ReadConfigurationToCheck(files);
    std::vector<std::string> faults = Authoring::FindFaults(*logic);
    // FileWith gets the fault while it still starts with its place. The faults added below name
    // their file themselves, so this loop has to run before them.
    for (std::string& fault : faults)
        fault = Authoring::FileWith(files, fault) + ": " + fault;
    for (const std::string& fault : Authoring::FindTextFaults(content / "Languages", *logic))
        faults.push_back(fault);
    for (const std::string& fault : Authoring::FindTranslationFaults(content / "Languages"))
        faults.push_back(fault);
    for (const std::string& fault : FindLanguageFaults(content / "Languages"))
        faults.push_back(fault);
    for (const std::string& fault : faults)
        std::cerr << fault << "\n";
    // Leaves before the output is opened, so an earlier output file stays as it was.
    if (!faults.empty())
        return 1;

    ClientConfigAndId parts;
    parts.LanguageOverridesConfig = New<LanguageOverridesConfiguration>();
    parts.OtherConfig = ReadClientConfig(content / "client.json");
    // Set after client.json is read, so the checked rules are the ones that get written.
    parts.OtherConfig->Logic = logic;
    parts.CalculateIds();
    Eva1DataWriter writer;
    writer.Write(parts);
    WriteCompressed(arguments[2], writer.Written());
    return 0;
} catch (const std::exception& failure) {
    std::cerr << failure.what() << "\n";
    return 1;
}
