#include "Core/SimpleDialog.h"
#include "Game/CardOdds/CardOddsFusionDialog.h"
#include "Game/CardReceiving/CardReceivingActivity.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/DeckEdit/DeckEditActivity.h"
#include "Game/Fuse/FuseActivity.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Fusion/FusionState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Scripts/Core/TouchedGame.h"

using namespace Client;
using namespace GameLogic;

namespace {

class FuseTest : public testing::Test {
protected:
    void Start(const std::string& seasoned = "1")
    {
        Server.emplace(GameServer::ServerProcess::Options {"--seasoned", seasoned});
        Begin();
        Game->Await<HomeActivity>();
    }
    /// The old game is killed.
    void Begin()
    {
        Game.reset();
        Game.emplace(Device, *Server);
    }
    const CardsState& Cards() { return *Game->Progress().CardsState; }
    int FuseCoins() { return Game->Progress().InventoryState->GetBalance(CurrencyType::FuseCoin); }

    void GoToCauldron()
    {
        Game->Touch("Fuse");
        Game->Await<FuseActivity>();
        Game->RunFor(0.5);
    }
    void TurnOverAndClaim()
    {
        Game->Await<CardReceivingActivity>();
        Game->Touch("Touch");
        if (Game->Get<CardReceivingActivity>().BonusRewards())
            Game->Touch("Bonus");
        Game->Touch("Claim");
        Game->Await<FuseActivity>();
    }

    const Engine::DataFolder Device {""};
    std::optional<ShippedServer> Server;
    std::optional<TouchedGame> Game;
};

} // namespace

TEST_F(FuseTest, MakesOneCardOfTwo)
{
    Start();
    GoToCauldron();
    const int cards = Cards().OwnedCards.Count(), coins = FuseCoins();
    Game->Touch("AutoFill");
    const auto chosen = Game->Get<FuseActivity>().SelectedCards();
    ASSERT_TRUE(chosen[0] && chosen[1]);
    Game->Touch("Odds");
    Game->AwaitDialog<CardOddsFusionDialog>();
    Game->Touch("Close");
    Game->Await<FuseActivity>();
    Game->Touch("Action");
    TurnOverAndClaim();
    EXPECT_EQ(Cards().OwnedCards.Count(), cards - 1);
    EXPECT_EQ(FuseCoins(), coins - 1);
    for (const auto& card : chosen)
        EXPECT_FALSE(Cards().OwnedCards.ContainsKey(card->Id));
    Game->Touch("AutoFill");
    EXPECT_TRUE(Game->Get<FuseActivity>().HasSelectedAllCards()) << "The cauldron is ready for the next two";
    EXPECT_EQ(Game->Log.Take(), "");
}
