#pragma once

#include "GameLogic/Battle/BattleData.h"

namespace Client {

/// What a battle of that kind starts from, with some cards in the deck. There is no player behind it.
Support::Ref<GameLogic::BattleData> MakeBattle(
    GameLogic::BattleType type, const GameLogic::LogicConfiguration& rules, int firstTower = 0, int towers = 7);

} // namespace Client
