#include "Core/DialogActivity.h"
#include "Core/TermsOfServiceDialog.h"
#include "Engine/Pointer/Finger.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/Objects/Towers/TowerSlotObject.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Chest/ChestOpeningActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Scripts/Core/ScriptedPlayer.h"
#include "Scripts/Core/TouchedGame.h"

using namespace Client;
using namespace GameLogic;

namespace {

class HomeTest : public testing::Test {
protected:
    void Start() { Game.emplace(_device, _server); }
    /// Fights a battle in no time.
    void Fight()
    {
        Game->RunUntil(
            [&] { return Game->Player().CanModifyProgress() && Game->Progress().BattlingState->BattleData; });
        ScriptedPlayer(Game->Player(), 1).Flee();
        Game->RunUntil([&] { return !Game->Progress().BattlingState->BattleData; });
        Game->Player().LeaveWonTutorialBattles();
        Game->Screens().StartHomeActivity();
        Game->Await<HomeActivity>();
    }
    TutorialCheckpointId Checkpoint() { return Game->Progress().TutorialsState->CurrentCheckpoint; }

    const ShippedServer _server;
    const Engine::DataFolder _device {""};
    std::optional<TouchedGame> Game;
};

} // namespace

TEST_F(HomeTest, TeachesHowToFight)
{
    Start();
    Game->AwaitDialog<TermsOfServiceDialog>();
    Game->Touch("Accept");
    Game->Await<BattleActivity>();
    const auto drag = [&](const char* card, int slot) {
        const BattleController& battle = Game->Get<BattleController>();
        Game->RunUntil([&] { return Game->Find(card) && !Game->Find("Story"); });
        Game->RunFor(2);
        Engine::Finger finger(Game->World);
        const Engine::Vector2 from = Engine::Rectangle::Of(*Game->Find(card))->WorldArea().Center();
        const Engine::Vector2 to = battle.WorldToScreen(battle.GetTowerSlotObject(slot).Object().Position().XY());
        finger.Press(from);
        for (int step = 1; step <= 10; ++step)
            finger.Move(from + (to - from) * (float(step) / 10));
        Game->RunFor(0.3);
        finger.Release();
        Game->RunFor(0.5);
    };
    Game->Listen(2);
    drag("C1", 1);
    Game->Listen(1);
    drag("C3", 2);
    Game->Listen(1);
    drag("C1", 1);
    EXPECT_EQ(Game->Player().CurrentTutorialStep(), TutorialStepId::WelcomeBattleBattleFreely);
    EXPECT_EQ(Game->Log.Take(), "");
}

TEST_F(HomeTest, LeadsANewPlayerFromHisBattlesToHisFirstChest)
{
    using enum TutorialCheckpointId;
    Start();
    Game->AwaitDialog<TermsOfServiceDialog>();
    Game->Touch("Accept");
    Fight();
    EXPECT_EQ(Checkpoint(), OnboardingSecondBattle);

    Game->Listen(2);
    Engine::Finger(Game->World).Tap(Engine::Rectangle::Of(*Game->Find("Goal"))->WorldArea().Center());
    Game->RunFor(0.5);
    EXPECT_TRUE(Game->IsOnTop<HomeActivity>()) << "Only what the lesson asks for can be touched";
    Game->Touch("Play");
    Game->Await<BattleInformationActivity>();
    Game->Touch("Play");
    Fight();
    EXPECT_EQ(Checkpoint(), OnboardingChestCollection);

    Game->Listen(1);
    const int towersBefore = Game->Progress().CardsState->OwnedTowers().Count();
    Game->Touch("Goal");
    Game->Await<ChestOpeningActivity>();
    Game->Touch("Touch");
    Game->AwaitDialog<ClaimBagDialog>();
    Game->Listen(1);
    Game->Touch("Face");
    Game->Touch("Claim");
    Game->Await<HomeActivity>();
    EXPECT_FALSE(Game->Progress().MainLevelsState->HasPendingMilestoneRewards());
    EXPECT_EQ(Game->Progress().CardsState->OwnedTowers().Count(), towersBefore + 1);
    Game->Listen(2);
    EXPECT_FALSE(Game->Progress().TutorialsState->AnyTutorialInProgress());
    EXPECT_EQ(Game->Log.Take(), "");
}
