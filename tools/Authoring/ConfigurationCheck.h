#pragma once

#include "GameLogic/LogicConfiguration.h"

#include <filesystem>

namespace Authoring {

/// What would fail or never end in play, a line each, beginning with the place of the record: "battle.towers[bow]". The
/// rules trust the configuration with all of it.
std::vector<std::string> FindFaults(const GameLogic::LogicConfiguration& config);

/// The name of the authored file that holds a place.
std::string FileWith(const std::vector<std::filesystem::path>& files, const std::string& place);

} // namespace Authoring
