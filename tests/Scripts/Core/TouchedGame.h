#pragma once

#include "StartedGame.h"

namespace Client {

/// A game with its player.
class TouchedGame : public StartedGame {
public:
    using StartedGame::StartedGame;

    GameProgressManager& Player() { return Get<GameProgressManager>(); }
    const GameLogic::GameProgress& Progress() { return Player().CurrentProgress(); }

    /// To the king and the witch.
    void Listen(int pages)
    {
        for (int page = 0; page < pages; ++page) {
            RunUntil([&] { return Find("Story"); });
            Touch("Touch");
        }
        EXPECT_FALSE(Find("Story"));
    }
};

} // namespace Client
