/*
 * Plays the two ways to new cards, fusing two of the player's own and opening a pack. Both end in
 * CardReceivingActivity, where the cards are turned by touch.
 */
#include "Core/Progress/GameProgressManager.h"
#include "Game/CardOdds/CardOddsFusionDialog.h"
#include "Game/CardReceiving/CardReceivingActivity.h"
#include "Game/Fuse/FuseActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Walk.h"

using namespace Client;

WALK(Fuse, MakesOneCardOfTwo, "--seasoned", "1")
{
    Reach<HomeActivity>();
    Game->Touch("Menu.Fuse");
    Reach<FuseActivity>();
    Game->Touch("Fuse.Slot");
    // The first ones are in the deck.
    Game->TouchOne("Cards.Card", 2);
    SavePicture("Choosing");
    // The second card comes from the same list; only with both chosen does the walk press Ok.
    Game->TouchOne("Cards.Card", 7);
    Game->Touch("Fuse.Ok");
    SavePicture("Ready");
    Game->Touch("Fuse.Odds");
    Reach<CardOddsFusionDialog>();
    Game->Touch("Dialog.Close");
    Game->Touch("Fuse.Fuse");
    SavePicture("Fusing");
    Reach<CardReceivingActivity>();
    Game->TouchOne("CardReceiving.Card", 0);
    SavePicture("Result");
}

WALK(CardPack, IsOpened, "--seasoned", "1")
{
    Reach<HomeActivity>();
    // Buys directly from the progress manager, so no shop screen is involved.
    const auto buyPack = [] {
        Engine::World::Current().Scenes().Find<GameProgressManager>()->PurchaseProductWithRandom(
            GameLogic::ProductDefinitionId("rare_pack"));
    };
    Do(buyPack);
    Reach<CardReceivingActivity>();
    SavePicture("Waiting");
    Game->Touch("CardReceiving.Pack");
    SavePicture("Opened");
    for (int card = 0; card < 4; ++card) {
        // Touches place 0 four times rather than places 0 to 3; the picture is taken after the
        // second touch.
        Game->TouchOne("CardReceiving.Card", 0);
        if (card == 1)
            SavePicture("Turning");
    }
    SavePicture("Turned");
    Game->Touch("CardReceiving.Claim");
    Reach<HomeActivity>();
}
