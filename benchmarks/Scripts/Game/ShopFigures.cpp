#include "Game/Shop/ShopViewController.h"
#include "OfflineGame.h"

using namespace Client;

namespace {

/// Opens the tab with the packs after the other one. Its cards make it the slower of the two.
const AddFigure openTabFigure("shop.open-ms", "ms", [] {
    const auto lookAround = [](OfflineGame& game) {
        game.Get<ActivityManager>().StartShopActivity(
            [](ShopActivity& shop) { shop.ConfigureActivity(TabType::ShopResources); });
        game.Await<ShopActivity>();
        for (int frame = 0; frame < 60; ++frame)
            game.Frame();
    };
    return Calmest<OfflineGame>(lookAround, [](OfflineGame& game) {
        game.Get<ShopViewController>().SwitchTab(TabType::ShopCardPacks);
        game.Frame();
    });
});

} // namespace
