/*
 * Follows the balances shown to the player while parts of them are held back in numbered slots.
 * Starting from 150 gems, it opens, changes and releases slots and records what listeners are
 * told, then holds back an item and releases everything at once. The steps build on each other,
 * since slot numbers and expected balances depend on the calls before.
 */
#include "Scripts/Core/OfflineFixture.h"

#include <gmock/gmock.h>

using namespace Client;
using namespace GameLogic;
using testing::ElementsAre;
using testing::Pair;

using VisibleProgressTest = OfflineFixture;

TEST_F(VisibleProgressTest, HoldsBackWhatStillFliesToTheCounter)
{
    VisibleProgress& visible = Player.VisibleProgress();
    const CurrencyType gems = CurrencyType::Gems;
    std::vector<std::pair<int, int>> changes;
    visible.OnCurrencyBalanceChanged.Subscribe(
        [&](const auto& change) { changes.emplace_back(change.Delta, change.NewValue); });
    EXPECT_EQ(visible.GetResourceReserveSlot(gems, 100), 0);
    EXPECT_EQ(visible.GetBalance(gems), 50);
    visible.UpdateReserve(gems, 0, 40);
    // The event announces 157, so with 40 held back 117 is shown. The stored balance is still 150:
    // releasing slot 0 later, with 10 held in slot 1, shows 150 - 10 = 140.
    Player.OnCurrencyBalanceChanged.Fire(CurrencyBalanceChangedEvent(gems, 7, 157));
    EXPECT_EQ(visible.GetResourceReserveSlot(gems, 10), 1);
    visible.ReleaseResource(gems, 0);
    visible.ReleaseResource(gems, 5);
    EXPECT_EQ(visible.GetResourceReserveSlot(gems, 20), 2) << "A released slot keeps its number";
    // Releases the remaining slots together, 10 + 20 gems in one change, after which the numbers
    // start at 0 again.
    visible.ReleaseResource(gems, -1);
    EXPECT_THAT(changes, ElementsAre(Pair(60, 110), Pair(7, 117), Pair(40, 140), Pair(30, 150)));
    EXPECT_EQ(visible.GetResourceReserveSlot(gems, 1), 0);

    const ItemConfigId item(EmblemConfigId("e.Fire.Common"));
    std::vector<std::pair<int, int>> itemChanges;
    visible.OnItemCountChanged.Subscribe(
        [&](const auto& change) { itemChanges.emplace_back(change.Change, change.ChangedItemState.Amount); });
    // Unlike the gems above, an item held back is reported at once.
    visible.GetResourceReserveSlot(item, 3);
    EXPECT_THAT(itemChanges, ElementsAre(Pair(-3, 0)));
    changes.clear();
    // Listeners may open new slots.
    visible.OnCurrencyBalanceChanged.Subscribe(
        [&](const auto&) { visible.GetResourceReserveSlot(CurrencyType::JokerBonusToken, 1); });
    visible.ReleaseAll();
    EXPECT_EQ(changes.size(), 3u) << "Gems, gold and fuse coins";
    EXPECT_THAT(Game.Log.Take(), testing::HasSubstr("Type not supported " + EntityConfigId(item).ToString()));
}
