/*
 * Describes the milestone operation for JSON, with no members beyond those of its base.
 */
#include "GameLogic/Levels/MainLevelOperations.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo CollectPendingMilestoneRewardOperation::GetJsonInfo()
{
    return Describe<CollectPendingMilestoneRewardOperation, Operation>("CollectPendingMilestoneRewardOperation");
}

} // namespace GameLogic
