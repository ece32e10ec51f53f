#pragma once

#include "GameLogic/LogicConfiguration.h"

#include <filesystem>

namespace Authoring {

/// What is wrong with the files of a folder of languages, a line each: quotes that nobody closed, and English texts
/// that the records of the configuration need and nobody wrote.
std::vector<std::string> FindTextFaults(
    const std::filesystem::path& languages, const GameLogic::LogicConfiguration& config);

} // namespace Authoring
