#include "Core/TermsOfServiceDialog.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/LevelBattleResultDialog.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Chest/ChestOpeningActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "Walk.h"

using namespace Client;

WALK(Start, LeadsANewPlayerToHisFirstChest)
{
    Reach<TermsOfServiceDialog>();
    Game->Touch("TermsOfService.Accept");
    Reach<BattleActivity>();
    Listen(2);
    Game->WaitForSeconds(2);
    SavePicture("First card");
    PlayCard(0, 1);
    Listen(1);
    PlayCard(2, 2);
    Listen(1);
    PlayCard(0, 1);
    Fight();
    Reach<LevelBattleResultDialog>();
    Game->Touch("LevelBattleResult.Continue");

    Reach<HomeActivity>();
    Listen(2);
    Game->Touch("Home.Play");
    Reach<BattleInformationActivity>();
    Game->Touch("BattleInformation.Play");
    Reach<BattleActivity>();
    Fight();
    Reach<LevelBattleResultDialog>();
    Game->Touch("LevelBattleResult.Continue");

    Reach<HomeActivity>();
    Listen(1);
    Game->Touch("Home.Goal");
    Reach<ChestOpeningActivity>();
    Game->Touch("ChestOpening.Open");
    Reach<ClaimBagDialog>();
    Listen(1);
    Game->TouchOne("Rewards.Entry", 0);
    Reach<CardInformationDialog>();
    Game->Touch("Dialog.Close");
    Game->Touch("ClaimBag.Claim");
    Reach<HomeActivity>();
    Listen(2);
    Reach<HomeActivity>();
}

WALK(Start, LeadsSeasonedPlayersHome, "--seasoned", "1")
{
    Reach<HomeActivity>();
}
