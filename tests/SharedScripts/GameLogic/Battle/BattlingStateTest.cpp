#include "GameLogic/Battle/BattlingState.h"

#include "GameLogic/Alliance/HordeState.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Tutorials/TutorialOperations.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "SharedScripts/GameLogic/ProgressFixture.h"
#include "Support/Json/JsonHandler.h"

using namespace GameLogic;
using enum OperationResult;

namespace {

const QuestSlotConfigId Slot("slot");

/// Everything is unlocked. The quest in the slot has two levels of 50 gold each; after 1,000 seconds another follows.
class BattlingTest : public ProgressFixture {
protected:
    BattlingTest()
    {
        SetUpJokers();
        SetUpQuests();
        SetUpHorde();
        SetUpTutorials();
        Config->Pvp->Enabled = true;
        Config->Pvp->RerollCost = Bag(CurrencyType::Gold, 10);
        Config->Pvp->Tiers[PvpTierConfigId("tier")]->BattleReward->FixedRewards = Bag(CurrencyType::Gold, 70);
        for (const auto& level : Config->Progression->MainLevels.Values()) {
            level->EnergyCost = 2;
            level->FixedRewards = Bag(CurrencyType::Gold, 30);
        }
    }

    void SetUpJokers()
    {
        JokerConfiguration& jokers = *Battle().Jokers;
        jokers.Enabled = true;
        jokers.BaseDrawChance = Fix::Ratio10(1);
        jokers.RetryWithJokerBonusGemCost = 5;
        jokers.RetryJokerBonusFixedJokerHands = {1, 2, 3, 4};
    }

    void SetUpQuests()
    {
        Config->Quests->Enabled = true;
        for (const char* id : {"quest", "next"}) {
            const auto quest = New<QuestConfiguration>();
            quest->Id = QuestConfigId(id);
            for (const char* suffix : {"0", "1"}) {
                const auto level = New<MixedRewardLevelConfiguration>();
                level->Id = LevelConfigId(id + std::string(suffix));
                level->EnergyCost = 3;
                level->Rewards = New<MixedRewardConfiguration>();
                level->Rewards->FixedRewards = Bag(CurrencyType::Gold, 50);
                quest->Levels.Add(level->Id, level);
            }
            Config->Quests->Quests.Add(quest->Id, quest);
        }
        Config->Quests->QuestRotations.Add(JsonHandler::Read<Ref<QuestRotationConfiguration>>(
            ParseJson(R"({"enabled": true, "slotId": "slot", "rotationStartTime": 0, "rotationInterval": 0,
                "questDuration": 1000, "quests": ["quest", "next"]})")));
    }

    void SetUpHorde()
    {
        Config->Alliances->Enabled = true;
        const auto horde = New<HordeConfiguration>();
        horde->Id = HordeConfigId("horde");
        horde->LevelConfig = New<LevelConfiguration>();
        Config->Alliances->Hordes.Add(horde->Id, horde);
    }

    void SetUpTutorials()
    {
        TutorialsConfiguration& tutorials = *Config->Tutorials;
        tutorials.EnabledTutorials = {TutorialId::Pvp, TutorialId::Jokers, TutorialId::Onboarding};
        tutorials.PvpTutorialConfiguration.InitialMonsterDeck = {MonsterConfigId("m1"), MonsterConfigId("m2")};
        tutorials.PvpTutorialConfiguration.MockOpponentData = MakeOpponent(100);
        tutorials.PvpTutorialConfiguration.Rewards = Bag(CurrencyType::Gold, 11);
        tutorials.JokersTutorialConfig.ForcedJokerCard = TowerConfigId("t5");
        tutorials.JokersTutorialConfig.FixedJokerHands = {2};
        const auto battle = New<TutorialBattleConfiguration>();
        battle->Id = TutorialCheckpointId::OnboardingWelcomeBattle;
        battle->LevelId = LevelConfigId("main0");
        battle->RandomSeed = 3;
        tutorials.TutorialBattleConfigByCheckpoint.Add(battle->Id, battle);
    }

    static Ref<OpponentData> MakeOpponent(int trophiesOnWin)
    {
        const auto opponent = New<OpponentData>();
        opponent->Id = BsonObjectId("opponent");
        opponent->AvatarId = AvatarConfigId("avatar");
        opponent->MonsterDeck = {{MonsterConfigId("m1"), 1}, {MonsterConfigId("m2"), 2}};
        opponent->Tier = PvpTierConfigId("tier");
        opponent->RewardSeed = 9;
        opponent->TrophiesOnWin = trophiesOnWin;
        return opponent;
    }

    BattlingState& Battling() { return *Progress().BattlingState; }

    void FillMonsterDeck()
    {
        CardsState& cards = *Progress().CardsState;
        for (const char* id : {"m1", "m2"})
            cards.MonsterDeck.Add(cards.AddMonsterCard(MonsterConfigId(id))->Id);
    }

    static OperationResult Apply(GameProgress& progress, Operation& operation)
    {
        if (auto* const random = dynamic_cast<IOperationWithServerInput<ServerRandom>*>(&operation))
            random->ServerInput = New<ServerRandom>(7);
        return progress.Apply(operation);
    }

    template <typename T, typename... Arguments> void Start(Arguments... arguments)
    {
        T operation(arguments...);
        EXPECT_EQ(Apply(Progress(), operation), Ok);
    }

    static Ref<BattleResult> MakeResult(bool isVictory)
    {
        const auto result = New<LevelBattleResult>(LevelConfigId("any"));
        result->IsVictory = isVictory;
        return result;
    }
    static Ref<BattleResult> MakePvpResult(bool isVictory, int trophyDelta)
    {
        const auto result = New<PvpBattleResult>(trophyDelta, nullptr);
        result->IsVictory = isVictory;
        return result;
    }

    /// Gives the rewards.
    Bag Finish(Ref<BattleResult> result)
    {
        FinishBattleOperation operation;
        operation.BattleResult = result;
        EXPECT_EQ(Apply(Progress(), operation), result->IsVictory ? BattleVictory : BattleDefeat);
        EXPECT_FALSE(Battling().BattleData);
        return operation.Rewards;
    }
};

const Bag Gold30(CurrencyType::Gold, 30);
const Bag Gold50(CurrencyType::Gold, 50);
const Bag Gold70(CurrencyType::Gold, 70);

} // namespace

TEST_F(BattlingTest, TellsTheFirstThingThatIsMissing)
{
    const auto takeAll = [&](EnergyType energy) { Progress().AddEnergy(energy, -10); };
    CardsState& cards = *Progress().CardsState;
    const CardsState::Deck towerDeck = cards.TowerDeck;

    EXPECT_EQ(Battling().CanStartQuestLevelBattle(Slot, 0, false), QuestUnavailable);
    Progress().QuestsState->RefreshQuests();
    EXPECT_EQ(Battling().CanStartMainLevelBattle(false), Ok);
    EXPECT_EQ(Battling().CanStartQuestLevelBattle(Slot, 0, false), Ok);
    EXPECT_EQ(Battling().CanStartQuestLevelBattle(Slot, 1, false), QuestLevelNotUnlocked);
    EXPECT_EQ(Battling().CanStartHordeBattle(), Ok);
    EXPECT_EQ(Battling().CanStartPvpBattle(true), MonsterDeckNotFull);
    FillMonsterDeck();
    EXPECT_EQ(Battling().CanStartPvpBattle(false), NoOpponent);
    EXPECT_EQ(Battling().CanStartPvpBattle(true), Ok);

    cards.TowerDeck.Clear();
    EXPECT_EQ(Battling().CanStartMainLevelBattle(false), MissingCardsInTheDeck);
    EXPECT_EQ(Battling().CanStartPvpBattle(true), MissingCardsInTheDeck);
    for (const EnergyType energy :
        {EnergyType::PveEnergy, EnergyType::QuestEnergy, EnergyType::PvpEnergy, EnergyType::HordeEnergy})
        takeAll(energy);
    EXPECT_EQ(Battling().CanStartMainLevelBattle(false), NotEnoughEnergy);
    EXPECT_EQ(Battling().CanStartMainLevelBattle(true), MissingCardsInTheDeck);
    EXPECT_EQ(Battling().CanStartQuestLevelBattle(Slot, 0, false), NotEnoughEnergy);
    EXPECT_EQ(Battling().CanStartPvpBattle(true), NotEnoughEnergy);
    EXPECT_EQ(Battling().CanStartHordeBattle(), NotEnoughEnergy);
    EXPECT_THROW(Start<StartMainLevelBattleOperation>(), GameLogicException);
}

TEST_F(BattlingTest, OnlyAWonMainLevelLeadsOn)
{
    Start<StartMainLevelBattleOperation>();
    EXPECT_EQ(Progress().PveEnergy().GetCurrentAmount(), 8);
    EXPECT_EQ(Battling().BattleData->JokerData.DrawChanceStartingValue, Fix::Ratio10(1));
    Battling().BattleData->JokerData.JokerDrawChance = Fix::Half;
    EXPECT_EQ(Finish(MakeResult(false)), Bag());
    EXPECT_EQ(Progress().MainLevelsState->CurrentLevelIndex(), 0);

    Start<StartMainLevelBattleOperation>();
    EXPECT_EQ(Battling().BattleData->JokerData.DrawChanceStartingValue, Fix::Half) << "Carried over from the defeat";
    EXPECT_EQ(Finish(MakeResult(true)), Gold30);
    EXPECT_EQ(Progress().Gold(), 30);
    EXPECT_EQ(Progress().MainLevelsState->CurrentLevelIndex(), 1);
}

TEST_F(BattlingTest, AQuestThatHasChangedGivesItsRewardsAndNoLevel)
{
    Progress().QuestsState->RefreshQuests();
    for (const int expectedLevel : {1, 0}) {
        Start<StartQuestLevelBattleOperation>(Slot, 0);
        if (expectedLevel == 0) {
            Progress().CatchUp(StartTime + 1000);
            Progress().QuestsState->RefreshQuests();
        }
        EXPECT_EQ(Finish(MakeResult(true)), Gold50);
        EXPECT_EQ(Progress().QuestsState->GetQuestStateBySlotId(Slot)->CurrentLevelIndex(), expectedLevel);
    }
    EXPECT_EQ(Progress().Gold(), 100);

    Start<StartQuestLevelBattleOperation>(Slot, 0);
    EXPECT_EQ(Finish(MakeResult(false)), Bag());
}

TEST_F(BattlingTest, ALostLevelIsFoughtAgainForGemsInsteadOfEnergy)
{
    Start<StartMainLevelBattleOperation>();
    RetryBattleWithJokerBonusOperation retry;
    retry.BattleData = Battling().BattleData;
    Finish(MakeResult(false));
    EXPECT_EQ(Battling().CanRetryBattleWithJokerBonus(*retry.BattleData), NotEnoughGems);

    Progress().AddBag(Bag(CurrencyType::Gems, 6));
    EXPECT_EQ(Apply(Progress(), retry), Ok);
    EXPECT_NE(Battling().BattleData, retry.BattleData);
    EXPECT_EQ(Battling().BattleData->JokerData.FixedJokerHands, (List<int> {1, 2, 3}));
    EXPECT_EQ(Progress().Gems(), 1);
    EXPECT_EQ(Progress().GetBalance(CurrencyType::JokerBonusToken), 0);
    EXPECT_EQ(Progress().PveEnergy().GetCurrentAmount(), 8);
}

TEST_F(BattlingTest, OnlyTheSameQuestIsFoughtAgain)
{
    Progress().AddBag(Bag(CurrencyType::Gems, 10));
    Progress().QuestsState->RefreshQuests();
    Start<StartQuestLevelBattleOperation>(Slot, 0);
    const Ref<BattleData> lost = Battling().BattleData;
    EXPECT_EQ(Battling().CanRetryBattleWithJokerBonus(*lost), Ok);
    Progress().CatchUp(StartTime + 1000);
    Progress().QuestsState->RefreshQuests();
    EXPECT_EQ(Battling().CanRetryBattleWithJokerBonus(*lost), QuestUnavailable);
    EXPECT_EQ(Battling().CanRetryBattleWithJokerBonus(PvpBattleData()), UnsupportedBattleType);
}

TEST_F(BattlingTest, TrophiesNeverFallBelowZeroAndTheOpponentStays)
{
    FillMonsterDeck();
    const auto request = [&](Ref<OpponentData> opponent) {
        RequestOpponentOperation operation;
        operation.Reroll = true;
        operation.ServerInput = New<OpponentDataResponse>(opponent, OpponentStatus::Ok);
        Progress().Apply(operation);
    };
    request(MakeOpponent(20));
    Start<StartPvpBattleOperation>(false);
    EXPECT_FALSE(Battling().BattleData->JokerData.JokersEnabled);
    EXPECT_EQ(Finish(MakePvpResult(true, 20)), Gold70);
    Start<StartPvpBattleOperation>(false);
    EXPECT_EQ(Finish(MakePvpResult(false, -30)), Bag());
    EXPECT_EQ(Progress().Trophies, 0);
    EXPECT_EQ(Progress().PvpEnergy().GetCurrentAmount(), 8);

    request(nullptr);
    EXPECT_TRUE(Battling().PvpOpponent);
    EXPECT_EQ(Progress().Gold(), 60) << "Only another opponent costs something";
}

TEST_F(BattlingTest, TheTutorialsBattleAgainstAPlayerIsFreeAndAlwaysRewarded)
{
    EXPECT_THROW(Start<StartPvpBattleOperation>(true), GameLogicException);
    Start<StartTutorialOperation>(TutorialId::Pvp);
    for (const auto& [id, card] : Progress().CardsState->OwnedMonsters())
        Progress().CardsState->MonsterDeck.Add(id);
    Start<StartPvpBattleOperation>(true);
    EXPECT_EQ(Finish(MakePvpResult(false, 100)), Bag(CurrencyType::Gold, 11));
    EXPECT_EQ(Progress().Trophies, 100);
    EXPECT_EQ(Progress().PvpEnergy().GetCurrentAmount(), 10);
    EXPECT_EQ(Progress().TutorialsState->CurrentCheckpoint, TutorialCheckpointId::PvpRewards);
}

TEST_F(BattlingTest, TheTutorialOfTheJokersChoosesThem)
{
    Start<StartTutorialOperation>(TutorialId::Jokers);
    Start<StartMainLevelBattleOperation>();
    const JokerData& jokers = Battling().BattleData->JokerData;
    EXPECT_TRUE(jokers.ForcedJokerCard.Is(TowerConfigId("t5")));
    EXPECT_TRUE(jokers.HandContainsFixedJoker(2));
    EXPECT_FALSE(jokers.HandContainsFixedJoker(1));
}

/// The client may be closed during a battle, and the server reads the progress from its store.
TEST_F(BattlingTest, ABattleOfEachKindOutlivesItsProgress)
{
    FillMonsterDeck();
    Progress().QuestsState->RefreshQuests();
    Battling().PvpOpponent = MakeOpponent(20);
    StartHordeBattleOperation startHorde;
    EXPECT_THROW(Apply(Progress(), startHorde), GameLogicException) << "There is no horde";
    startHorde.Horde = New<HordeState>();
    startHorde.Horde->InstanceId = HordeInstanceId(1);
    startHorde.Horde->ConfigId = HordeConfigId("horde");
    startHorde.Horde->MaxHealth = 500;
    Config->Alliances->Hordes[startHorde.Horde->ConfigId]->LevelConfig->Id = LevelConfigId("horde");

    StartTutorialOperation startTutorial(TutorialId::Onboarding);
    StartTutorialLevelBattleOperation startTutorialLevel;
    StartMainLevelBattleOperation startMainLevel;
    StartQuestLevelBattleOperation startQuestLevel(Slot, 0);
    StartPvpBattleOperation startPvp(false);
    for (Operation* const start : std::initializer_list<Operation*> {
             &startTutorial, &startTutorialLevel, &startMainLevel, &startQuestLevel, &startPvp, &startHorde}) {
        EXPECT_EQ(Apply(Progress(), *start), Ok);
        if (!Battling().BattleData)
            continue;
        const JsonDocument stored = JsonHandler::Write(Progress());
        GameProgress copy;
        JsonHandler::ReadTree(ValueTypeOf<GameProgress>, &copy, stored);
        copy.Init(Config, false);
        EXPECT_EQ(JsonHandler::Hash(copy), JsonHandler::Hash(Progress())) << start->ToString();

        FinishBattleOperation finish;
        finish.BattleResult = start == &startPvp ? MakePvpResult(true, 5) : MakeResult(true);
        Apply(copy, finish);
        Apply(Progress(), finish);
        EXPECT_EQ(JsonHandler::Hash(copy), JsonHandler::Hash(Progress())) << start->ToString();
    }
}
