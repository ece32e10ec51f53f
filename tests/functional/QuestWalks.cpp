#include "Debug/AutomaticTesting/FunctionalTests/ActionIds.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/LevelBattleResultDialog.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Quests/QuestActivity.h"
#include "Game/Quests/QuestListActivity.h"
#include "Walk.h"

using namespace Client;

WALK(Quests, LeadFromThePostcardToTheReward, "--seasoned", "1")
{
    Reach<HomeActivity>();
    Game->Touch("Home.Quests");
    Reach<QuestListActivity>();
    Game->TouchOne("Quests.Quest", 0);
    Reach<QuestActivity>();
    Game->TouchOne("Quest.Reward", 0);
    SavePicture("What a stage may bring");
    PressBackKey();
    Game->TouchOne("Quest.Level", 0);
    Reach<BattleInformationActivity>();
    Game->Touch("BattleInformation.Play");
    Reach<BattleActivity>();
    Fight();
    Reach<LevelBattleResultDialog>();
    Game->WaitForCondition([] { return DynamicActionId::ContainsKey("Rewards.Entry", 0); }, "the reward");
    Game->Touch("LevelBattleResult.Continue");
    // The next stage is open.
    Reach<QuestActivity>();
    Game->TouchOne("Quest.Level", 1);
    Reach<BattleInformationActivity>();
    PressBackKey();
    Reach<QuestActivity>();
    PressBackKey();
    Reach<QuestListActivity>();
    Game->Touch("Activity.Close");
    Reach<HomeActivity>();
}
