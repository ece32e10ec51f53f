#pragma once

#include "GameLogic/LogicConfiguration.h"

namespace Authoring {

/// What would fail or never end in play, a line each, beginning with the place of the record: "battle.towers[bow]". The
/// rules trust the configuration with all of it.
///
/// Takes a configuration from ReadConfigurationToCheck, and initialises it when nothing speaks against that.
std::vector<std::string> FindFaults(GameLogic::LogicConfiguration& config);

} // namespace Authoring
