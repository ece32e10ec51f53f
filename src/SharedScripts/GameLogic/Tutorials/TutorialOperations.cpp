#include "GameLogic/Tutorials/TutorialOperations.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& StartTutorialOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<StartTutorialOperation, Operation>("StartTutorialOperation")
                                     .Member("id", &StartTutorialOperation::Id);
    return info;
}

const JsonInfo& AbortTutorialOperation::GetJsonInfo()
{
    static const JsonInfo info = Describe<AbortTutorialOperation, Operation>("AbortTutorialOperation");
    return info;
}

const JsonInfo& AdvanceOrCompleteCurrentTutorialOperation::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<AdvanceOrCompleteCurrentTutorialOperation, Operation>("AdvanceOrCompleteCurrentTutorialOperation");
    return info;
}

} // namespace GameLogic
