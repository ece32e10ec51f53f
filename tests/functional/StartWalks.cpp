/*
 * Plays the first steps in the game: as a new player with scripted touches, as one whose touches
 * are partly random, and as a seasoned one who only has to get home. After their opening steps,
 * both new players go through PlayUntilLevel, a loop that looks at the game, picks one step with
 * Find and does it. Game state is read on the main thread, through Do and WaitForCondition, while
 * the loop itself belongs to the walk.
 */
#include "CommonUI/ActionIds.h"
#include "Core/Progress/GameProgressManager.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/LevelBattleResultDialog.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Chest/ChestOpeningActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Legal/TermsOfServiceDialog.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "Scripts/Core/TouchMoment.h"
#include "Toddler.h"
#include "WalkingGame.h"

using namespace Client;

namespace {

/// Chooses the next step itself where it depends on the outcome of a battle.
class NewPlayersWalk : public Walk {
protected:
    void Win()
    {
        Fight();
        Reach<LevelBattleResultDialog>();
        Game->Touch("LevelBattleResult.Continue");
        Reach<HomeActivity>();
    }

    /// Follows every lesson, opens every chest, and repeats each level until it is won.
    void PlayUntilLevel(int number)
    {
        // The most steps in a row that may leave the progress unchanged, as some steps of lessons do.
        constexpr int MostVainSteps = 30;
        const auto version = std::make_shared<int>();
        for (int vainSteps = 0;; ++vainSteps) {
            if (_toddler)
                Do(_toddler->Play(2 + _toddler->Draw(6)));
            const auto next = std::make_shared<Wish>();
            // Only a toddler can touch the way home. Without one, an Astray screen counts as one
            // that is still changing, and the walk waits for something else.
            const auto isClear = [=, canStray = bool(_toddler)] {
                return next->IsClear(number) && (canStray || next->What != Astray);
            };
            Game->WaitForCondition(isClear, "something to do");
            const int before = *version;
            Do([=] { *version = WalkingGame::Current().Game().Get<GameProgressManager>().ProgressVersion(); });
            if (*version != before)
                vainSteps = 0;
            // A new version sets the count to 0 and the loop then adds one, so 30 unchanged rounds
            // may follow a change and the 31st fails the walk.
            if (vainSteps > MostVainSteps)
                Game->Fail("The walk gets nowhere, however often it tries " + next->What, Where::current());
            if (next->What == Arrived)
                return;
            // The lesson is now obeyed while another finger is down. That finger moves on and
            // lifts when Play runs in the next round.
            if (_toddler && next->What == Lesson)
                Do([&] { _toddler->RestHand(); });
            if (next->What == Lesson)
                ObeyLesson();
            else if (next->What == Astray)
                Do(_toddler->TouchWayHome());
            else if (next->What == Battle)
                Fight();
            else
                Game->Touch(next->What);
        }
    }

    /// Touches the screen at random before each step.
    std::shared_ptr<Toddler> _toddler;

private:
    // Obey only taps what the mask allows. The steps listed here need a card dragged from the hand
    // to a slot, so the tutorial step decides between the two.
    void ObeyLesson()
    {
        TutorialStepId step {};
        Do([&] { step = WalkingGame::Current().Game().Get<GameProgressManager>().CurrentTutorialStep(); });
        switch (step) {
        case TutorialStepId::WelcomeBattlePlaceTower:
        case TutorialStepId::WelcomeBattleMergeTower:
            return PlayCard(0, 1);
        case TutorialStepId::WelcomeBattlePlaceTower2:
            return PlayCard(2, 2);
        default:
            Obey();
        }
    }

    // Find answers with one of these markers, an action id, or an empty text to keep waiting.
    // PlayUntilLevel touches whatever is no marker, so a new marker needs its own branch there.
    static constexpr const char* Arrived = "home at last";
    static constexpr const char* Astray = "where no lesson leads";
    static constexpr const char* Lesson = "a lesson";
    static constexpr const char* Battle = "a battle";

    struct Wish {
        std::string What;
        int Frames = 0;

        /// The next message from the server may still change it.
        bool IsClear(int level)
        {
            // The first sight of an answer sets Frames to 0, so it takes 31 equal answers in a row
            // to reach 30. Any other answer starts the count again, and an empty one is never
            // clear.
            constexpr int FramesToThink = 30;
            const std::string now = Find(level);
            Frames = now == What ? Frames + 1 : 0;
            What = now;
            return !What.empty() && Frames >= FramesToThink;
        }
    };

    static std::string Find(int level)
    {
        auto& scenes = Engine::World::Current().Scenes();
        const auto* const mask = scenes.Find<ForcedInputMask>();
        if (mask && mask->WhatMayBeTouched())
            return Lesson;
        const auto* const battle = scenes.Find<BattleController>();
        const bool isFighting = dynamic_cast<BattleActivity*>(scenes.Find<ActivityManager>()->CurrentActivity());
        if (IsInFront("ForcedInput.DismissButton"))
            return "ForcedInput.DismissButton";
        // The lesson of the first battle pauses between its steps.
        const TutorialStepId step = scenes.Find<GameProgressManager>()->CurrentTutorialStep();
        // Relies on the order of the enumeration. The empty answer keeps the walk waiting, instead
        // of fighting, until a mask or the dismiss button shows up or the step has passed.
        if (step != TutorialStepId::None && step < TutorialStepId::WelcomeBattleBattleFreely)
            return "";
        if (isFighting && battle && !battle->Simulation().IsOver())
            return Battle;
        for (const char* const id : {"LevelBattleResult.Continue", "ChestOpening.Open", "ClaimBag.Claim",
                 "Dialog.Close", "BattleInformation.Play"}) {
            if (IsInFront(id))
                return id;
        }
        if (!IsInFront("Home.Play"))
            return IsInFront("Menu.Home") ? "Menu.Home" : Astray;
        const auto& levels = *scenes.Find<GameProgressManager>()->CurrentProgress().MainLevelsState;
        if (levels.HasPendingMilestoneRewards())
            return "Home.Goal";
        // The index counts from 0: for level 6, index 4 gives 5 < 6 and one more battle, while
        // index 5 ends the walk. Pending rewards were ruled out above.
        return levels.CurrentLevelIndex() + 1 < level ? "Home.Play" : Arrived;
    }
    static bool IsInFront(const char* id)
    {
        const Engine::Rectangle* const element = WalkingGame::FindElement(id, 0);
        return element && TouchMoment::IsInFront(*element);
    }
};

} // namespace

WALK_OF(NewPlayersWalk, Start, LeadsANewPlayerToTheSecondChest)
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
    Win();
    Listen(2);
    Game->Touch("Home.Play");
    Reach<BattleInformationActivity>();
    Game->Touch("BattleInformation.Play");
    Reach<BattleActivity>();
    Win();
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
    // One frame now covers 0.05 seconds, so a second of play takes only 20 frames.
    SetFrameLength(0.05);
    PlayUntilLevel(6);
    Reach<HomeActivity>();
}

WALK_OF(NewPlayersWalk, Start, TeachesDespiteRandomTouches)
{
    // The seed fixes the row of draws, so another SEED gives other touches. A text without a
    // number counts as 0.
    const char* const seed = getenv("SEED");
    _toddler = std::make_shared<Toddler>(seed ? atoi(seed) : 1);
    Do([] { WalkingGame::Current().Game().OpenWindow(); });
    Reach<TermsOfServiceDialog>();
    Game->Touch("TermsOfService.Accept");
    Reach<BattleActivity>();
    SetFrameLength(1.0 / 30);
    PlayUntilLevel(3);
}

// Touches nothing, so the game must come home by itself when the server runs with these options.
WALK(Start, LeadsSeasonedPlayersHome, "--seasoned", "1")
{
    Reach<HomeActivity>();
}
