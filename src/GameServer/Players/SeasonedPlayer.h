#pragma once

namespace GameLogic {
class GameProgress;
}

namespace GameServer {

/// Gives a new player some of everything and full decks. All lessons lie behind him, or only the first one.
void MakeSeasoned(GameLogic::GameProgress& progress, bool knowsAllLessons);

} // namespace GameServer
