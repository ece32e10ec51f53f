#pragma once

#include "QorCore/Language/TextKey.h"

#include <optional>

namespace GameLogic {

class LevelConfiguration;
class LogicConfiguration;

} // namespace GameLogic

namespace Client {

/// Says what the player meets for the first time in a wave of a main level: a kind of monster, or with the first wave a
/// danger beside the road.
std::optional<QorCore::TextKey> FindNewOnTheRoad(
    const GameLogic::LogicConfiguration& rules, const GameLogic::LevelConfiguration& level, int wave);

} // namespace Client
