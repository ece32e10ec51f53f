#pragma once

#include "GameLogic/LogicConfiguration.h"

#include <filesystem>

namespace Authoring {

/// Reads a configuration as people write it: JSON files that each hold some members of the root.
///
/// - A number that the rules hold as a Fix is written as a decimal.
/// - A record that says "like" takes what it does not say itself from one of the file's "templates", which may be like
///   another one. What the record's class does not know of it is left out.
/// - Members that start with "//" are remarks.
///
/// What is misspelt or missing is refused with the file and the record in the message.
Support::Ref<GameLogic::LogicConfiguration> ReadConfiguration(const std::vector<std::filesystem::path>& files);

/// Every *.json file of a folder, by name.
std::vector<std::filesystem::path> JsonFilesIn(const std::filesystem::path& folder);

} // namespace Authoring
