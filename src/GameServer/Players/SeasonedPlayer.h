#pragma once

namespace GameLogic {
class GameProgress;
}

namespace GameServer {

/// Gives a new player some of everything and full decks. Either all lessons count as completed, or only the first.
void MakeSeasoned(GameLogic::GameProgress& progress, bool knowsAllLessons);

} // namespace GameServer
