#pragma once

#include "GameLogic/Pvp/OpponentData.h"

namespace GameLogic {
class GameProgress;
}

namespace GameServer {

using namespace GameLogic;

/// Nobody else may play on this server, so there is always somebody made up to fight. The same seed makes the same one.
Ref<OpponentData> MakeOpponent(const GameProgress& progress, int seed);

/// Takes a new player past all tutorials, with some of everything and both decks full.
void MakeSeasoned(GameProgress& progress);

} // namespace GameServer
