#pragma once

#include "GameLogic/LogicConfiguration.h"

#include <filesystem>

namespace Authoring {

/// What is wrong with the English texts in a folder of languages, a line each: quotes that nobody closed, and texts
/// that the records of the configuration need and nobody wrote.
std::vector<std::string> FindTextFaults(
    const std::filesystem::path& languages, const GameLogic::LogicConfiguration& config);

/// Where the other languages have fallen behind English, with the lines that a translator has to mend.
std::vector<std::string> FindTranslationFaults(const std::filesystem::path& languages);

} // namespace Authoring
