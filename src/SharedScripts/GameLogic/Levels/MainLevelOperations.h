#pragma once

#include "GameLogic/Operations/Operation.h"

namespace GameLogic {

/// Takes the rewards of the first milestone that waits.
class CollectPendingMilestoneRewardOperation final : public Operation {
public:
    OperationType GetOperationType() const override { return OperationType::CollectPendingMilestoneReward; }

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
