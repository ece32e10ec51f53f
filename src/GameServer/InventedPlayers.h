#pragma once

#include "GameLogic/Pvp/OpponentData.h"

namespace GameLogic {
class GameProgress;
}

namespace GameServer {

using namespace GameLogic;

/// Nobody else may play on this server, so there is always somebody made up to fight. The same seed makes the same one.
Ref<OpponentData> MakeOpponent(const GameProgress& progress, int seed);

/// Gives a new player some of everything and full decks. All lessons lie behind him, or only the first one.
void MakeSeasoned(GameProgress& progress, bool knowsAllLessons);

} // namespace GameServer
