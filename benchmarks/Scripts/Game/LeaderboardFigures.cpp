/*
 * Times opening the leaderboard up to the first frame after its players have arrived, with the
 * response handed straight to the view controller.
 */
#include "Game/Leaderboard/LeaderboardViewController.h"
#include "OfflineGame.h"
#include "Scripts/Game/Gallery/SomeNews.h"

using namespace Client;

namespace {

/// With a hundred players whom the server has sent before.
const AddFigure openLeaderboardFigure("leaderboard.open-ms", "ms", [] {
    // Made once for all rounds and outside the timed part.
    const auto players = SomePlayers(100);
    return Calmest<OfflineGame>([](OfflineGame&) {},
        [&](OfflineGame& game) {
            game.Get<ActivityManager>().StartLeaderboardActivity();
            game.Await<LeaderboardActivity>();
            game.Get<LeaderboardViewController>().OnLeaderboardResponse(players);
            // The response comes after the last frame of Await, so its effect on the screen is
            // only timed with one more.
            game.Frame();
        });
});

} // namespace
