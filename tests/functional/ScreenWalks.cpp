/*
 * Visits the screens for cards, battles and the profile and finds the way back home from each. The
 * three walks are independent of one another. They compare no values: a walk succeeds when each
 * element can be touched and each awaited screen appears in the order written. On the way they
 * leave screens by button, by back key and by a touch beside a dialog.
 */
#include "Core/Dialogs/GemSpendConfirmationDialog.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/DeckEdit/DeckEditActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Profile/EditProfileDialog.h"
#include "Walk.h"

using namespace Client;

WALK(Screens, ShowCards, "--seasoned", "1")
{
    Reach<HomeActivity>();
    Game->Touch("Menu.Collection");
    Reach<CollectionActivity>();
    Game->TouchOne("Cards.Card", 0);
    Reach<CardInformationDialog>();
    Game->Touch("CardInformation.Act");
    SavePicture("Level up");
    Game->Touch("Dialog.Close");
    Game->Touch("Collection.Monsters");
    SavePicture("Monsters");
    // Two more cards are opened so that the dialog is closed once by a touch beside it and once by
    // the back key.
    Game->TouchOne("Cards.Card", 1);
    Reach<CardInformationDialog>();
    TouchBeside();
    Game->TouchOne("Cards.Card", 2);
    Reach<CardInformationDialog>();
    PressBackKey();
    Reach<CollectionActivity>();
    Game->Touch("Collection.EditDeck");
    Reach<DeckEditActivity>();
    PressBackKey();
    Reach<CollectionActivity>();
    Game->Touch("Menu.Home");
    Reach<HomeActivity>();
}

WALK(Screens, ShowWhatABattleHolds, "--seasoned", "1")
{
    Reach<HomeActivity>();
    Game->Touch("Home.Play");
    Reach<BattleInformationActivity>();
    Game->Touch("BattleInformation.EditDeck");
    Reach<DeckEditActivity>();
    // Saving must lead back to the battle's information, from which the editor was opened, and not
    // to the collection.
    Game->Touch("DeckEdit.Save");
    Reach<BattleInformationActivity>();
    Game->Touch("Activity.Close");
    Reach<HomeActivity>();
    Game->Touch("Home.Duel");
    Reach<BattleInformationActivity>();
    PressBackKey();
    Reach<HomeActivity>();
}

WALK(Screens, ShowTheProfile, "--seasoned", "1")
{
    Reach<HomeActivity>();
    Game->Touch("Home.Profile");
    Reach<EditProfileDialog>();
    Game->TouchOne("EditProfile.Avatar", 1);
    Game->Touch("EditProfile.Choose");
    // The first name costs nothing.
    for (const char* name : {"Robin", "Wren"}) {
        Game->Touch("EditProfile.Name");
        Type(name);
        Game->Touch("EditProfile.Rename");
        SavePicture(name);
    }
    // Only the second name, Wren, leads to this question. Waiting for it inside the loop would
    // fail for Robin, which is accepted without one.
    Reach<GemSpendConfirmationDialog>();
    Game->Touch("GemSpendConfirmation.Confirm");
    Reach<EditProfileDialog>();
    Game->Touch("Dialog.Close");
    Reach<HomeActivity>();
}
