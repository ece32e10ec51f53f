/*
 * Times the return to the home screen from another one, and a single frame while the player stays
 * there. An offline game starts at home, so the first figure has to leave before it can time the
 * way back.
 */
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Home/HomeViewController.h"
#include "OfflineGame.h"
#include "Scripts/Core/TouchMoment.h"

using namespace Client;

namespace {

/// Until the player can touch something.
const AddFigure openHomeFigure("home.open-ms", "ms", [] {
    const auto leaveHome = [](OfflineGame& game) {
        game.Get<ActivityManager>().GetFromStack<HomeActivity>()->StartMainLevelInformationActivity();
        game.Await<BattleInformationActivity>();
    };
    return Calmest<OfflineGame>(leaveHome, [](OfflineGame& game) {
        game.Get<ActivityManager>().StartHomeActivity();
        game.Await<HomeActivity>();
        TouchMoment moment;
        // The activity can be on top before its button takes a touch, so the frames in between
        // count as well.
        game.RunUntil([&] { return moment.IsNow(&game.Get<HomeViewController>().PlayButton().Rectangle()); });
    });
});

const AddFigure frameFigure("home.frame-ms", "ms", [] {
    OfflineGame game;
    return SecondsPerCall({[&] { game.Frame(); }})[0] * 1000;
});

} // namespace
