#include "GameLogic/Levels/MainLevelOperations.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& CollectPendingMilestoneRewardOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<CollectPendingMilestoneRewardOperation, Operation>("CollectPendingMilestoneRewardOperation");
    return info;
}

} // namespace GameLogic
