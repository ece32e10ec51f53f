#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Operations/Operation.h"

namespace GameLogic {

class BattleData;
class BattleResult;
class BattleSimulationDebugData;
class HordeState;
class PlayerAction;

/// Starts a battle with the random seed that the server gives.
class StartBattleOperation : public Operation, public IOperationWithServerInput<ServerRandom> {
public:
    bool RequiresRollback() const override { return true; }

    /// The version that the progress will have with this operation. Not sent: the server counts too.
    int ProgressVersion = 0;

    static JsonInfo GetJsonInfo();
};

/// Starts the battle of the current tutorial.
class StartTutorialLevelBattleOperation final : public StartBattleOperation {
public:
    OperationType GetOperationType() const override { return OperationType::StartTutorialLevelBattle; }

    static JsonInfo GetJsonInfo();
};

/// Starts the current main level.
class StartMainLevelBattleOperation final : public StartBattleOperation {
public:
    OperationType GetOperationType() const override { return OperationType::StartMainLevelBattle; }

    static JsonInfo GetJsonInfo();
};

class StartQuestLevelBattleOperation final : public StartBattleOperation {
public:
    StartQuestLevelBattleOperation() = default;
    StartQuestLevelBattleOperation(QuestSlotConfigId slotId, int questLevelIndex)
        : SlotId(std::move(slotId)), QuestLevelIndex(questLevelIndex)
    {
    }

    OperationType GetOperationType() const override { return OperationType::StartQuestLevelBattle; }

    QuestSlotConfigId SlotId;
    int QuestLevelIndex = 0;

    static JsonInfo GetJsonInfo();
};

/// Starts the battle against the stored opponent, or against that of the tutorial.
class StartPvpBattleOperation final : public StartBattleOperation {
public:
    StartPvpBattleOperation() = default;
    explicit StartPvpBattleOperation(bool isTutorial) : IsTutorial(isTutorial) { }

    OperationType GetOperationType() const override { return OperationType::StartPvpBattle; }

    bool IsTutorial = false;

    static JsonInfo GetJsonInfo();
};

class StartHordeBattleOperation final : public StartBattleOperation {
public:
    OperationType GetOperationType() const override { return OperationType::StartHordeBattle; }

    GameLogic::HordeInstanceId HordeInstanceId;
    /// Not sent: each side looks it up.
    Ref<HordeState> Horde;

    static JsonInfo GetJsonInfo();
};

/// Fights a main level or the level of a quest again.
class RetryBattleWithJokerBonusOperation final : public StartBattleOperation {
public:
    OperationType GetOperationType() const override { return OperationType::RetryBattleWithJokerBonus; }

    /// The battle that was lost.
    Ref<GameLogic::BattleData> BattleData;

    static JsonInfo GetJsonInfo();
};

class FinishBattleOperation final : public Operation, public IOperationWithServerInput<ServerRandom> {
public:
    OperationType GetOperationType() const override { return OperationType::FinishBattle; }

    List<Ref<PlayerAction>> PlayerActions;

    // For the server, to find where the battles diverge.

    int StartBattleProgressVersion = 0;
    Ref<BattleSimulationDebugData> ClientSimulationDebugData;

    // Not sent. The client already has the result; the server computes it from the actions.

    Ref<GameLogic::BattleResult> BattleResult;
    Ref<GameLogic::BattleData> BattleData;
    Bag Rewards;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
