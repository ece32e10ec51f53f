/*
 * Drives tutorials through the same operations the game applies to a progress, and checks when
 * they may start, advance, abort and complete. The fixture enables the tutorials and the features
 * they touch, and fills in their settings. One tutorial runs at a time; advancing moves it to its
 * next checkpoint or completes it, and throws if none is running or the checkpoint's condition is
 * unmet. What happened is read from the state and from the pending events, which are used up by
 * reading.
 */
#include "GameLogic/Tutorials/TutorialsState.h"

#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Tutorials/TutorialEvents.h"
#include "GameLogic/Tutorials/TutorialOperations.h"
#include "SharedScripts/GameLogic/ProgressFixture.h"

using namespace GameLogic;

class TutorialsTest : public ProgressFixture {
protected:
    TutorialsTest()
    {
        using enum TutorialId;
        TutorialsConfiguration& tutorials = *Config->Tutorials;
        tutorials.EnabledTutorials = {Onboarding, Fusion, Quests, LevelUp, AddToDeck, Jokers, Pvp};
        tutorials.FusionTutorialConfig.FusionResult = TowerConfigId("t6");
        tutorials.FusionTutorialConfig.Rewards = Bag(CurrencyType::Gold, 40);
        tutorials.LevelUpTutorialConfig.CardToLevelUp = TowerConfigId("t1");
        tutorials.LevelUpTutorialConfig.LevelUpToLevel = 1;
        Config->FusionConfiguration->Enabled = true;
        Config->Quests->Enabled = true;
        Config->Battle->Jokers->Enabled = true;
    }

    TutorialsState& Tutorials() { return *Progress().TutorialsState; }

    void Start(TutorialId id)
    {
        StartTutorialOperation operation(id);
        Progress().Apply(operation);
    }
    void Advance()
    {
        AdvanceOrCompleteCurrentTutorialOperation operation;
        Progress().Apply(operation);
    }
    void Abort()
    {
        AbortTutorialOperation operation;
        Progress().Apply(operation);
    }

    /// The events since the last call, each with its checkpoint.
    std::string PollTutorialEvents()
    {
        std::string text;
        for (const auto& event : Progress().PollPendingEvents()) {
            // Other kinds of event are passed over. The checkpoint named is the one just left:
            // advancing into QuestsBattle reports QuestsUnlocked.
            if (const auto advanced = event.As<TutorialAdvancedEvent>())
                text += "advanced " + ToText(advanced->CheckpointId) + ", ";
            // One event type covers both ways a tutorial can end, told apart by the flag.
            if (const auto reset = event.As<TutorialResetEvent>())
                text += (reset->Aborted ? "aborted " : "completed ") + ToText(reset->CheckpointId) + ", ";
        }
        return text;
    }
};

TEST_F(TutorialsTest, ATutorialRunsFromCheckpointToCheckpoint)
{
    Start(TutorialId::Quests);
    EXPECT_FALSE(Tutorials().CanStartTutorial(TutorialId::Fusion)) << "One at a time";
    Advance();
    EXPECT_EQ(Tutorials().CurrentCheckpoint, TutorialCheckpointId::QuestsBattle);
    Advance();
    EXPECT_EQ(PollTutorialEvents(), "advanced QuestsUnlocked, completed QuestsBattle, ");
    EXPECT_EQ(Progress().Gold(), 40);
    EXPECT_TRUE(Tutorials().IsTutorialCompleted(TutorialId::Quests));
    // Completion is final, but an abort isn't: Fusion is started a second time below and still
    // hands out its tower.
    EXPECT_FALSE(Tutorials().CanStartTutorial(TutorialId::Quests));
    EXPECT_THROW(Advance(), GameLogicException);

    Start(TutorialId::Fusion);
    Abort();
    EXPECT_EQ(PollTutorialEvents(), "aborted FusionUnlocked, ");
    Start(TutorialId::Fusion);
    Advance();
    EXPECT_EQ(Progress().CardsState->GetOwnedCopyCount(TowerConfigId("t6")), 1);
}

TEST_F(TutorialsTest, TheOnboardingsBattlesCompleteTheFirstTwoLevelsHoweverTheyEnd)
{
    // Plays one battle to its end and returns the main level reached. The battle data decides
    // whether the battle belongs to the tutorial. The result names the same level each time,
    // whatever is being fought.
    const auto fight = [&](const Ref<BattleData>& battle, bool isWon) {
        Progress().BattlingState->BattleData = battle;
        FinishBattleOperation operation;
        operation.BattleResult = New<LevelBattleResult>(LevelConfigId("main0"));
        operation.BattleResult->IsVictory = isWon;
        Progress().Apply(operation);
        return Progress().MainLevelsState->CurrentLevelIndex();
    };
    const auto lose = [&] { return fight(New<TutorialLevelBattleData>(), false); };
    Start(TutorialId::Onboarding);
    Advance();
    EXPECT_THROW(Advance(), GameLogicException) << "The first level was not played";
    // An ordinary main level battle, won while the onboarding runs. The victory itself and the
    // tutorial could both complete the level, yet the index goes up by one only.
    EXPECT_EQ(fight(New<MainLevelBattleData>(), true), 1) << "It counts once";
    // A tutorial battle completes its level even when lost, so the index rises from 1 to 2.
    // Repeating it, or losing another after the abort, must not lift it further.
    EXPECT_EQ(lose(), 2);
    EXPECT_EQ(lose(), 2) << "It was the same battle again";
    Abort();
    EXPECT_EQ(lose(), 2);
}

TEST_F(TutorialsTest, LevellingUpNeedsACardAndItsPrice)
{
    const TutorialId id = TutorialId::LevelUp;
    EXPECT_FALSE(Tutorials().CanStartTutorial(id));
    // This pays for the first level but not for the second, so raising the target to 2 makes the
    // tutorial unavailable again. The target is looked up at each call, which is why changing the
    // configuration takes effect at once.
    Progress().AddBag(Bag(CurrencyType::Gold, 100).Add(ItemConfigId(EmblemConfigId("Fire.Uncommon")), 2));
    EXPECT_TRUE(Tutorials().CanStartTutorial(id));
    Config->Tutorials->LevelUpTutorialConfig.LevelUpToLevel = 2;
    EXPECT_FALSE(Tutorials().CanStartTutorial(id));

    // The cards have two levels to go. Any further level costs nothing.
    Config->Tutorials->LevelUpTutorialConfig.LevelUpToLevel = 9;
    Progress().AddBag(Bag(CurrencyType::Gold, 200).Add(ItemConfigId(EmblemConfigId("Fire.Uncommon")), 2));
    Start(id);
    EXPECT_FALSE(Tutorials().ShouldAbortTutorial());
    // The card is levelled directly, not by a step of the tutorial. The state only reports that it
    // should be aborted; it goes on until an abort is applied.
    Progress().CardsState->LevelUpCard(CardInstanceId(1));
    EXPECT_TRUE(Tutorials().ShouldAbortTutorial());
}

TEST_F(TutorialsTest, ATowerIsAddedOnceTheDeckIsFullAndAnotherOneIsThere)
{
    EXPECT_FALSE(Tutorials().CanStartTutorial(TutorialId::AddToDeck));
    Progress().CardsState->AddTowerCard(TowerConfigId("t1"));
    EXPECT_FALSE(Tutorials().CanStartTutorial(TutorialId::AddToDeck)) << "A copy is no other tower";
    // The first card was another copy of a tower already there. This one is a different tower, so
    // there is something to put into the deck.
    Progress().CardsState->AddTowerCard(TowerConfigId("t4"));
    EXPECT_TRUE(Tutorials().CanStartTutorial(TutorialId::AddToDeck));
}
