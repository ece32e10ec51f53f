#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Operations/Operation.h"
#include "GameLogic/Operations/OperationResponse.h"
#include "GameLogic/Operations/PendingOperation.h"

namespace GameLogic {

class PvpResult;

/// Requests an opponent from the server, or another one.
class RequestOpponentOperation final : public Operation, public IOperationWithServerInput<OpponentDataResponse> {
public:
    bool Reroll = false;

    OperationType GetOperationType() const override { return OperationType::RequestOpponent; }
    static JsonInfo GetJsonInfo();
};

class CollectMonsterLootOperation final : public Operation {
public:
    /// Filled by the rules.
    Bag Rewards;

    OperationType GetOperationType() const override { return OperationType::CollectMonsterLoot; }
    static JsonInfo GetJsonInfo();
};

/// Another player attacked the player's monster deck.
class ApplyAsyncPvpResultOperation final : public PendingOperation {
public:
    /// The trophies afterwards, as the server counts them.
    int Trophies = 0;
    /// Also used by the client's history.
    Ref<PvpResult> Result;

    PendingOperationType GetOperationType() const override { return PendingOperationType::ApplyAsyncPvpResult; }
    bool TriggersUI() const override { return true; }
    void Apply(GameProgress& progress) override;
    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
