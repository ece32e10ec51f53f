/*
 * Plays quests through their lesson, their end and their replacement. The lesson tests let
 * LessonTest walk through the steps, with Obey adding what a free battle needs. The other tests
 * start with a seasoned player and change the progress directly through Quest, then check how the
 * open screens react. Time is moved either by a quest's EndTime or by the server's clock.
 */
#include "CommonUI/Texts/Language.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Common/Badges/HighlightManager.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Quests/QuestActivity.h"
#include "Game/Quests/QuestListActivity.h"
#include "Game/Quests/QuestViewController.h"
#include "Game/Rating/RatingDialog.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "Scripts/Core/LessonTest.h"
#include "Scripts/Core/ScriptedPlayer.h"

using namespace Client;
using namespace GameLogic;

namespace {

class QuestsTest : public LessonTest {
protected:
    using Status = QuestLevelEntry::LevelStatus;

    // In the free battle the lesson prescribes no touch that could be obeyed, so the player flees
    // instead.
    void Obey() override
    {
        if (Step() == TutorialStepId::QuestsUnlockedBattleFreely)
            Flee();
        else
            LessonTest::Obey();
    }
    void Flee()
    {
        // Fleeing needs a battle that has begun and a progress that may be modified. After the
        // flight the progress has to become modifiable again before the battle is left.
        Game->RunUntil(
            [&] { return Game->Player().CanModifyProgress() && Game->Progress().BattlingState->BattleData; });
        ScriptedPlayer(Game->Player(), 1).Flee();
        Game->RunUntil([&] { return Game->Player().CanModifyProgress(); });
        Game->Player().LeaveTutorialBattle();
    }

    void StartSeasoned(const char* seasoned)
    {
        // The server has to know this before the game starts.
        Server.Tell(std::string("seasoned ") + seasoned);
        Start();
        Game->Await<HomeActivity>();
    }
    QuestState& Quest(const char* place)
    {
        // The quest is looked up anew at each call, so a test sees when another one has taken the
        // slot. The slot must hold a quest, as nothing checks for null here.
        return *Game->EditProgress().QuestsState->GetQuestStateBySlotId(QuestSlotConfigId(place));
    }
    void Open(const char* place)
    {
        const Ref<const QuestState> quest
            = Game->EditProgress().QuestsState->GetQuestStateBySlotId(QuestSlotConfigId(place));
        // The lambda captures the reference to the quest by value, so it remains valid however
        // late the screen is configured.
        Game->Screens().StartQuestActivity([=](QuestActivity& screen) { screen.ConfigureActivity(quest); });
        Game->Await<QuestActivity>();
    }
};

} // namespace

TEST_F(QuestsTest, GoOnWhereverTheirLessonWasKilled)
{
    using enum TutorialStepId;
    Server.Tell("seasoned 2");
    StartWith(TutorialId::Quests);
    Learn(TutorialId::Quests, {QuestsUnlockedFirstQuest, QuestsUnlockedLevelPlay, QuestsUnlockedBattleFreely});
}

TEST_F(QuestsTest, GoOnWhenTheLessonsLevelIsWonAlready)
{
    Server.Tell("seasoned 2");
    StartWith(TutorialId::Quests);
    // The server must not see these changes.
    Server.Tell("deaf 1000");
    Game->Speed.WaitsForServer = false;
    Quest("daily").CompleteLevel(0);
    // Level 0 has been won outside the lesson, so the step that picks a level has to point to
    // levels[1].
    while (Step() != TutorialStepId::QuestsUnlockedLevelPick)
        Obey();
    // The lesson points to the second level, and later to none.
    Game->RunUntil([&] { return Game->World.Scenes().Find<ForcedInputMask>()->WhatMayBeTouched(); });
    const auto& levels = Game->Get<QuestViewController>().LevelEntries;
    EXPECT_EQ(Game->World.Scenes().Find<ForcedInputMask>()->WhatMayBeTouched(), &levels[1]->Button().Object());
    // Winning the last level too leaves nothing to point to. The lesson must then complete instead
    // of waiting for a touch.
    Quest("daily").CompleteLevel(levels.Count() - 1);
    Game->Get<QuestActivity>().HandleTutorialStepIfNeeded();
    EXPECT_TRUE(Lessons().IsTutorialCompleted(TutorialId::Quests));
    Game->PressBackKey();
    Game->Await<QuestListActivity>();
}

TEST_F(QuestsTest, CloseWhenTheirTimeRunsOutButNotBelowADialog)
{
    StartSeasoned("1");
    Game->Touch("Quests");
    Game->Await<QuestListActivity>();
    Open("daily");
    Game->Screens().ShowRatingDialog();
    Game->AwaitDialog<RatingDialog>();
    // The quest ends after 2 of the 4 seconds, while the dialog lies above its screen. The screen
    // may close only once the dialog is gone.
    Quest("daily").EndTime = Game->Progress().Time + 2;
    Game->RunFor(4);
    EXPECT_TRUE(Game->Screens().IsDialogActive<RatingDialog>());
    Game->Screens().ResumeParentActivity();
    Game->Await<QuestListActivity>();
    EXPECT_TRUE(Game->Shows("This quest is over. Look for the next one."));
}

TEST_F(QuestsTest, MakeWayForTheNextOnesWhileThePlayerLooks)
{
    StartSeasoned("1");
    const int64_t secondsLeft = Quest("daily").EndTime - Game->Progress().Time;
    Game.reset();
    // The second game begins about 30 seconds before the quest ends: with 3600 seconds left, the
    // server's clock moves by 3570. So the change happens while the list is open.
    Server.Tell("time " + std::to_string(secondsLeft - 30));
    Start();
    Game->Await<HomeActivity>();
    Game->Touch("Quests");
    Game->Await<QuestListActivity>();
    const auto nameOf = [](const QuestConfigId& quest) { return Language::GetText(Language::GetQuestNameKey(quest)); };
    // A copy is needed, since the slot will hold another Id later.
    const QuestConfigId former = Quest("daily").Id;
    EXPECT_TRUE(Game->Shows(nameOf(former)));
    Game->RunUntil([&] { return Quest("daily").Id != former; });
    Game->RunFor(0.2);
    EXPECT_FALSE(Game->Shows(nameOf(former)));
    EXPECT_TRUE(Game->Shows(nameOf(Quest("daily").Id)));
    Game->Touch("Close");
    Game->Await<HomeActivity>();
    EXPECT_EQ(Game->Get<HighlightManager>().TotalCount(HighlightType::NewQuest), 0) << "The player has seen it";
}

TEST_F(QuestsTest, ScrollOnlyUnderThePlayersFinger)
{
    StartSeasoned("1");
    const auto& quest = *Game->Progress().GetConfig()->Quests->GetQuestConfig(QuestConfigId("water"));
    ASSERT_GT(quest.LevelCount(), 6);
    GameProgress& progress = Game->EditProgress();
    // Main levels are won until the last rotation is available, so that the weekly slot can be
    // filled.
    while (!progress.GetConfig()->Quests->QuestRotations.Last()->IsAvailable(progress))
        progress.CompleteMainLevel();
    // Each refresh fills one more slot.
    for (int place = 0; place < 3; ++place)
        progress.QuestsState->RefreshQuests();
    EXPECT_TRUE(Quest("weekly").IsTimeless());
    // Levels count from zero. Of 10 levels this wins index 8, the ninth, and the tenth is the one
    // touched below.
    Quest("weekly").CompleteLevel(quest.LevelCount() - 2);
    Open("weekly");
    EXPECT_FALSE(Game->Find("Timer"));
    auto& list = Game->Find("List")->Require<Engine::ScrollView>();
    // The list must not have moved to the next level by itself. The test scrolls to the other end
    // before it touches the last entry.
    EXPECT_EQ(list.NormalizedPosition(Engine::Axis::Vertical), 1);
    list.SetNormalizedPosition(Engine::Axis::Vertical, 0);
    Game->Touch([&] { return &Game->Get<QuestViewController>().LevelEntries.Last()->Button().Rectangle(); });
    Game->Await<BattleInformationActivity>();
    EXPECT_TRUE(Game->Shows(Language::GetFormattedText("battle.level.number", {std::to_string(quest.LevelCount())})));
}
