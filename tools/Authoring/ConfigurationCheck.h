#pragma once

#include "GameLogic/LogicConfiguration.h"

namespace Authoring {

/// Lists everything that would fail or never end in play, one line each, which starts with the place of the record:
/// "battle.towers[bow]". The rules rely on all of it.
///
/// Takes a configuration from ReadConfigurationToCheck and initialises it when that is safe.
std::vector<std::string> FindFaults(GameLogic::LogicConfiguration& config);

} // namespace Authoring
