/*
 * Checks the loot that gathers while the player is away. The first test plays a whole game with a
 * server and follows the gold from the tap on Collect over the server's answer to the claim. The
 * others open just the dialog, with a chosen time since the last collection, and read what it
 * says.
 */
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Host/Host.h"
#include "Game/Home/HomeActivity.h"
#include "Game/MonsterLoot/MonsterLootDialog.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Pvp/MonsterLootChestState.h"
#include "Scripts/Core/TouchedGame.h"
#include "Scripts/Game/ShownScreen.h"

using namespace Client;

namespace {

/// The dialog so many hours after the last collection, without a server.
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

TEST(MonsterLoot, StaysOffTheCountersUntilItIsTaken)
{
    ShippedServer server {{"--seasoned", "1"}};
    TouchedGame game(Engine::DataFolder(""), server);
    game.Await<HomeActivity>();
    constexpr int Night = 50'000;
    auto& host = game.World.Part<Engine::Host>();
    // The device sleeps 50'000 seconds, which is 13 h 53 min 20 s, while the host is paused. The
    // server's clock moves by the same amount before play resumes, so both sides agree on how much
    // loot has gathered.
    host.SetPaused(true);
    static_cast<Engine::TestClock&>(game.World.Clock().Source()).Sleep(Night);
    server.Tell("time " + std::to_string(Night));
    host.SetPaused(false);
    game.RunFor(1);
    game.Await<HomeActivity>();

    const auto countGold = [&] { return game.Player().VisibleProgress().GetBalance(GameLogic::CurrencyType::Gold); };
    const int gold = countGold();
    game.Screens().ShowMonsterLootDialog();
    game.AwaitDialog<MonsterLootDialog>();
    // Holding the link stretches the moment between the tap and the answer, so that the checks
    // below can look into it.
    server.Link.Hold();
    game.TapText("Collect");
    game.RunFor(1);
    EXPECT_FALSE(game.Screens().IsDialogActive<ClaimBagDialog>()) << "The server has not answered";
    EXPECT_EQ(countGold(), gold);
    // The reward comes, whether or not the loot's dialog is still open.
    game.TapBeside();
    server.Link.Hold(false);
    game.AwaitDialog<ClaimBagDialog>();
    // The visible gold stays at the old amount until the bag is claimed. Then it has to catch up
    // with the real progress.
    EXPECT_EQ(countGold(), gold);
    game.TapText("Claim");
    game.RunFor(3);
    EXPECT_EQ(countGold(), game.Progress().Gold());
    EXPECT_GT(countGold(), gold);
}

TEST(MonsterLoot, TellsWhenItIsFull)
{
    // 13.6 hours are 13 h 36 min. With 6 h 23 min to go this fits 20 hours in all, less the
    // moments that the dialog took to open.
    ShownLoot loot("13.6");
    EXPECT_TRUE(loot.Says("Full in 6h 23m")) << loot.Read("MonsterLootDialog");
    EXPECT_FALSE(loot.Says("Ready in"));
}

TEST(MonsterLoot, CountsUntilItCanBeCollected)
{
    ShownLoot loot("0.1");
    EXPECT_TRUE(loot.Says("Ready in 3m")) << loot.Read("MonsterLootDialog");
    loot.Tap("Collect");
    loot.Rest(0.5);
    EXPECT_TRUE(loot.IsOnTop<MonsterLootDialog>());
    // 6 minutes have passed at the start and less than 4 are left, so 260 seconds are enough.
    loot.Rest(260);
    EXPECT_FALSE(loot.Says("Ready in"));
    const GameLogic::GameProgress& progress = loot.Scenes().Find<GameProgressManager>()->CurrentProgress();
    EXPECT_TRUE(progress.MonsterLootChestState->CanCollect());
    loot.Tap("Collect");
    EXPECT_FALSE(progress.MonsterLootChestState->CanCollect());
}

TEST(MonsterLoot, IsFullAtTheEnd)
{
    ShownLoot loot("30");
    EXPECT_TRUE(loot.Says("Full to the brim")) << loot.Read("MonsterLootDialog");
}
