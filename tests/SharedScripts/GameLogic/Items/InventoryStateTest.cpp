/*
 * Tests the store of currencies, gems and items: how free and paid gems share a change, what
 * remains of emptied entries, and where large amounts stop.
 */
#include "GameLogic/Items/InventoryState.h"

#include "SharedScripts/GameLogic/ProgressFixture.h"
#include "Support/Json/JsonHandler.h"

#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

class InventoryTest : public ProgressFixture {
protected:
    // Bound to the state inside the fixture's progress, so events caused here can be polled from
    // there.
    InventoryState& Inventory = *Progress().InventoryState;
};

} // namespace

TEST_F(InventoryTest, SpendsPaidGemsFirstAndPaysDebtsBack)
{
    struct Case {
        int Change;
        bool IsPaid;
        int Free;
        int Paid;
    };
    // The cases build on each other, so their order matters. Spending 7 of 10 free and 5 paid gems
    // takes the 5 paid ones and 2 free. A paid change of -7 leaves the free gems alone and sinks
    // to 3 - 7 = -4. The last gain of 10 first clears the debt of 2 and adds 8 to the free gems.
    for (const Case& c : std::initializer_list<Case> {
             {10, false, 10, 0},
             {5, true, 10, 5},
             {-7, false, 8, 0},
             {3, true, 8, 3},
             {-7, true, 8, -4},
             {-2, false, 8, -6},
             {4, false, 8, -2},
             {10, false, 16, 0},
         }) {
        Progress().PollPendingEvents();
        Inventory.ChangeGemBalance(c.Change, c.IsPaid);
        const auto event = Progress().FindProgressEvent<GemBalanceEvent>(GameProgressEventType::GemBalance);
        EXPECT_EQ(event->FreeGems, c.Free) << c.Change;
        EXPECT_EQ(event->PaidGems, c.Paid) << c.Change;
        EXPECT_EQ(event->FreeGemsChange + event->PaidGemsChange, c.Change);
        EXPECT_EQ(Progress().Gems(), c.Free + c.Paid);
    }
    // One more than the 16 gems left; an unpaid change can't create a debt.
    EXPECT_THROW(Inventory.ChangeGemBalance(-17, false), GameLogicException);
}

TEST_F(InventoryTest, WhatFallsToZeroLeavesAndComesBackAtTheEnd)
{
    const ItemConfigId emblem = EmblemConfigId("Fire.Rare");
    Inventory.ChangeBalance(CurrencyType::Gold, 5);
    Inventory.ChangeBalance(CurrencyType::FuseCoin, 1);
    Inventory.AddItem(emblem, 2);
    // Both refused changes must leave the amounts untouched, since the steps below still remove
    // exactly 5 gold and 2 emblems.
    EXPECT_THROW(Inventory.ChangeBalance(CurrencyType::Gold, -6), GameLogicException);
    EXPECT_THROW(Inventory.AddItem(emblem, -3), GameLogicException);

    Progress().PollPendingEvents();
    Inventory.AddItem(emblem, -2);
    const auto event = Progress().FindProgressEvent<ItemCountChangedEvent>(GameProgressEventType::ItemCountChanged);
    // The event still reports the item with amount 0 although its entry is gone, as the empty
    // inventory in the text below shows.
    EXPECT_EQ(event->ChangedItemState.Amount, 0);
    EXPECT_EQ(event->Change, -2);
    Inventory.ChangeBalance(CurrencyType::Gold, -5);
    // Gold was first in the list before it fell to zero; its new entry now follows FuseCoin.
    Inventory.ChangeBalance(CurrencyType::Gold, 3);
    EXPECT_EQ(ToJsonText(JsonHandler::Write(Inventory)),
        R"({"freeGems":0,"paidGems":0,"currencyBalances":[{"cur":"FuseCoin","n":1},{"cur":"Gold","n":3}],)"
        R"("inventory":[]})");
}

TEST_F(InventoryTest, HoldsNoMoreThanTheLargestNumber)
{
    constexpr int Most = std::numeric_limits<int>::max();
    const ItemConfigId emblem = EmblemConfigId("Fire.Rare");
    Bag price;
    // The first amount fits and the second would overflow an int, so each sum has to stop at the
    // limit instead of turning negative.
    for (const int amount : {Most - 1, 5}) {
        Inventory.ChangeBalance(CurrencyType::Gold, amount);
        // The first amount is free and the second paid, so the limit applies to both kinds
        // together.
        Inventory.ChangeGemBalance(amount, amount == 5);
        Inventory.AddItem(emblem, amount);
        Progress().AddTrophies(amount);
        Progress().AddEnergy(EnergyType::PveEnergy, amount);
        price.Add(CurrencyType::Gold, amount);
    }
    EXPECT_EQ(Progress().Gold(), Most);
    EXPECT_EQ(Progress().Gems(), Most);
    EXPECT_EQ(Inventory.GetItemAmount(emblem), Most);
    EXPECT_EQ(Progress().Trophies, Most);
    EXPECT_TRUE(Progress().PveEnergy().IsFull());
    // The sum has already reached the limit, and doubling it must not overflow either.
    EXPECT_EQ(price.Times(2).GetUniqueContents()[CurrencyType::Gold], Most);
}
