/*
 * Takes battles through a player's progress: the checks that allow one, the operation that starts
 * it, and the one that finishes it and pays the rewards. A start puts the battle into
 * Battling.BattleData and Finish expects it to be gone, so a test that needs it afterwards keeps
 * its own reference. Most operations go through Apply, which adds the server's random numbers
 * where they are asked for. The last test plays simulated battles and compares the player's side
 * with the server's.
 */
#include "GameLogic/Battle/BattlingState.h"

#include "../TestConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "GameLogic/Tutorials/TutorialOperations.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Simulation/BattlePlayer.h"
#include "Support/Json/JsonHandler.h"

#include <gtest/gtest.h>

using namespace GameLogic;
using enum OperationResult;

namespace {

const QuestSlotConfigId Slot("slot.Daily");
constexpr int Day = 86'400;

/// The player has unlocked everything. The quest in the slot changes every day; each of its levels gives 30 gold and a
/// won battle against a player 70.
class BattlingTest : public testing::Test {
protected:
    BattlingTest()
    {
        for (const auto& quest : Config->Quests->Quests.Values()) {
            for (const auto& level : quest->Levels.Values())
                level->Rewards = MakeReward(30);
        }
        Config->Quests->QuestRotations[0]->IntroQuest = {};
        Config->Pvp->Tiers[PvpTierConfigId("wood")]->BattleReward = MakeReward(70);
        // After three won levels the current index is 3, on which the tests of main levels rely.
        for (int i = 0; i < 3; ++i)
            Progress.CompleteMainLevel();
        // Comes last, so that the slot is filled when the levels are won and the intro quest is
        // gone.
        Progress.QuestsState->RefreshQuests();
    }

    static Ref<MixedRewardConfiguration> MakeReward(int gold)
    {
        const auto reward = New<MixedRewardConfiguration>();
        // Only fixed rewards, so a test can compare the whole bag.
        reward->FixedRewards = Bag(CurrencyType::Gold, gold);
        return reward;
    }

    void FillMonsterDeck()
    {
        // A card joins the collection first, and the deck then refers to it by the id it got
        // there.
        for (const char* id : {"m.Fire.Common", "m.Nature.Common", "m.Cold.Common"})
            Cards.MonsterDeck.Add(Cards.AddMonsterCard(MonsterConfigId(id))->Id);
    }

    void WaitForTheNextQuest()
    {
        Progress.CatchUp(Progress.Time + Day);
        Progress.QuestsState->RefreshQuests();
    }

    OperationResult Apply(Operation& operation)
    {
        // Operations without such an input give a null pointer here and are applied as they are.
        // The seed is fixed, so the random numbers are the same in each run.
        if (auto* const request = dynamic_cast<IOperationWithServerInput<ServerRandom>*>(&operation))
            request->ServerInput = New<ServerRandom>(7);
        return Progress.Apply(operation);
    }

    template <typename T, typename... Arguments> void Start(Arguments... arguments)
    {
        T operation(arguments...);
        // An operation that is not allowed throws GameLogicException out of Apply, which some
        // tests expect from Start.
        EXPECT_EQ(Apply(operation), Ok);
    }

    /// Returns the rewards.
    Bag Finish(const Ref<BattleResult>& result, bool isVictory)
    {
        FinishBattleOperation operation;
        operation.BattleResult = result;
        operation.BattleResult->IsVictory = isVictory;
        const int gold = Progress.Gold();
        EXPECT_EQ(Apply(operation), isVictory ? BattleVictory : BattleDefeat);
        EXPECT_FALSE(Battling.BattleData);
        // Rewards must be empty exactly when the gold did not change, so a reward used in these
        // tests has to contain gold.
        EXPECT_EQ(operation.Rewards.IsEmpty(), Progress.Gold() == gold);
        return operation.Rewards;
    }
    // Rewards and progress follow the battle that was started, not the level id in the result:
    // "any" still leads to the rewards of main3.
    Bag FinishLevel(bool isVictory) { return Finish(New<LevelBattleResult>(LevelConfigId("any")), isVictory); }
    Bag FinishPvp(bool isVictory, int trophyDelta)
    {
        return Finish(New<PvpBattleResult>(trophyDelta, nullptr), isVictory);
    }

    // Members are initialized in this order: Progress needs Config, and the two references point
    // into Progress.
    const Ref<LogicConfiguration> Config = ReadTestConfiguration();
    GameProgress Progress {Config, 1'000'000, DeterministicRandom::WithSeed(1)};
    BattlingState& Battling = *Progress.BattlingState;
    CardsState& Cards = *Progress.CardsState;
};

} // namespace

TEST_F(BattlingTest, TellsTheFirstThingThatIsMissing)
{
    EXPECT_EQ(Battling.CanStartMainLevelBattle(false), Ok);
    EXPECT_EQ(Battling.CanStartQuestLevelBattle(QuestSlotConfigId("other"), 0, false), QuestUnavailable);
    EXPECT_EQ(Battling.CanStartQuestLevelBattle(Slot, 0, false), Ok);
    EXPECT_EQ(Battling.CanStartQuestLevelBattle(Slot, 1, false), QuestLevelNotUnlocked);
    EXPECT_EQ(Battling.CanStartQuestLevelBattle(Slot, 99, true), QuestLevelNotUnlocked) << "No such level";
    EXPECT_EQ(Battling.CanStartHordeBattle(), Ok);
    EXPECT_THROW(Start<StartHordeBattleOperation>(), GameLogicException) << "There is no horde";
    EXPECT_EQ(Battling.CanStartPvpBattle(true), MonsterDeckNotFull);
    FillMonsterDeck();
    EXPECT_EQ(Battling.CanStartPvpBattle(false), NoOpponent);
    EXPECT_EQ(Battling.CanStartPvpBattle(true), Ok);

    Cards.TowerDeck.Clear();
    EXPECT_EQ(Battling.CanStartMainLevelBattle(false), MissingCardsInTheDeck);
    EXPECT_EQ(Battling.CanStartPvpBattle(true), MissingCardsInTheDeck);
    for (const EnergyType energy :
        {EnergyType::PveEnergy, EnergyType::QuestEnergy, EnergyType::PvpEnergy, EnergyType::HordeEnergy})
        Progress.AddEnergy(energy, -Progress.GetEnergy(energy)->GetCurrentAmount());
    // Energy is checked before the deck: with both missing, the answer is NotEnoughEnergy. An
    // argument of true skips the energy check for main levels; for battles against players it
    // skips the opponent instead and still asks for energy.
    EXPECT_EQ(Battling.CanStartMainLevelBattle(false), NotEnoughEnergy);
    EXPECT_EQ(Battling.CanStartMainLevelBattle(true), MissingCardsInTheDeck);
    EXPECT_EQ(Battling.CanStartQuestLevelBattle(Slot, 0, false), NotEnoughEnergy);
    EXPECT_EQ(Battling.CanStartPvpBattle(true), NotEnoughEnergy);
    EXPECT_EQ(Battling.CanStartHordeBattle(), NotEnoughEnergy);
    EXPECT_THROW(Start<StartMainLevelBattleOperation>(), GameLogicException);
}

TEST_F(BattlingTest, OnlyAWonMainLevelLeadsOn)
{
    Start<StartMainLevelBattleOperation>();
    EXPECT_EQ(Progress.PveEnergy().GetCurrentAmount(), 9);
    EXPECT_EQ(Battling.BattleData->JokerData.DrawChanceStartingValue, Config->Battle->Jokers->BaseDrawChance);
    // Takes the place of a chance that changed during the battle. After the defeat the next battle
    // starts from it instead of BaseDrawChance.
    Battling.BattleData->JokerData.JokerDrawChance = Fix::Half;
    EXPECT_TRUE(FinishLevel(false).IsEmpty());
    EXPECT_EQ(Progress.MainLevelsState->CurrentLevelIndex(), 3);

    Start<StartMainLevelBattleOperation>();
    EXPECT_EQ(Battling.BattleData->JokerData.DrawChanceStartingValue, Fix::Half) << "Carried over from the defeat";
    EXPECT_EQ(FinishLevel(true), Config->Progression->MainLevels[LevelConfigId("main3")]->FixedRewards);
    EXPECT_EQ(Progress.MainLevelsState->CurrentLevelIndex(), 4);
}

TEST_F(BattlingTest, AQuestThatHasChangedGivesItsRewardsAndNoLevel)
{
    const Bag rewards(CurrencyType::Gold, 30);
    // Looked up on each call, since the slot can hold another quest by then.
    const auto currentLevel = [&] { return Progress.QuestsState->GetQuestStateBySlotId(Slot)->CurrentLevelIndex(); };
    Start<StartQuestLevelBattleOperation>(Slot, 0);
    EXPECT_TRUE(FinishLevel(false).IsEmpty());
    Start<StartQuestLevelBattleOperation>(Slot, 0);
    EXPECT_EQ(FinishLevel(true), rewards);
    EXPECT_EQ(currentLevel(), 1);

    // The battle begins in one quest and ends when the slot holds the next: the 30 gold is paid,
    // but the new quest stays at level 0.
    Start<StartQuestLevelBattleOperation>(Slot, 0);
    WaitForTheNextQuest();
    EXPECT_EQ(FinishLevel(true), rewards);
    EXPECT_EQ(currentLevel(), 0);
}

TEST_F(BattlingTest, ALostLevelIsFoughtAgainForGemsInsteadOfEnergy)
{
    Start<StartMainLevelBattleOperation>();
    RetryBattleWithJokerBonusOperation retry;
    // Kept now, because the battle is gone from Battling once FinishLevel is done.
    retry.BattleData = Battling.BattleData;
    FinishLevel(false);

    const int gems = Progress.Gems();
    EXPECT_EQ(Apply(retry), Ok);
    EXPECT_NE(Battling.BattleData, retry.BattleData);
    EXPECT_EQ(Battling.BattleData->JokerData.FixedJokerHands, (List<int> {1, 3, 5})) << "Three at most";
    // The price is 5 gems; the energy below stays at 9, the amount left by the first start.
    EXPECT_EQ(Progress.Gems(), gems - 5);
    EXPECT_EQ(Progress.GetBalance(CurrencyType::JokerBonusToken), 0);
    EXPECT_EQ(Progress.PveEnergy().GetCurrentAmount(), 9);

    Progress.RemoveBag(Bag(CurrencyType::Gems, Progress.Gems()));
    EXPECT_EQ(Battling.CanRetryBattleWithJokerBonus(*retry.BattleData), NotEnoughGems);
}

TEST_F(BattlingTest, OnlyTheSameQuestIsFoughtAgain)
{
    Start<StartQuestLevelBattleOperation>(Slot, 0);
    const Ref<BattleData> lost = Battling.BattleData;
    // The check looks at the data it is given, so the battle need not be finished first.
    EXPECT_EQ(Battling.CanRetryBattleWithJokerBonus(*lost), Ok);
    WaitForTheNextQuest();
    EXPECT_EQ(Battling.CanRetryBattleWithJokerBonus(*lost), QuestUnavailable);
    EXPECT_EQ(Battling.CanRetryBattleWithJokerBonus(PvpBattleData()), UnsupportedBattleType);
}

TEST_F(BattlingTest, TrophiesNeverFallBelowZeroAndTheOpponentStays)
{
    FillMonsterDeck();
    // Returns the gold that a request cost. It calls Progress.Apply itself, as the server input of
    // this operation is an opponent and not random numbers.
    const auto request = [&](const Ref<OpponentData>& opponent) {
        RequestOpponentOperation operation;
        operation.Reroll = true;
        operation.ServerInput = New<OpponentDataResponse>(opponent, OpponentStatus::Ok);
        const int gold = Progress.Gold();
        Progress.Apply(operation);
        return gold - Progress.Gold();
    };
    EXPECT_EQ(request(Config->Tutorials->PvpTutorialConfiguration.MockOpponentData), 0) << "The first is free";
    Start<StartPvpBattleOperation>(false);
    EXPECT_FALSE(Battling.BattleData->JokerData.JokersEnabled);
    EXPECT_EQ(FinishPvp(true, 20), Bag(CurrencyType::Gold, 70));
    Start<StartPvpBattleOperation>(false);
    // 20 - 30 would be -10, but trophies stop at 0.
    EXPECT_TRUE(FinishPvp(false, -30).IsEmpty());
    EXPECT_EQ(Progress.Trophies, 0);
    EXPECT_EQ(Progress.PvpEnergy().GetCurrentAmount(), 3);
    // The server answers without an opponent here: the reroll costs 20 gold and the earlier
    // opponent stays.
    EXPECT_EQ(request(nullptr), 20);
    EXPECT_TRUE(Battling.PvpOpponent);
}

TEST_F(BattlingTest, TheTutorialsBattleAgainstAPlayerIsFreeAndAlwaysRewarded)
{
    PvpTutorialConfiguration& tutorial = Config->Tutorials->PvpTutorialConfiguration;
    tutorial.Rewards = Bag(CurrencyType::Gold, 11);
    FillMonsterDeck();
    EXPECT_THROW(Start<StartPvpBattleOperation>(true), GameLogicException) << "The tutorial does not run";
    Start<StartTutorialOperation>(TutorialId::Pvp);
    Start<StartPvpBattleOperation>(true);
    // The tutorial's own 11 gold is paid even for this defeat, where a usual battle would give
    // nothing.
    EXPECT_EQ(FinishPvp(false, 10), tutorial.Rewards);
    EXPECT_EQ(Progress.Trophies, 10);
    EXPECT_EQ(Progress.PvpEnergy().GetCurrentAmount(), 5);
    EXPECT_EQ(Progress.TutorialsState->CurrentCheckpoint, TutorialCheckpointId::PvpRewards);
}

TEST_F(BattlingTest, TheTutorialOfTheJokersChoosesThem)
{
    Start<StartTutorialOperation>(TutorialId::Jokers);
    Start<StartMainLevelBattleOperation>();
    const JokerData& jokers = Battling.BattleData->JokerData;
    EXPECT_TRUE(jokers.ForcedJokerCard.Is(TowerConfigId("t.Cold.Rare")));
    EXPECT_TRUE(jokers.HandContainsFixedJoker(2));
    EXPECT_FALSE(jokers.HandContainsFixedJoker(1));
}

TEST_F(BattlingTest, TheServerFindsTheResultFromWhatThePlayerDid)
{
    for (int seed = 1; seed <= 4; ++seed) {
        SCOPED_TRACE(seed);
        Start<StartMainLevelBattleOperation>();
        // Copied after the start and before the first action, so the server knows the battle but
        // not how it went.
        const Ref<GameProgress> server = CopyProgress(Progress);
        const Ref<BattleData> battle = Battling.BattleData;
        IBattleSimulationView view;
        const auto live = CreateBattleSimulation(view, New<IBattleDataRecorder>(), battle, Config);
        BattlePlayer(seed).Play(*live, *battle);

        FinishBattleOperation finish;
        finish.PlayerActions = battle->PlayerActions;
        // This copy is made before BattleResult is set: the server gets the actions alone and has
        // to find the result from them.
        FinishBattleOperation received = finish;
        finish.BattleResult = live->GetResult();
        // Victory or defeat must match on both sides. The next seed goes on from the progress that
        // this battle leaves.
        EXPECT_EQ(Apply(finish), server->Apply(received));
        EXPECT_EQ(received.BattleResult->ToString(), finish.BattleResult->ToString());
        EXPECT_EQ(JsonHandler::Hash(*server), JsonHandler::Hash(Progress)) << "The chance of a joker included";
    }
}
