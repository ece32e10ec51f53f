#pragma once

#include "GameLogic/Operations/Operation.h"

namespace GameLogic {

/// Collects the rewards of the first pending milestone.
class CollectPendingMilestoneRewardOperation final : public Operation {
public:
    OperationType GetOperationType() const override { return OperationType::CollectPendingMilestoneReward; }

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
