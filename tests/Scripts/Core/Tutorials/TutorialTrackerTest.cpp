/*
 * Walks an offline game through its tutorials. The test first asks that checkpoints have steps,
 * then follows one checkpoint to its end and watches the step, the progress version and the
 * tracker's event together.
 */
#include "Core/Tutorials/TutorialTracker.h"

#include "GameLogic/Tutorials/TutorialsState.h"
#include "Scripts/Core/OfflineFixture.h"

using namespace Client;
using namespace GameLogic;

using TutorialTrackerTest = OfflineFixture;

TEST_F(TutorialTrackerTest, GoesThroughTheStepsOfEachCheckpoint)
{
    // The checkpoints come from the enum's own description, so a new member without steps fails
    // here. The member with value 0 is exempt.
    for (const auto& checkpoint : EnumInfoOf(TutorialCheckpointId()).Members()) {
        if (checkpoint.Value != 0) {
            EXPECT_FALSE(TutorialTracker::GetCheckpointSteps(TutorialCheckpointId(checkpoint.Value)).IsEmpty());
        }
    }

    const TutorialsState& tutorials = *Player.CurrentProgress().TutorialsState;
    int advances = 0;
    Game.Get<TutorialTracker>().OnTutorialStepAdvanced.Subscribe([&] { ++advances; });
    Player.StartTutorialIfNeeded(TutorialId::Onboarding);
    ASSERT_EQ(tutorials.CurrentCheckpoint, TutorialCheckpointId::OnboardingWelcomeBattle);
    EXPECT_EQ(Player.CurrentTutorialStep(), TutorialStepId::WelcomeBattleIntroduction);
    const int version = Player.ProgressVersion();
    // Six advances stay within the checkpoint and leave the version alone. The seventh completes
    // it, which raises the version by 1, and the event has then fired 7 times.
    for (int i = 0; i < 6; ++i)
        Player.AdvanceOrCompleteCurrentTutorial();
    EXPECT_EQ(Player.CurrentTutorialStep(), TutorialStepId::WelcomeBattleBattleFreely);
    EXPECT_EQ(Player.ProgressVersion(), version);
    Player.AdvanceOrCompleteCurrentTutorial();
    EXPECT_EQ(Player.ProgressVersion(), version + 1) << "Only checkpoints are operations";
    EXPECT_EQ(Player.CurrentTutorialStep(), TutorialStepId::SecondBattleIntroduction);
    EXPECT_EQ(advances, 7);
}
