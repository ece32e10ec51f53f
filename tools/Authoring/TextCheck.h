#pragma once

#include "GameLogic/LogicConfiguration.h"

#include <filesystem>

namespace Authoring {

/// Lists the faults of the English texts in a folder of languages, one line each: quotes without an end, and missing
/// texts of configuration records.
std::vector<std::string> FindTextFaults(
    const std::filesystem::path& languages, const GameLogic::LogicConfiguration& config);

/// Lists the texts of other languages that are missing or older than the English ones, with the lines to write.
std::vector<std::string> FindTranslationFaults(const std::filesystem::path& languages);

} // namespace Authoring
