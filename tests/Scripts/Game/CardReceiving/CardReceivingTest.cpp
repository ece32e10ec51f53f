/*
 * Opens card packs in a running game and follows the screen from the closed pack to the way home.
 * The test itself chooses the cards in the pack, so it can mix a new card with a known one. A
 * touch on the pack opens it, further touches reveal the cards, and Claim leads back to the home
 * screen.
 */
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/CardReceiving/CardReceivingActivity.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "Scripts/Core/TouchedGame.h"

using namespace Client;
using namespace GameLogic;

namespace {

class CardReceivingTest : public testing::Test {
protected:
    CardReceivingTest() { Game.Await<HomeActivity>(); }

    void OpenPack(const CardReceivingActivity::CardList& cards)
    {
        const auto pack = GLH::Resolve(ProductDefinitionId("rare_pack"), Game.Progress().GetConfig()->Shop->Products)
                              .As<const CardPackProductDefinition>();
        // Captures by value, so the setup doesn't depend on OpenPack's locals.
        Game.Screens().StartCardReceivingActivity(
            [=](CardReceivingActivity& receiving) { receiving.ConfigureForCardPackOpening(pack, cards); });
        Game.Await<CardReceivingActivity>();
        Game.Touch("Pack");
    }
    int CountNew()
    {
        int count = 0;
        // A mark that exists but is hidden doesn't count.
        for (const auto* tag : Game.World.Scenes().FindAll<QorCore::QorTextUI>())
            count += tag->Text() == "New" && tag->IsActiveAndEnabled();
        return count;
    }

    // Server and Device stand before Game, which uses them and is destroyed first.
    const ShippedServer Server {{"--seasoned", "1"}};
    const Engine::DataFolder Device {""};
    TouchedGame Game {Device, Server};
};

} // namespace

TEST_F(CardReceivingTest, ShowsOnceThatACardIsNew)
{
    const CardsState& cards = *Game.Progress().CardsState;
    // The pack holds all copies that the player owns.
    CardReceivingActivity::CardList pack
        = cards.GetOwnedCardsById(cards.OwnedTowers().Values()[0]->Definition.ConfigId);
    ASSERT_EQ(pack.Count(), 3);
    const auto known = cards.GetOwnedCardsById(cards.OwnedTowers().Values()[1]->Definition.ConfigId);
    ASSERT_GT(known.Count(), 1);
    // The player has further copies of this card outside the pack, so it isn't new. Of the four
    // cards, only the kind with three copies may bear the mark, and only once.
    pack.Add(known.First());
    OpenPack(pack);
    for (int card = 0; card < pack.Count(); ++card) {
        // Claim must not appear before the last card is revealed.
        EXPECT_FALSE(Game.Find("Claim"));
        Game.Touch("Touch");
    }
    EXPECT_EQ(CountNew(), 1);
    // A second touch tells more about the card.
    Game.Touch("Face");
    Game.AwaitDialog<CardInformationDialog>();
    Game.TapBeside();
    // Closing the dialog must neither remove the mark nor add another.
    EXPECT_EQ(CountNew(), 1);
    Game.Touch("Claim");
    Game.Await<HomeActivity>();
    EXPECT_EQ(Game.Log.Take(), "");
}

TEST_F(CardReceivingTest, LetsThePlayerLeaveAnEmptyPack)
{
    OpenPack({});
    Game.Touch("Claim");
    Game.Await<HomeActivity>();
}
