#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/Operations/Operation.h"

namespace GameLogic {

class FuseCardsOperation final : public Operation, public IOperationWithServerInput<ServerRandom> {
public:
    FuseCardsOperation() = default;
    FuseCardsOperation(List<Ref<const CardInstance>> cardsToFuse, FusionType type)
        : CardsToFuse(std::move(cardsToFuse)), Type(type)
    {
    }

    OperationType GetOperationType() const override { return OperationType::FuseCards; }

    /// In the order in which they were selected.
    List<Ref<const CardInstance>> CardsToFuse;
    FusionType Type {};

    // Not sent: the results.

    /// Whether at least one pair succeeded.
    bool IsSuccess = false;
    /// One new card a pair. Not sent, nor are the bonuses.
    List<Ref<const CardInstance>> Results;
    /// One a pair; those that won nothing are empty.
    List<Bag> Bonuses;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
