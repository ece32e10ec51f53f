#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Game/MonsterLoot/MonsterLootDialog.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "GameLogic/GameProgress.h"
#include "Scripts/Game/ShownScreen.h"

using namespace Client;

namespace {

/// The dialog, so many hours after the monsters set out, and without a link to the server.
class ShownLoot : public ShownScreen {
public:
    explicit ShownLoot(const std::string& hours)
        : ShownScreen("levelsWon=24 allCards=true hoursAway=" + hours, "MonsterLoot")
    {
    }
    bool Says(const std::string& text) { return Read("MonsterLootDialog").find(text) != std::string::npos; }
    template <typename T> bool IsOnTop() { return Scenes().Find<ActivityManager>()->IsDialogActive<T>(); }
};

} // namespace

TEST(MonsterLoot, IsShownAtOnceWhenItIsCollected)
{
    ShownLoot loot("13.6");
    EXPECT_TRUE(loot.Says("Full in 6h 23m")) << loot.Read("MonsterLootDialog");
    EXPECT_FALSE(loot.Says("Ready in"));
    auto& player = *loot.Scenes().Find<GameProgressManager>();
    const auto countGold = [&] { return player.VisibleProgress().GetBalance(GameLogic::CurrencyType::Gold); };
    const int gold = countGold();
    loot.Tap("Collect");
    loot.Rest(1);
    EXPECT_TRUE(loot.IsOnTop<ClaimBagDialog>());
    EXPECT_TRUE(loot.Says("Ready in 9m")) << loot.Read("MonsterLootDialog");
    EXPECT_EQ(countGold(), gold) << "He has yet to take it";
    loot.Tap("Claim");
    loot.Rest(3);
    EXPECT_EQ(countGold(), player.CurrentProgress().Gold());
    EXPECT_GT(countGold(), gold);
}

TEST(MonsterLoot, CountsUntilItCanBeCollected)
{
    ShownLoot loot("0.1");
    EXPECT_TRUE(loot.Says("Ready in 3m")) << loot.Read("MonsterLootDialog");
    loot.Tap("Collect");
    loot.Rest(0.5);
    EXPECT_TRUE(loot.IsOnTop<MonsterLootDialog>());
    loot.Rest(260);
    EXPECT_FALSE(loot.Says("Ready in"));
    loot.Tap("Collect");
    loot.Rest(0.5);
    EXPECT_TRUE(loot.IsOnTop<ClaimBagDialog>());
}

TEST(MonsterLoot, GrowsBeforeThePlayersEyes)
{
    ShownLoot loot("0.25");
    EXPECT_TRUE(loot.Says("Nothing yet")) << loot.Read("MonsterLootDialog");
    loot.Rest(260);
    EXPECT_FALSE(loot.Says("Nothing yet"));
}

TEST(MonsterLoot, IsFullAtTheEnd)
{
    ShownLoot loot("30");
    EXPECT_TRUE(loot.Says("Full to the brim")) << loot.Read("MonsterLootDialog");
}
