#include "Game/Shop/ShopViewController.h"
#include "OfflineGame.h"

using namespace Client;

namespace {

/// The packs, whose cards make theirs the dearer tab of the two.
const AddFigure openTabFigure("shop.open-ms", "ms", [] {
    const auto openOtherTab = [](OfflineGame& game) {
        game.Get<ActivityManager>().StartShopActivity(
            [](ShopActivity& shop) { shop.ConfigureActivity(TabType::ShopResources); });
        game.Await<ShopActivity>();
    };
    return Calmest<OfflineGame>(openOtherTab, [](OfflineGame& game) {
        game.Get<ShopViewController>().SwitchTab(TabType::ShopCardPacks);
        game.Frame();
    });
});

} // namespace
