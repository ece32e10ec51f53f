#pragma once

#include "GameLogic/Battle/BattleData.h"

namespace Client {

/// The data of a battle of that kind, with some cards in the deck. It needs no player.
Support::Ref<GameLogic::BattleData> MakeBattle(
    GameLogic::BattleType type, const GameLogic::LogicConfiguration& rules, int firstTower = 0, int towers = 7);

} // namespace Client
