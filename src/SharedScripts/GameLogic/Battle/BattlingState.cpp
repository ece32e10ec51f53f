/*
 * Keeps the player's current battle and takes it from start to finish. The start methods check,
 * take the price, fill in the data of their kind and end in StartBattle, which stores it in
 * BattleData. FinishBattle gets the result, lets the kind of battle change the progress and clears
 * BattleData again. Random numbers come from seeds or from the server's input in the operation, so
 * that client and server arrive at the same state.
 */
#include "GameLogic/Battle/BattlingState.h"

#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeState.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/Battle/Simulation/Battles.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

// The draw chance is stored with the progress, so the base value is set only the first time; later
// it would wipe out the value carried over from earlier battles. Config() reads through _progress,
// which therefore has to be set first.
void BattlingState::Init(GameProgress& progress, bool firstTime)
{
    _progress = progress;
    if (firstTime)
        JokerDrawChance = Config().Battle->Jokers->BaseDrawChance;
}

const LogicConfiguration& BattlingState::Config() const
{
    return *_progress->GetConfig();
}

// Checks before a start.

OperationResult BattlingState::CanStartWithTowerDeck() const
{
    // The checks for main, quest, pvp and horde battles end here, so missing cards are reported
    // only when nothing else stands in the way.
    return _progress->CardsState->TowerDeckFull() ? OperationResult::Ok : OperationResult::MissingCardsInTheDeck;
}

// After the last level there is no current one whose cost could be looked up, so that is ruled out
// first. With the joker bonus a token pays instead of energy, so the energy doesn't matter.
OperationResult BattlingState::CanStartMainLevelBattle(bool usingJokerBonus) const
{
    const MainLevelsState& mainLevels = *_progress->MainLevelsState;
    if (mainLevels.AllLevelsCompleted())
        return OperationResult::NotSupported;
    const int energyCost = Config().GetLevelConfiguration(mainLevels.GetCurrentLevelId())->EnergyCost;
    if (!usingJokerBonus && _progress->PveEnergy().GetCurrentAmount() < energyCost)
        return OperationResult::NotEnoughEnergy;
    return CanStartWithTowerDeck();
}

// The order decides which reason is returned: for a quest that is no longer active, a player
// without enough energy gets NotEnoughEnergy.
OperationResult BattlingState::CanStartQuestLevelBattle(
    const QuestSlotConfigId& slotId, int levelIndex, bool usingJokerBonus) const
{
    const Ref<const QuestState> quest = _progress->QuestsState->GetQuestStateBySlotId(slotId);
    if (!quest)
        return OperationResult::QuestUnavailable;
    const int energy = _progress->QuestEnergy().GetCurrentAmount();
    if (!usingJokerBonus && energy < Config().Quests->GetQuestConfig(quest->Id)->GetLevel(levelIndex)->EnergyCost)
        return OperationResult::NotEnoughEnergy;
    if (!quest->IsActive(_progress->Time))
        return OperationResult::QuestUnavailable;
    if (quest->LevelLocked(levelIndex))
        return OperationResult::QuestLevelNotUnlocked;
    return CanStartWithTowerDeck();
}

OperationResult BattlingState::CanStartPvpBattle(bool isTutorial) const
{
    // The battle of the tutorial needs energy, too, though it takes none.
    if (_progress->PvpEnergy().GetCurrentAmount() <= 0)
        return OperationResult::NotEnoughEnergy;
    if (!_progress->CardsState->MonsterDeckFull())
        return OperationResult::MonsterDeckNotFull;
    // The tutorial brings its own opponent from the configuration, so it needs no stored one.
    if (!PvpOpponent && !isTutorial)
        return OperationResult::NoOpponent;
    return CanStartWithTowerDeck();
}

// Looks only at the player's side. That there is a horde to fight is asserted in StartHordeBattle.
OperationResult BattlingState::CanStartHordeBattle() const
{
    if (_progress->HordeEnergy().GetCurrentAmount() <= 0)
        return OperationResult::NotEnoughEnergy;
    if (!_progress->AlliancesUnlocked())
        return OperationResult::AlliancesNotUnlocked;
    return CanStartWithTowerDeck();
}

// Only main and quest levels can be fought again. A main level is checked as the player's current
// level, not by the LevelId of the data; a defeat doesn't move the player on, so the lost level is
// still the current one.
OperationResult BattlingState::CanStartAgainWithJokerBonus(const GameLogic::BattleData& battleData) const
{
    if (battleData.GetBattleType() == BattleType::MainLevel)
        return CanStartMainLevelBattle(true);
    if (battleData.GetBattleType() != BattleType::QuestLevel)
        return OperationResult::UnsupportedBattleType;

    const auto& questBattle = static_cast<const QuestLevelBattleData&>(battleData);
    const Ref<const QuestState> quest = _progress->QuestsState->GetQuestStateBySlotId(questBattle.SlotId);
    // The slot may have been given to another quest since the defeat. Without comparing the ids,
    // the retry would start a level of that other quest.
    if (!quest || quest->Id != questBattle.QuestId)
        return OperationResult::QuestUnavailable;
    return CanStartQuestLevelBattle(questBattle.SlotId, questBattle.QuestLevelIndex, true);
}

Bag BattlingState::RetryCost() const
{
    return Bag(CurrencyType::Gems, Config().Battle->Jokers->RetryWithJokerBonusGemCost);
}

// Gems are looked at last, so a lack of them is reported only if the battle could otherwise start.
OperationResult BattlingState::CanRetryBattleWithJokerBonus(const GameLogic::BattleData& battleData) const
{
    const OperationResult result = CanStartAgainWithJokerBonus(battleData);
    return result == OperationResult::Ok ? _progress->CanRemoveBag(RetryCost()) : result;
}

OperationResult BattlingState::CanRerollOpponent() const
{
    // The first opponent costs nothing.
    return PvpOpponent ? _progress->CanRemoveBag(Config().Pvp->RerollCost) : OperationResult::Ok;
}

// Jokers.

JokerData BattlingState::GetJokerData(BattleType battleType, bool jokerBonusEnabled) const
{
    // Upper limit for the fixed hands, whether they come from the tutorial or from the retry
    // bonus.
    constexpr int MaxFixedJokerHands = 3;

    const bool canHaveJokers = battleType == BattleType::MainLevel || battleType == BattleType::QuestLevel;
    if (!canHaveJokers || !_progress->JokersUnlocked())
        return JokerData::GetDisabledJokerData();

    JokerData data;
    data.JokersEnabled = true;
    // Goes on from the chance that the last main or quest battle left behind.
    data.DrawChanceStartingValue = JokerDrawChance;
    // The tutorial comes before the bonus: at this checkpoint a retry gets the hands of the
    // tutorial, not those of the bonus.
    if (_progress->TutorialsState->CurrentCheckpoint == TutorialCheckpointId::JokerIntro) {
        const JokersTutorialConfiguration& tutorial = Config().Tutorials->JokersTutorialConfig;
        data.ForcedJokerCard = tutorial.ForcedJokerCard;
        data.FixedJokerHands = tutorial.FixedJokerHands;
    } else if (jokerBonusEnabled) {
        data.FixedJokerHands = Config().Battle->Jokers->RetryJokerBonusFixedJokerHands;
    }
    // Cuts off the end and never lengthens the list: of five configured hands the first three
    // remain.
    if (data.FixedJokerHands && data.FixedJokerHands->Count() > MaxFixedJokerHands)
        data.FixedJokerHands->resize(MaxFixedJokerHands);
    return data;
}

// Takes exactly one token, or changes nothing and returns false if the player has none.
bool BattlingState::TryConsumeJokerBonus()
{
    const Bag token(CurrencyType::JokerBonusToken, 1);
    if (_progress->CanRemoveBag(token) != OperationResult::Ok)
        return false;
    _progress->RemoveBag(token);
    return true;
}

// Starting.

void BattlingState::StartBattle(const Ref<GameLogic::BattleData>& data, DeterministicRandom random, int progressVersion)
{
    // Fills in what all kinds of battle share. The caller sets the fields of its kind and the
    // joker data before.
    data->Random = std::move(random);
    data->StartBattleProgressVersion = progressVersion;
    data->Deck.Cards = _progress->CardsState->GetTowerDeckAsCardDefinitions(false);
    data->DiscardHandEnabled = _progress->DiscardHandUnlocked();
    data->Time = _progress->Time;
    // The state holds the same object as the caller, so changes that the caller makes afterwards
    // still reach the battle. StartTutorialLevelBattle does this with the deck.
    BattleData = data;
}

// Takes no energy and has no CanStart check, but the current checkpoint must have a configured
// battle. The seed is configured too, so the battle starts with the same random numbers for every
// player.
void BattlingState::StartTutorialLevelBattle(StartTutorialLevelBattleOperation& operation)
{
    const TutorialCheckpointId checkpoint = _progress->TutorialsState->CurrentCheckpoint;
    const auto& tutorial = GLH::Resolve(checkpoint, Config().Tutorials->TutorialBattleConfigByCheckpoint);

    const auto data = New<TutorialLevelBattleData>();
    data->LevelId = tutorial->LevelId;
    // Asks as a main level, since GetJokerData would return disabled jokers for the type
    // TutorialLevel.
    data->JokerData = GetJokerData(BattleType::MainLevel, false);
    StartBattle(data, DeterministicRandom::WithSeed(tutorial->RandomSeed), operation.ProgressVersion);
    // Must follow StartBattle, which has just put the normal tower deck there; this replaces it.
    if (tutorial->DeckData)
        data->Deck = *tutorial->DeckData;
    else
        data->Deck.Cards = _progress->CardsState->GetTowerDeckAsCardDefinitions(true);
}

void BattlingState::StartMainLevelBattle(StartMainLevelBattleOperation& operation)
{
    StartMainLevelBattle(Operation::GetServerRandom(operation), operation.ProgressVersion, false);
}

// Shared by the normal start and the retry. The flag chooses the price, one token or the level's
// energy, and passes the bonus on to the joker data.
void BattlingState::StartMainLevelBattle(const DeterministicRandom& random, int progressVersion, bool consumeJokerBonus)
{
    GLH::AssertEqual(CanStartMainLevelBattle(consumeJokerBonus), OperationResult::Ok);
    const auto data = New<MainLevelBattleData>();
    data->LevelId = _progress->MainLevelsState->GetCurrentLevelId();
    if (consumeJokerBonus)
        GLH::Assert(TryConsumeJokerBonus());
    else
        _progress->AddEnergy(EnergyType::PveEnergy, -data->GetLevelConfig(Config())->EnergyCost);
    data->JokerData = GetJokerData(BattleType::MainLevel, consumeJokerBonus);
    // The battle gets a copy, so draws during the battle don't advance the random of the
    // operation.
    StartBattle(data, random.Copy(), progressVersion);
}

void BattlingState::StartQuestLevelBattle(StartQuestLevelBattleOperation& operation)
{
    StartQuestLevelBattle(Operation::GetServerRandom(operation), operation.ProgressVersion, operation.SlotId,
        operation.QuestLevelIndex, false);
}

void BattlingState::StartQuestLevelBattle(const DeterministicRandom& random, int progressVersion,
    const QuestSlotConfigId& slotId, int questLevelIndex, bool consumeJokerBonus)
{
    // This check also makes sure that the slot holds a quest, which is read below without another
    // test for null.
    GLH::AssertEqual(CanStartQuestLevelBattle(slotId, questLevelIndex, consumeJokerBonus), OperationResult::Ok);
    GLH::Assert(_progress->QuestsUnlocked());
    const auto data = New<QuestLevelBattleData>();
    data->SlotId = slotId;
    // The id is stored besides the slot because the slot may hold a different quest when the
    // battle ends. FinishQuestLevelBattle compares the two.
    data->QuestId = _progress->QuestsState->GetQuestStateBySlotId(slotId)->Id;
    data->QuestLevelIndex = questLevelIndex;
    const auto& level = Config().Quests->GetQuestConfig(data->QuestId)->GetLevel(questLevelIndex);
    data->LevelId = level->Id;
    if (consumeJokerBonus)
        GLH::Assert(TryConsumeJokerBonus());
    else
        _progress->AddEnergy(EnergyType::QuestEnergy, -level->EnergyCost);
    data->JokerData = GetJokerData(BattleType::QuestLevel, consumeJokerBonus);
    StartBattle(data, random.Copy(), progressVersion);
}

void BattlingState::StartPvpBattle(StartPvpBattleOperation& operation)
{
    GLH::AssertEqual(CanStartPvpBattle(operation.IsTutorial), OperationResult::Ok);
    GLH::Assert(_progress->PvpEnabledAndUnlocked());
    const auto data = New<PvpBattleData>();
    data->IsTutorial = operation.IsTutorial;
    if (operation.IsTutorial) {
        // FinishPvpBattle moves the current tutorial on after this battle, so it may start only at
        // the checkpoint it belongs to.
        GLH::AssertEqual(_progress->TutorialsState->CurrentCheckpoint, TutorialCheckpointId::PvpUnlocked);
        data->OpponentData = Config().Tutorials->PvpTutorialConfiguration.MockOpponentData;
    } else {
        // Real battles cost one energy. The tutorial only needs to have some, as CanStartPvpBattle
        // checks.
        _progress->AddEnergy(EnergyType::PvpEnergy, -1);
        data->OpponentData = PvpOpponent;
    }
    StartBattle(data, Operation::GetServerRandom(operation).Copy(), operation.ProgressVersion);
}

void BattlingState::StartHordeBattle(StartHordeBattleOperation& operation)
{
    GLH::AssertEqual(CanStartHordeBattle(), OperationResult::Ok);
    // The horde is not sent with the operation, so each side must have looked it up before this
    // call.
    GLH::AssertNotNull(operation.Horde);
    const HordeState& horde = *operation.Horde;
    const auto data = New<HordeBattleData>();
    data->HordeInstanceId = horde.InstanceId;
    data->HordeConfigId = horde.ConfigId;
    data->HordeStars = horde.Stars;
    data->HordeLevel = horde.Level;
    data->HordeMaxHp = horde.MaxHealth;
    // A snapshot from the start. Later attacks by other members don't change it.
    data->HordeHp = horde.CurrentHealth();
    data->HordeEscapeTime = horde.EscapeTime;
    // HordeConfigId has to be set by now, because GetLevelConfig finds the level through it.
    data->LevelId = data->GetLevelConfig(Config())->Id;
    // The other start methods leave this off.
    data->TowerSkillsEnabled = true;
    _progress->AddEnergy(EnergyType::HordeEnergy, -1);
    StartBattle(data, Operation::GetServerRandom(operation).Copy(), operation.ProgressVersion);
}

void BattlingState::RetryBattleWithJokerBonus(RetryBattleWithJokerBonusOperation& operation)
{
    GLH::AssertEqual(CanRetryBattleWithJokerBonus(*operation.BattleData), OperationResult::Ok);
    // The gems buy a token, which the start then takes in place of energy. The check above covers
    // the start as well as the price, so nothing is paid for a battle that can't begin.
    _progress->RemoveBag(RetryCost());
    // The start consumes it at once.
    _progress->AddBag(Bag(CurrencyType::JokerBonusToken, 1));

    const DeterministicRandom& random = Operation::GetServerRandom(operation);
    // Whatever is not a quest battle is a main level here, since the check has turned down the
    // other kinds.
    if (const auto quest = operation.BattleData.As<QuestLevelBattleData>())
        StartQuestLevelBattle(random, operation.ProgressVersion, quest->SlotId, quest->QuestLevelIndex, true);
    else
        StartMainLevelBattle(random, operation.ProgressVersion, true);
}

// Finishing.

OperationResult BattlingState::FinishBattle(FinishBattleOperation& operation)
{
    // Each battle can be finished once: BattleData is cleared below, so a second call without a
    // new start fails here.
    GLH::AssertNotNull(BattleData);
    // Keeps the battle within reach of the operation after BattleData is cleared.
    operation.BattleData = BattleData;
    // A result that is already attached is used as it is. Otherwise the battle is replayed from
    // the player's actions, before the methods below read the result.
    if (!operation.BattleResult)
        operation.BattleResult = ReplayBattle(BattleData, _progress->GetConfig(), operation.PlayerActions);

    switch (BattleData->GetBattleType()) {
    case BattleType::TutorialLevel:
        FinishTutorialLevelBattle();
        break;
    case BattleType::MainLevel:
        FinishMainLevelBattle(operation);
        break;
    case BattleType::QuestLevel:
        FinishQuestLevelBattle(operation);
        break;
    case BattleType::Pvp:
        FinishPvpBattle(operation);
        break;
    // Apart from clearing BattleData, a horde battle changes nothing in this method.
    case BattleType::Horde:
        break;
    }
    BattleData = nullptr;
    // Both values are regular endings: after a defeat, too, the battle has been settled and
    // cleared.
    return operation.BattleResult->IsVictory ? OperationResult::BattleVictory : OperationResult::BattleDefeat;
}

// Tutorial battles change the progress only at the QuestsBattle checkpoint, where the battle
// stands in for the first level, index 0, of the quest in the tutorial's slot. If that quest is
// missing or no longer active, nothing happens.
void BattlingState::FinishTutorialLevelBattle()
{
    if (_progress->TutorialsState->CurrentCheckpoint != TutorialCheckpointId::QuestsBattle)
        return;
    const QuestSlotConfigId& slot = Config().Tutorials->QuestsTutorialConfig.QuestSlot;
    const Ref<QuestState> quest = _progress->QuestsState->GetQuestStateBySlotId(slot);
    if (quest && quest->IsActive(_progress->Time))
        quest->CompleteLevel(0);
}

void BattlingState::FinishMainLevelBattle(FinishBattleOperation& operation)
{
    // Carried over to the next battle after a defeat as well, so it comes before the look at the
    // result.
    JokerDrawChance = BattleData->JokerData.JokerDrawChance;
    if (operation.BattleResult->IsVictory)
        _progress->MainLevelsState->CompleteCurrentLevel(&operation);
}

void BattlingState::FinishQuestLevelBattle(FinishBattleOperation& operation)
{
    // As with main levels, the chance is kept before a defeat returns early.
    JokerDrawChance = BattleData->JokerData.JokerDrawChance;
    if (!operation.BattleResult->IsVictory)
        return;
    const auto battle = BattleData.As<QuestLevelBattleData>();
    // The slot may hold another quest by now. The player gets the rewards anyway.
    const Ref<QuestState> quest = _progress->QuestsState->GetQuestStateBySlotId(battle->SlotId);
    if (quest && quest->Id == battle->QuestId)
        quest->CompleteLevel(battle->QuestLevelIndex);
    // The rewards are found by the quest id of the battle, not through the slot, so they don't
    // depend on what the slot holds now. The draw uses the server's random, which gives both sides
    // the same bag.
    operation.Rewards
        = Config()
              .Quests->GetQuestConfig(battle->QuestId)
              ->GetLevelRewards(battle->QuestLevelIndex, Config(), Operation::GetServerRandom(operation), *_progress);
    _progress->AddBag(operation.Rewards);
}

void BattlingState::FinishPvpBattle(FinishBattleOperation& operation)
{
    const auto battle = BattleData.As<PvpBattleData>();
    const auto result = operation.BattleResult.As<PvpBattleResult>();
    // Limits a loss to the trophies that the player has: with 12 trophies a change of -30 becomes
    // max(-30, -12) = -12, which leaves zero. Gains pass unchanged.
    const int trophyDelta = std::max(result->TrophyDelta, -_progress->Trophies);

    operation.Rewards = Bag();
    // The tutorial's rewards are fixed and given after a defeat, too. In other battles only a
    // victory pays.
    if (battle->IsTutorial) {
        operation.Rewards.Add(Config().Tutorials->PvpTutorialConfiguration.Rewards);
    } else if (result->IsVictory) {
        // The tier of the opponent decides the reward, not that of the player.
        const auto& tier = GLH::Resolve(battle->OpponentData->Tier, Config().Pvp->Tiers);
        DeterministicRandom random = DeterministicRandom::WithSeed(PvpOpponent->RewardSeed);
        operation.Rewards.Add(tier->BattleReward->Draw(random, Config(), *_progress));
    }
    // Trophies and rewards are added after the draw, which is given the progress and so sees it as
    // it was before this battle's gains.
    _progress->AddTrophies(trophyDelta);
    _progress->AddBag(operation.Rewards);
    if (battle->IsTutorial)
        _progress->TutorialsState->AdvanceOrCompleteCurrentTutorial();
}

void BattlingState::RequestOpponent(RequestOpponentOperation& operation)
{
    GLH::Assert(_progress->PvpEnabledAndUnlocked());
    GLH::Assert(_progress->CardsState->MonsterDeckFull());
    // Asking for a reroll without a stored opponent is free, in line with CanRerollOpponent.
    if (operation.Reroll && PvpOpponent) {
        GLH::AssertEqual(CanRerollOpponent(), OperationResult::Ok);
        // The cost is paid even if the server finds no opponent.
        _progress->RemoveBag(Config().Pvp->RerollCost);
    }
    // If the server sent no opponent, the old one stays.
    if (operation.ServerInput->Data)
        PvpOpponent = operation.ServerInput->Data;
}

// Both references are optional because they can be null: there is no battle between a finish and
// the next start, and no opponent before the first request. The link to the progress is not
// stored, so Init has to set it again after loading.
JsonInfo BattlingState::GetJsonInfo()
{
    return Describe<BattlingState>("BattlingState")
        .Member("battleData", &BattlingState::BattleData, Optional)
        .Member("pvpOpponent", &BattlingState::PvpOpponent, Optional)
        .Member("jokerDrawChance", &BattlingState::JokerDrawChance);
}

} // namespace GameLogic
