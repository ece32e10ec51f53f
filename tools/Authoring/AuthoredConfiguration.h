#pragma once

#include "GameLogic/LogicConfiguration.h"
#include "Support/Json/JsonTree.h"

#include <filesystem>

namespace Authoring {

/// Reads a configuration as people write it: JSON files that each hold some members of the root.
///
/// - A number that the rules hold as a Fix is written as a decimal.
/// - One thing where a list is due is a list of one, and what is no object where a record is due is the record's first
///   member: "gold" for {"cur": "gold"}, 3 for {"vs": [3]}.
/// - A record takes what it does not say itself from the template that it names with "like", then from the one that is
///   called as the member in which it stands; where that is a list, the first record takes from its first item and so
///   on. "like" may also name the member beside it. What the record's class does not know of a template is left out.
/// - Templates stand in a file's "templates"; those of the file templates.json serve all files.
/// - Members that start with "//" are remarks.
///
/// What is misspelt or missing is refused with the file and the record in the message.
Support::Ref<GameLogic::LogicConfiguration> ReadConfiguration(const std::vector<std::filesystem::path>& files);

/// The same without the initialisation, which relies on valid data; for FindFaults.
Support::Ref<GameLogic::LogicConfiguration> ReadConfigurationToCheck(const std::vector<std::filesystem::path>& files);

/// Parses a file as it is. It must hold an object without repeated members; failures name the line or place.
Support::JsonDocument ParseFile(const std::filesystem::path& file);

/// Reads a file into the form that the serializer expects.
Support::JsonDocument ReadFile(const std::filesystem::path& file, const Support::JsonValue* sharedTemplates = nullptr);

/// All *.json files of a folder, by name.
std::vector<std::filesystem::path> JsonFilesIn(const std::filesystem::path& folder);

/// The name of the file that contains a place of the configuration: "battle.towers[bow]".
std::string FileWith(const std::vector<std::filesystem::path>& files, const std::string& place);

} // namespace Authoring
