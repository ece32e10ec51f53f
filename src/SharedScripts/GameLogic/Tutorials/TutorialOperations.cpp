/*
 * Describes the JSON form of the tutorial operations, of which only the start adds a member,
 * because the others act on the current tutorial.
 */
#include "GameLogic/Tutorials/TutorialOperations.h"

#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo StartTutorialOperation::GetJsonInfo()
{
    return Describe<StartTutorialOperation, Operation>("StartTutorialOperation")
        .Member("id", &StartTutorialOperation::Id);
}

JsonInfo AbortTutorialOperation::GetJsonInfo()
{
    return Describe<AbortTutorialOperation, Operation>("AbortTutorialOperation");
}

JsonInfo AdvanceOrCompleteCurrentTutorialOperation::GetJsonInfo()
{
    return Describe<AdvanceOrCompleteCurrentTutorialOperation, Operation>("AdvanceOrCompleteCurrentTutorialOperation");
}

} // namespace GameLogic
