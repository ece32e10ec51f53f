#include "Core/TermsOfServiceDialog.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/LevelBattleResultDialog.h"
#include "Game/Home/HomeActivity.h"
#include "Walk.h"

using namespace Client;

WALK(Start, LeadsANewPlayerHome)
{
    Reach<TermsOfServiceDialog>();
    Game->Touch("TermsOfService.Accept");
    Reach<BattleActivity>();
    Listen(2);
    PlayCard(0, 1);
    Listen(1);
    PlayCard(2, 2);
    Listen(1);
    PlayCard(0, 1);
    Fight();
    Reach<LevelBattleResultDialog>();
    Game->Touch("LevelBattleResult.Continue");
    Reach<HomeActivity>();
}

WALK(Start, LeadsSeasonedPlayersHome, "--seasoned", "1")
{
    Reach<HomeActivity>();
}
