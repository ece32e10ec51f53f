#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/OperationResult.h"
#include "GameLogic/ProgressPointer.h"

namespace GameLogic {

class BattleResult;
class FinishBattleOperation;
class RequestOpponentOperation;
class RetryBattleWithJokerBonusOperation;
class StartHordeBattleOperation;
class StartMainLevelBattleOperation;
class StartPvpBattleOperation;
class StartQuestLevelBattleOperation;
class StartTutorialLevelBattleOperation;

/// The battle under way: the checks before a start, the start, and the rewards at the end.
class BattlingState {
public:
    /// None between battles. The simulation works on this very object.
    Ref<GameLogic::BattleData> BattleData;
    /// The opponent of the next battle against a player; it stays until another one is found.
    Ref<const OpponentData> PvpOpponent;
    /// The chance of a joker, carried from battle to battle.
    Fix JokerDrawChance;

    void Init(GameProgress& progress, bool firstTime);

    // Each returns the first refusal. A joker bonus replaces the energy.

    OperationResult CanStartMainLevelBattle(bool usingJokerBonus) const;
    OperationResult CanStartQuestLevelBattle(
        const QuestSlotConfigId& slotId, int levelIndex, bool usingJokerBonus) const;
    OperationResult CanStartPvpBattle(bool isTutorial) const;
    OperationResult CanStartHordeBattle() const;
    OperationResult CanRetryBattleWithJokerBonus(const GameLogic::BattleData& battleData) const;
    OperationResult CanRerollOpponent() const;

    // A start replaces a battle that was not finished.

    void StartTutorialLevelBattle(StartTutorialLevelBattleOperation& operation);
    void StartMainLevelBattle(StartMainLevelBattleOperation& operation);
    void StartQuestLevelBattle(StartQuestLevelBattleOperation& operation);
    void StartPvpBattle(StartPvpBattleOperation& operation);
    void StartHordeBattle(StartHordeBattleOperation& operation);
    /// Starts a lost level again, with jokers, for gems.
    void RetryBattleWithJokerBonus(RetryBattleWithJokerBonusOperation& operation);

    /// Grants the rewards and returns who won. A battle that comes without its result is replayed from the recorded
    /// actions.
    OperationResult FinishBattle(FinishBattleOperation& operation);

    void RequestOpponent(RequestOpponentOperation& operation);

    static JsonInfo GetJsonInfo();

private:
    const LogicConfiguration& Config() const;
    OperationResult CanStartWithTowerDeck() const;
    OperationResult CanStartAgainWithJokerBonus(const GameLogic::BattleData& battleData) const;
    Bag RetryCost() const;

    void StartMainLevelBattle(const DeterministicRandom& random, int progressVersion, bool consumeJokerBonus);
    void StartQuestLevelBattle(const DeterministicRandom& random, int progressVersion, const QuestSlotConfigId& slotId,
        int questLevelIndex, bool consumeJokerBonus);
    /// Fills in what all battles have in common.
    void StartBattle(const Ref<GameLogic::BattleData>& data, DeterministicRandom random, int progressVersion);
    bool TryConsumeJokerBonus();
    JokerData GetJokerData(BattleType battleType, bool jokerBonusEnabled) const;

    void FinishTutorialLevelBattle();
    void FinishMainLevelBattle(FinishBattleOperation& operation);
    void FinishQuestLevelBattle(FinishBattleOperation& operation);
    void FinishPvpBattle(FinishBattleOperation& operation);

    ProgressPointer _progress;
};

} // namespace GameLogic
